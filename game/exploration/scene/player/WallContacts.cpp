/*
 * Keeps a list of touched walls and bends a movement direction along them. Add fixes a wall's side
 * from its position relative to the character at that moment, and Slide later reads only these
 * sides, so an entry must leave through Remove or Clear when the contact ends.
 */
#include "game/exploration/scene/player/WallContacts.h"

#include <algorithm>

namespace game {

namespace {

bool Contains(const std::string& name, std::string_view part) {
    return name.find(part) != std::string::npos;
}

/// 0 counts as positive.
float Sign(float value) {
    return value < 0 ? -1.0f : 1.0f;
}

} // namespace

bool WallContacts::Add(Object& wall, const glm::vec3& character) {
    const bool alongX = Contains(wall.name, "OppositeWall") || Contains(wall.name, "little_wall_0");
    if (!alongX && !Contains(wall.name, "SideWall")) return false;
    if (std::ranges::any_of(walls_, [&](const Wall& known) { return known.object == &wall; })) return false;

    const glm::vec3 place = wall.Place().Position();
    const Side side =
        alongX ? (place.z > character.z ? Side::Up : Side::Down) : (place.x > character.x ? Side::Right : Side::Left);
    walls_.push_back({&wall, side});
    return true;
}

void WallContacts::Remove(const Object& wall) {
    std::erase_if(walls_, [&](const Wall& known) { return known.object == &wall; });
}

bool WallContacts::Touches(Side side) const {
    // A wall destroyed while touched can leave a null Ref behind, which must not count.
    return std::ranges::any_of(walls_, [&](const Wall& wall) { return wall.object && wall.side == side; });
}

glm::vec2 WallContacts::Slide(const glm::vec2& dir) const {
    const bool up = Touches(Side::Up), down = Touches(Side::Down);
    const bool left = Touches(Side::Left), right = Touches(Side::Right);
    // In a corner the direction stays, and the colliders stop the body.
    if ((up || down) == (left || right)) return dir;

    const float length = glm::length(dir);
    // With a wall above, (0.6, 0.8) has length 1 and becomes (1, 0), and (-0.6, 0.8) becomes (-1,
    // 0). Heading straight in, (0, 1) also gives (1, 0), because Sign treats 0 as positive.
    if ((up && dir.y >= 0) || (down && dir.y <= 0)) return {length * Sign(dir.x), 0};
    if ((left && dir.x <= 0) || (right && dir.x >= 0)) return {0, length * Sign(dir.y)};
    return dir;
}

} // namespace game
