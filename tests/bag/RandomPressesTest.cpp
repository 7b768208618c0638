/*
 * Plays the bag window with random but repeatable presses and checks that no item or currency
 * appears or vanishes without a reason. Each round restocks the bag, opens the window in some
 * mode, presses reachable buttons and then leaves as a player would. Press does the checking: it
 * counts everything owned before and after, and compares the difference with what MayCost allows
 * for that button. The waiting item and the marks for deletion are tracked by the fixture itself,
 * so they have to be kept in step with the window.
 */
#include "engine/ui/Interface.h"
#include "engine/ui/RectTransform.h"
#include "game/core/screens/Dialogs.h"
#include "game/items/Inventory.h"
#include "game/items/ItemFactory.h"
#include "game/items/screens/BagWindow.h"
#include "game/items/screens/ItemIntake.h"
#include "game/items/screens/ItemPages.h"
#include "game/items/screens/UIBagPanel.h"
#include "game/items/screens/UIRightTabPanel.h"
#include "tests/core/StartedGame.h"

#include <random>
#include <set>

// Presses at random through all modes of the real bag window. After each press, the player may own more or less only
// if the pressed button has a rule that says so.

namespace game {
namespace {

/// Units by item ID, wherever they lie. Currencies and the waiting item of pick mode are included.
using Wealth = std::map<int, long long>;
// Currencies share the map with the items, and negative keys keep them apart from the item IDs.
constexpr int kCoins = -1;
constexpr int kDiamonds = -2;

// Holds the state that lasts across presses: the random numbers, the waiting item and the marks.
class RandomPressesTest : public StartedGame {
protected:
    static GameProgressData& SavedGame() { return *GameProgressData::Instance(); }
    static bool IsShown(const Component* panel) { return panel->Owner()->ActiveInHierarchy(); }
    static bool IsOpen() { return IsShown(&ActionPanel()); }

    // Coins in the bag and in the storage are added up, so moving them between the two changes
    // nothing. Items are told apart by address, which shows when one object lies in two places at
    // once.
    Wealth Count() const {
        Wealth wealth{{kCoins, SavedGame().CoinNum + SavedGame().StorageItems.coin_num},
                      {kDiamonds, SavedGame().DiamondNum}};
        std::set<const BagItemData*> seen;
        const auto add = [&](const BagItemData& item) {
            EXPECT_TRUE(seen.insert(&item).second) << item.ID << " lies in two places";
            EXPECT_TRUE(item.num >= 1 && item.num <= ItemPlace::kStackLimit) << item.ID << " has " << item.num;
            wealth[item.ID] += item.num;
        };
        const Inventory inventory;
        for (const ItemPlace& place : {inventory.Bag(), inventory.StoryBag(), inventory.Storage()})
            place.ForEachItem(add);
        for (const auto& worn : WornBy(*SavedGame().CurrentBag()))
            if (worn) add(*worn);
        // The waiting item may already have been put into the bag, and then it must not be counted
        // a second time.
        if (waiting && !seen.contains(waiting.get())) add(*waiting);
        // The sum above could hide a negative purse behind a full storage, so each amount is
        // checked by itself.
        EXPECT_GE(std::min({SavedGame().CoinNum, SavedGame().StorageItems.coin_num, SavedGame().DiamondNum}), 0);
        return wealth;
    }

    // The screen position is computed from the pivot. With a pivot of 0, 0 and a size of 200 by 40
    // the center is 100, 20 away from it, and with a centered pivot the offset is zero.
    static glm::vec2 CenterOf(const Object& object) {
        const RectTransform& rect = *RectTransform::Of(&object);
        return rect.ToScreen((glm::vec2(0.5f) - rect.Pivot()) * rect.Size());
    }

    /// Returns the buttons of the window and its dialogs that a finger can reach.
    std::vector<Object*> Reachable() {
        UIManager& ui = UIManager::Inst();
        std::vector<Object*> buttons;
        for (const Component* panel :
             std::initializer_list<Component*>{ui.bagPanel, ui.rightTabPanel, ui.dialogYesNoPanel, ui.dialogOKPanel})
            for (Button* button : panel->Owner()->GetAllBelow<Button>()) {
                // The topmost object at the center may be a label or picture inside the button, so
                // its parents are searched. A button that lies below a dialog finds another one
                // there, or none, and is left out.
                const Object* hit = world->Get<Interface>().HitAt(CenterOf(*button->Owner()));
                if (hit && hit->GetInParents<Button>() == button) buttons.push_back(button->Owner());
            }
        return buttons;
    }

