/*
 * Checks how items get their attributes, skills and kinds from table rows, with the random draws
 * laid down in advance. A test gives the rows, queues its draws with Random::Script and then calls
 * the code that uses them up in order, so both the result and the number of draws are fixed. The
 * later tests make whole items from IDs and from rewards.
 */
#include "game/items/ItemFactory.h"

#include "engine/base/Random.h"
#include "tests/items/SavedGame.h"

namespace game {
namespace {

using Pairs = std::vector<std::pair<int, int>>;

// Plain pairs can be compared and are readable when a test fails.
Pairs Plain(const std::vector<EquipAttributeValuePair>& attributes) {
    Pairs pairs;
    for (const EquipAttributeValuePair& pair : attributes) pairs.emplace_back(int(pair.Attribute), pair.Value);
    return pairs;
}

class ItemRolls : public SavedGameTest {
protected:
    // Draws left over from a test that failed halfway must not reach the next one.
    ~ItemRolls() override { Random::Script({}); }
};

TEST_F(ItemRolls, FollowTheTablesAndTheDraws) {
    // Drawn values lose their fraction, 19.99 gives 19, and a fixed value takes no draw. An entry
    // with an unknown attribute or three values is skipped, but an unreadable one ends the roll:
    // "1:5|2:x" keeps the first attribute and gets no wash attribute, though "1:100" promises one.
    // In the first wash case 0.6 is not below 60 percent, so two are taken: index 2 is attribute
    // 6, then index 1 is attribute 5. Two entries for one attribute both roll in the range of the
    // first.
    const struct {
        std::string basic, terms, wash;
        std::initializer_list<double> draws;
        Pairs expectedBasic, expectedWash;
    } cases[] = {
        {"1:10,20|3:50", "", "", {19.99}, {{1, 19}, {3, 50}}, {}},
        {" 15:1,2 || 2 : 5 ", "", "", {}, {{2, 5}}, {}},
        {"1:1,2,3", "", "", {}, {}, {}},
        {"1:5|x|2:5", "", "", {}, {{1, 5}}, {}},
        {"1:5|2:x", "1:100", "4:1", {}, {{1, 5}}, {}},
        {"1:5|2:1.5,3", "1:100", "4:1", {}, {{1, 5}}, {}},
        {"1:x,y,z|2:5", "", "", {}, {{2, 5}}, {}},
        // The number of wash attributes, which of the pool, then their values.
        {"", "1:60,2:40", "4:2.5,4.5|5:2.9|6:1,3", {0.6, 2, 1, 3}, {}, {{6, 3}, {5, 2}}},
        {"", "2:50", "4:1|5:1", {0.5}, {}, {}},
        {"", "3:100", "4:1|16:1", {0, 0, 0}, {}, {{4, 1}}},
        {"", "2:100", "4:1,3|4:2", {0, 0, 0, 2.5, 3}, {}, {{4, 2}, {4, 3}}},
    };
    for (const auto& c : cases) {
        GiveRows<Equipment_Equipment>({{.ID = 51001,
                                        .Quality = 5,
                                        .BasicAttr = c.basic,
                                        .WashAttr = c.wash,
                                        .WashAttrTerms = c.terms,
                                        .Suit = 4}});
        HatData hat;
        hat.ID = 51001;
        Random::Script(c.draws);
        InitData(hat);
        EXPECT_EQ(Plain(hat.EquipAttribB), c.expectedBasic) << c.basic;
        EXPECT_EQ(Plain(hat.EquipAttribA), c.expectedWash) << c.wash;
        // Nothing may be left over, which proves that fixed values and skipped entries used no
        // draw. Asking for 3 from a pool of 2 takes one draw for the number and two for the picks.
        EXPECT_EQ(Random::Scripted(), 0u) << c.basic << c.wash;
        EXPECT_EQ(hat.Q, Quality::Q_ORANGE);
        EXPECT_EQ(hat.SuitID, 4);
    }
}

TEST_F(ItemRolls, RefiningReadsThePoolOfSlotAndQuality) {
    // The row is found by quality, where 2 stands for blue, and the columns by the slot. One sure
    // attribute with a fixed value makes the outcome the same for whatever is drawn, so no script
    // is needed.
    GiveRows<Equipment_RefineNewAttr>({{.ID = 2, .Ring = "7:4", .RingWashAttrTerms = "1:100"}});
    RingData ring;
    ring.Q = Quality::Q_BLUE;
    ring.EquipAttribB = {{EquipAttribute::HP, 1}};
    InitAttributesA(ring);
    EXPECT_EQ(Plain(ring.EquipAttribA), (Pairs{{7, 4}}));
    EXPECT_EQ(Plain(ring.EquipAttribB), (Pairs{{3, 1}}));
}

TEST_F(ItemRolls, DrawOneSkillASlot) {
    GiveRows<Skill_Skill>({{.ID = 11, .AvatarWeaponType = 1}, {.ID = 13, .AvatarWeaponType = 2}});
    const std::string twoSlots = R"([[{"P":0.5,"ID":11,"Element":"Fire"},{"P":0.2,"ID":12}],)"
                                 R"([{"P":1,"ID":13,"Element":"ice"}]])";
    // Each inner list is a slot with one draw. The last skill found decides the weapon type: 11
    // alone gives B, 13 after it gives C. Skill 12 has no row, which ends the roll before the
    // second slot. An empty slot is passed over, and text that is no list gives no skills. Element
    // names are matched with their case, so "ice" gives none.
    const struct {
        std::string text;
        std::initializer_list<double> draws;
        std::vector<std::pair<int, Element>> skills;
        AvatarWeaponType type;
    } cases[] = {
        {twoSlots, {0.4, 0}, {{11, Element::E_FIRE}, {13, Element::E_NONE}}, AvatarWeaponType::C},
        {twoSlots, {0.9}, {{12, Element::E_NONE}}, AvatarWeaponType::A}, // no row for skill 12
        {R"([[{"P":1,"ID":11}],[]])", {0}, {{11, Element::E_NONE}}, AvatarWeaponType::B},
        {"None", {}, {}, AvatarWeaponType::A},
        {"[[", {}, {}, AvatarWeaponType::A},
    };
    for (const auto& c : cases) {
        GiveRows<Equipment_Equipment>({{.ID = 50000, .Quality = 1, .Skills = c.text}});
        WeaponData weapon;
        Random::Script(c.draws);
        InitSkills(weapon);
        std::vector<std::pair<int, Element>> skills;
        for (const SkillInfo& skill : weapon.Skills) skills.emplace_back(skill.ID, skill.element);
        EXPECT_EQ(skills, c.skills) << c.text;
        EXPECT_EQ(weapon.WeaponType, c.type) << c.text;
    }
}

TEST_F(ItemRolls, MakeItemsFromTheirIds) {
    GiveRows<Equipment_Equipment>(
        {{.ID = 54001, .Name = "Shirt", .Quality = 2, .MaleAvatarPath = "m", .FemaleAvatarPath = "f"}});
    GiveRows<Medicine_Medicine>(
        {{.ID = 65002, .Name = "Cap", .Usage = R"( {"Name":"Burn","Duration":3} )"}, {.ID = 67010, .Name = "Ore"}});
    GiveRows<Chip_Chip>({{.ID = 70009, .Name = "Chip"}});
    // The subtype is not simply the end of the ID: material 67010 has subtype 2, while chip 70009
    // has 9.
    const struct {
        int id;
        EnumType type;
        int subType;
        std::string name;
    } cases[] = {{54001, EnumType::Clothes, 1, "Shirt"},
                 {65002, EnumType::Mushroom, 2, "Cap"},
                 {67010, EnumType::Material, 2, "Ore"},
                 {70009, EnumType::Chip, 9, "Chip"}};
    for (const auto& c : cases) {
        const ItemPointer item = GenerateBagItemDataWithID(c.id);
        ASSERT_TRUE(item) << c.id;
        EXPECT_EQ(item->enumType, c.type);
        EXPECT_EQ(item->enumSubType, c.subType);
        EXPECT_EQ(item->name, c.name);
    }
    // None of these IDs has a row, and the answer is null instead of an item without data.
    for (int noItem : {0, 30000, 58000, 64000, 70010, 80000}) EXPECT_FALSE(GenerateBagItemDataWithID(noItem)) << noItem;

    const ItemPointer mushroom = GenerateBagItemDataWithID(65002);
    ASSERT_TRUE(FindBuff(*mushroom));
    EXPECT_EQ(FindBuff(*mushroom)->Name, BuffInfoName::Burn);
    // The usage text holds no ID, so the buff takes that of its item.
    EXPECT_EQ(FindBuff(*mushroom)->ID, 65002);
    const auto look = [](AvatarGender wearer) {
        return std::dynamic_pointer_cast<ClothesData>(GenerateBagItemDataWithID(54001, wearer))->AvatarPath;
    };
    EXPECT_EQ(look(AvatarGender::MALE), "m");
    EXPECT_EQ(look(AvatarGender::FEMALE), "f");
}

TEST_F(ItemRolls, MakeRewards) {
    GiveRows<Equipment_Equipment>({{.ID = 52001, .Name = "Ring", .Quality = 1, .BasicAttr = "1:5"}});
    GiveRows<Medicine_Medicine>({{.ID = 61000, .Name = "Card"}});
    // A reward that names nothing gives null, which callers have to expect.
    EXPECT_FALSE(ToBagItemData({}));
    EXPECT_EQ(ToBagItemData({.IsDiamond = false, .ID = 61000, .Num = 3})->num, 3);

    const auto attack = [](const std::string& data) {
        const auto item = ToBagItemData({.IsDiamond = false, .ID = 52001, .Num = 3, .Data = data});
        // Equipment comes as a single piece although the reward says 3, unlike the card above.
        EXPECT_EQ(item->num, 1);
        return std::dynamic_pointer_cast<RingData>(item)->EquipAttribB.front().Value;
    };
    // Saved data wins over the table. If it is empty or cannot be read, the ring is rolled from
    // its row and has 5.
    EXPECT_EQ(attack(R"({"enumType":9,"ID":52001,"EquipAttribB":[{"Attribute":1,"Value":77}]})"), 77);
    EXPECT_EQ(attack(""), 5);
    EXPECT_EQ(attack("{broken"), 5);
}

} // namespace
} // namespace game
