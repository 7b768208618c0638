#pragma once

#include <cstdint>
#include <vector>

// All chance in the game comes from here, one draw after the other from one generator. Each thread has its
// own.
//
// A test fixes the seed, or scripts the draws: Random::Script({0.25, 3}) makes the next two draws give
// 0.25 and 3.

namespace engine {

class Random {
public:
    static void Seed(std::uint32_t seed);

    /// From lowest to highest, both ends possible.
    static float Float(float lowest = 0, float highest = 1);
    /// From lowest to below end.
    static int Int(int lowest, int end);

    /// The results of the next draws; an empty list ends the script.
    static void Script(const std::vector<double>& draws);
    /// How many scripted draws are still to come.
    static std::size_t Scripted();
};

} // namespace engine