    /// Cells are most of the buttons, so half of the presses leave them out.
    Object& ChooseButton() {
        // Needs at least one reachable button that isn't a cell, because an empty list leaves
        // nothing to choose from.
        std::vector<Object*> buttons = Reachable();
        if (Below(2) == 0) std::erase_if(buttons, [](const Object* button) { return button->Get<UIBagGrid>(); });
        return *buttons.at(Below(buttons.size()));
    }

    /// Returns the most of each thing that pressing the button may take away.
    Wealth MayCost(const Object& button) const {
        // Things without an entry may not be lost at all. The amounts are upper limits, so a press
        // that takes less, or nothing, passes as well.
        const UIBagPanel& window = BagWindow();
        Wealth cost;
        // The prefix also matches the buttons that confirm a deletion.
        if (button.name.starts_with("ButtonDelete")) cost = marked;
        if (button.name == "ButtonYes") cost = {{kCoins, 4000}, {kDiamonds, 150}};
        if (button.name != "ButtonUse") return cost;
        // These two modes spend materials instead of the selected item, so they return before it
        // is looked at.
        if (window.bagType == PanelType::PT_STRENGTHEN) return {{kCoins, 1000}, {67000, 12}, {67001, 4}, {67010, 1}};
        if (window.bagType == PanelType::PT_REFINE) return {{67002, 5}};
        const ItemPointer item = window.SelectedItem();
        if (item && (item->enumType == EnumType::Medicine || item->enumType == EnumType::Food)) cost[item->ID] = 1;
        return cost;
    }

    // Changes in wealth are allowed in one direction only: a press may cost something up to its
    // limit but may never create anything.
    void Press(Object& button) {
        // Read before the press, since confirming ends delete mode. The marks are therefore still
        // there when the cost of that press is worked out.
        const bool deleting =
            BagWindow().bagImageBorderRight->IsDeleting() || BagWindow().bagImageBorderStorage->IsDeleting();
        if (!deleting) marked.clear();
        if (const UIBagGrid* cell = button.Get<UIBagGrid>(); deleting && cell && cell->Data())
            marked[cell->Data()->ID] += ItemPlace::kStackLimit;

        // Both must be taken before the press, which can change the selected item and the mode.
        Wealth before = Count();
        Wealth cost = MayCost(button);
        const int pagesBefore = PageCount(BagType::BT_BAG) + PageCount(BagType::BT_STORAGE);
        world->Get<Interface>().Push(InputEvent::Down(CenterOf(button)));
        world->Get<Interface>().Push(InputEvent::Up(CenterOf(button)));
        world->Frame(0.2f);
        // Once the item is in the bag it is an ordinary one. If it were still remembered, Count
        // would go on adding it after it was deleted, and the loss would go unseen.
        if (waiting && Inventory().Bag().Find(*waiting)) waiting = nullptr;
        // The yes button also answers questions that cost nothing. Only a new page justifies the
        // payment, so without one the cost is cleared.
        if (button.name == "ButtonYes" && PageCount(BagType::BT_BAG) + PageCount(BagType::BT_STORAGE) == pagesBefore)
            cost.clear();

        Wealth after = Count();
        // Missing keys read as zero in both loops, so an item that is wholly new or wholly gone is
        // compared too. If one of three syrups is drunk, 3 - 2 = 1 is within the limit of 1.
        for (const auto& [id, units] : after) ASSERT_LE(units, before[id]) << button.name << " made " << id;
        for (const auto& [id, units] : before) ASSERT_LE(units - after[id], cost[id]) << button.name << " took " << id;
    }

    /// Takes the way out that a player would: answer the dialogs, leave delete mode, close.
    void Leave() {
        // Eight presses are the limit, so a dialog that comes back forever fails the test instead
        // of hanging it.
        for (int presses = 0; IsOpen() && presses < 8; ++presses) {
            const std::vector<Object*> buttons = Reachable();
            // The order is one of priority: answers to dialogs come first, and closing the bag
            // comes last.
            for (const std::string_view name : {"ButtonOK", "ButtonNo", "ButtonCloseChooser", "ButtonDeleteConfirm",
                                                "ButtonDeleteStoredConfirm", "ButtonCloseBag"}) {
                const auto found = std::ranges::find(buttons, name, &Object::name);
                if (found == buttons.end()) continue;
                Press(**found);
                // Only one press per round, because it can change which buttons are reachable.
                break;
            }
        }
        ASSERT_FALSE(IsOpen()) << "the window cannot be left";
    }

