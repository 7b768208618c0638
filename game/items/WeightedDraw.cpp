/*
 * Turns random numbers into a weighted choice of one index, or into a choice of several entries
 * without replacement.
 */
#include "game/items/WeightedDraw.h"

#include "engine/base/Random.h"

#include <algorithm>

namespace game {
inline namespace Utils {

int RandomAmongList(const std::vector<IDProbabilityPair>& list, bool enableEmpty) {
    if (list.empty()) return -1;
    const int last = int(list.size()) - 1;
    const float draw = Random::Float();
    float from = 0;
    for (int i = 0; i <= last; ++i) {
        // With P of 0.2 and 0.5, a draw of 0.6 gives index 1. A draw of 0.8 gives -1 if the result
        // may be empty, otherwise index 1 too, because the last range is stretched to 1.
        const float to = i == last && !enableEmpty ? 1 : from + list[i].P;
        if (from <= draw && draw < to) return i;
        from = to;
    }
    return enableEmpty ? -1 : last;
}

std::vector<int> RandomAmongList(std::vector<int> list, int num) {
    std::vector<int> drawn;
    for (int left = std::min(num, int(list.size())); left > 0; --left) {
        const auto picked = list.begin() + Random::Int(0, int(list.size()));
        drawn.push_back(*picked);
        list.erase(picked);
    }
    return drawn;
}

} // namespace Utils
} // namespace game
