/*
 * Static helpers that build scene objects through the current World, switch whole groups of
 * children, and do small sums for random picks, distances and a pulsing image. The creating
 * functions build on each other: LoadOrCreateChild falls back to AddChild or CreateEmptyObject,
 * and cubes and quads share CreateMesh. No state is kept between calls.
 */
#include "game/core/screens/CommonTool.h"

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/contacts/Collider.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/scene/World.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>

#include <filesystem>

namespace game {

// New objects

Object& CommonTool::AddChild(Object* parent, const Object& source, std::string name) {
    Object& child = World::Current().Instance(source, parent);
    ResetTransform(child);
    if (!name.empty()) child.name = std::move(name);
    // The instance is switched on explicitly, so the source may be an inactive template.
    child.SetActive(true);
    return child;
}

Object& CommonTool::CreateEmptyObject(Object& parent, std::string name) {
    Object& object = World::Current().Create(std::move(name));
    object.SetParent(&parent);
    return object;
}

Object& CommonTool::LoadOrCreateChild(Object& parent, std::string name, const Object* source) {
    // An existing child is returned as it is: the source isn't compared with it, and its transform
    // and active flag stay untouched.
    if (Object* child = parent.Find(name)) return *child;
    return source ? AddChild(&parent, *source, std::move(name)) : CreateEmptyObject(parent, std::move(name));
}

static Object& CreateMesh(std::string name, MeshShape shape, const glm::vec3& pos, const glm::vec3& scale,
                          const glm::quat& rotation) {
    Object& object = World::Current().Create(std::move(name));
    object.Place().SetLocalPosition(pos);
    object.Place().SetLocalScale(scale);
    object.Place().SetLocalRotation(rotation);
    object.Add<MeshRenderer>().shape = shape;
    return object;
}

Object& CommonTool::CreateCube(const glm::vec3& pos, const glm::vec3& scale, const glm::quat& rotation) {
    Object& cube = CreateMesh("Cube", MeshShape::Box, pos, scale, rotation);
    // The collider is what sets a cube apart from a quad, which gets only a renderer.
    cube.Add<BoxCollider>();
    return cube;
}

Object& CommonTool::CreateQuad(const glm::vec3& pos, const glm::vec3& scale, const glm::quat& rotation) {
    return CreateMesh("Quad", MeshShape::Quad, pos, scale, rotation);
}

// Existing objects

void CommonTool::DestroyAllChild(Object& parent) {
    for (const auto& child : parent.Children()) child->Destroy();
}

/// Walks by index, since a child's callback may add more children.
static void SetChildrenActive(Object& parent, bool active) {
    for (std::size_t i = 0; i < parent.Children().size(); ++i) parent.Children()[i]->SetActive(active);
}

void CommonTool::HideAllChild(Object& parent) {
    SetChildrenActive(parent, false);
}
void CommonTool::ShowAllChild(Object& parent) {
    SetChildrenActive(parent, true);
}

void CommonTool::SetAllChildLayer(Object& go, int layer) {
    go.layer = layer;
    // The recursion goes through every child, whether active or not.
    for (const auto& child : go.Children()) SetAllChildLayer(*child, layer);
}

void CommonTool::SetEnable(Object& go, bool show) {
    // Under an inactive parent the object already counts as hidden, so `show` false leaves its own
    // flag alone, and it can appear once the parent is activated.
    if (go.ActiveInHierarchy() != show) go.SetActive(show);
}

// True enables the renderers and false disables them, whatever the name suggests.
void CommonTool::HideMeshRenderer(Object& go, bool show) {
    for (MeshRenderer* mesh : go.GetAllBelow<MeshRenderer>()) mesh->SetEnabled(show);
}

// Numbers

float CommonTool::GetHorizontalDistance(const glm::vec3& position1, const glm::vec3& position2) {
    // Only x and z are compared: (0, 9, 0) and (3, 1, 4) are 5 apart.
    return glm::distance(glm::vec2(position1.x, position1.z), glm::vec2(position2.x, position2.z));
}

glm::vec2 CommonTool::RandomAnnulus2(float min, float max) {
    const float radius = Random::Float(min, max);
    const float x = Random::Float(-radius, radius);
    // Pythagoras puts the point exactly at the drawn radius: radius 5 and x 3 give y 4 or -4. As x
    // is drawn evenly, the angle is not.
    const float y = std::sqrt(radius * radius - x * x);
    return {x, Random::Int(0, 100) > 50 ? y : -y};
}

int CommonTool::RandomIdFromExcel(std::span<const int> items, int currentGemId) {
    const int count = int(items.size());
    const int first = Random::Int(0, count);
    // With a single item there is nothing else to choose, and the draw below would have an empty
    // range.
    if (count == 1 || (currentGemId != -1 && items[first] != currentGemId)) return items[first];
    const int other = Random::Int(0, count - 1);
    // Picks evenly among the other indexes by stepping over `first`: with 4 items and first 1, the
    // draws 0, 1 and 2 give the indexes 0, 2 and 3. Only the index is skipped, so the ids have to
    // be distinct. Without a current id this second draw is made too, and its result is still
    // random.
    return items[other < first ? other : other + 1];
}

bool CommonTool::IsContainInBoolArray(const std::vector<bool>& array, bool value) {
    return std::ranges::find(array, value) != array.end();
}

void CommonTool::Bling(float interval, float timer, Image& image, const Color& color, float min, float max) {
    // The distance to the nearer end of the interval is at most half of it, so the factor below
    // peaks at 0.5. With the default limits and an interval of 2, timer 0 gives alpha 0.5, timer 1
    // gives 0.75 and timer 1.5 gives 0.625.
    const float fromEnd = timer < interval / 2 ? timer : interval - timer;
    image.color = color.WithAlpha(min + (max - min) * fromEnd / interval);
}

std::vector<std::string> CommonTool::GetPathInDictory(const std::string& dirPath, const std::string& postfix) {
    std::vector<std::string> paths;
    for (const auto& entry : std::filesystem::directory_iterator(dirPath)) {
        // The extension includes its dot and is compared with case, so ".png" doesn't match
        // "A.PNG". A folder that doesn't exist makes the iterator throw.
        if (!entry.is_regular_file() || entry.path().extension() != postfix) continue;
        const std::string path = entry.path().string();
        const std::size_t start = path.find("Assets");
        // For example, "D:/Work/Assets/UI/a.png" becomes "Assets/UI/a.png".
        paths.push_back(start == path.npos ? path : path.substr(start));
        Log::Info("{0}", paths.back());
    }
    return paths;
}

} // namespace game
