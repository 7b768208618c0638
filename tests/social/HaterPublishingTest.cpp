/*
 * Checks what happens when a player publishes a hater: what it costs, what is sent to the server
 * and what is saved. Some tests call PublishHater directly, others play the way there through the
 * screens with a script of taps. The test server can be told to fail, which shows that coins and
 * the role's life are touched only after it has accepted. The last test looks at how a hater's
 * choice of attacks, skills and props is put together.
 */
#include "game/social/HaterPublishing.h"

#include "game/core/save/SaveFile.h"
#include "game/items/ItemFactory.h"
#include "game/net/HaterMessages.h"
#include "tests/battlescreen/TimedGame.h"

namespace game {
namespace {

class HaterPublishingTest : public TimedGame {
protected:
    static GameProgressData& SavedGame() { return *GameProgressData::Instance(); }
    // The coins carried come first, then those in storage.
    static std::pair<int, int> Coins() { return {SavedGame().CoinNum, SavedGame().StorageItems.coin_num}; }

    // Ends at the panel that asks for a fee, where Publish goes on. The script must already have
    // brought the player to a floor.
    void LoseToAHaterAndOfferABounty() {
        Play(R"(hp 1
                fight hater
                strike punch
                wait Panel_DialogRevive
                pass 0.3
                tap ButtonHaterWithTask
                pass 0.3)");
    }
    // Takes the fee as text, since input that is no number has to be tried too.
    void Publish(const std::string& fee) {
        Play("tap InputFee");
        Type(fee);
        Play("tap Panel_DeadMessageAndFee/ButtonOK");
    }
};

TEST_F(HaterPublishingTest, ChargesAreTakenOnceTheServerHasAccepted) {
    Play("save hall");
    const struct {
        std::pair<int, int> before;
        std::optional<int> fee;
        bool isFake;
        std::pair<int, int> after;
        int carried;
    } cases[] = {
        {{7, 50}, std::nullopt, false, {6, 50}, 1}, {{0, 0}, std::nullopt, false, {0, 0}, 0},
        {{100, 50}, 10, false, {72, 50}, 18},       {{100, 50}, 120, false, {0, 30}, 0},
        {{100, 50}, 150, false, {0, 0}, 0},         {{100, 0}, 500, true, {100, 0}, 20},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(Format("{0} coins, fee {1}", c.before.first, c.fee));
        std::tie(SavedGame().CoinNum, SavedGame().StorageItems.coin_num) = c.before;
        // A real publication has killed the role in the round before.
        SavedGame().CurrentRole()->isAlive = true;
        HaterPublication publication;
        publication.fee = c.fee;
        publication.isFake = c.isFake;
        ASSERT_EQ(CheckFee(publication, 0), FeeProblem::None);

        // An error status and an unreadable answer must both count as a refusal.
        for (const Fault fault : {Fault::ErrorStatus, Fault::Garbage}) {
            server.Suffer(fault);
            EXPECT_FALSE(PublishHater(publication));
            EXPECT_EQ(Coins(), c.before);
            EXPECT_TRUE(SavedGame().CurrentRole()->isAlive);
        }
        server.Suffer(Fault::None);
        EXPECT_TRUE(PublishHater(publication));
        EXPECT_EQ(Coins(), c.after);
        EXPECT_EQ(SavedGame().CurrentRole()->isAlive, c.isFake);

        // The kind of request depends on whether there is a fee at all.
        EXPECT_EQ(server.TakeLastRequest(),
                  c.fee ? MsgType::MT_ADD_REWARD_HATER_TASK_REQ : MsgType::MT_ADD_HATER_TASK_REQ);
        AddRewardHaterTaskReqMessage sent;
        HaterRoleInfo snapshot;
        FromJson(server.LastText(), sent);
        // The role travels as JSON text inside the JSON message, so it is read in a second step.
        FromJson(sent.RoleInfo, snapshot);
        EXPECT_EQ(sent.Fee, c.fee.value_or(0));
        EXPECT_EQ(snapshot.Coin, c.carried);
    }
}

TEST_F(HaterPublishingTest, AFeeIsRefusedIfItIsTooLowOrMoreThanALostFightLeaves) {
    DeveloperMode::Set(true);
    Play("save hall; floor 1; coins 100; set StorageItems/coin_num 50");
    LoseToAHaterAndOfferABounty();
    Play("tap ButtonTest\nexpect text Panel_DialogOK has 少于10\npass 0.3\ntap Panel_DialogOK/ButtonOK");
    // The smallest fee is 10. Text that is no number, or too large for an int, counts as too low
    // and not as too expensive. The lost fight costs 10 of the 100 coins, which leaves 90 + 50 =
    // 140 with storage, so 141 is just too much.
    const std::pair<std::string, std::string> cases[] = {
        {"9", "少于10"}, {"-5", "少于10"}, {"十", "少于10"}, {"99999999999", "少于10"}, {"141", "金币不够"}};
    for (const auto& [fee, reason] : cases) {
        SCOPED_TRACE(fee);
        Publish(fee);
        Play("expect text Panel_DialogOK has " + reason + "\npass 0.3\ntap Panel_DialogOK/ButtonOK");
        // The loss from the fight is reckoned with but not yet taken, so the coins still read 100.
        EXPECT_EQ(Coins(), std::pair(100, 50));
    }
    Publish("140");
    EXPECT_EQ(Coins(), std::pair(0, 0));
}

TEST_F(HaterPublishingTest, ALostFightIsPaidOnceHoweverOftenPublishingFails) {
    Play("save hall; floor 1; coins 100");
    LoseToAHaterAndOfferABounty();
    server.Suffer(Fault::ErrorStatus);
    for (int attempt = 0; attempt < 3; ++attempt) {
        Publish("90");
        Play("expect text Panel_Tip has 再试一次\nexpect coins = 100");
    }
    server.Suffer(Fault::None);
    Publish("40");
    // The fight takes 10 and the fee 40, which leaves 50; a fifth of that goes to the hater, so 40
    // stay. Had each failed attempt charged the fight again, less would be left.
    Play("expect coins = 40\nexpect text Panel_BarrageText has 阿灯:懒得留遗言");

    // Read back from the file, not from memory. The roles are kept in it as one JSON text, so this
    // is searched as a string.
    const auto onDisk = LoadRegisterOrLoginResMessageFromUserSaveFile(SavedGame().UserID);
    EXPECT_EQ(onDisk->CoinNum, 40);
    EXPECT_NE(onDisk->Roles->find("\"isAlive\":false"), std::string::npos);
}

TEST_F(HaterPublishingTest, SkillsThatNeedTooMuchEnergyBecomeNormalAttacks) {
    Play("save hall");
    const auto weapon = std::static_pointer_cast<WeaponData>(GenerateBagItemDataWithID(50001));
    const HaterP preset{0.375f, 0.375f, 0.25f};

    const BattleBehaviour weak = HaterBehaviour(preset, weapon.get(), 1, {65020, 65000});
    // With an energy of 1 the skills drop out and their share goes to the normal attack: 0.375 +
    // 0.375 = 0.75. The props keep their 0.25, split evenly between the two.
    EXPECT_EQ(weak.NormalAttack.P, 0.75f);
    EXPECT_EQ(ToJson(weak.Skill), ToJson(SkillBehaviour()));
    EXPECT_EQ(ToJson(weak.Prop), ToJson(PropBehaviour{0.25f, {{65020, 0.5f}, {65000, 0.5f}}}));

    // An energy of 10 is enough for all skills of this weapon, so the preset's shares stay as they
    // are.
    const BattleBehaviour strong = HaterBehaviour(preset, weapon.get(), 10, {65020});
    EXPECT_EQ(strong.Skill.P, 0.375f);
    EXPECT_EQ(strong.Skill.List.size(), weapon->Skills.size());
}

} // namespace
} // namespace game
