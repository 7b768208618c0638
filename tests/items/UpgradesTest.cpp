/*
 * Checks strengthening and refining of a hat: what an attempt costs, when it works and which
 * attributes result. The fixture supplies small tables and the material, and the tests script
 * Random to settle the outcome of a draw. Costs are followed through the coins and the bag that
 * the upgrade functions draw on.
 */
#include "game/items/Upgrades.h"

#include "engine/base/Random.h"
#include "game/items/Inventory.h"
#include "tests/items/SavedGame.h"

namespace game {
namespace {

using enum EquipAttribute;
using enum StrengthenResult;

// Sets up tables and a finished tutorial for each test. The random script is shared by the whole
// program, so the destructor empties it, lest a leftover draw reach another test.
class UpgradesTest : public SavedGameTest {
protected:
    UpgradesTest() {
        // Row 0 names 67000 twice, and the two amounts add up to 3. Its 60000:9 is not asked for:
        // the tests hold none and can still pay. Row 1 costs nothing, and row 15 serves a purple
        // hat at level 3.
        GiveRows<Equipment_Strengthen>({
            {.ID = 0, .Probability = 25, .MaterialCost = "67000:2|67000:1|60000:9", .CoinCost = 10},
            {.ID = 1, .Probability = 30},
            {.ID = 15, .Probability = 90, .MaterialCost = "67000:3|67001:1", .CoinCost = 10},
        });
        GiveRows<Medicine_Medicine>({{.ID = 67010, .Effect = 10.7f}});
        // With this flag unset an attempt counts as the tutorial's and is charged differently, so
        // the tests start with it set.
        game.TutorialFlagData[TutorialFlag::TF_GUIDE_INTENSIFYEQUPMENT] = true;
    }
    ~UpgradesTest() override { Random::Script({}); }

    static MaterialData Material(int id) {
        MaterialData material;
        material.ID = id;
        // The id must be one that GetEnumTypeByID knows, as its result is used without a check.
        material.enumSubType = GetEnumTypeByID(id)->kind;
        return material;
    }
    void Give(int id, int num) { inventory.PutBagItemsIntoBag(Material(id), num); }
    int Held(int id) const { return inventory.Bag().GetTotalNum(id); }
    static std::vector<int> ValuesOf(const Attributes& attributes) {
        std::vector<int> values;
        for (const EquipAttributeValuePair& pair : attributes) values.push_back(pair.Value);
        return values;
    }

    Inventory inventory{game};
    HatData hat;
};

TEST_F(UpgradesTest, AnAttemptIsPaidInFullWhetherItWorksOrNot) {
    // A draw of 0.25 still succeeds against a probability of 25, and 0.26 fails. 0.3 has to fail
    // against 30; unlike 0.25 it has no exact binary form, so other arithmetic in the comparison
    // can turn that case. One coin or one piece too few refuses the attempt and takes nothing.
    const struct {
        int level, coins, material;
        double draw;
        StrengthenResult result;
        int coinsLeft, materialLeft;
    } cases[] = {
        {0, 10, 3, 0.25, Succeeded, 0, 0}, {0, 10, 4, 0.26, Failed, 0, 1},  {1, 0, 0, 0.3, Failed, 0, 0},
        {0, 9, 3, 0, CannotPay, 9, 3},     {0, 10, 2, 0, CannotPay, 10, 2},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.draw);
        *game.CurrentBag() = BagData();
        game.CoinNum = c.coins;
        Give(67000, c.material);
        hat.ImprovedLevel = c.level;
        Random::Script({c.draw});
        EXPECT_EQ(Strengthen(hat, nullptr), c.result);
        EXPECT_EQ(hat.ImprovedLevel, c.level + (c.result == Succeeded));
        EXPECT_EQ(game.CoinNum, c.coinsLeft);
        EXPECT_EQ(Held(67000), c.materialLeft);
    }
    // The three paid attempts count, the two failed ones among them; the two refusals do not.
    EXPECT_EQ(game.AchievementFlagData.AchievementCount[AchievementFlag::AF_STRENGTHEN_TIME], 3);
}

TEST_F(UpgradesTest, AMediumMakesTheStepToTheNextQualityCertain) {
    hat.Q = Quality::Q_PURPLE;
    hat.ImprovedLevel = 3;
    hat.EquipAttribB = {{Attack, 23}, {BattleSpeed, 10}, {Armor, 4}};
    game.CoinNum = 10;
    game.TutorialFlagData.clear(); // The tutorial's attempt needs no whetstones.
    Give(67001, 1);
    Give(67010, 2);
    const MaterialData medium = Material(67010);
    // A draw of 1 would fail against the row's 90. The script still holds it afterwards, which
    // shows that the medium spares the draw altogether.
    Random::Script({1});

    EXPECT_EQ(Strengthen(hat, &medium), Succeeded);
    EXPECT_EQ(Random::Scripted(), 1u);
    EXPECT_EQ(hat.Q, Quality::Q_ORANGE);
    EXPECT_EQ(hat.ImprovedLevel, 0);
    // BattleSpeed stays at 10 while the other two values rise.
    EXPECT_EQ(ValuesOf(hat.EquipAttribB), (std::vector{27, 10, 5}));
    // The row also asks for three of 67000, which the bag lacks; the tutorial's attempt goes
    // through without them. One of the two mediums is used up.
    EXPECT_EQ(Held(67001), 0);
    EXPECT_EQ(Held(67010), 1);

    // Orange at level 3 has no further step, and this is reported before any question of cost.
    hat.ImprovedLevel = 3;
    EXPECT_EQ(Strengthen(hat, nullptr), AtTop);
}

TEST_F(UpgradesTest, BetterQualitiesKeepTheirFirstWashAttributes) {
    GiveRows<Equipment_Equipment>({{.ID = 51000, .Quality = 1}});
    GiveRows<Equipment_Refine>(
        {{.ID = 4, .MaterialCost = 2}, {.ID = 8, .MaterialCost = 2}, {.ID = 16, .MaterialCost = 2}});
    // Every attribute on offer has the value 9, so a 9 marks a new roll whichever attribute is
    // drawn, and no script is needed.
    GiveRows<Equipment_RefineNewAttr>({{.ID = 1, .Hat = "1:9|2:9|3:9", .HatWashAttrTerms = "3:200"},
                                       {.ID = 2, .Hat = "1:9|2:9|3:9", .HatWashAttrTerms = "3:200"},
                                       {.ID = 4, .Hat = "1:9", .HatWashAttrTerms = "1:200"}});
    const struct {
        Quality quality;
        std::vector<int> rolled;
    } cases[] = {{Quality::Q_YELLOW, {9, 9, 9}}, {Quality::Q_BLUE, {1, 9, 9}}, {Quality::Q_ORANGE, {1, 2}}};
    // Yellow replaces both of these values, blue keeps the first and orange keeps both, even
    // though its row names a single term.
    hat.EquipAttribA = {{Attack, 1}, {Armor, 2}};
    Give(67002, 7);
    for (const auto& c : cases) {
        hat.Q = c.quality;
        // The hat is not reset between cases, yet blue still finds the 1 after yellow rolled three
        // nines: a roll is returned and not written to the hat.
        EXPECT_EQ(ValuesOf(RollRefine(hat).value()), c.rolled);
    }
    // Three rolls at 2 each have used 6 of the 7 pieces. The last one cannot pay for another, and
    // it stays in the bag.
    EXPECT_FALSE(RollRefine(hat));
    EXPECT_EQ(Held(67002), 1);
}

} // namespace
} // namespace game
