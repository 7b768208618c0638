/*
 * Plays short scripts in a started game and checks the items, coins and saved data after actions
 * that get in each other's way. Most tests load a prepared save, open the bag window in one of its
 * modes and then tap buttons by name. Where a script can't express a step, the test calls the
 * game's own managers between two scripts. Expectations stand inside the scripts, so a failed one
 * is reported by Play. Cells are named by their position from zero, which means that a test
 * depends on the order of items in its save.
 */
#include "game/items/screens/BagWindow.h"
#include "engine/ui/Canvas.h"
#include "game/designdata/rows/ItemRows.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/items/BagItemDataInfo.h"
#include "game/items/ItemFactory.h"
#include "tests/core/StartedGame.h"

// Tests of actions in the bag window that interfere with each other. The tours "bag-..." cover the main paths.

namespace game {
namespace {

class BagWindowTest : public StartedGame {
protected:
    // The changes are appended to the line that loads the save, so they must begin with a
    // semicolon. The short wait at the end lets the window open before the first tap.
    void Open(PanelType mode, const std::string& changes = "") {
        Play("save packed" + changes);
        OpenBagWindow(mode);
        Play("pass 0.3");
    }
};

TEST_F(BagWindowTest, TheChooserMovesOnlyWhatIsStillThere) {
    Open(PanelType::PT_STORAGE);
    const std::string chooseSyrup = "tap BagCell(Clone)3\ntap ButtonToStorage\npass 0.3\n";
    // A text that isn't a number must disable the button, and closing the chooser must leave the
    // stack as it was.
    Play(chooseSyrup + "tap Number\ntype many\nexpect usable ButtonMove = false\ntap ButtonCloseChooser");
    // The stack holds three. One is used while the chooser is open, so only the two that are left
    // may reach the storage.
    Play(chooseSyrup + "tap ButtonUse\ntap ButtonMove\nexpect item 60002 = 0\nexpect stored 60002 = 2");
    // Tidying may put other items into the cells while the chooser is open, so the move must then
    // do nothing and all 30 stay in the bag. The last two taps close the bag with a chooser open,
    // which must not be there when the window opens again.
    Play(R"(tap BagCell(Clone)5
            tap ButtonToStorage
            pass 0.3
            tap ButtonPackUp
            tap ButtonMove
            expect item 67000 = 30
            expect stored 67000 = 0
            tap ButtonPlus
            tap ButtonCloseBag)");
    OpenBagWindow(PanelType::PT_STORAGE);
    Play("expect gone BagTweakNumPanel");
}

TEST_F(BagWindowTest, TheChooserTakesANumberAsItIsTyped) {
    Open(PanelType::PT_STORAGE, "; coins 29515");
    Play("tap ButtonPlus\npass 0.3\ntap Number");
    // Types one digit at a time, because the field is checked after each change. The result must
    // be 500 and not a number seen on the way: 29515 - 500 = 29015.
    for (const char* digit : {"5", "0", "0"}) Type(digit);
    Play("tap ButtonMove\nexpect coins = 29015");
}

TEST_F(BagWindowTest, DeleteMarksSurviveTidyingAndANewPage) {
    // The storage gets two empty pages, so there is a second tab to switch to while marks are set.
    Open(PanelType::PT_STORAGE, "; stored 50016; set StorageItems/tabs [{},{}]");
    // Cell 4 is row 1, column 0 in the save, as a row has four cells. Tidying is locked while
    // marks are set, and the tap on it must leave the item there. Buying a page rebuilds nothing
    // that matters to the marks, so confirming removes the marked item and leaves the other stack
    // at three.
    Play(R"(tap ButtonDelete
            tap BagCell(Clone)4
            tap StorageTab1
            expect usable ButtonPackUp = false
            tap ButtonPackUp
            expect saved BagItems/0/tabs/0/grids/1/0/ID = 68002
            tap ButtonTab2/Lock
            tap Panel_DialogYesNo/ButtonYes
            tap ButtonDeleteConfirm
            expect item 68002 = 0
            expect item 60002 = 3)");
}

TEST_F(BagWindowTest, TheActionButtonIgnoresStorageCellsAndFixedSlots) {
    Open(PanelType::PT_STORAGE, "; stored 50016");
    // Turning delete mode on and off again brings back the action button while something it can't
    // act on is still selected. Pressing it must then have no effect.
    const std::string revealAndPress = "tap ButtonDelete\ntap ButtonDelete\ntap ButtonUse\n";
    Play("tap StorageCell(Clone)0\n" + revealAndPress + "expect stored 50016 = 1\ntap ButtonCloseBag");
    OpenBagWindow(PanelType::PT_BAG);
    Play("pass 0.3\ntap WeaponGrid\n" + revealAndPress);
    // The weapon must stay in its slot, and no copy of it may turn up in the bag.
    Play("expect saved BagItems/0/weapon/ID = 50031\nexpect item 50031 = 0");
}

TEST_F(BagWindowTest, AWaitingItemIsNotLostWhenTheFreedCellIsFilledAgain) {
    // The eight extra pieces fill the bag, so the reward below finds no free cell and has to wait.
    Play("save packed; item 50000 8");
    UIManager::Inst().ShowItemRewardPanel(true, GenerateBagItemDataWithID(57001));
    // The hat that is taken off fills the cell that was just freed, so the ring finds no room and
    // stays on. Closing the window now must ask about the waiting item again instead of dropping
    // it. Only after a second page is bought does closing put it into the bag, exactly once.
    Play(R"(pass 0.3
            tap Panel_ItemReward/Button_OK
            tap Panel_DialogYesNo/ButtonYes
            pass 0.3
            tap ButtonDelete
            tap BagCell(Clone)23
            tap ButtonDelete
            tap HatGrid
            tap ButtonUse
            tap RingGrid
            tap ButtonUse
            expect saved BagItems/0/ring/ID = 52002
            tap Panel_DialogYesNo/ButtonNo
            tap ButtonCloseBag
            expect item 57001 = 0
            tap Panel_DialogYesNo/ButtonYes
            pass 0.3
            tap ButtonTab2/Lock
            tap Panel_DialogYesNo/ButtonYes
            tap ButtonCloseBag
            expect item 57001 = 1
            expect gone Panel_DialogYesNo)");
}

TEST_F(BagWindowTest, TheCapsuleIsSpentOnlyAfterItsQuestion) {
    Open(PanelType::PT_BAG, "; floor 1");
    // Answering no must keep the capsule and leave the window usable for a second try. Answering
    // yes spends it, takes the last health and replaces the bag with the revive dialog.
    Play(R"(tap BagCell(Clone)10
            tap ButtonUse
            tap Panel_DialogYesNo/ButtonNo
            expect item 61001 = 1
            tap ButtonUse
            tap Panel_DialogYesNo/ButtonYes
            expect item 61001 = 0
            expect saved Roles/0/curHP = 0
            expect gone Panel_Bag
            expect shown Panel_DialogRevive)");
}

TEST_F(BagWindowTest, ThePageAndTheCharacterAgreeOnTheBattlePower) {
    Play("save packed; exp 9999");
    BattleManager& scene = BattleManager::Instance();
    const float before = scene.player->BattlePower;
    scene.LevelUp();
    EXPECT_GT(scene.player->BattlePower, before);
    Play("tap ButtonRightTab\npass 0.3\ntap BagCell(Clone)2\ntap ButtonUse");
    // The number is read after the piece was put on, so it is compared with the character's
    // current value and not with the one from before.
    Play(Format("expect text TextBattlePower = 战斗力:{0}", scene.player->BattlePower));
}

TEST_F(BagWindowTest, APopupThatStaysGivesBackTheInputThatAnEarlierOneTook) {
    Play("save hall\ntutorial TF_GUIDE_BackToRoom off");
    GameProgressData::Instance()->CurrentRole()->curFloor = -1;
    UIManager& ui = UIManager::Inst();
    ui.ShowItemInfoPanel(true, GenerateBagItemDataWithID(60002));
    EXPECT_FALSE(ui.canvasGroup->takesInput);
    // The last argument makes the popup stay without taking the input. It must also undo what the
    // first popup did, or the screen behind it would stay dead.
    ui.ShowItemInfoPanel(true, GenerateBagItemDataWithID(60002), false);
    EXPECT_TRUE(ui.canvasGroup->takesInput);
}

TEST_F(BagWindowTest, WhatArrivedSinceTheLastLookIsMarkedNew) {
    // Items on the first line belong to the loaded save, while those on the later lines arrive
    // during play. Only the later ones can be new, and adding to a stack that is already there
    // doesn't mark it.
    Play("save hall; item 60002; item 50034\nitem 60002\nitem 50034\nitem 68002");
    // A tap clears the badge of one cell. The badge in cell 3 is never tapped and goes away
    // because the window was closed and opened again.
    Play(R"(tap ButtonRightTab
            pass 0.3
            tap ButtonPackUp
            expect gone BagCell(Clone)0/NewBadge
            expect shown BagCell(Clone)1/NewBadge
            expect gone BagCell(Clone)2/NewBadge
            expect shown BagCell(Clone)3/NewBadge
            tap BagCell(Clone)1
            expect gone BagCell(Clone)1/NewBadge
            tap ButtonCloseBag
            tap ButtonRightTab
            pass 0.3
            expect gone BagCell(Clone)3/NewBadge)");
}

TEST_F(BagWindowTest, TheDetailsShowEverythingThatAPieceGives) {
    Play("save hall");
    // Goes through the whole equipment table, so a new row is covered without a change here. The
    // trace names the ID of the piece that fails.
    Equipment_Equipment::Foreach([&](int id, const Equipment_Equipment&) {
        const auto piece = std::dynamic_pointer_cast<EquipmentData>(GenerateBagItemDataWithID(id));
        UIManager::Inst().ShowItemInfoPanel(true, piece, false);
        SCOPED_TRACE(id);
        for (const auto& attributes : {piece->EquipAttribB, piece->EquipAttribA})
            for (const EquipAttributeValuePair& pair : attributes)
                Play("expect text Panel_ItemInfo has " + GenAttribString(pair.Attribute));
    });
}

TEST_F(BagWindowTest, APurificationAndItsUsedAltarAreSavedBeforeTheyAreConfirmed) {
    Play(R"(save packed; floor 1
            nomonsters
            place PurifyAltar
            wait Panel_Bag
            pass 0.3
            tap BagCell(Clone)1
            tap ButtonPutIn
            tap ButtonUse
            pass 0.3
            expect shown Panel_Bag)");
    // The window is still open and nothing was confirmed, yet the altar is already gone from the
    // progress data. Leaving at this point can't bring it back for a second use.
    EXPECT_TRUE(GameProgressData::Instance()->PurifyAltarDatas.empty());
}

TEST_F(BagWindowTest, CountsOfASavedGameAreBroughtIntoRange) {
    // The largest int is cut to 99, and a negative count is raised to 1 so that the item isn't
    // lost.
    Play(R"(save packed; set BagItems/0/tabs/0/grids/1/1/num 2147483647; set BagItems/0/tabs/0/grids/1/2/num -4
            expect item 67000 = 99
            expect item 67001 = 1)");
}

} // namespace
} // namespace game
