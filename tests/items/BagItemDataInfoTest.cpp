/*
 * Checks the display texts that GetBagItemDataInfo builds from an item, the worn pieces in the
 * current bag and the table rows. The rows and the worn pieces have to be in place before the
 * call, since names, suit counts and skills are looked up there.
 */
#include "game/items/BagItemDataInfo.h"

#include "tests/items/SavedGame.h"

namespace game {
namespace {

using Lines = std::vector<std::string>;
using BagItemDataInfoTest = SavedGameTest;

TEST_F(BagItemDataInfoTest, DescribesAPieceOfASuit) {
    GiveRows<Equipment_Suit>(
        {{.ID = 3, .SuitName = "Miner", .SuitAdd2 = "1:4", .SuitAdd3 = "1:-4", .SuitAdd5 = "9:1", .SuitAdd7 = "1:0"}});
    GiveRows<Skill_Skill>({{.ID = 11, .KeyList = {{0, 1}}}});
    WeaponData weapon;
    weapon.name = "Pick";
    weapon.SuitID = 3;
    weapon.Purified = true;
    weapon.EquipAttribB = {{EquipAttribute::Attack, -5}};
    // The smallest int has no positive counterpart, so its sign and digits must be written without
    // negating it.
    weapon.EquipAttribA = {{EquipAttribute::AntiBurn, 5},
                           {EquipAttribute::Attack, 0},
                           {EquipAttribute::Attack, std::numeric_limits<int>::min()}};
    // Skill 404 has no row and is dropped, which leaves one entry in info.skills.
    weapon.Skills = {{11, Element::E_ICE}, {404, Element::E_ICE}};
    BagData& bag = *game.CurrentBag();
    bag.hat = std::make_shared<HatData>();
    bag.ring = std::make_shared<RingData>();
    // The weapon is not worn, so hat and ring alone make 2 of 7; the step for two pieces turns
    // white and the others stay grey.
    bag.hat->SuitID = bag.ring->SuitID = 3;

    const BagItemDataInfo info = BagItemDataInfo::GetBagItemDataInfo(weapon, false);
    EXPECT_EQ(info.Name, "Pick");
    EXPECT_TRUE(info.IsEquipment && info.Purified);
    EXPECT_EQ(info.BasicAttr, (Lines{"Attack -5", ""}));
    EXPECT_EQ(info.WashAttr, (Lines{"Fireproof", "Attack +0", "Attack -2147483648", "", "", ""}));
    EXPECT_EQ(info.SuitName, "Miner (2/7)");
    EXPECT_EQ(info.SuitAttr, (Lines{"<color=white>(2) Attack +4</color>", "<color=grey>(3) Attack -4</color>",
                                    "<color=grey>(5) Fireproof</color>", "<color=grey>(7) Attack +0</color>"}));
    ASSERT_EQ(info.skills.size(), 1u);
    EXPECT_EQ(info.skills[0].keys, (std::vector{0, 1}));

    const BagItemDataInfo hidden = BagItemDataInfo::GetBagItemDataInfo(weapon, true);
    EXPECT_EQ(hidden.Name, "Pick");
    EXPECT_EQ(hidden.BasicAttr, (Lines{"???", ""}));
    EXPECT_EQ(hidden.SuitName, "???");
    // The literal is split because a compiler that honours trigraphs would turn two question marks
    // and the bracket after them into a brace.
    EXPECT_EQ(hidden.SuitAttr[0], "<color=white>(2) ???"
                                  "</color>");
}

TEST_F(BagItemDataInfoTest, LeavesOutWhatAnItemLacks) {
    const BagItemDataInfo ring = BagItemDataInfo::GetBagItemDataInfo(RingData(), false);
    EXPECT_EQ(ring.SuitName, "");
    // Without a suit there are still three empty lines, while food gets no lines at all.
    EXPECT_EQ(ring.SuitAttr, Lines(3));
    const BagItemDataInfo food = BagItemDataInfo::GetBagItemDataInfo(FoodData(), false);
    EXPECT_FALSE(food.IsEquipment);
    EXPECT_EQ(food.BasicAttr, Lines());
}

} // namespace
} // namespace game
