/*
 * Two benchmarks run a system directly on a small world, without a whole world frame: Motion on 30
 * animated figures, Contacts on a body walking among boxes. Both warm up first, then read the
 * allocation counter, run the timed loop and hold the growth per iteration to a limit of 0. What
 * is allocated while building or on first use is therefore not counted.
 */
#include "engine/motion/Motion.h"
#include "benchmarks/common/Limits.h"
#include "engine/contacts/Contacts.h"
#include "engine/motion/RigPlayer.h"
#include "engine/scene/World.h"

#include <string>

// How long figures, clips and contacts take in a frame, on a floor of the size of the finished game.
// Nothing of it may allocate.

using namespace engine;

namespace {

constexpr float frame = 1 / 45.0f;

/// As large as a human one: 17 bones that all move, and 40 slots.
std::shared_ptr<const Rig> MakeRig() {
    // Bone i hangs on bone i / 2, so parents come before their children, and the longest chain is
    // 16, 8, 4, 2, 1, 0. The 40 slots go round the 17 bones, which gives the first six bones three
    // slots and the others two.
    constexpr int bones = 17, slots = 40;
    std::string boneList, slotList, keys;
    for (int i = 0; i < bones; ++i) {
        const std::string name = "b" + std::to_string(i);
        boneList += (i ? "," : "") + ("{\"name\": \"" + name) + "\", \"x\": 10, \"rotation\": 10" +
                    (i ? ", \"parent\": \"b" + std::to_string(i / 2) + "\"}" : "}");
        // The last key of each curve equals its first, so the loop closes without a jump.
        keys += (i ? ",\"" : "\"") + name +
                "\": {\"rotation\": [[0, -10], [0.3, 5], [0.5, 10], [1, -10]], \"y\": [[0, 0], [0.5, 2], [1, 0]]}";
    }
    for (int i = 0; i < slots; ++i)
        slotList += (i ? "," : "") + ("{\"name\": \"s" + std::to_string(i)) + "\", \"bone\": \"b" +
                    std::to_string(i % bones) +
                    "\", \"attachment\": \"a\", \"attachments\": {\"a\": {\"width\": 20, \"height\": 30}}}";
    return Rig::Read("{\"bones\": [" + boneList + "], \"slots\": [" + slotList +
                     "], \"animations\": [{\"name\": \"idle\", \"length\": 1, \"bones\": {" + keys +
                     "}, \"events\": [{\"time\": 0.5, \"name\": \"step\"}]}]}");
}

void ThirtyFigures(benchmark::State& state) {
    World world;
    const auto rig = MakeRig();
    std::vector<RigPlayer*> figures;
    for (int i = 0; i < 30; ++i) {
        RigPlayer& figure = world.Create("Figure").Add<RigPlayer>();
        figure.rig = rig;
        figure.Track().Set("idle", true);
        figures.push_back(&figure);
    }
    Motion& motion = world.Get<Motion>();
    // One step ahead of the count lets buffers grow to their size.
    motion.Animate(world, frame);
    const long before = Allocations();
    for (auto _ : state) {
        motion.Animate(world, frame);
        // Corners are worked out for all 30 * 40 = 1200 slots, as drawing would need them;
        // DoNotOptimize keeps the unused results from being dropped.
        for (RigPlayer* figure : figures)
            for (const RigPose::Slot& slot : figure->Pose().slots)
                benchmark::DoNotOptimize(figure->Pose().Corners(slot));
    }
    AtMost(state, 0, PerIteration(state, Allocations() - before), "allocations");
}
BENCHMARK(ThirtyFigures);

void AWalkAmongThreeHundredBoxes(benchmark::State& state) {
    World world;
    for (int i = 0; i < 300; ++i) {
        Object& object = world.Create("Box");
        // A grid of 20 by 15 boxes, 2 units apart. As a row has an even number, the odd boxes,
        // which are sensors, form whole columns between the solid ones.
        object.Place().SetPosition({i % 20 * 2, 0, i / 20 * 2});
        object.Add<BoxCollider>().sensor = i % 2;
    }
    Object& player = world.Create("Player");
    player.Place().SetPosition({1, 0, 1});
    player.Add<CircleCollider>().radius = 0.4f;
    // A child of the player, so it is carried along on the walk.
    CircleCollider& feeler = world.Create("Trigger", &player).Add<CircleCollider>();
    feeler.sensor = true;
    Body& body = player.Add<Body>();
    Contacts& contacts = world.Get<Contacts>();
    int steps = 0;
    const auto walk = [&] {
        // The direction turns every 300 steps, or 6 seconds: steps 1 to 299 go forward, 300 to 599
        // back.
        body.velocity = ++steps / 300 % 2 ? glm::vec3(-4, 0, -3) : glm::vec3(4, 0, 3);
        contacts.Step(world, 0.02f);
    };
    // Covers two full walks there and back, so contacts met on the way have been seen before
    // counting begins.
    for (int i = 0; i < 1200; ++i) walk();
    const long before = Allocations();
    for (auto _ : state) walk();
    AtMost(state, 0, PerIteration(state, Allocations() - before), "allocations");
}
BENCHMARK(AWalkAmongThreeHundredBoxes);

} // namespace
