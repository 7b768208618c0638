#include "engine/scene/World.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;

namespace {

std::vector<std::string> calls;

/// Writes down its callbacks.
class Witness : public Component {
public:
    void OnCreated() override { Note("created"); }
    void OnShown() override { Note("shown"); }
    void OnStarted() override { Note("started"); }
    void OnFrame(float) override { Note("frame"); }
    void OnHidden() override { Note("hidden"); }
    void OnDestroyed() override { Note("destroyed"); }

    FIELDS(Witness)

private:
    void Note(std::string call) { calls.push_back(Owner()->name + " " + call); }
};

class ObjectTest : public testing::Test {
protected:
    ObjectTest() { calls.clear(); }

    std::vector<std::string> Calls() { return std::exchange(calls, {}); }

    World world;
};

TEST_F(ObjectTest, CallsComeInOrderOverALife) {
    Object& hidden = world.Create("top");
    hidden.SetActive(false);
    world.Create("child", &hidden).Add<Witness>();
    hidden.Add<Witness>();
    world.Frame(0.02f);
    EXPECT_THAT(Calls(), ElementsAre());

    hidden.SetActive(true);
    EXPECT_THAT(Calls(), ElementsAre("top created", "child created", "top shown", "child shown"));
    world.Frame(0.02f);
    EXPECT_THAT(Calls(), ElementsAre("top started", "child started", "top frame", "child frame"));
    hidden.SetActive(false);
    hidden.SetActive(true);
    EXPECT_THAT(Calls(), ElementsAre("top hidden", "child hidden", "top shown", "child shown"));
    hidden.Destroy();
    world.Frame(0.02f);
    EXPECT_THAT(Calls(), ElementsAre("top hidden", "child hidden", "top destroyed", "child destroyed"));
}

} // namespace
