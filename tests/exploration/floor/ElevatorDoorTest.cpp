/*
 * Puts the packaged elevator into a world and moves one visitor to and fro before its door. The
 * world and the visitor are shared by the visits, so their order matters: the door must close when
 * the player goes from 1 to 5, and open again on the return.
 */
#include "engine/app/Components.h"
#include "engine/app/Shell.h"
#include "engine/base/Text.h"
#include "engine/contacts/Collider.h"
#include "engine/scene/Template.h"
#include "game/records/Engine.h"

#include <gtest/gtest.h>

#include <filesystem>

namespace game {

TEST(ElevatorDoor, OpensOnlyWhileAPlayerIsNear) {
    AddEngineComponents();
    Resources::Open(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "package");
    World world;
    Shell::AddSystems(world);
    Object& elevator = world.Instance(Resources::Load<Template>("Blueprints/Building/Elevator")->Root());
    const Object& leaf = *elevator.Find("Door/door_normal_left");
    // An open leaf is recognised by its shrunken width, not by its position.
    const auto isOpen = [&] { return leaf.Place().LocalScale().x < 0.5f; };

    Object& visitor = world.Create("Visitor");
    visitor.Add<Body>();
    visitor.Add<CircleCollider>();
    const struct {
        const char* tag;
        float distance;
        bool opens;
    } visits[] = {{"Monster", 1, false}, {"Monster", 5, false}, {"Player", 5, false},
                  {"Player", 1, true},   {"Player", 5, false},  {"Player", 1, true}};
    for (const auto& visit : visits) {
        SCOPED_TRACE(Format("{0} at {1}", visit.tag, visit.distance));
        visitor.tag = visit.tag;
        visitor.Place().SetPosition({0, 0, -visit.distance});
        // Gives the door 30 frames of 0.02 seconds, 0.6 in all, to notice the visitor and finish
        // moving.
        for (int i = 0; i < 30; ++i) world.Frame(0.02f);
        EXPECT_EQ(isOpen(), visit.opens);
    }
}

} // namespace game
