/*
 * Plays one complete fight from a seed and reports how it ended, what went wrong and a digest of
 * its course. Run seeds the generator before it builds a RandomFight, whose catalogue lists the
 * ids of the loaded tables. SetUp then draws the two sides, and Fight alternates random acts from
 * Play with frames of the Arena until the battle is over. All chance comes from the one generator,
 * so adding, removing or reordering a draw changes the fights of all seeds. The tables must be
 * loaded first, because the picks need lists that aren't empty.
 */
#pragma once

#include "engine/base/Random.h"
#include "game/designdata/rows/ItemRows.h"
#include "game/designdata/rows/MonsterRows.h"
#include "game/designdata/rows/PlayerRows.h"
#include "game/items/Inventory.h"
#include "game/items/ItemFactory.h"
#include "game/items/RoleStats.h"
#include "tests/battle/rules/Arena.h"

#include <climits>

// For the soak test and the benchmark: one whole fight that a seed and the loaded tables decide. A role with random
// gear and talents meets a monster of the tables or a hater, and a restless player hammers the keys, uses any item and
// answers every question.

namespace game {

class RandomFight {
public:
    enum class Ending { Won, Escaped, Died };
    struct Result {
        // Stays Won unless Play records a death or Fight finds no settlement at the end.
        Ending ending = Ending::Won;
        /// Empty unless the fight got stuck or left something impossible.
        std::string fault;
        /// A hash of the states and HP of all frames.
        std::uint64_t digest = 0;
    };

    // Seeding must come before the construction, so that a draw made while the arena is built
    // would repeat as well. Each run gets a fresh object.
    static Result Run(std::uint32_t seed) {
        Random::Seed(seed);
        return RandomFight().Fight();
    }

private:
    // The ids that random picks choose from. Picks go by position, so a seed repeats its fight
    // only while the tables list their ids in the same order.
    struct Catalogue {
        std::vector<int> monsters, equipment, weapons, items, skills;

        Catalogue() {
            Monster_Monster::ForeachKey([&](int id) { monsters.push_back(id); });
            Skill_Skill::ForeachKey([&](int id) { skills.push_back(id); });
            // Weapons and other gear share one table and are told apart by id: 50000 is a weapon,
            // 51000 is not.
            Equipment_Equipment::ForeachKey([&](int id) { (id < 51000 ? weapons : equipment).push_back(id); });
            Medicine_Medicine::Foreach([&](int id, const Medicine_Medicine& row) {
                // Only items with a usage are kept, because RandomBuff uses the buff of a picked
                // item without checking that there is one.
                if (!row.Usage.empty()) items.push_back(id);
            });
        }
    };

    static bool Chance(float share) { return Random::Float() < share; }
    // The upper bound of Random::Int is exclusive, so the size itself is a valid bound. The list
    // must not be empty.
    static int OneOf(const std::vector<int>& ids) { return ids[Random::Int(0, int(ids.size()))]; }

    // Works for the player's bag and for a hater's equipment, which have the same slots.
    template <class Wearer> void Dress(Wearer& wearer) {
        // Lets the type of the slot decide: an item of another kind fails the cast and leaves the
        // slot as it was. That is why each piece below can simply be tried on every slot.
        const auto wear = [](auto& slot, const ItemPointer& item) {
            using Kind = typename std::remove_reference_t<decltype(slot)>::element_type;
            if (auto fitting = std::dynamic_pointer_cast<Kind>(item)) slot = fitting;
        };
        // Cleared first, so that about one wearer in ten fights without a weapon.
        wearer.weapon = nullptr;
        if (Chance(0.9f)) wear(wearer.weapon, GenerateBagItemDataWithID(OneOf(all_.weapons)));
        // Three pieces are drawn for four slots. A second piece of the same kind replaces the
        // first, and a slot that nothing fits keeps what it held.
        for (int i = 0; i < 3; ++i) {
            const ItemPointer item = GenerateBagItemDataWithID(OneOf(all_.equipment));
            wear(wearer.hat, item);
            wear(wearer.ring, item);
            wear(wearer.clothes, item);
            wear(wearer.shoes, item);
        }
    }

    /// A third of the haters have impossible values, as a modified client could send them.
    HaterOpponent RandomHater(int level) {
        auto task = std::make_shared<HaterTaskInfo>();
        HaterRoleInfo& info = task->RoleInfo;
        info.RoleData = {.curLevel = level, .fireBuffP = 50, .windBuffP = 50, .iceBuffP = 20, .electricBuffP = 50};
        Dress(info.EquipmentData);
        info.BattleBehaviour = {.Prop = {.P = 0.4f}, .NormalAttack = {.P = 0.2f}};
        for (int i = 0; i < 3; ++i) info.BattleBehaviour.Prop.List.push_back({OneOf(all_.items), 0.33f});
        info.BattleBehaviour.Skill.List = {{OneOf(all_.skills), 0.3f}};
        // The weapon's own skill brings the chances to 0.3 + 0.7 = 1. Without it the list adds up
        // to only 0.3.
        if (const WeaponData* weapon = info.EquipmentData.weapon.get(); weapon && !weapon->Skills.empty())
            info.BattleBehaviour.Skill.List.push_back({weapon->Skills.front().ID, 0.7f});
        if (Chance(0.33f)) Forge(*task);
        // Braces evaluate their parts from left to right, so the order of these draws is fixed,
        // which it wouldn't be for the arguments of an ordinary call.
        return {task, HaterType(Random::Int(0, 3)), Chance(0.1f) ? 1e30f : 500};
    }

