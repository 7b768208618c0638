/*
 * Keeps a rectangle as a map of keywords and turns it into anchors, a position and a size.
 * ChangeRect merges an override into that map and expands the short forms on the way, and
 * RectToJson computes the numbers from the finished map. RectToJson looks for the long keywords
 * only, so "fill" or a size must have gone through ChangeRect first. Both treat the two axes
 * alike, with the words of kDirections.
 */
#include "engine/compiler/Rects.h"

#include <nlohmann/json.hpp>

#include <array>

namespace engine {

namespace {

/// The keywords for one axis of a rectangle. Positive offsets point away from the first side.
struct Direction {
    const char* first;
    const char* last;
    const char* middle;
    const char* length;
};

// RectToJson takes the first entry as across and the second as up, so their order matters.
constexpr Direction kDirections[] = {{"left", "right", "x", "width"}, {"bottom", "top", "y", "height"}};

struct Span {
    float anchorFrom = 0.5f;
    float anchorTo = 0.5f;
    float position = 0;
    float size = 0;
};

// The position belongs to the point of the rectangle that corresponds to the middle of the
// anchors. So {left: 16, width: 300} gives anchors 0 and 0, position 16 and size 300, while {left:
// 10, right: 30} gives anchors 0 and 1, position -10 and size -40, relative to the parent.
Span SpanOf(const Source& rect, const Direction& words, const Look& look) {
    const auto number = [&](const char* word) {
        const Source* value = rect.Find(word);
        return value ? look.Number(*value) : 0.0f;
    };
    const bool first = rect.Find(words.first), last = rect.Find(words.last);
    const float from = number(words.first), to = number(words.last), size = number(words.length);
    if (first && last && rect.Find(words.length))
        rect.Fail(std::string("it has ") + words.first + ", " + words.last + " and " + words.length +
                  "; two of them are enough");
    if (first && last) return {0, 1, (from - to) / 2, -from - to};
    if (first) return {0, 0, from, size};
    if (last) return {1, 1, -to, size};
    return {0.5f, 0.5f, number(words.middle), size};
}

/// Returns the rectangle with the short forms "fill", "center" and "size" expanded.
Source ExpandShortForms(const Source& rect) {
    Source plain = rect;
    plain.kind = Source::Kind::Map;
    if (rect.IsWord("fill")) {
        for (const Direction& words : kDirections)
            for (const char* side : {words.first, words.last}) plain.At(side) = Source::Word("0", rect.place);
    } else if (rect.kind == Source::Kind::Word && rect.text != "center") {
        rect.Fail("expected \"fill\", \"center\" or places like {left: 16, top: 16, size: [300, 40]}");
    }
    // The pointer leads into `rect`, not into `plain`, so it stays valid when "size" is removed
    // from the copy.
    if (const Source* size = rect.Find("size")) {
        if (size->items.size() != 2) size->Fail("expected a width and a height, as [300, 40]");
        plain.Remove("size");
        plain.At("width") = size->items[0];
        plain.At("height") = size->items[1];
    }
    return plain;
}

} // namespace

void ChangeRect(Source& rect, const Source& change) {
    const Source changes = ExpandShortForms(change);
    rect.kind = Source::Kind::Map;
    rect.place = change.place;
    // For example, {left: 16, width: 200} changed by {right: 8} becomes {width: 200, right: 8}.
    // Two new sides drop the old width as well, since SpanOf refuses all three together. A word
    // clears both axes, because "center" expands to no members that would do so.
    for (const Direction& words : kDirections) {
        const bool first = changes.Find(words.first), last = changes.Find(words.last);
        if (first || last || changes.Find(words.middle) || change.kind == Source::Kind::Word)
            for (const char* word : {words.first, words.last, words.middle}) rect.Remove(word);
        if (first && last) rect.Remove(words.length);
    }
    for (const Source::Member& member : changes.members) {
        // A pivot concerns both axes and is no word of kDirections, so an older one outlasts a new
        // placement.
        if (member.name == "pivot") {
            rect.At("pivot") = member.value;
            continue;
        }
        bool known = false;
        for (const Direction& words : kDirections)
            for (const char* word : {words.first, words.last, words.middle, words.length})
                known = known || member.name == word;
        if (!known)
            throw ContentError(member.place,
                               "a rect has no \"" + member.name +
                                   "\"; it has left, right, top, bottom, x, y, width, height, size, pivot");
        rect.At(member.name) = member.value;
    }
}

Json RectToJson(const Source& rect, const Look& look) {
    std::array<Span, 2> spans;
    for (int i = 0; i < 2; ++i) spans[i] = SpanOf(rect, kDirections[i], look);
    Json fields = Json::object();
    if (const Source* pivot = rect.Find("pivot")) {
        if (pivot->items.size() != 2) pivot->Fail("expected two numbers, as [0.5, 0]");
        fields["pivot"] = Json::array();
        for (int i = 0; i < 2; ++i) {
            Span& span = spans[i];
            const float wanted = look.Number(pivot->items[i]), was = (span.anchorFrom + span.anchorTo) / 2;
            // Size 0 at a single anchor also stands for a missing width or height, so the shift
            // below can't be computed.
            if (span.size == 0 && span.anchorFrom == span.anchorTo && wanted != was)
                pivot->Fail("a pivot of its own needs a width and a height");
            // Moves the position along with the pivot, so that the rectangle stays in place: left
            // 16 and width 300 with pivot 0.5 gives 16 + 0.5 * 300 = 166.
            span.position += (wanted - was) * span.size;
            fields["pivot"].push_back(wanted);
        }
    }
    const auto& [across, up] = spans;
    fields["anchor"] = {across.anchorFrom, up.anchorFrom, across.anchorTo, up.anchorTo};
    fields["position"] = {across.position, up.position};
    fields["size"] = {across.size, up.size};
    return fields;
}

} // namespace engine