    // Keeps each mode supplied with something to work on. It runs outside of Press, so these gains
    // aren't taken for items out of nowhere.
    void Restock() {
        for (const int id : {50034, 51016, 52001, 57004, 60002, 65000, 67000, 67001, 67002, 67010, 68002}) {
            const ItemPointer item = GenerateBagItemDataWithID(id);
            // Adds only what the bag has run out of, so it doesn't fill up a little more in each
            // round.
            if (Inventory().Bag().GetTotalNum(id) == 0) Inventory().PutBagItemsIntoBag(*item, item->stackable ? 60 : 1);
        }
        SavedGame().CoinNum += 300;
    }

    void OpenInPickMode() {
        // Remembered before the question is asked, because the item lies in no bag yet and Count
        // must still include it.
        waiting = GenerateBagItemDataWithID(57001);
        AskToMakeRoom(waiting);
        Play("pass 0.2\ntap Panel_DialogYesNo/ButtonYes");
    }

    void DropWaitingItem() {
        // Leaving without room brings the question back. Saying no gives the item up, so it must
        // be forgotten here as well.
        Play("pass 0.2\nexpect text Panel_DialogYesNo has 整理背包\ntap Panel_DialogYesNo/ButtonNo");
        waiting = nullptr;
    }

    // Returns a number from 0 to end - 1, so end must not be zero. The plain remainder gives the
    // same numbers with every standard library, which the standard distributions don't promise.
    std::size_t Below(std::size_t end) { return random() % end; }

    // The fixed seed makes a failure repeatable, as long as the order and number of draws stay the
    // same.
    std::mt19937 random{13};
    ItemPointer waiting;
    /// Every item that was tapped since delete mode began.
    Wealth marked;
};

TEST_F(RandomPressesTest, NothingAppearsOrVanishesWithoutARuleAndTheWindowCanBeLeft) {
    using enum PanelType;
    constexpr std::array kModes{PT_BAG, PT_STORAGE, PT_STRENGTHEN, PT_STORAGE, PT_REFINE, PT_PURIFY};
    Play("save hall; diamonds 300; item 63002; item 61000; stored 50016; stored 60002 70; stored 67000 95\nseed 13");

    for (std::size_t round = 0; round < 240; ++round) {
        SCOPED_TRACE(round);
        Restock();
        // Every seventh round uses pick mode. As there are six other modes, it falls on a
        // different one of them each time and doesn't push out the same one again and again.
        if (round % 7 == 0)
            OpenInPickMode();
        else
            OpenBagWindow(kModes[round % kModes.size()]);
        world->Frame(0.2f);
        for (int presses = 0; presses < 60 && IsOpen(); ++presses) {
            Object& button = ChooseButton();
            // Four of five presses on the close button are skipped, or most rounds would end
            // early. A skipped press still counts toward the 60.
            const bool closesTooSoon = button.name == "ButtonCloseBag" && Below(5) != 0;
            if (closesTooSoon) continue;
            // A failed ASSERT only returns from Press itself. This wrapper ends the test too, so
            // later rounds don't run on a broken state.
            ASSERT_NO_FATAL_FAILURE(Press(button));
        }
        ASSERT_NO_FATAL_FAILURE(Leave());
        if (waiting) DropWaitingItem();
        // The controls of the hall must be back, which shows that the window gave up the input it
        // took.
        Play("expect shown Panel_Joystick\nexpect shown Panel_Keys");

        // The quick-use bar keeps its own counts, which must still match the bag after all these
        // presses.
        Inventory().Bag().ForEachItem([](const BagItemData& item) {
            if (!FindBuff(item)) return;
            EXPECT_EQ(SavedGame().bagItemCountDict[item.ID], Inventory().Bag().GetTotalNum(item.ID)) << "quick-use bar";
        });
    }
}

} // namespace
} // namespace game
