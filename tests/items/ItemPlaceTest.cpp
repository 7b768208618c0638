/*
 * Checks how ItemPlace puts, removes, finds, counts and tidies items over a vector of pages. Pages
 * turns a text into cells, an ItemPlace made on them changes them in place, and TextOf turns the
 * result back into text for comparison. Both helpers walk the cells with ForEachCell, so they
 * agree on the order of cells across pages.
 */
#include "game/items/ItemPlace.h"

#include <gtest/gtest.h>

#include <sstream>

namespace game {
namespace {

// Pages are written as text, one word a cell: "." for an empty one, else an item and its count. Cells after the last
// word are empty.

struct Sample {
    char letter;
    EnumType type;
    int id;
    int subType;
};
// Small letters stack up to 99 a cell, capitals take a cell for each unit. The IDs must differ,
// because TextOf finds the letter by ID.
constexpr Sample kSamples[] = {
    {'a', EnumType::Medicine, 60000, 0},  {'b', EnumType::Medicine, 60001, 1}, {'m', EnumType::Mushroom, 65003, 3},
    {'x', EnumType::Material, 67010, 2},  {'S', EnumType::Weapon, 50000, 0},   {'R', EnumType::Ring, 52001, 1},
    {'K', EnumType::StoryProp, 63000, 0},
};

// A word with an unknown letter, such as the dot, gives null and so an empty cell. A letter
// without a number means one unit.
ItemPointer Make(const std::string& word) {
    for (const Sample& sample : kSamples) {
        if (sample.letter != word[0]) continue;
        ItemPointer item = NewItem(sample.type);
        item->ID = sample.id;
        item->enumSubType = sample.subType;
        item->num = word.size() > 1 ? std::stoi(word.substr(1)) : 1;
        return item;
    }
    return nullptr;
}

std::vector<BagTabData> Pages(const std::string& text, int count = 1) {
    std::vector<BagTabData> pages(count);
    std::istringstream words(text);
    ItemPlace(pages).ForEachCell([&](ItemPointer& cell) {
        std::string word;
        if (words >> word) cell = Make(word);
    });
    return pages;
}

std::string TextOf(std::vector<BagTabData>& pages) {
    std::string text;
    // Dots wait here until another item follows, so empty cells at the end are not written and the
    // result can be compared with a short text.
    std::string gap;
    ItemPlace(pages).ForEachCell([&](ItemPointer& cell) {
        if (!cell) {
            gap += " .";
            return;
        }
        text += gap + ' ';
        gap.clear();
        for (const Sample& sample : kSamples)
            if (sample.id == cell->ID) text += sample.letter;
        text += std::to_string(cell->num);
    });
    // The guard is needed because substr(1) throws on an empty string.
    return text.empty() ? text : text.substr(1);
}

const std::string kFullRow = "S1 S1 S1 S1 ";
// Six rows of four are the 24 cells of a page. It has to stand after kFullRow, as the two are
// initialized in this order. Dropping the first three characters frees one cell.
const std::string kFullPage = kFullRow + kFullRow + kFullRow + kFullRow + kFullRow + kFullRow;

TEST(ItemPlace, PutsUnitsIntoTheFirstCellsThatTakeThem) {
    // Cells are taken in order, whether empty or partly filled: with ". a60" the 50 units go into
    // the empty cell before the stack. With "a60" 39 units top up the stack and 11 start a new
    // one. The count passed to Put decides, not the item's own: "S7" with 3 places three swords.
    const struct {
        std::string before, item;
        int num, placed;
        std::string after;
    } cases[] = {
        {"", "a", 150, 150, "a99 a51"},
        {". a60", "a", 50, 50, "a50 a60"},
        {"a60", "a", 50, 50, "a99 a11"},
        {"a99 a98 b5", "a", 1, 1, "a99 a99 b5"},
        {"S1 . R1", "S7", 3, 3, "S1 S1 R1 S1 S1"},
        {"a1", "a", 0, 0, "a1"},
        {"a1", "a", -4, 0, "a1"},
        {kFullPage.substr(3) + "a90", "a", 20, 9, kFullPage.substr(3) + "a99"},
    };
    for (const auto& c : cases) {
        auto pages = Pages(c.before);
        EXPECT_EQ(ItemPlace(pages).Put(*Make(c.item), c.num), c.placed) << c.before;
        EXPECT_EQ(TextOf(pages), c.after);
    }
}

TEST(ItemPlace, RemovesUnitsById) {
    // Units leave from the first cell on: of 120, 99 empty the first cell and 21 come from the
    // third, leaving 29. An emptied cell stays as a gap, and the result is what was really
    // removed, 5 of 9 when only 5 are there.
    const struct {
        std::string before;
        int num, removed;
        std::string after;
    } cases[] = {
        {"a99 b7 a50", 120, 120, ". b7 a29"},
        {"a50", 50, 50, ""},
        {"a50 a9", 20, 20, "a30 a9"},
        {"a5 m5", 9, 5, ". m5"},
        {"m5", 1, 0, "m5"},
    };
    for (const auto& c : cases) {
        auto pages = Pages(c.before);
        EXPECT_EQ(ItemPlace(pages).Remove(60000, c.num), c.removed) << c.before;
        EXPECT_EQ(TextOf(pages), c.after);
    }
}

TEST(ItemPlace, FindsRoom) {
    auto pages = Pages("a99 a98 b1 . a5");
    const ItemPlace place(pages);
    const StackKind medicine(EnumType::Medicine, 0);
    EXPECT_EQ(place.FindFirstStackableEmptyGrid(medicine, 1), (GridIndex{0, 0, 1}));
    // Two units do not fit on the 98, and the stack is not split here, so the empty cell before
    // "a5" is the answer.
    EXPECT_EQ(place.FindFirstStackableEmptyGrid(medicine, 2), (GridIndex{0, 0, 3}));
    EXPECT_EQ(place.FindFirstEmptyGrid(), (GridIndex{0, 0, 3}));
    EXPECT_EQ(place.FindFirstItemByID(60001), (GridIndex{0, 0, 2}));
    EXPECT_EQ(place.FindFirstItemByID(1), std::nullopt);
    EXPECT_EQ(place.GetTotalNum(60000), 202);
    // Of 24 cells 20 are empty; the stacks of 98 and 5 add 1 and 94, while "b1" adds nothing
    // because its subtype differs. Without stacking each empty cell counts as one.
    EXPECT_EQ(place.LeftSizeForBagItem(medicine, true), 20 * 99 + 1 + 94);
    EXPECT_EQ(place.LeftSizeForBagItem(medicine, false), 20);

    auto full = Pages(kFullPage);
    EXPECT_EQ(ItemPlace(full).FindFirstEmptyGrid(), std::nullopt);
    EXPECT_EQ(ItemPlace(full).LeftSizeForBagItem(medicine, true), 0);
}

TEST(ItemPlace, TidiesSinglesFirstAndMushroomsLast) {
    // Stacks are merged across both pages: 30 and 80 become 99 and 11. Items of one kind end up
    // side by side, so "a1 b1 a99" puts the rest of 1 before "b1".
    const struct {
        std::string before, after;
    } cases[] = {
        {"S1 a30 . . . . . . . . . a80 . . . . . . . . . . . . m50 . . . . R1 . . . . . . . . . . x20",
         "S1 R1 a99 a11 x20 m50"},
        {"a99 . a99", "a99 a99"},
        {"a1 b1 a99", "a99 a1 b1"},
        {". . K1", "K1"},
        {"", ""},
    };
    for (const auto& c : cases) {
        auto pages = Pages(c.before, 2);
        ItemPlace(pages).Tidy();
        EXPECT_EQ(TextOf(pages), c.after) << c.before;
    }
}

TEST(ItemPlace, KeepsTheVeryObjectOfASingleItem) {
    auto pages = Pages(". a1 S1");
    // The copied pointer is compared after the move: a single item must be moved, not made anew,
    // or its own attributes could be lost.
    const ItemPointer sword = pages[0].grids[0][2];
    ItemPlace(pages).Tidy();
    EXPECT_EQ(pages[0].grids[0][0], sword);
}

} // namespace
} // namespace game
