#include "engine/contacts/Collider.h"
#include "game/core/resources/ResManager.h"
#include "game/designdata/rows/FloorRows.h"
#include "game/designdata/rows/StoryRows.h"
#include "game/exploration/MapFileNameList.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/LevelAgent.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/exploration/scene/floor/MapChoice.h"
#include "game/exploration/scene/objects/HoloGraphicTrigger.h"
#include "game/exploration/scene/objects/RadomEventBox.h"
#include "game/exploration/scene/objects/TreasureBox.h"
#include "game/exploration/screens/UIDialogManager.h"
#include "tests/core/StartedGame.h"

namespace game {

class Story : public StartedGame {
protected:
    Story() {
        Play("save hall");
        dialogs.OnStartDialogCallback = UIDialogManager::OnStartDialogWhenExploring;
        dialogs.OnEndDialogCallback = UIDialogManager::OnEndDialogWhenExploring;
    }
    ~Story() override { dialogs.OnStartDialogCallback = dialogs.OnEndDialogCallback = nullptr; }

    UIDialogManager& dialogs = UIDialogManager::Instance();
};

TEST_F(Story, SkipsPagesThatCannotBeShownAndGivesTheControlsBack) {
    dialogs.StartDialog("$SONG|la$DIALOG:R:Doc:1|IMAGEID:999|sound$MESSAGE:a:b:38003|x$");
    Play("expect gone Panel_Joystick\nnext 1\nexpect text Panel_StoryDialog has sound\nnext 1");
    Play("expect gone Panel_StoryDialog\nexpect shown Panel_Joystick\nexpect shown Panel_Keys");

    dialogs.StartDialog("MESSAGE:a$b:38003|x");
    Play("expect gone Panel_StoryMessage\nexpect shown Panel_Joystick\nexpect shown Panel_Keys");
}

TEST_F(Story, RecordsAScriptAtItsStartAndEndsOnlyTheLastOne) {
    const PlayerControl& player = *BattleManager::Instance().player;
    std::string ended;
    dialogs.OnEndDialogCallback = [&] { ended += "first"; };
    dialogs.StartDialog(99999);
    EXPECT_FALSE(player.IsInStory());
    dialogs.StartDialog(101);
    EXPECT_TRUE(player.IsInStory());
    EXPECT_TRUE(GameProgressData::Instance()->DialogIDIsViewed(101));

    dialogs.OnEndDialogCallback = [&] { ended += "second"; };
    dialogs.StartDialog(101);
    Play("read");
    EXPECT_EQ(ended, "second");
    EXPECT_FALSE(player.IsInStory());
}

TEST_F(Story, ANoticeRunsByItselfAndATapHurriesIt) {
    dialogs.StartDialog("MESSAGE:Doc:38006|one|two|three");
    Play("pass 1.4\nexpect text Panel_StoryMessage has one\npass 0.2\nexpect text Panel_StoryMessage has two");
    Play("pass 2.3\nexpect shown Panel_StoryMessage\npass 0.25\nexpect gone Panel_StoryMessage");

    dialogs.StartDialog("MESSAGE:Doc:38006|one|two|three");
    Play("next 3\nexpect text Panel_StoryMessage has three\nnext 2\nexpect shown Panel_Joystick");
}

TEST_F(Story, EveryPictureLoadsAndEverySpeakerOfAHologramHasAFigure) {
    Dialog_Image::ForeachKey([](int ID) { EXPECT_TRUE(ResManager::GetDialogSprite(ID)) << ID; });
    Portrait_Portrait::ForeachKey([](int ID) {
        for (const auto type : {ResManager::PATH_DIALOG_SPRITE, ResManager::PATH_MESSAGE_SPRITE})
            EXPECT_TRUE(ResManager::GetPortraitSprite(ID, type)) << ID;
    });
    for (int ID = EnumID::HoloGraphic_HoloGraphic1_ID; Item_Item::Exists(ID); ++ID) {
        const auto& scene = *ResManager::GetBlueprint(ID, false)->Root().Get<HoloGraphicTrigger>();
        const Dialog_HoloGraphicDialog* row = Dialog_HoloGraphicDialog::GetData(scene.holographicDialogID);
        ASSERT_TRUE(row) << ID;
        const auto conversation = ReadConversation(row->Dialog);
        for (const DialogInfo& bubble : *conversation) EXPECT_LT(bubble.idx, int(scene.holoGraphics.size())) << ID;
    }
}

/// A collider through which a thing takes the interact button.
struct InteractArea {
    const Object* thing;
    Rectangle footprint;
};

static std::vector<InteractArea> InteractAreasOf(const Object& floor) {
    std::vector<InteractArea> areas;
    for (const RoomObject* thing : floor.GetAllBelow<RoomObject>())
        if (!thing->Owner()->Get<TreasureBox>())
            for (const Trigger* part : thing->Owner()->GetAllBelow<Trigger>())
                areas.push_back({thing->Owner(), part->Owner()->Get<BoxCollider>()->Footprint()});
    for (const HoloGraphicTrigger* scene : floor.GetAllBelow<HoloGraphicTrigger>())
        areas.push_back({scene->Owner(), scene->Owner()->Get<BoxCollider>()->Footprint()});
    for (const RadomEventBox* event : floor.GetAllBelow<RadomEventBox>())
        areas.push_back({event->Owner(), event->Owner()->Get<BoxCollider>()->Footprint()});
    return areas;
}

static float Gap(const Rectangle& one, const Rectangle& other) {
    return glm::length(glm::max(glm::max(one.min - other.max, other.min - one.max), 0.0f));
}

// The content build checks the sizes that maps draw. This checks the colliders that the templates really have.
TEST_F(Story, ThePlayerNeverTouchesTwoInteractAreasOnAnyMap) {
    const float playerWidth = 2 * BattleManager::Instance().player->Owner()->Get<CircleCollider>()->radius;
    LevelAgent& level = *BattleManager::Instance().levelAgent;
    for (const auto& [floor, maps] : GlobalVariables::Instance().Maps().Main)
        for (const std::string& map : maps) {
            ASSERT_TRUE(level.ConstructLevel(*ReadMap(map), false));
            level.CreateStaticObjects(false);
            level.CreateProps(false);
            level.CreateHoloGraphics(false);
            level.CreateRadomEventObjects(false);
            const std::vector<InteractArea> areas = InteractAreasOf(*level.Owner());
            for (const InteractArea& one : areas)
                for (const InteractArea& other : areas) {
                    if (one.thing >= other.thing) continue;
                    EXPECT_GT(Gap(one.footprint, other.footprint), playerWidth)
                        << map << ": " << one.thing->name << " and " << other.thing->name;
                }
        }
}

} // namespace game
