/*
 * Gathers quads into batches: neighbours that share source, clip and waving become one. AddQuad
 * stamps each batch with the clip and waving in force, so both must be set before the quads they
 * apply to.
 */
#include "engine/graphics/DrawList.h"

namespace engine {

void DrawList::Clear() {
    vertices_.clear();
    batches_.clear();
    clips_.clear();
    wavings_.clear();
    clip_ = waving_ = kNone;
}

Vertex* DrawList::AddQuad(int source) {
    const int first = static_cast<int>(vertices_.size());
    const bool fits = !batches_.empty() && batches_.back().source == source && batches_.back().clip == clip_ &&
                      batches_.back().waving == waving_;
    if (!fits) batches_.push_back({source, clip_, waving_, first, 0});
    batches_.back().count += 4;
    vertices_.resize(first + 4);
    // Valid only until the next AddQuad or Clear, because growing the vector may move the
    // vertices.
    return &vertices_[first];
}

void DrawList::SetClip(const glm::ivec4& pixels) {
    if (clips_.empty() || clips_.back() != pixels) clips_.push_back(pixels);
    clip_ = static_cast<int>(clips_.size()) - 1;
}

void DrawList::SetWaving(const Waving& waving) {
    wavings_.push_back(waving);
    waving_ = static_cast<int>(wavings_.size()) - 1;
}

void View::Clear() {
    for (DrawList* list : {&solids, &ground, &lines, &standing, &tinted, &effects}) list->Clear();
}

} // namespace engine
