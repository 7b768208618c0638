/*
 * Kills the player in many situations and checks what is left afterwards: the panels in view, the
 * game's status, the items and the save file. Scripts given to Play drive the game, and the shared
 * scripts kRevive and kGiveUp take the two ways out of a death. The tests that loop load a save
 * for each case and call Restart before the next one, so that no case inherits the panels or the
 * dead role of the one before.
 */
#include "game/exploration/scene/player/Death.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "game/core/save/SaveFile.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/LevelAgent.h"
#include "game/exploration/scene/floor/DoorAgent.h"
#include "game/exploration/screens/JigsawPanelUI.h"
#include "game/exploration/screens/UISmallGame.h"
#include "game/items/ItemFactory.h"
#include "game/items/screens/BagWindow.h"
#include "game/net/NotificationMgr.h"
#include "tests/core/StartedGame.h"

// Not every window stops poison. Whatever is open at a death closes, so that the player can choose.

namespace game {
namespace {

class DeathTest : public StartedGame {
protected:
    static constexpr const char* kRevive = R"(pass 0.4
        tap Panel_DialogRevive/ButtonRevive
        tap Panel_DialogYesNo/ButtonYes)";
    // Stops just before the hater dialog is answered, so that a test can add time or another death
    // at that point.
    static inline const std::string kBecomeHater = R"(pass 0.4
        tap Panel_DialogRevive/ButtonHater
        pass 0.3
        tap Panel_DeadMessageAndFee/ButtonOK
        pass 1.3)";
    // Must stay below kBecomeHater: both strings are built at run time in order of definition, and
    // this one copies the other. The line break that opens the raw string keeps its first tap
    // apart from "pass 1.3".
    static inline const std::string kGiveUp = kBecomeHater + R"(
        tap Panel_DialogHater/ButtonOK
        expect status = GS_ROLEMANAGEMENT
        pass 0.3)";

    // Goes through the game's own damage handling instead of setting the health, so it can also
    // show that a role no longer takes damage.
    static void Die() { HurtPlayer(9999, false, 0); }

    static UIManager& UI() { return UIManager::Inst(); }

    /// Returns the names of the panels that draw something. A closed dialog can also be shrunk to nothing.
    static std::string ShownPanels() {
        // Projects two points that lie about 141 units apart. At a scale of 0.005 they land 0.7
        // apart, which counts as unseen; at scale 0 they coincide.
        const auto isSeen = [](const Image* image) {
            const RectTransform& rect = *RectTransform::Of(image->Owner());
            return glm::distance(rect.ToScreen({0, 0}), rect.ToScreen({100, 100})) > 1;
        };
        // The names are joined without a separator, so comparing with one name also proves that no
        // other panel is in view.
        std::string names;
        for (const auto& panel : UI().UIRoot->Children())
            if (panel->ActiveSelf() && std::ranges::any_of(panel->GetAllBelow<Image>(), isSeen)) names += panel->name;
        return names;
    }

    /// Returns the save that the next start would load if the game were killed now.
    static std::unique_ptr<GameProgressData> OnTheDisk() {
        // Reads the file again and builds a separate object, so changes that exist only in memory
        // don't show. The loaded message is a temporary that lives until the whole expression
        // ends, which keeps the pointer from get() valid during the call.
        return CreateWithRegisterOrLoginResMessage(
            LoadRegisterOrLoginResMessageFromUserSaveFile(GameProgressData::Instance()->UserID).get());
    }
};

TEST_F(DeathTest, TheChoiceLiesOverWhateverWasOpenAndLeavesNothingBehind) {
    // The mode is captured by value, because the inner function runs long after this call has
    // returned.
    const auto bag = [](PanelType mode) { return [mode] { OpenBagWindow(mode); }; };
    const std::string openBag = "tap Panel_Keys/ButtonRightTab\npass 0.3\n";
    // A case opens its window by script, by a direct call or not at all. The default for open does
    // nothing, since calling an empty std::function would throw.
    const struct {
        std::string steps;
        std::function<void()> open = [] {};
    } cases[] = {
        {""},
        {openBag},
        {openBag + "tap Panel_Bag/ButtonDelete\ntap BagCell(Clone)3"},
        {openBag + "tap BagCell(Clone)9\ntap ButtonUse\nexpect shown Panel_Back/Sheet"},
        {openBag + "tap BagCell(Clone)10\ntap ButtonUse\nexpect shown Panel_DialogYesNo"},
        {"", bag(PanelType::PT_PURIFY)},
        {"", bag(PanelType::PT_STRENGTHEN)},
        {"", bag(PanelType::PT_REFINE)},
        {"", bag(PanelType::PT_STORAGE)},
        {"tap Panel_Keys/ButtonTalent"},
        {"tap Panel_Keys/ButtonIntegrated"},
        {"tap Panel_Keys/ButtonHaterTask"},
        {"tap Panel_Keys/ButtonStore"},
        {"tap Panel_Keys/ButtonIllustration"},
        {"tap Panel_Keys/ButtonActivity"},
        {"tap Panel_Keys/ButtonSystemMessage"},
        {"tap Panel_Keys/ButtonSet\npass 0.3\ntap Panel_About/Button_Feedback"},
        {"tap Panel_Map/Small/Map/Window"},
        {"place RadomEvent1\npass 0.3\nexpect shown Panel_RadomEventUI/Confirm"},
        {"story 401"},
        {"", [] { UI().ShowMedicineAndEquipmentStorePanel(true); }},
        {"", [] { UI().SmallGameUI->smallGameTipImgControl->LoadData(); }},
        {"", [] { UI().SmallGameUI->smallGameControl->StartSmallGame(); }},
        {"", [] { UI().jigsawPanelUI->ShowJigsawPanel(*BattleManager::Instance().levelAgent->doorList.front()); }},
        {"", [] { UI().ShowTipWithTextAndImagePanel(true, 1); }},
        {"", [] { UI().ShowLevelUpPanel(true); }},
        {"", [] { UI().ShowFloorSelectPanel(true); }},
        {"", [] { UI().ShowBattleSettlementPanel(true, 1, 1); }},
        {"", [] { UI().ShowDialogOKPanel(true, "News"); }},
        {"", [] { NotificationMgr::Instance().Notifications = {"News"}; }},
    };
    for (std::size_t i = 0; i < std::size(cases); ++i) {
        // The index is needed because many cases have no steps to tell them apart.
        SCOPED_TRACE(Format("case {0}: {1}", i, cases[i].steps));
        const auto openAndDie = [&] {
            Play(cases[i].steps);
            cases[i].open();
            Play("pass 0.3");
            Die();
        };
        // Dies twice per case, first reviving and then giving up, so the window must also open
        // again after a revival. What the case itself queued or started, such as the news or the
        // story, is cleared before the checks. UIOpenCnt must be back at 0, which a window hidden
        // without being counted as closed would prevent. The macro takes one argument, so a comma
        // outside parentheses would break this block.
        EXPECT_NO_THROW({
            Play("save packed; diamonds 400; floor 1\nnomonsters");
            openAndDie();
            Play(kRevive);
            NotificationMgr::Instance().Notifications.clear();
            UI().ShowDialogOKPanel(false);
            if (cases[i].steps.starts_with("story")) Play("read");
            Play("remember full maxhp\nexpect hp = $full\nexpect shown Panel_Joystick\nexpect shown Panel_Map\nexpect "
                 "usable "
                 "Panel_Keys/ButtonRightTab");
            EXPECT_EQ(UI().UIOpenCnt(), 0);
            openAndDie();
            NotificationMgr::Instance().Notifications.clear();
            Play(kGiveUp);
            EXPECT_EQ(ShownPanels(), "Panel_RegisterUI(Clone)");
        });
        Restart();
    }
}

