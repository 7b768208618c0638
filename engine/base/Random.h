#pragma once

#include <cstdint>
#include <vector>

// The source of all random numbers in the game. Each thread has its own generator.
//
// A test fixes the seed, or scripts the draws: Random::Script({0.25, 3}) makes the next two draws give
// 0.25 and 3.

namespace engine {

class Random {
public:
    static void Seed(std::uint32_t seed);

    /// Returns a number from lowest to highest, both included.
    static float Float(float lowest = 0, float highest = 1);
    /// Returns a number from lowest to end, with end excluded. An empty range gives lowest and uses no draw.
    static int Int(int lowest, int end);

    /// Sets the results of the next draws. An empty list ends the script.
    static void Script(const std::vector<double>& draws);
    /// Returns how many scripted draws are left.
    static std::size_t Scripted();
};

} // namespace engine
