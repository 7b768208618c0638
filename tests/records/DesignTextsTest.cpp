/*
 * Feeds short texts to the parsers of drops, buffs, notifications and store entries. Well-formed
 * texts are checked field by field; with the others it matters whether the parser skips an entry,
 * falls back to a default or returns null.
 */
#include "game/records/Bags.h"
#include "game/records/Notifications.h"
#include "game/records/Stores.h"

#include <gtest/gtest.h>

// Tests of parsing records from the texts of the tables and the server.

namespace game {
namespace {

// A bad entry costs itself and not its neighbours: "bad" and "None" vanish between two good drops.
// An entry needs a chance and both numbers, so "60001:0.5,1" gives nothing, and neither does a
// chance that is no number.
TEST(DesignTexts, BecomeDrops) {
    const struct {
        std::string text;
        std::vector<int> ids;
    } cases[] = {
        {" 60001:0.5,1,3 ", {60001}},
        {"60001:0.5,1,3|bad|None|60002:1,2,2", {60001, 60002}},
        {"60001:0.5,1|60001", {}},
        {"60001:often,1,3", {}},
        {"", {}},
    };
    for (const auto& c : cases) {
        std::vector<int> ids;
        for (const DropItemInfo& drop : DropItemInfo::ToDropItemInfos(c.text)) ids.push_back(drop.ID);
        EXPECT_EQ(ids, c.ids) << c.text;
    }
    const auto drop = DropItemInfo::ToDropItemInfo("60001:0.5,1,3");
    EXPECT_EQ(drop->P, 0.5f);
    EXPECT_EQ(drop->LowNum, 1);
    EXPECT_EQ(drop->HighNum, 3);
}

// Letter case does not matter, as "addblood" gives ADDBLOOD and "clear" gives Clear, but " Burn"
// with its leading space ends as All. Members that are null or left out take defaults: SELF for
// the turn, NONE for the effect and TT_CLEAR_MUSHROOM for the limit.
TEST(DesignTexts, BecomeBuffs) {
    const struct {
        std::string text;
        BuffInfoType type;
        BuffInfoName name;
        TalentType limit;
        CountOnTurnType count;
        SkillOrPropEffectType effect;
    } cases[] = {
        {R"({"Type":"ValueChangeBuff","Name":"HPIncrease","NumLimitType":"TT_HEAL_MUSHROOM","CountOnTurn":"Both",
             "EffectType":"addblood"})",
         BuffInfoType::ValueChangeBuff, BuffInfoName::HPIncrease, TalentType::TT_HEAL_MUSHROOM, CountOnTurnType::BOTH,
         SkillOrPropEffectType::ADDBLOOD},
        {R"({"Type":"Escape","Name":"Escape","NumLimitType":"TT_ENERGY","CountOnTurn":"self","EffectType":null})",
         BuffInfoType::Escape, BuffInfoName::All, TalentType::TT_CLEAR_MUSHROOM, CountOnTurnType::SELF,
         SkillOrPropEffectType::NONE},
        {R"({"Type":"clear","Name":" Burn"})", BuffInfoType::Clear, BuffInfoName::All, TalentType::TT_CLEAR_MUSHROOM,
         CountOnTurnType::SELF, SkillOrPropEffectType::NONE},
    };
    for (const auto& c : cases) {
        BuffInfoInfo info;
        FromJson(c.text, info);
        const BuffInfo buff = info.ToBuffInfo(65001);
        EXPECT_EQ(buff.ID, 65001);
        EXPECT_EQ(buff.Type, c.type) << c.text;
        EXPECT_EQ(buff.Name, c.name) << c.text;
        EXPECT_EQ(buff.NumLimitType, c.limit) << c.text;
        EXPECT_EQ(buff.CountOnTurn, c.count) << c.text;
        EXPECT_EQ(buff.EffectType, c.effect) << c.text;
    }
}

// A missing CompleteTime becomes -1, whereas a Coin of the wrong type makes the whole result null
// instead of a half-filled record.
TEST(DesignTexts, BecomeNotifications) {
    const auto bounty = std::dynamic_pointer_cast<RewardHaterFinishedNotificationInfo>(
        BaseNotificationInfo::DeserializeNotificationInfo(R"({"Type":1,"Coin":5})"));
    ASSERT_TRUE(bounty);
    EXPECT_EQ(bounty->Coin, 5);
    EXPECT_EQ(bounty->CompleteTime, -1);
    for (const char* unknown : {R"({"Type":2,"DiamondNum":5})", "{}", "[]", "", R"({"Type":1,"Coin":"x"})"})
        EXPECT_FALSE(BaseNotificationInfo::DeserializeNotificationInfo(unknown)) << unknown;
}

// Type picks the class of the entry, and enumType picks the class of each element within Datas: 18
// makes a CardData. An entry without a Type, or with "diamond", gives null.
TEST(DesignTexts, BecomeStoreEntries) {
    const auto entry = std::dynamic_pointer_cast<BagItemStoreData>(
        BaseStoreData::DeserializeStoreData(R"({"Type":"BagItemData","Datas":[{"enumType":18,"num":3}]})"));
    ASSERT_TRUE(entry);
    EXPECT_EQ(entry->Datas[0]->num, 3);
    EXPECT_TRUE(std::dynamic_pointer_cast<CardData>(entry->Datas[0]));
    EXPECT_FALSE(BaseStoreData::DeserializeStoreData(R"({"Type":"diamond"})"));
    EXPECT_FALSE(BaseStoreData::DeserializeStoreData("{}"));
}

} // namespace
} // namespace game