TEST_F(DeathTest, AnItemThatWaitsForRoomIsAskedAboutAgainOrStored) {
    // These scripts stop at successive stages of finding an item: the question is open, it was
    // answered with yes, or cell 10 was used while the item still waited.
    const std::string openBox = "draws 0.8\nplace TreasureBox\nwait Panel_DialogYesNo\npass 0.3";
    const std::string pick = "\ntap Panel_DialogYesNo/ButtonYes\npass 0.3";
    const std::string swallow = "\ntap BagCell(Clone)10\ntap ButtonUse\ntap Panel_DialogYesNo/ButtonYes";
    // Deletes the contents of cell 23 to make room, then closes the bag, after which the question
    // must not come back.
    const std::string store = pick + "\ntap ButtonDelete\ntap BagCell(Clone)23\ntap ButtonDelete\ntap ButtonCloseBag";
    const struct {
        std::string steps;
        bool isVictory;
    } cases[] = {{openBox, false}, {openBox + pick, false}, {openBox + pick + swallow, false}, {"", true}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.steps);
        const auto findAndDie = [&] {
            Play("save packed; item 50000 8; diamonds 400; coins 0; floor 1\nnomonsters\n" + c.steps);
            if (c.isVictory) UI().ShowBattleSettlementPanel(true, 0, 70, GenerateBagItemDataWithID(57001));
            Die();
        };
        findAndDie();
        Play(kRevive);
        Play("pass 0.3\nexpect text Panel_DialogYesNo has 整理背包\nexpect shown Panel_ItemInfo" + store);
        Play("expect gone Panel_DialogYesNo\nexpect shown Panel_Joystick");
        // The reward outlives the death: the coins start at 0 and the settlement brings 70.
        if (c.isVictory) Play("expect item 57001 = 1\nexpect coins = 70");
        Restart();
        findAndDie();
        Play(kGiveUp);
        Play(c.isVictory ? "expect stored 57001 = 1" : "expect stored 53000 = 1");
        Restart();
    }
}

TEST_F(DeathTest, ARoleThatWasGivenUpIsNotHurtAnyMore) {
    Play("save packed; floor 1; tutorial TF_OPEN_HUNGRY; set Roles/0/hunger 0\nnomonsters");
    Die();
    // With hunger at 0, the 30 seconds give starvation time to strike, and the second Die() adds a
    // direct hit. Neither may bring back the revive dialog or block the hater dialog.
    Play(kBecomeHater + "\npass 30");
    Die();
    Play("expect gone Panel_DialogRevive\ntap Panel_DialogHater/ButtonOK\nexpect status = GS_ROLEMANAGEMENT");
}

TEST_F(DeathTest, ARoleThatWasSavedDeadStaysDead) {
    for (const std::string floor : {"", "; floor 1"}) {
        Play("save packed; diamonds 400" + floor + R"(
            tap Panel_Keys/ButtonRightTab
            pass 0.3
            tap BagCell(Clone)10
            tap ButtonUse
            tap Panel_DialogYesNo/ButtonYes)");
        // Comes right after the deadly item is confirmed, so the death must already be in the
        // save; the login then finds hp at 0.
        Restart();
        Play("login\nexpect hp = 0");
        Play(kRevive);
        Play("remember full maxhp\nexpect hp = $full");
        // The price is paid, so a game that is killed now must not forget what it was for.
        EXPECT_GT(OnTheDisk()->Roles[0]->curHP, 0);
        // Compares with the running game instead of a fixed number, so the test doesn't depend on
        // the price.
        EXPECT_EQ(OnTheDisk()->DiamondNum, GameProgressData::Instance()->DiamondNum);
        Restart();
    }
}

} // namespace
} // namespace game
