/*
 * Finds the cheapest ways across a floor with one search that starts at the player. The
 * constructor gives every cell a toll, raises the tolls around obstacles, and spreads the costs
 * from the player's place. To then only looks up the cheapest cell at a target and follows the
 * previous cells back. The result is a snapshot: once the player has moved or a door has changed,
 * new Routes are needed.
 */
#include "tests/climb/Routes.h"

#include "engine/contacts/Contacts.h"
#include "game/devtools/tours/TourSteps.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/LevelAgent.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/exploration/scene/floor/DoorAgent.h"
#include "game/exploration/scene/objects/Hazards.h"
#include "game/items/Inventory.h"

#include <queue>

namespace game::climb {
namespace {

constexpr float kCell = 0.25f;
// Infinity outlasts the maximum in AddToll, and a cost that includes it is never below another, so
// Spread never enters such a cell.
constexpr float kBlocked = std::numeric_limits<float>::infinity();
/// The radius of the player's body, and the distance from things at which it walks when there is room.
constexpr float kBody = 0.42f, kComfort = 0.85f;

bool CanPass(const DoorAgent& door) {
    using enum GlobalEnums::StoryPropType;
    const auto type = DoorType(door.param.type);
    return type == DoorType::Unlocked || (type == DoorType::Elevator && Inventory().HasKey(ElevatorKeyStoryProp)) ||
           (type == DoorType::Gold && Inventory().HasKey(BoxKeyStoryProp));
}

bool IsInTheWorld(const BoxCollider* box) {
    return box && box->touches && box->Enabled() && box->Owner()->ActiveInHierarchy();
}

/// A thing reacts to its sensor if it has one, and otherwise to its body.
const BoxCollider* TouchedPartOf(const Object& thing) {
    // The first live box is kept until a sensor turns up, and the first sensor then stays. Without
    // a live box the result is null.
    const BoxCollider* part = nullptr;
    for (const BoxCollider* box : thing.GetAllBelow<BoxCollider>())
        if (IsInTheWorld(box) && (!part || (box->sensor && !part->sensor))) part = box;
    return part;
}

} // namespace

glm::vec2 PlayersPlace() {
    const glm::vec3 place = TourPlayer().Owner()->Place().Position();
    return {place.x, place.z};
}

Routes::Routes() {
    const FloorGrid& grid = BattleManager::Instance().levelAgent->grid;
    columns_ = int(float(grid.Width()) * UnitPerGrid / kCell);
    rows_ = int(float(grid.Depth()) * UnitPerGrid / kCell);
    // With a toll of 1, a straight way over four free cells costs 4. The tolls must be complete
    // before Spread reads them.
    tolls_.assign(columns_ * rows_, 1);
    AddObstacles();
    Spread();
}

// Cells are numbered row by row. With 100 columns, cell 205 is column 5 of row 2, and its middle
// is at (1.375, 0.625).
glm::vec2 Routes::MiddleOf(int cell) const {
    return (glm::vec2(cell % columns_, cell / columns_) + 0.5f) * kCell;
}

std::vector<int> Routes::CellsNear(const Rectangle& area, float reach) const {
    // Clamped to the grid, since an area near the edge may reach beyond it.
    const glm::ivec2 first = glm::max(glm::ivec2((area.min - reach) / kCell), 0);
    const glm::ivec2 last = glm::min(glm::ivec2((area.max + reach) / kCell), {columns_ - 1, rows_ - 1});
    std::vector<int> cells;
    for (int row = first.y; row <= last.y; ++row)
        for (int cell = row * columns_ + first.x; cell <= row * columns_ + last.x; ++cell)
            if (Gap(MiddleOf(cell), reach, area) < 0) cells.push_back(cell);
    return cells;
}

void Routes::AddToll(const Rectangle& area, float reach, float toll) {
    // The highest toll wins and tolls don't add up, so the order of the obstacles doesn't matter.
    for (int cell : CellsNear(area, reach)) tolls_[cell] = std::max(tolls_[cell], toll);
}

void Routes::AddObstacles() {
    for (const BoxCollider* box : World::Current().Get<Contacts>().Boxes()) {
        if (!IsInTheWorld(box)) continue;
        const Object& object = *box->Owner();
        const DoorAgent* door = object.GetInParents<DoorAgent>();
        // A door's sensor costs nothing, and neither does the door itself if it lets the player
        // through. Otherwise no way would lead past it.
        if (door && (box->sensor || (object.name.starts_with("door_") && CanPass(*door)))) continue;
        // Such a sensor is only dear to cross, never blocked, so a target behind it stays
        // reachable.
        if (box->sensor && !object.Get<CharacterControl>()) {
            AddToll(box->Footprint(), kComfort, object.Get<Obstacle>() ? 40 : 8);
            continue;
        }
        // The wide ring makes closeness dear, and the narrow one below overrides it where the
        // player's body would collide.
        AddToll(box->Footprint(), kComfort, object.Get<CharacterControl>() ? 20 : 3);
        // A hater lets everybody through, but attacks.
        AddToll(box->Footprint(), kBody, box->sensor ? 200 : kBlocked);
    }
}

void Routes::Spread() {
    costs_.assign(tolls_.size(), kBlocked);
    previous_.assign(tolls_.size(), -1);
    using Entry = std::pair<float, int>;
    std::priority_queue<Entry, std::vector<Entry>, std::greater<>> open;
    // The player's own cell can be blocked while it leans against something.
    for (int cell : CellsNear({PlayersPlace(), PlayersPlace()}, 0.4f))
        if (tolls_[cell] < kBlocked) open.push({costs_[cell] = 0, cell});

    while (!open.empty()) {
        const auto [cost, cell] = open.top();
        open.pop();
        // A cell is pushed again whenever a cheaper way to it is found. This skips the outdated
        // entries.
        if (cost > costs_[cell]) continue;
        for (int up : {-1, 0, 1}) {
            for (int right : {-1, 0, 1}) {
                const int row = cell / columns_ + up, column = cell % columns_ + right, next = row * columns_ + column;
                if (row < 0 || row >= rows_ || column < 0 || column >= columns_) continue;
                // The toll is that of the cell being entered. A diagonal step into a toll of 8
                // costs 11.28.
                const float nextCost = cost + tolls_[next] * (up != 0 && right != 0 ? 1.41f : 1);
                if (nextCost >= costs_[next]) continue;
                previous_[next] = cell;
                open.push({costs_[next] = nextCost, next});
            }
        }
    }
}

std::optional<Route> Routes::To(const Object& target) const {
    const BoxCollider* part = TouchedPartOf(target);
    if (!part) return std::nullopt;
    const Rectangle area = part->Footprint();
    // The player can step into a sensor, but the cells within 0.42 of a solid body are blocked. A
    // reach of 0.67 leaves a ring of cells to stand on.
    const std::vector<int> ends = CellsNear(area, part->sensor ? 0.2f : kBody + kCell);
    const auto end = std::ranges::min_element(ends, {}, [this](int cell) { return costs_[cell]; });
    if (end == ends.end() || costs_[*end] == kBlocked) return std::nullopt;

    // The extra last point lies 0.1 inside the target. If the target is narrower than 0.2, the
    // upper limit is raised to the lower one: from 1 to 1.1, both are 1.1.
    Route route{{glm::clamp(MiddleOf(*end), area.min + 0.1f, glm::max(area.max - 0.1f, area.min + 0.1f))},
                costs_[*end]};
    // The way is collected from its end, until a starting cell's previous cell of -1 stops it, and
    // is then reversed.
    for (int cell = *end; cell >= 0; cell = previous_[cell]) route.points.push_back(MiddleOf(cell));
    std::ranges::reverse(route.points);
    return route;
}

} // namespace game::climb
