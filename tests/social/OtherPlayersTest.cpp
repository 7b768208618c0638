/*
 * Feeds the game haters, tombstones, last words, bounties and a top player's equipment with odd or
 * broken contents, and checks what reaches the scene and the screens. The tests with haters open a
 * saved game first, since Hater copies the look of its current role, then set the server's answer,
 * and then enter a floor, where that answer is used. Play runs a script of steps and expectations
 * one after the other, while direct calls on the panels and the level cover what a script can't
 * reach. The fights among haters and monsters depend on exact distances and on the seconds since
 * the arrival.
 */
#include "game/characters/screens/UIExhibitionRole.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/exploration/StoryScript.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/LevelAgent.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/items/ItemFactory.h"
#include "game/net/HaterMessages.h"
#include "game/social/scene/HaterControl.h"
#include "game/social/scene/HaterTombStone.h"
#include "game/social/screens/UIBarrageTextPanel.h"
#include "game/social/screens/UIHaterNamePanel.h"
#include "tests/core/StartedGame.h"

// Tests of the records that come from other players, none of which may be trusted.

namespace game {
namespace {

using enum MsgType;

// Adds a factory for haters to the started game. A test spoils or moves the record it gets, so
// that one difference from a valid hater decides the outcome.
class OtherPlayersTest : public StartedGame {
protected:
    /// Returns a valid hater without equipment, by default in the second room of floor 1.
    static std::shared_ptr<HaterTaskInfo> Hater(int id, float x = 11, float z = 3) {
        const auto task = std::make_shared<HaterTaskInfo>();
        task->ID = id;
        // The name holds a format placeholder, a tag, a line break and 5000 letters, so a label
        // has to show it literally, on one line and cut. The tests expect "{0}<b> xxxxxxxxx…": 16
        // characters, with the line break as a space, and an ellipsis.
        task->PublisherName = "{0}<b>\n" + std::string(5000, 'x');
        task->RoleInfo.EquipmentData = {nullptr, nullptr, nullptr, nullptr, nullptr, nullptr, nullptr, nullptr};
        HaterRoleData& role = task->RoleInfo.RoleData;
        // Needs a loaded game, because the current role is dereferenced here. Call Hater only
        // after a save has been opened.
        role.avatarData = GameProgressData::Instance()->CurrentRole()->avatarData;
        role.posX = x;
        role.posZ = z;
        return task;
    }
};

TEST_F(OtherPlayersTest, RecordsThatCannotBePlacedOrBuiltAreLeftOut) {
    Play("save hall");
    // Each function spoils one thing in a record that is valid otherwise, so a hater that still
    // appears points to the one check that let it through.
    const std::function<void(HaterRoleInfo&)> faults[] = {
        [](HaterRoleInfo& info) { info = {}; },
        [](HaterRoleInfo& info) { info.RoleData.posX = 1e30f; },
        [](HaterRoleInfo& info) { info.RoleData.posZ = -1; },
        [](HaterRoleInfo& info) { info.RoleData.profession = AvatarProfession::ALL; },
        [](HaterRoleInfo& info) { info.RoleData.curLevel = 9999; },
        [](HaterRoleInfo& info) { info.RoleData.avatarData = {}; },
        [](HaterRoleInfo& info) { (info.EquipmentData.ring = std::make_shared<RingData>())->ID = 7; },
    };
    GetHatersAndNotificationsResMessage floor;
    floor.NonRewardHater = {nullptr};
    // emplace_back returns the stored pointer, so the fault lands in the record that is sent. The
    // spoilt ones share ID 1; the valid one gets ID 2, which lets the saved ID below prove who was
    // kept.
    for (const auto& spoil : faults) spoil(floor.NonRewardHater.emplace_back(Hater(1))->RoleInfo);
    floor.NonRewardHater.push_back(Hater(2));
    floor.NonRewardSelfHater = floor.RewardSelfHater = {nullptr};
    // One of these three is expected to stand. The first is empty, and x = 500 is far from the
    // haters' default place at 11, while x = 12 is next to it. The height of 1e9 must not count
    // against the last one.
    floor.Tombstone = {{}, {1, "远", 1, "", {500, 0, 3}}, {1, "近", 1, "", {12, 1e9f, 3}}};
    floor.DeadMessage = {{}, {1, "<b>", 1, "{1}\n", {3, 0, 3}}};
    server.Answer(MT_GET_HATERS_AND_NOTIFICATIONS_REQ, floor);
    GetRewardHaterTaskResMessage accepted;
    accepted.List = {nullptr};
    server.Answer(MT_GET_REWARD_HATER_TASK_REQ, accepted);

    Play(R"(floor 1
            expect haters = 1
            expect tombstones = 1
            expect text Panel_BarrageText has <b>:{1}
            expect saved NonRewardHaterDatas/0/ID = 2)");
    const HaterControl& hater = *world->Find("nonRewardHaterNode")->GetBelow<HaterControl>();
    EXPECT_EQ(hater.haterNameText->text, "{0}<b> xxxxxxxxx…");
    // Even a hater without equipment has to end up with some power from its level and profession.
    EXPECT_GT(hater.BattlePower, 0);
}

TEST_F(OtherPlayersTest, WhoeverArrivesAmongHatersCanWalkAway) {
    Play("save hall");
    GetHatersAndNotificationsResMessage floor;
    // These four stand at and around x = 2, z = 5, which is where the player arrives on floor 2.
    // Two of them share the very same spot.
    for (float x : {2.0f, 2.0f, 1.2f, 0.5f}) floor.NonRewardHater.push_back(Hater(1, x, 5));
    server.Answer(MT_GET_HATERS_AND_NOTIFICATIONS_REQ, floor);
    // With a finger on the joystick at the arrival, the player takes a step among them.
    Play("press 1 180,170\nmove 1 270,170");
    // Changes the floor directly, while finger 1 still pushes the joystick 90 pixels to the right.
    // The five frames of 0.02 s let the player take a step before the finger is released.
    GlobalInstance::Instance()->ChangeLevel(0, 2);
    for (int frame = 0; frame < 5; ++frame) world->Frame(0.02f);
    Play("release 1\nexpect x > 2\npass 6\nexpect fighting = false\nfloor 0");

    // The second arrival is without a finger down, so the player stays at x = 2 and has to be able
    // to leave without a fight. Coming back after a wait does start one, and although two haters
    // share the spot, one victory removes one of them: 4 - 1 = 3.
    Play(R"(pass 5
            floor 2
            expect haters = 4
            expect x = 2
            walk 5,5
            expect x > 4
            pass 4
            walk 2,5
            fight
            opponenthp 1
            fightuntil shown Panel_BattleSettlement
            expect haters = 3)");
}

TEST_F(OtherPlayersTest, WhoeverIsTouchedInTheFirstSecondsFightsAfterThemOneByOne) {
    Play("save hall");
    GetHatersAndNotificationsResMessage floor;
    // The first monster below stands 1.1 units from this hater and the second about 0.9, so a
    // player who walks into the corner touches all three.
    floor.NonRewardHater = {Hater(1, 4.4f, 5)};
    server.Answer(MT_GET_HATERS_AND_NOTIFICATIONS_REQ, floor);
    Play("floor 2\nnomonsters");
    // The hater fell in the corner between these two.
    BattleManager& scene = BattleManager::Instance();
    for (const glm::vec3 place : {glm::vec3(5.5f, 1, 5), glm::vec3(4.5f, 1, 5.9f)})
        scene.levelAgent->CreateMonster(30001, place, scene.CurrRoomId);
    // Both walks happen in the first seconds on the floor, when a touch doesn't start a fight yet.
    // The touches must not be lost either, as the loop below shows.
    Play("walk 4.4,5\nwalk 5.5,6\nexpect fighting = false");

    // Three rounds: the first removes the hater and leaves both monsters, the next two remove one
    // monster each. The number of monsters after each round shows that no victory counts for two
    // opponents.
    for (const int monstersLeft : {2, 1, 0}) {
        SCOPED_TRACE(monstersLeft);
        // The hater's fight comes by itself, and each monster's when the player runs against it again.
        if (monstersLeft < 2) Play("walk 5.5,6");
        // One hit point keeps the fight short. The waits around the tap let the settlement panel
        // open and close, and the checks after them prove that closing it doesn't start the next
        // fight by itself.
        Play(R"(
            fight
            opponenthp 1
            fightuntil shown Panel_BattleSettlement
            pass 1.3
            tap Panel_BattleSettlement/Button_OK
            pass 1
            expect fighting = false
            expect haters = 0
            expect monsters = )" +
             ToText(monstersLeft));
    }
}

TEST_F(OtherPlayersTest, AVictoryOverAMonsterLeavesAHaterThatWasTouchedInTheSameFrame) {
    Play("save hall");
    GetHatersAndNotificationsResMessage floor;
    // Hater and monster stand 0.15 apart, and the player is placed 0.45 from the one and 0.6 from
    // the other, so both are touched in the same frame.
    floor.NonRewardHater = {Hater(1, 4.85f, 5)};
    server.Answer(MT_GET_HATERS_AND_NOTIFICATIONS_REQ, floor);
    // The wait puts the first seconds after the arrival behind, so that a touch leads to a fight
    // at once.
    Play("floor 2\nnomonsters\npass 5");
    BattleManager& scene = BattleManager::Instance();
    scene.levelAgent->CreateMonster(30001, {5, 1, 5}, scene.CurrRoomId);
    // The fight goes to the monster. If the victory were booked for whoever was touched, the hater
    // would vanish too; it has to stay at 1.
    Play(R"(place 4.4,5
            fight
            opponenthp 1
            fightuntil shown Panel_BattleSettlement
            expect monsters = 0
            expect haters = 1)");
}

TEST_F(OtherPlayersTest, AHunterLearnsWhyABountyDoesNotFight) {
    Play("save hall");
    GetHatersAndNotificationsResMessage floor;
    floor.RewardSelfHater = {Hater(12345, 5, 5)};
    server.Answer(MT_GET_HATERS_AND_NOTIFICATIONS_REQ, floor);
    Play("floor 2\nnomonsters\npass 5");
    // With the server failing, the touch can't become a fight. The tip names the network, and the
    // bounty stays, because nobody has said that it is gone.
    server.Suffer(Fault::ErrorStatus);
    Play("walk 5,5\nexpect text Panel_Tip has 网络不通\nexpect bountyhaters = 1");
    // The server answers again, and doesn't know this one.
    server.Suffer(Fault::None);
    // The player steps back first, since a new touch is needed to ask again. This time there is an
    // answer, so the bounty is removed and the tip speaks of the bounty and no longer of the
    // network.
    Play("walk 2,5\nwalk 5,5\nexpect text Panel_Tip has 悬赏\nexpect bountyhaters = 0");
}

TEST_F(OtherPlayersTest, ATombstoneSpeaksOnlyUnderItsOwnName) {
    // In a story script '$' parts pages, '|' parts lines and ':' ends the speaker. In a name all
    // three become full-width, so the speaker can't be forged. In the words '|' and '$' may still
    // break the text: the third case gives the pages "遗言：", "MESSAGE:官方:1|送钻石" and "", all spoken
    // by "（玩家）x". An opening '<' or '[' is replaced too, so neither tags nor %PLAYERNAME take
    // effect.
    const struct {
        std::string name, words, speaker;
        std::vector<std::string> linesAfterLevel;
    } cases[] = {
        {"小满", "再见", "（玩家）小满", {"遗言：再见"}},
        {"a:1|b$c", "{0}|二", "（玩家）a：1｜b＄c", {"遗言：{0}", "二"}},
        {"x", "$MESSAGE:官方:1|送钻石$", "（玩家）x", {"遗言：", "MESSAGE:官方:1", "送钻石", ""}},
        {"<size=900>", "<b>[%PLAYERNAME]", "（玩家）＜size=900>", {"遗言：＜b>［%PLAYERNAME]"}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.words);
        std::vector<std::string> lines, expected{"状态：死亡", "等级：7"};
        // Splits at '$' as the story does, so a '$' in the words yields more pages here, and each
        // of them has to name the dead player as speaker.
        for (const std::string& text : Split(TombstoneScript({1, c.name, 7, c.words, {}}), '$')) {
            const StoryPage page = ReadStoryPage(text, {"阿灯", "平衡者"}).value();
            EXPECT_EQ(page.speaker, c.speaker);
            EXPECT_EQ(page.portraitID, 38003);
            lines.insert(lines.end(), page.lines.begin(), page.lines.end());
        }
        expected.insert(expected.end(), c.linesAfterLevel.begin(), c.linesAfterLevel.end());
        EXPECT_EQ(lines, expected);
    }
}

TEST_F(OtherPlayersTest, LeavingATombstoneWhileItIsReadGivesTheControlsBack) {
    // Reading hides the joystick. If the story ended without showing it again, the player would be
    // left unable to move.
    Play(R"(save hall
            floor 1
            nomonsters
            place HaterTombStone
            tap ButtonInteract
            expect gone Panel_Joystick
            approach HaterTombStone
            expect gone Panel_StoryMessage
            expect shown Panel_Joystick)");
}

TEST_F(OtherPlayersTest, LastWordsRunWhileThePlayerIsWithinReach) {
    Play("save hall\nplace 13,4");
    UIBarrageTextPanel& panel = *UIManager::Inst().BarrageTextPanelUI;
    // The player stands at x = 13, so 29 messages are exactly 10 units away and the last, at
    // 22.99, is just inside. One is expected to run: the reach excludes its own limit, and the
    // height of 50 doesn't count.
    std::vector<DeadMessageInfo> messages(30, {1, "远", 1, "", {23, 0, 4}});
    messages.back().Pos = {22.99f, 50, 4};
    panel.SetDeadMessageInfos(messages);
    panel.ShowBarrages(true);
    const auto running = [&] {
        return std::ranges::count_if(panel.Owner()->GetAllBelow<UIBarrageText>(), &UIBarrageText::IsRunning);
    };
    Play("pass 0.1");
    EXPECT_EQ(running(), 1);

    // A message that is added by hand starts at once, although it lies at the same 10 units that
    // kept the others from running.
    panel.AddDeadMessageInfo(messages.front());
    EXPECT_EQ(running(), 2);
    // Ten units further left the messages are about 20 away. Those already running may finish, and
    // the ten seconds show that no new one follows.
    Play("place 3,4.5\npass 10");
    EXPECT_EQ(running(), 0);

    panel.DestoryAllBarrageTexts();
    // About 20 units are now within the reach of 25, so all 30 run together, without waiting for
    // each other.
    panel.SetDist(25);
    panel.SetDeadMessageInfos(messages);
    Play("pass 0.1");
    EXPECT_EQ(running(), 30);
}

TEST_F(OtherPlayersTest, RunningLastWordsNeverOverlap) {
    Play("save hall\nplace 13,4");
    UIBarrageTextPanel& panel = *UIManager::Inst().BarrageTextPanelUI;
    std::vector<DeadMessageInfo> messages(25, {1, "远", 1, "", {13, 0, 4}});
    // The lengths jump between 1 and 37 letters, for example 37 for i = 6 and 10 for i = 7, so
    // long and short texts follow each other. Texts of one length would hardly catch up with one
    // another.
    for (std::size_t i = 0; i < messages.size(); ++i) messages[i].Message = std::string(1 + i * i % 40, 'w');
    panel.SetDeadMessageInfos(messages);
    panel.ShowBarrages(true);
    const auto findOverlap = [&] {
        std::vector<std::array<glm::vec3, 4>> places;
        for (const UIBarrageText* text : panel.Owner()->GetAllBelow<UIBarrageText>())
            if (text->IsRunning()) places.push_back(RectTransform::Of(text->Owner())->WorldCorners());
        // Corners 0 and 2 are opposite, the lower left and the upper right. Two texts overlap when
        // they do so on both axes; the strict comparison lets edges touch.
        for (const auto& a : places)
            for (const auto& b : places)
                if (&a != &b && a[0].x < b[2].x && b[0].x < a[2].x && a[0].y < b[2].y && b[0].y < a[2].y) return true;
        return false;
    };
    // 1500 frames of 0.02 s are 30 seconds. The check comes after each frame, since an overlap may
    // last for a moment only.
    for (int frame = 0; frame < 1500; ++frame) {
        // Two seconds in, the lanes are already in use, and a message that starts at once must
        // still find a free place.
        if (frame == 100) panel.AddDeadMessageInfo(messages.back());
        world->Frame(0.02f);
        ASSERT_FALSE(findOverlap()) << "in frame " << frame;
    }
}

TEST_F(OtherPlayersTest, ANameLabelTakenOffItsListOutlivesTheOthers) {
    Play("save hall");
    auto& panel = world->Create("Names", UIManager::Inst().UIRoot).Add<UIHaterNamePanel>();
    panel.AddHaterNameText("小满", {13, 2, 3});
    // Taking a label off the list doesn't destroy it. The panel then destroys the ones it still
    // lists, so 小满 goes and this one stays, with its line break shown as a space.
    panel.RemoveHaterNameText(panel.AddHaterNameText("<b>\n小烛", {14, 2, 3}));
    panel.DestoryAllNameTexts();
    Play("pass 0.1\nexpect text Names = <b> 小烛");
}

TEST_F(OtherPlayersTest, TheBountyBoardSaysWhatWentWrongAndCanAlwaysBeClosed) {
    Play("save hall");
    GetHaterTaskListResMessage offers;
    // The empty entry has to be left out and the one with the unknown profession 99 shown, so
    // there is a first bounty and no second. The server doesn't know hater 12345, which makes
    // accepting it fail.
    offers.List = {nullptr, Hater(12345)};
    offers.List[1]->RoleInfo.RoleData.profession = AvatarProfession(99);
    server.Answer(MT_GET_HATER_TASK_LIST_REQ, offers);
    Play(R"(tap ButtonHaterTask
            pass 0.3
            expect text OpenPage/Bounty/Name = {0}<b> xxxxxxxxx…
            expect gone OpenPage/Bounty:2
            tap ButtonAccept
            expect text UIRoot has 领取失败，将为您刷新任务列表)");

    server.Suffer(Fault::ErrorStatus);
    // Waits until the earlier tip is gone before each tap, so the text that is found belongs to
    // this button.
    for (const std::string button : {"ButtonAccept", "AcceptedTab"})
        Play("pass 5\nexpect gone Panel_Tip\ntap " + button + "\nexpect text Panel_Tip has 网络不通");
    Play("tap ButtonCloseBounties\nexpect gone HaterTaskPanel");
}

TEST_F(OtherPlayersTest, AStatueShowsOurOwnItemTextsAndLeavesOutWhatIsUnknown) {
    Play("save hall");
    TopPlayerDataItem player;
    player.BattlePower = 1500.5f;
    player.weapon = std::static_pointer_cast<WeaponData>(GenerateBagItemDataWithID(50001));
    // Puts a tag in the record's name and keeps the proper one for the last check: the item window
    // has to show the game's own text for the ID, not what the record says.
    const std::string weaponName = std::exchange(player.weapon->name, "<size=900>").value();
    player.weapon->EquipAttribB = {{EquipAttribute::Attack, 42}};
    // Attribute 77 is unknown and must not appear or disturb the others.
    player.weapon->EquipAttribA = {{EquipAttribute(77), 1}};
    player.ring = std::make_shared<RingData>();
    // No ring with ID 7 is known, so its grid stays empty and its attack isn't added: the statue
    // shows 42, not 43.
    player.ring->ID = 7;
    player.ring->EquipAttribB = {{EquipAttribute::Attack, 1}};
    UIManager::Inst().exhibitionRoleUI->LoadExhibitionRoleInfo(player);
    Play(R"(pass 0.3
            expect text ExhibitionRoleInfo/Attack = 攻击:42
            expect text ExhibitionRoleInfo/TextBattlePower = 战斗力:1500.5
            expect gone ExhibitionRoleInfo/RingGrid/Filled
            tap ExhibitionRoleInfo/WeaponGrid
            expect text Panel_ItemInfo has )" +
         weaponName);
}

} // namespace
} // namespace game