    // Overwrites part of a finished snapshot with extreme values, among them both ends of int. It
    // must run after Dress, which would otherwise replace the weapon changed here.
    static void Forge(HaterTaskInfo& task) {
        const auto wild = [] { return OneOf({INT_MIN, -110, -1, 0, 99, INT_MAX}); };
        HaterRoleInfo& info = task.RoleInfo;
        for (int* number : {&task.Fee, &task.PublisherRoleIdx, &info.Coin, &info.HaterCoin, &info.RoleData.curLevel,
                            &info.RoleData.maxEnergyCnt, &info.RoleData.katanaHurt, &info.RoleData.iceBuffP})
            if (Chance(0.5f)) *number = wild();
        info.RoleData.profession = AvatarProfession(wild());
        info.BattleBehaviour.Prop.P = float(wild());
        info.BattleBehaviour.Prop.List.push_back({OneOf({-1, 50000, 68000}), 0.5f});
        info.BattleBehaviour.SpecificSkill = {.Condition = float(wild()), .P = 0.5f};
        // Dress never touches the necklace or the leg guard, so both are still the ones that a new
        // HaterTaskInfo brings along.
        info.EquipmentData.necklace->EquipAttribA = {{EquipAttribute(Random::Int(-1, 17)), wild()}};
        info.EquipmentData.legGuard->ID = wild();
        // The weapon may be missing, as Dress leaves some wearers unarmed.
        if (WeaponData* weapon = info.EquipmentData.weapon.get(); weapon && Chance(0.5f)) {
            weapon->Q = Quality(wild());
            weapon->WeaponType = AvatarWeaponType(wild());
        }
    }

    /// Returns the buff of an item from the tables or, three times in ten, one with random fields.
    BuffInfo RandomBuff() {
        if (Chance(0.7f)) return *FindBuff(*GenerateBagItemDataWithID(OneOf(all_.items)));
        // The fields of the braces are filled in order, which keeps the draws in order too.
        return {.EffectType =
                    BuffInfoInfo::ConvertEffectType(EffectAnimation(SkillOrPropEffectType(Random::Int(0, 30)))),
                .Type = BuffInfoType(Random::Int(0, 3)),
                .Name = BuffInfoName(Random::Int(0, 29)),
                .Duration = Random::Int(-1, 4),
                .Percentage = true,
                .Delta = Random::Float(-0.5f, 0.5f),
                .Self = Chance(0.5f),
                .ShowIcon = Chance(0.8f),
                .CountOnTurn = CountOnTurnType(OneOf({0, 0, 1, 3}))};
    }

    // Draws both sides of the fight. The monster comes first because its level is also the
    // player's, and the battle is given its characters last, when the saved game, the player and
    // the figures are ready.
    void SetUp() {
        const MonsterStats monster = MonsterStats::FromRow(*Monster_Monster::GetData(OneOf(all_.monsters)));
        const int professionID = Random::Int(20000, 20006);
        GameProgressData& savedGame = InstallSavedGame(professionID, Random::Int(3, 9));
        savedGame.CoinNum = Random::Int(0, 1000);
        for (auto& [talent, level] : savedGame.TalentProgress[0]->Progress) level = Random::Int(0, 3);
        Dress(*savedGame.CurrentBag());
        // The item that Play uses while the arena offers a skip. Half of the players carry one.
        if (Chance(0.5f)) Inventory().Bag().Put(*GenerateBagItemDataWithID(65028), 1);
        PlayerInfo& player = arena_.player;
        player = *GetPlayerInfo(professionID, monster.level);
        player.deltaHP = int(GetDeltaHP(0));
        // The player starts at full HP, the same sum that Fight takes as the upper limit.
        player.curHP = player.HP + player.deltaHP;
        arena_.playerFigure.effectLength = Random::Float(0.1f, 1.5f);
        arena_.opponentFigure.effectLength = Random::Float(0.1f, 1.5f);
        if (Chance(0.25f))
            arena_.battle.InitCharacters(RandomHater(monster.level));
        else
            arena_.battle.InitCharacters(monster);
    }

