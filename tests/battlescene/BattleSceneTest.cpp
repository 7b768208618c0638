/*
 * Plays battles in the started game and checks what surrounds the rules: figures and stages, the
 * change between floor and battle, saving, settlement and revival. Play runs a script of commands
 * and expectations, and between scripts the tests reach into the live objects to set up what no
 * command offers, such as a hater. Such a hater has to be added to the player's list before the
 * battle begins. LoseFocus is used to make the game save, and the short pass after it gives the
 * save time before the file is checked. The last test needs only a World and a Shake.
 */
#include "game/battle/scene/BattleScene.h"

#include "engine/base/Clock.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/motion/Rig.h"
#include "engine/ui/Interface.h"
#include "game/battle/scene/FighterFigure.h"
#include "game/battle/scene/Shake.h"
#include "game/battle/screens/OpponentPanels.h"
#include "game/core/resources/ResManager.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/designdata/rows/MonsterRows.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/LevelAgent.h"
#include "game/exploration/scene/MonsterControl.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/exploration/scene/player/Death.h"
#include "game/items/ItemFactory.h"
#include "game/items/Talents.h"
#include "game/social/scene/HaterControl.h"
#include "tests/core/StartedGame.h"

namespace game {
namespace {

class BattleSceneTest : public StartedGame {
protected:
    /// Strikes are timed by real time, which must then pass with the frames.
    BattleSceneTest() { Clock::Hold(Clock::UnixTime()); }
    // Lets the clock run again, so that later tests don't inherit the held time.
    ~BattleSceneTest() override { Clock::Release(); }

