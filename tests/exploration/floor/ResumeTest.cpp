/*
 * Checks that an exploration floor comes back from a saved game, and that a newly built one has
 * its layers, floor slab and doors. The fixture registers the components, opens the package, gives
 * one box row and one monster row, and installs a save. The restoring tests change that save first
 * and then call Resume, which builds the floor before it puts monsters and boxes on it. The layout
 * tests pass false to those steps instead.
 */
#include "engine/app/Components.h"
#include "engine/contacts/Collider.h"
#include "engine/scene/World.h"
#include "game/designdata/rows/FloorRows.h"
#include "game/designdata/rows/MonsterRows.h"
#include "game/exploration/scene/LevelAgent.h"
#include "game/exploration/scene/MonsterControl.h"
#include "game/exploration/scene/floor/DoorAgent.h"
#include "game/records/GameProgressData.h"
#include "tests/base/TestFolder.h"
#include "tests/exploration/floor/DrawnMap.h"
#include "tests/items/Tables.h"

#include <gmock/gmock.h>

#include <filesystem>

using namespace testing;

namespace game {

// A column is half a unit wide. G is column 17, so the doorway covers x from 8.5 to 9, and SS
// covers 1.5 to 2.5 with its middle at 2. The expected positions below rest on this.
static const LevelData kMap = Drawn(R"(
###################################
#        11      #                #
#                #                #
#                #                #
#                #                #
#                G                #
#                #                #
#                #                #
#  SS        xx  #                #
###################################
)");

/// A fixture for floors that are restored from a saved game.
class ResumedFloor : public Test {
protected:
    // The members below are initialised before this body runs, so the world and its LevelAgent
    // already exist when the components and rows arrive.
    ResumedFloor() {
        AddEngineComponents();
        // Finds the package beside the running executable, whatever the working directory is.
        Resources::Open(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "package");
        GiveRows<Item_Item>({{.ID = EnumID::Box_TreasureBox_ID, .Path = "Blueprints/Box/TreasureBox"}});
        GiveRows<Monster_Monster>({{.ID = EnumID::Monster_Monster1Mutants_ID,
                                    .ExplorePath = "Blueprints/Character/Rigs/Monsters/Explore/Mutants",
                                    .HP = 80,
                                    .ElementCounter = "[]"}});
        auto fresh = std::make_unique<GameProgressData>();
        // Slot 0 must hold a role, because the position test writes through it.
        fresh->Roles[0].emplace();
        GameProgressData::Install(std::move(fresh));
        world.Create("PlayerBornPoint");
    }
    // Runs before the members are destroyed, so the world is taken down without a save, and the
    // next test inherits none.
    ~ResumedFloor() override { GameProgressData::Install(nullptr); }

    // A failed assertion leaves just this function, so nothing is put on a floor that couldn't be
    // built.
    void Resume() {
        ASSERT_TRUE(level.ConstructLevel(kMap, true));
        level.CreateMonsters(true);
        level.CreateBoxes(true);
    }