    // Does one burst of input: closes a dialog, answers a question, perhaps uses an item or skips,
    // and presses a key. A request to revive is handled last, since the acts before it may have
    // raised it.
    void Play() {
        BattleControl& battle = arena_.battle;
        const KeyType key = KeyType(Random::Int(0, 2));
        // The callback is taken out before it is called, so it runs once and a dialog that it
        // opens in turn isn't wiped afterwards.
        if (arena_.endDialog) std::exchange(arena_.endDialog, nullptr)();
        if (arena_.guessRight) Guess();
        if (Chance(0.3f)) battle.UseItem(arena_.skip ? *FindBuff(*GenerateBagItemDataWithID(65028)) : RandomBuff());
        // Calls a copy, because the call may clear or replace arena_.skip while it is still
        // running.
        if (arena_.skip && Chance(0.3f)) BattleCallback(arena_.skip)();
        battle.OnKeyDown(key);
        battle.OnKeyClick(key);
        if (!std::exchange(arena_.asksToRevive, false)) return;
        // After a revival the fight goes on, and the player may die and be asked again.
        if (Chance(0.5f)) return battle.Revive();
        // The ending is noted here because a death leaves no settlement, and Fight would otherwise
        // take it for an escape.
        result_.ending = Ending::Died;
        battle.StayDead();
        battle.SendRequestAfterPlayerDie();
        battle.SwitchToExplore();
    }

    void Guess() {
        const BattleCallback answer = Chance(0.5f) ? arena_.guessRight : arena_.guessWrong;
        // Both answers are cleared before the call, so that a new question asked by it survives.
        arena_.guessRight = arena_.guessWrong = nullptr;
        answer();
    }

    Result Fight() {
        // Limits that tell a stuck fight from a long one. The first is in seconds of the arena's
        // clock, not of real time.
        constexpr float kLongestRound = 120;
        constexpr int kMostRounds = 5000;
        SetUp();
        const BattleControl& battle = arena_.battle;
        const BattleEnvironment& opponent = battle.MonsterEnv();
        const PlayerInfo& player = arena_.player;
        // Most devices run at 45 frames a second, and a few stutter.
        const float frame = Chance(0.9f) ? 1 / 45.0f : Random::Float(0.05f, 0.33f);
        // The average number of bursts per second, whatever the frame rate: at 3 a second and 45
        // frames, each frame has a chance of 3 / 45, or about 0.07. On very long frames the
        // product can pass 1, and then every frame has a burst.
        const float restlessness = Random::Float(1, 6);
        int round = 0;
        float roundStart = arena_.Now();
        while (battle.isFighting) {
            if (Chance(restlessness * frame)) Play();
            arena_.Frame(frame);
            // Multiplying before adding makes the digest depend on the order of the values. The
            // sum is unsigned, so it may wrap around.
            for (int value :
                 {int(battle.PlayerEnv().turnType), int(opponent.turnType), player.curHP, Truncate(opponent.MonsterHP)})
                result_.digest = result_.digest * 31 + std::uint64_t(value);
            // Stores the new count and compares the old one with it, so the clock restarts only
            // when a round has begun.
            if (std::exchange(round, battle.TotalRoundCount) != battle.TotalRoundCount) roundStart = arena_.Now();
            if (arena_.Now() - roundStart > kLongestRound) return Fail("a round never ends");
            if (round > kMostRounds) return Fail("the fight never ends");
            if (player.curHP < 0 || player.curHP > player.HP + player.deltaHP)
                return Fail("the player's HP are impossible");
            // Written as a negated range so that NaN, which fails every comparison, is reported
            // too.
            if (!(opponent.MonsterHP >= 0 && opponent.MonsterHP <= opponent.MonsterMaxHP))
                return Fail("the opponent's HP are impossible");
        }
        // A fight without a settlement counts as one without rewards.
        const BattleRewards rewards = arena_.settlement.value_or(BattleRewards());
        // A sum that ran past the end of int would typically show up as a negative number.
        if (std::min({GameProgressData::Instance()->CoinNum, rewards.coin, rewards.haterCoin, rewards.exp}) < 0)
            return Fail("coins or rewards are negative");
        if (arena_.settlement && (player.curHP == 0 || opponent.MonsterHP > 0)) return Fail("the wrong side has won");
        if (!arena_.settlement && result_.ending != Ending::Died) result_.ending = Ending::Escaped;
        return result_;
    }

    // Keeps the digest gathered so far and adds where both sides stood, which together with the
    // seed is enough to find the spot again.
    Result Fail(std::string_view fault) {
        const BattleControl& battle = arena_.battle;
        result_.fault =
            Format("{0}: round {1}, the player in state {2} playing {3}, the opponent in state {4} playing {5}", fault,
                   battle.TotalRoundCount, int(battle.PlayerEnv().turnType), battle.playerBattle->curSequence,
                   int(battle.MonsterEnv().turnType), battle.monsterBattle->curSequence);
        return result_;
    }

    const Catalogue all_;
    Arena arena_;
    Result result_;
};

} // namespace game