    // Looked up anew on each call, because a restart replaces the objects of the game. It can be
    // used only while a game is loaded.
    static BattleControl& Battle() { return *GlobalInstance::Instance()->battleField; }
    static GameProgressData& Saved() { return *GameProgressData::Instance(); }
};

// Walks the data instead of a fixed list, so a new monster row without a figure fails here and is
// named by its id.
TEST_F(BattleSceneTest, HasAFigureForEveryMonsterAnAnimationForEveryEffectAndALookForEveryTheme) {
    Play("save hall");
    Monster_Monster::Foreach([](int, const Monster_Monster& row) {
        const auto figure = ResManager::GetBlueprint(row.ID, true);
        EXPECT_TRUE(figure && figure->Root().Get<FighterFigure>()) << row.ID;
    });

    const auto effects = Resources::Load<Rig>("Rigs/BattleEffects/Effects");
    // Starts at 1, leaving out the effect type zero, and includes BUFF_SPEED.
    for (int type = 1; type <= int(SkillOrPropEffectType::BUFF_SPEED); ++type)
        EXPECT_TRUE(effects->FindAnimation(std::string(EffectAnimation(SkillOrPropEffectType(type))))) << type;

    // One stage is dressed in all four themes in turn, so a mesh that a theme leaves bare is
    // reported with the number of that theme.
    BattleScene& stage = *BattleManager::Instance().battleField;
    for (unsigned theme = 1; theme <= 4; ++theme) {
        stage.Init(theme);
        for (const MeshRenderer* mesh : stage.Owner()->GetAllBelow<MeshRenderer>(true))
            EXPECT_TRUE(mesh->material) << theme << " " << mesh->Owner()->name;
    }
}

// The brightness is read twice after the fight: 0.4 seconds later the interface must be mostly
// dark, and at 1.1 seconds fully back. The comparison with 1 is exact, so the fade has to end on
// its final value and not merely near it.
TEST_F(BattleSceneTest, TheInterfaceGoesDarkWithTheStageAndComesBackWithTheFloor) {
    Play("save hall; floor 1\nfight 30001\nopponenthp 1\nfightuntil fighting = false\npass 0.4");
    EXPECT_LT(world->Get<Interface>().brightness, 0.5f);
    Play("pass 0.7");
    EXPECT_EQ(world->Get<Interface>().brightness, 1);
}

// Loses the focus once during the fight and once after it. Both saves must succeed, and only the
// first may say that a battle is running.
TEST_F(BattleSceneTest, GoesOnAfterTheFocusWasLostAndIsSavedAsRunningOnlyUntilItEnds) {
    Play("save hall; floor 1\nfight 30001\nstrike punch");
    world->LoseFocus();
    Play("pass 0.1\nexpect saved BattleDatas/isInBattle\nexpect saved BattleDatas/monsterIdx = 4");

    Play("fightuntil fighting = false");
    world->LoseFocus();
    Play("pass 0.1\nexpect saved BattleDatas/isInBattle = false");
    // Index 4 in the save above stood for a fifth entry. Four are left now, so that of the fought
    // monster is gone.
    EXPECT_EQ(Saved().MonsterDatas.size(), 4u);
}

TEST_F(BattleSceneTest, ASaveThatFailsAtADeathIsTold) {
    Play("save hall; floor 1\nhp 1\nfight 30001\nstrike punch");
    // A folder in the place of the temporary file makes the save fail, even for root.
    std::filesystem::create_directory(folder.Path() / Format("Save_{0}.new", Saved().UserID));
    // The single hit point makes the death certain to come soon. The tip has to appear even though
    // the dialog for reviving is open.
    Play("wait Panel_DialogRevive\nexpect text Panel_Tip = " + LocalizationMgr::Get("TEXT_SAVEFAILED"));
}

// The first restart comes before OK, so the rewards can only come from the save. The second shows
// that loading such a save doesn't pay them again.
TEST_F(BattleSceneTest, ClosingTheGameBeforeTheSettlementIsConfirmedKeepsTheRewards) {
    Play("save hall; coins 0; floor 1\nfight 30001\nopponenthp 1\nfightuntil shown Panel_BattleSettlement");
    Restart();
    Play("login\nexpect coins > 0\nexpect exp > 0");
    // Read after the first login, as the amount depends on the draws of the fight and can't be
    // written down here.
    const int coins = Saved().CoinNum;
    Restart();
    Play(Format("login\nexpect coins = {0}", coins));
}

// Kill, unlike Restart, is used where the game must not rely on an orderly end. The first half
// taps OK before it, and the second leaves the settlement open.
TEST_F(BattleSceneTest, AKilledGameRemembersAVictory) {
    // Ends with 1.3 seconds of waiting while the settlement is on screen.
    const std::string win = "fight\nopponenthp 1\nfightuntil shown Panel_BattleSettlement\npass 1.3";
    Play("save hall; coins 0; floor 1\nfight 30001\n" + win + "\ntap Panel_BattleSettlement/Button_OK");
    const int coins = Saved().CoinNum;
    EXPECT_GT(coins, 0);
    Kill();
    Play(Format("login\nexpect coins = {0}", coins));
    Restart();

    // The server closes the task of a beaten hater at once, so its role must not wait for OK.
    Play("save hall; level 10; role 1 DEFENDER MALE; level 10; die 0; floor 1");
    HaterControl& hater =
        world->Create("Hater", BattleManager::Instance().levelAgent->nonRewardSelfHaterNode).Add<HaterControl>();
    hater.haterTaskInfo = std::make_shared<HaterTaskInfo>();
    hater.haterType = HaterType::HT_NONREWARDSELF;
    // The list holds the haters that the player is touching, and it's from there that the fight
    // takes its opponent.
    BattleManager::Instance().player->haters.push_back(&hater);
    Play(win);
    Kill();
    Play("login\nexpect saved Roles/0/isAlive");
}

// The open panel has not paid yet, but a save made meanwhile must already contain what it will
// pay. Saving twice shows that the rewards are not added once per save, and the tap at the end
// that they aren't added on top of the saved ones.
TEST_F(BattleSceneTest, ASaveWhileTheSettlementIsOpenHoldsItsRewardsAndOKPaysNoMore) {
    Play("save hall; coins 0; floor 1");
    UIManager::Inst().ShowBattleSettlementPanel(true, 3, 7, GenerateBagItemDataWithID(60002), 4);
    for (int time = 0; time < 2; ++time) {
        world->LoseFocus();
        Play("pass 0.3\nexpect saved CoinNum = 7\nexpect saved Roles/0/curExp = 3\nexpect item 60002 = 1");
    }
    Play("tap Panel_BattleSettlement/Button_OK\n"
         "expect exp = 3\nexpect coins = 7\nexpect hatercoins = 4\nexpect item 60002 = 1");
}

TEST_F(BattleSceneTest, AHaterFightIsSavedAsOneThoughAMonsterTouchesThePlayer) {
    Play("save hall; level 10; floor 1");
    HaterControl& hater =
        world->Create("Hater", BattleManager::Instance().levelAgent->nonRewardHaterNode).Add<HaterControl>();
    hater.haterTaskInfo = std::make_shared<HaterTaskInfo>();
    PlayerControl& player = *BattleManager::Instance().player;
    player.haters.push_back(&hater);
    player.StartBattle();
    Play("fight");

    // Added by hand once the fight is running, as if a monster had walked into the player. The
    // save must go by the fight under way, not by what is touched now.
    player.monsters.push_back(BattleManager::Instance().levelAgent->monsterNode->GetBelow<MonsterControl>());
    world->LoseFocus();
    Play("pass 0.1\nexpect saved BattleDatas/isInBattle\nexpect saved BattleDatas/isMonster = false");
}

// Leaves the battle the way a player does who declines to revive. The monster is still alive, so
// it has to stand on the floor again without touching the player, or the next fight would start at
// once.
TEST_F(BattleSceneTest, CutsBackToTheFloorAfterADeathAndLeavesTheMonsterThere) {
    Play("save hall; floor 1\nnomonsters\npass 1");
    const Transform& camera = world->FindWithTag("MainCamera")->Place();
    // Copied before the fight, because the camera itself moves. The second of waiting above lets
    // it come to rest first.
    const glm::vec3 before = camera.Position();
    Play("hp 1\nfight 30003\nwait Panel_DialogRevive");

    Battle().SwitchToExplore();
    Play("pass 0.1\nexpect gone BattleField\nexpect shown Panel_Keys\nexpect monsters = 1");
    // A tolerance of one unit, as the camera need not return to the very same point.
    EXPECT_NEAR(glm::distance(camera.Position(), before), 0, 1);
    EXPECT_TRUE(BattleManager::Instance().player->monsters.empty());
}

// The marker is created below the interface and merely handed to the figure, so the test shows
// that the figure both moves it and destroys it.
TEST_F(BattleSceneTest, AMarkerFollowsItsMonsterAndGoesWithIt) {
    Play("save hall; floor 1\nfight 30001");
    // A Ref turns false when its object is destroyed, which the last line relies on. A plain
    // pointer couldn't be asked.
    const Ref<UIAttributeImage> marker = &world->Create("Marker", UIManager::Inst().UIRoot).Add<UIAttributeImage>();
    BattleManager::Instance().battleField->Owner()->Find("MonsterPos")->GetBelow<FighterFigure>()->image = marker;
    Play("pass 0.1");
    EXPECT_GT(marker->Owner()->Place().Position().x, 0) << "the opponent stands on the right";
    EXPECT_TRUE(marker->scissorSprite && marker->rockSprite && marker->paperSprite);

    Battle().BackToExplore();
    Play("pass 0.1");
    EXPECT_FALSE(marker);
}

// The snapshot names paths that belong to no look and has no hat at all. The fight must still be
// shown and played to its settlement, with both a strike and an answer on the way.
TEST_F(BattleSceneTest, FightsAHaterWhoseSnapshotIsNonsense) {
    Play("save hall; level 10; floor 1");
    HaterControl& hater = world->Create("Hater").Add<HaterControl>();
    hater.haterTaskInfo = std::make_shared<HaterTaskInfo>();
    HaterRoleInfo& role = hater.haterTaskInfo->RoleInfo;
    role.RoleData.avatarData.Skeleton.Path = "../../etc/passwd";
    // A new HaterTaskInfo already holds a weapon, so its path can be set without making one.
    role.RoleData.avatarData.Weapon.Path = role.EquipmentData.weapon->AvatarPath = "/";
    role.EquipmentData.hat = nullptr;
    PlayerControl& player = *BattleManager::Instance().player;
    player.haters.push_back(&hater);
    player.StartBattle();

    Play("fight\nstrike punch\nanswer shield\nfightuntil shown Panel_BattleSettlement");
}

// Goes through the panel three times: with all kinds of rewards, with a single coin, and with the
// largest numbers. Each part starts from what the one before has left.
TEST_F(BattleSceneTest, SettlementCreditsTheRewardsWithTheTalentsExtrasAtOK) {
    Play("save hall; coins 0; set TalentProgress/0/Progress/TT_EXTRA_EXP 2; "
         "set TalentProgress/0/Progress/TT_EXTRA_COIN 1");
    // Whole numbers divided by 100, so a fraction is cut off: a talent of 10 percent would add 330
    // / 100 = 3 to the 33.
    const int extraExp = TalentDataManager::Instance().GetValue(TalentType::TT_EXTRA_EXP) * 33 / 100;
    const int extraCoins = TalentDataManager::Instance().GetValue(TalentType::TT_EXTRA_COIN) * 70 / 100;
    // Makes sure that the cut has not reduced an extra to nothing, as the test would then pass
    // without the talents.
    ASSERT_TRUE(extraExp > 0 && extraCoins > 0);
    const ItemPointer syrup = GenerateBagItemDataWithID(60002);
    syrup->num = 2;

    UIManager::Inst().ShowBattleSettlementPanel(true, 33, 70, syrup, 4);
    // Until OK is tapped the purse shows the old amount.
    Play("pass 0.3\nexpect shown Text_HaterCoin\nexpect coins = 0\ntap Panel_BattleSettlement/Button_OK");
    Play(Format("expect exp = {0}\nexpect coins = {1}\nexpect hatercoins = 4\nexpect item 60002 = 2", 33 + extraExp,
                70 + extraCoins));

    // A zero and a missing item must hide their parts of the panel. The extra on a single coin is
    // cut to nothing, so the purse grows by exactly 1.
    UIManager::Inst().ShowBattleSettlementPanel(true, 0, 1, nullptr, 0);
    Play(R"(pass 0.3
            expect gone Text_HaterCoin
            expect gone Panel_BattleSettlement/Item
            remember purse coins
            tap Panel_BattleSettlement/Button_OK
            expect coins = $purse + 1
            expect item 60002 = 2)");

    // A forged bounty fills the purse, and doesn't turn it over.
    const int most = std::numeric_limits<int>::max();
    UIManager::Inst().ShowBattleSettlementPanel(true, most, most, nullptr, most);
    Play(Format("pass 0.3\ntap Panel_BattleSettlement/Button_OK\n"
                "expect exp = {0}\nexpect coins = {0}\nexpect hatercoins = {0}",
                most));
}

// Starts with exactly the price of 20 diamonds and with no hunger points left. Reviving must take
// the diamonds, raise the hunger to 20 in the save as well, and lead back to the floor at full HP.
TEST_F(BattleSceneTest, RevivesOnTheFloorForThePriceAndNotStarving) {
    Play("save hall; floor 1; diamonds 20; tutorial TF_REWARD_HATER off\nset Roles/0/hunger 0");
    // Far more than the player's HP, so this one blow leads to the dialog for reviving.
    HurtPlayer(9999, false, 0);
    Play(R"(pass 0.3
            expect usable ButtonHaterWithTask = false
            tap ButtonRevive
            tap Panel_DialogYesNo/ButtonYes
            expect diamonds = 0
            expect saved Roles/0/hunger = 20
            expect gone Panel_DialogRevive
            expect shown Panel_Joystick)");
    const PlayerInfo& player = BattleManager::Instance().playerInfo;
    EXPECT_EQ(player.curHP, player.HP + player.deltaHP);
}

// Four jumps in half a second make one every 0.125 seconds, which is also the length of a frame
// here. The first three must land off the centre but within the box, and the fourth puts the
// object back.
TEST(Shake, JumpsInsideItsBoxAndEndsOnTheCentre) {
    World world;
    Object& object = world.Create("Shaken");
    Shake& shake = object.Add<Shake>();
    int completed = 0;
    shake.OnComplete.Add([&] { ++completed; });
    const glm::vec3 center(5, 6, 7);
    // The box has no size in y and z, so the object must not move along them.
    shake.DoShake(center, 0.5f, 4, {1, 0, 0}, false);

    for (int jump = 1; jump <= 3; ++jump) {
        world.Frame(0.125f);
        const glm::vec3 offset = object.Place().Position() - center;
        EXPECT_TRUE(offset.x != 0 && std::abs(offset.x) <= 1 && offset.y == 0 && offset.z == 0) << jump;
    }
    EXPECT_EQ(completed, 0);
    world.Frame(0.125f);
    // One frame more than the shake lasts, to show that OnComplete isn't called again.
    world.Frame(0.125f);
    // Compared exactly: the shake must set the centre itself, since adding up offsets could leave
    // a small error.
    EXPECT_EQ(object.Place().Position(), center);
    EXPECT_EQ(completed, 1);
}

} // namespace
} // namespace game
