#pragma once

#include "engine/contacts/Plane.h"
#include "game/records/Engine.h"

#include <optional>
#include <vector>

// The cheapest ways from where the player stands to everything on the floor, on a fine grid. Walls, furniture and
// doors that the player can't open block a way. Hazards, and things that react when they are touched, make it dearer.

namespace engine {
class Object;
}

namespace game::climb {

struct Route {
    /// In x and z. The last one lies within the target, so that following the route ends with a touch.
    std::vector<glm::vec2> points;
    float cost = 0;
};

glm::vec2 PlayersPlace();

class Routes {
public:
    Routes();

    /// Returns nothing if the target can't be reached.
    std::optional<Route> To(const Object& target) const;

private:
    void AddObstacles();
    void AddToll(const Rectangle& area, float reach, float toll);
    void Spread();
    /// Returns the cells whose middle is nearer to the area than `reach`.
    std::vector<int> CellsNear(const Rectangle& area, float reach) const;
    glm::vec2 MiddleOf(int cell) const;

    int columns_ = 0, rows_ = 0;
    /// By cell: what entering it costs, what the cheapest way to it costs, and the cell before it on that way.
    std::vector<float> tolls_, costs_;
    std::vector<int> previous_;
};

} // namespace game::climb