    World world;
    LevelAgent& level = world.Create("LevelAgent").Add<LevelAgent>();
    GameProgressData& savedGame() { return *GameProgressData::Instance(); }
};

TEST_F(ResumedFloor, HasWhatTheSaveRemembers) {
    savedGame().DoorDatas = {{.type = int(DoorType::Unlocked)}};
    // The first monster stands in the second room. The second, at x = -3, is off the floor and
    // must be dropped.
    savedGame().MonsterDatas = {{.ID = 30001, .keyType = 2, .curHP = 5, .posX = 12, .posZ = 3},
                                {.ID = 30001, .posX = -3, .posZ = 3}};
    // Likewise the box at z = 900 is beyond the floor, so one box of two remains.
    savedGame().BoxDatas = {{.ID = 42000, .posX = 1, .posZ = 1}, {.ID = 42000, .posX = 1, .posZ = 900}};
    Resume();
    EXPECT_EQ(level.doorList[0]->param.type, unsigned(DoorType::Unlocked)) << "opened before";
    EXPECT_EQ(level.doorList[0]->doorType, DoorType::Gold) << "and still looks like gold";
    ASSERT_EQ(level.monsterNode->Children().size(), 1u);
    const MonsterControl& monster = *level.monsterNode->Child(0)->Get<MonsterControl>();
    EXPECT_EQ(monster.keyType, 2);
    // Health comes from the row's 80, not from the saved 5.
    EXPECT_EQ(monster.curHP, 80);
    EXPECT_EQ(monster.Owner()->Place().Position().x, 12);
    EXPECT_EQ(level.boxNode->Children().size(), 1u);
}

TEST_F(ResumedFloor, OpensAllDoorsWhenTheSaveDoesNotFit) {
    // Two saved doors can't belong to a map with one, so the gold door must end up unlocked rather
    // than shut the player in.
    savedGame().DoorDatas = {{.type = 1}, {.type = 1}};
    Resume();
    EXPECT_EQ(level.doorList[0]->param.type, unsigned(DoorType::Unlocked));
}

TEST_F(ResumedFloor, PutsTheRoleWhereItStood) {
    struct {
        const char* where;
        float x, z;
        int room;
        float startX;
    } places[] = {
        {"in the second room", 12, 4, 1, 12},
        {"in the doorway", 8.6f, 4, 0, 8.6f},
        {"in a corner of the walls", 0.2f, 0.2f, 0, 2},
        {"somewhere else", 50, 4, 0, 2},
        {"nowhere", -1, -1, 0, 2},
    };
    // The same level is rebuilt for each place. The corner case follows the doorway, so its 2
    // can't be left over from the 8.6 before it.
    for (const auto& place : places) {
        savedGame().Roles[0]->posX = place.x;
        savedGame().Roles[0]->posZ = place.z;
        Resume();
        EXPECT_EQ(level.CurRoomId, place.room) << place.where;
        EXPECT_FLOAT_EQ(level.playerBornPoint->Place().Position().x, place.startX) << place.where;
    }
}

static const LevelData kTwoRows = Drawn(R"(
##################
#                #
#      11        #
#                #
#                #
#                #
#                #
#                #
#                #
########DD########
#                #
#                #
#                #
#                #
#                #
#                #
#                #
#  SS        xx  #
##################
)");

TEST_F(ResumedFloor, HasItsPartsOnTheirLayers) {
    // Nothing here fills the save, so the box and the monster must come from the drawing.
    ASSERT_TRUE(level.ConstructLevel(kTwoRows, false));
    level.CreateMonsters(false);
    level.CreateBoxes(false);
    const Object& floor = *level.Owner();
    // A partsLayer of -1 means that the first child isn't looked at.
    const struct {
        const char* name;
        int layer, partsLayer;
    } things[] = {
        {"Floor_0", 12, -1},    {"OppositeWall_0_0", 14, -1},  {"SideWall_0_0", 13, -1}, {"OppositeDoor_0_0_1", 13, 14},
        {"Exit(Clone)", 0, 10}, {"TreasureBox(Clone)", 0, 10}, {"Mutants(Clone)", 9, 9},
    };
    for (const auto& thing : things) {
        const Object* object = floor.FindDeep(thing.name);
        ASSERT_TRUE(object) << thing.name;
        EXPECT_EQ(object->layer, thing.layer) << thing.name;
        if (thing.partsLayer >= 0) EXPECT_EQ(object->Child(0)->layer, thing.partsLayer) << thing.name;
    }
    const Object* slab = floor.FindDeep("FloorCollider");
    ASSERT_TRUE(slab);
    // The centre is half the size, 9 / 2 and 17.5 / 2. Half the thickness below zero puts the
    // slab's top at y = 0.
    EXPECT_EQ(slab->Place().Position(), glm::vec3(4.5f, -0.25f, 8.75f));
    EXPECT_EQ(slab->Get<BoxCollider>()->size, glm::vec3(9, 0.5f, 17.5f));
}

TEST_F(ResumedFloor, HasDoorsWithoutAnExitMarkerToo) {
    namespace fs = std::filesystem;
    const TestFolder folder;
    const fs::path built = fs::read_symlink("/proc/self/exe").parent_path() / "package";
    fs::create_directory(folder.Path() / "Blueprints");
    for (const char* below : {"", "Blueprints"})
        for (const fs::directory_entry& entry : fs::directory_iterator(built / below))
            if (const fs::path name = entry.path().filename(); name != "Blueprints" && name != "Exit.template")
                fs::create_symlink(entry, folder.Path() / below / name);
    Resources::Open(folder.Path());
    ASSERT_TRUE(level.ConstructLevel(kTwoRows, false));
    EXPECT_EQ(level.doorList.size(), 1u);
    EXPECT_TRUE(level.exitNode->Children().empty());
}

} // namespace game
