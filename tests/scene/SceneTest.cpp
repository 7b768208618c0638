/*
 * Checks how a World loads, switches and unloads scenes. A scene is registered as a name with a
 * function that fills a World, and LoadScene and UnloadScene return handles whose progress the
 * frames move on. The fixture opens "Launch" and empties the shared record of Witness, so each
 * test starts with one running object and no recorded calls.
 */
#include "tests/scene/Witness.h"

namespace {

class SceneTest : public testing::Test {
protected:
    SceneTest() {
        world.AddScene("Launch", [](World& scene) { scene.Create("launcher").Add<Witness>(); });
        world.AddScene("test", [](World& scene) {
            scene.Create("first").Add<Witness>();
            scene.Create("second").Add<Witness>();
        });
        world.LoadScene("Launch");
        // The load is carried out by a frame, not by LoadScene itself.
        world.Frame(0);
        Witness::Calls();
    }

    World world;
};

TEST_F(SceneTest, LoadsAsideAndTakesOverWhenAllowed) {
    const Ref<Object> launcher = world.Find("launcher");
    const auto load = world.LoadScene("test", false);
    EXPECT_EQ(load->Progress(), 0);
    world.Frame(0);
    world.Frame(0);
    // A load that may not take over stops at 0.9 however many frames pass, and its objects can't
    // be found until then.
    EXPECT_EQ(load->Progress(), 0.9f);
    EXPECT_FALSE(world.Find("first"));
    EXPECT_FALSE(world.Find("Launch")) << "a scene is no object";

    // Drops what the launcher recorded during the frames of waiting.
    Witness::Calls();
    load->AllowActivation();
    const auto unload = world.UnloadScene("Launch");
    world.Frame(0);
    EXPECT_TRUE(load->Ready() && unload->Ready());
    EXPECT_FALSE(launcher);
    // One frame does the whole change: the old scene is taken down before the new one wakes. Each
    // phase goes through all new objects before the next begins, so "second" is created before
    // "first" is shown.
    EXPECT_THAT(Witness::Calls(),
                ElementsAre("launcher: hidden", "launcher: destroyed", "first: created", "second: created",
                            "first: shown", "second: shown", "first: started", "second: started", "first: frame",
                            "second: frame", "first: late", "second: late"));
}

TEST_F(SceneTest, AMarkedObjectSurvives) {
    Object& root = world.Create("UIRoot");
    root.SurviveScenes();
    bool changed = false;
    const auto change = [&]() -> Routine {
        // The routine can see the end of the load only because its own object survives the change;
        // otherwise it would end with the old scene.
        co_await world.LoadScene("test");
        changed = true;
    };
    root.Add<Witness>().StartRoutine(change());
    Witness::Calls();
    world.Frame(0);
    EXPECT_TRUE(changed);
    EXPECT_EQ(world.Find("UIRoot"), &root);
    EXPECT_THAT(Witness::Calls(), testing::Not(testing::Contains("UIRoot: hidden")));
    // The surviving object belongs to no scene, so it outlives this unloading too.
    world.UnloadScene("test");
    world.Frame(0);
    EXPECT_FALSE(world.Find("first"));
    EXPECT_EQ(world.Find("UIRoot"), &root);
}

TEST_F(SceneTest, AnUnknownSceneLeavesTheOpenOne) {
    const auto load = world.LoadScene("nowhere");
    world.Frame(0);
    // The load is never ready, and the failure must not have closed the running scene.
    EXPECT_FALSE(load->Ready());
    EXPECT_TRUE(world.Find("launcher"));
}

} // namespace
