/*
 * Draws random numbers from a generator, or from a scripted list for as long as that has entries.
 * Each scripted draw is used once, in order, and doesn't advance the generator. Both belong to the
 * calling thread, so Seed and Script have no effect on others.
 */
#include "engine/base/Random.h"

#include "engine/base/Log.h"

#include <algorithm>
#include <cmath>
#include <deque>
#include <random>

namespace engine {

namespace {

// A thread that never calls Seed starts from the default seed and so gets the same sequence on
// every run.
thread_local std::mt19937 generator;
thread_local std::deque<double> script;

// Needs a script that isn't empty. A draw outside the range is logged and moved to the nearest
// bound.
double NextScripted(double lowest, double highest) {
    const double draw = script.front();
    script.pop_front();
    Log::Assert(draw >= lowest && draw <= highest, "Scripted draw {0} is not from {1} to {2}", draw, lowest, highest);
    return std::clamp(draw, lowest, highest);
}

} // namespace

void Random::Seed(std::uint32_t seed) {
    generator.seed(seed);
}

float Random::Float(float lowest, float highest) {
    if (!script.empty()) return static_cast<float>(NextScripted(lowest, highest));
    constexpr float steps = (1 << 24) - 1;
    // The upper 24 bits fit a float exactly. Divided by 16777215 they give a share from 0 to 1,
    // both included, so `highest` itself can come up.
    const float share = static_cast<float>(generator() >> 8) / steps;
    return std::lerp(lowest, highest, share);
}

int Random::Int(int lowest, int end) {
    // An empty range uses up neither a scripted draw nor a generated one.
    if (end <= lowest) return lowest;
    if (!script.empty()) return static_cast<int>(NextScripted(lowest, end - 1.0));
    const auto range = static_cast<std::uint64_t>(static_cast<std::int64_t>(end) - lowest);
    // Scales 32 random bits to the range without a division. For Int(1, 7) the range is 6, and a
    // draw of 0x80000000 gives 6 * 2^31 >> 32 = 3, so the result is 4. The range is 64 bits wide
    // because end - lowest can exceed an int.
    return static_cast<int>(lowest + static_cast<std::int64_t>(generator() * range >> 32));
}

void Random::Script(const std::vector<double>& draws) {
    // Replaces draws left from an earlier script; an empty list returns to the generator.
    script.assign(draws.begin(), draws.end());
}
std::size_t Random::Scripted() {
    return script.size();
}

} // namespace engine
