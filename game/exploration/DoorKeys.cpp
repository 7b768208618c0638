/*
 * Deals at most one elevator key and one gold key to random monsters, the elevator key first, so
 * that a lone monster gets that one if the map has both doors.
 */
#include "game/exploration/DoorKeys.h"

#include "engine/base/Random.h"

#include <algorithm>

namespace game {

std::vector<DoorType> DrawKeys(std::size_t monsters, const std::vector<DoorParam>& doors) {
    std::vector<DoorType> keys(monsters, DoorType::Unlocked);
    for (const DoorType key : {DoorType::Elevator, DoorType::Gold}) {
        if (std::ranges::find(doors, unsigned(key), &DoorParam::type) == doors.end()) continue;
        if (std::ranges::find(keys, DoorType::Unlocked) == keys.end()) continue;
        int carrier;
        // Draws again until a monster without a key comes up; the check above ensures that there
        // is one, or this would never end.
        do carrier = Random::Int(0, int(monsters));
        while (keys[carrier] != DoorType::Unlocked);
        keys[carrier] = key;
    }
    return keys;
}

} // namespace game
