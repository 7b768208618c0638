#pragma once

#include "engine/base/Random.h"
#include "game/designdata/rows/BattleRows.h"
#include "game/designdata/rows/ItemRows.h"
#include "game/designdata/rows/MonsterRows.h"
#include "game/designdata/rows/PlayerRows.h"
#include "tests/battle/rules/Arena.h"
#include "tests/items/Tables.h"

#include <gmock/gmock.h>

// For tests: a duel with round numbers. Nobody has armour or critical hits, so a plain hit of the player deals 106 and
// one of the monster 53. Both have 1000 HP. They take turns, the player first.

namespace game {

inline constexpr KeyType kPunch = KeyType::KT_PUNCH;
inline constexpr KeyType kKick = KeyType::KT_KICK;

class Duel {
public:
    static constexpr float kFrame = 0.01f;
    /// Punch, punch, kick, with two hits. Arm() gives the player a weapon with this skill.
    static constexpr int kSkill = 101;
    /// Kick, punch, with one hit.
    static constexpr int kMonsterSkill = 1;
    enum Special { Police = 1, PrisonBreaker, Doctor, Mathematician };

    Arena arena;
    BattleControl& battle = arena.battle;
    GameProgressData& savedGame = InstallSavedGame(20000, 3);

    // A test may change these before it calls Start.
    MonsterStats monster{.ID = 30001,
                         .monsterType = GlobalEnums::MonsterType(1),
                         .level = 1,
                         .HP = 1000,
                         .curHP = 1000,
                         .attack = 50,
                         .battleSpeed = 49};
    Monster_Monster row{.ID = 30001,
                        .ShiningTick = 0.5f,
                        .MoveTick = 1,
                        .MonsterAttackTick = 1.2f,
                        .DeltaTimeBeatback1 = 0.15f,
                        .DeltaTimeBeatback2 = 0.2f,
                        .MonsterSlogan = 1};
    BattleBehaviour behaviour{.NormalAttack = {.P = 1}};

    Duel() {
        LoadPackagedTables();
        GiveRows<Battle_AttackRatio>(
            {{.BasicAttack = 2, .NormalAttack = 1, .RightShield = 0.3f, .WrongSheild = 1.2f, .BeatBack = 1.5f}});
        GiveRows<Skill_Attribute>({{.ID = 0, .Attack = 50}, {.ID = 1, .Attack = 50}});
        GiveRows<Skill_Skill>({{.ID = kSkill, .MovieClipName = "A_skill2", .KeyList = {{0, 0, 1}}, .AttackCount = 2}});
        GiveRows<Skill_Monster>(
            {{.ID = kMonsterSkill, .MovieClipName = "skill1", .KeyList = {{1, 0}}, .AttackCount = 1}});
        GiveRows<Monster_MonsterSlogan>({{.ID = 1, .SloganContent = "halt"}});
        std::vector<SpecificSkill_SpecificSkill> specials;
        for (int id = Police; id <= Mathematician; ++id)
            specials.push_back(
                {.ID = id, .CoolTime = 2, .SpecialSkillmappingType = std::uint8_t(id - 1), .MappingID = id});
        GiveRows(specials);
        GiveRows<PoliceSkill_Police>({{.ID = Police, .ShieldLayer = 2, .IncreaseBossDefense = 0.5f}});
        GiveRows<PrisonBreakerProfessor_PrisonBreakerProfessor>({{.ID = PrisonBreaker,
                                                                  .ReboundDamage = 0.1f,
                                                                  .ChangedDefenseCoefficient = 0.2f,
                                                                  .ChangedAttackCoefficient = 0.15f}});
        GiveRows<Doctor_Doctor>({{.ID = Doctor, .RestoreHealth = 0.25f, .AddAttack = 0.1f}});
        GiveRows<Mathematician_Mathematician>(
            {{.ID = Mathematician, .TriggerBlood = "[0.9:0.1]", .DurationTime = 3, .CoolTime = 2}});
        GiveTalents({});
        arena.player = {.level = 1, .HP = 900, .curHP = 1000, .deltaHP = 100, .attack = 100, .battleSpeed = 50};
        arena.afterRules = [this] { Record(); };
        Random::Seed(1);
        Random::Script({});
    }
    ~Duel() { GameProgressData::Install(nullptr); }

    void GiveTalents(const std::map<TalentType, int>& percentages) {
        std::vector<Talent_Talent> rows;
        for (int talent = 0; talent < int(TalentType::TT_MAX); ++talent) {
            const auto given = percentages.find(TalentType(talent));
            rows.push_back({.ID = talent, .Balancer = {{given == percentages.end() ? 0 : given->second}}});
        }
        GiveRows(rows);
        TalentDataManager::Instance().LoadTalentTable();
    }

    static std::shared_ptr<WeaponData> Weapon(Element element) {
        auto weapon = std::make_shared<WeaponData>();
        weapon->Skills = {{kSkill, element}};
        return weapon;
    }
    void Arm(Element element = Element::E_NONE) { savedGame.CurrentBag()->weapon = Weapon(element); }

    /// Makes the monster use an item in every round that it can, given as the Usage of its row.
    void GiveMonsterItem(std::string usage, std::uint8_t coolTime = 0) {
        GiveRows<Medicine_Medicine>({{.ID = 65000, .Usage = std::move(usage), .CoolTime = coolTime}});
        behaviour.Prop = {.P = 1, .List = {{65000, 1}}};
    }

    void Start() {
        row.BattleBehaviour = ToJson(behaviour);
        GiveRows<Monster_Monster>({row});
        battle.InitCharacters(monster);
        Record();
    }

    BattleEnvironment& Player() { return battle.PlayerEnv(); }
    BattleEnvironment& Opponent() { return battle.MonsterEnv(); }

    /// Adds a buff to a side's list, as if it had been applied earlier.
    static BuffInfo& Lay(BattleEnvironment& side, BuffInfoName name, int duration = 9, float delta = 0) {
        side.Buffs.push_back(std::make_shared<BuffInfo>(BuffInfo{.Type = BuffInfoType::BehaviourChangeBuff,
                                                                 .Name = name,
                                                                 .Duration = duration,
                                                                 .Delta = delta,
                                                                 .ShowIcon = true}));
        return *side.Buffs.back();
    }

    // Running

    void Until(const std::function<bool()>& reached) {
        Record();
        for (const float start = arena.Now(); !reached(); Record()) {
            if (arena.Now() - start > 60) throw std::runtime_error("The duel is stuck: " + Trace());
            arena.Frame(kFrame);
        }
    }
    void Wait(float seconds) {
        Until([&, end = arena.Now() + seconds] { return arena.Now() >= end; });
    }
    /// Runs until the player may strike or use an item.
    void ToPlayerRound() {
        Until([&] { return Player().turnType == TurnType::TT_PLAYER_ATTACK && Player().keyNeverPressed; });
    }
    void ToFlash() {
        Until([&] { return Opponent().IsStriking() && Opponent().monsterShineTick > 0; });
    }
    /// Runs until the time bar moves again, a death is complete or the battle is over.
    void ToRoundEnd() {
        Until([&] { return battle.timeBar.IsTiming() || arena.asksToRevive || !battle.isFighting; });
    }
    /// Plays the next round to its end without any key.
    void WatchRound() {
        Until([&, round = battle.TotalRoundCount] { return battle.TotalRoundCount > round; });
        ToRoundEnd();
    }

    void Press(KeyType key) {
        battle.OnKeyDown(key);
        battle.OnKeyClick(key);
    }
    /// Presses each key as soon as it counts. `draws` are the random numbers of the last key's strike.
    void Strike(const std::vector<KeyType>& keys, std::initializer_list<double> draws = {}) {
        ToPlayerRound();
        for (const KeyType& key : keys) {
            Until([&] { return battle.KeysCanPress && !Player().keyPressed; });
            if (&key == &keys.back()) Random::Script(draws);
            Press(key);
        }
        ToRoundEnd();
    }
    /// Presses a key `afterFlash` seconds after the opponent's flash. Its first hit lands about 0.86 seconds after the
    /// flash.
    void Answer(KeyType key, float afterFlash) {
        ToFlash();
        Wait(afterFlash);
        Press(key);
        ToRoundEnd();
    }
    void Use(const BuffInfo& buff) {
        ToPlayerRound();
        ASSERT_TRUE(battle.UseItem(buff));
        Record();
        Until([&] {
            return Player().turnType == TurnType::TT_PLAYER_ATTACK || battle.timeBar.IsTiming() || arena.asksToRevive ||
                   !battle.isFighting;
        });
    }

    /// Returns the states that both sides have entered since the last call, and their HP: "P 100 12 | O 7 | 1000 :
    /// 894". A state that is left within the step that entered it is omitted.
    std::string Trace() {
        return Format("P{0} | O{1} | {2} : {3}", std::exchange(traces_[0], ""), std::exchange(traces_[1], ""),
                      arena.player.curHP, int(std::lround(Opponent().MonsterHP)));
    }

private:
    void Record() {
        for (int side : {0, 1}) {
            const int state = int(battle.Env(BattleRoleType(side)).turnType);
            if (std::exchange(states_[side], state) != state) traces_[side] += " " + ToText(state);
        }
    }

    int states_[2] = {-1, -1};
    std::string traces_[2];
};

class DuelTest : public testing::Test, public Duel {};

inline BuffInfo ValueItem(BuffInfoName name, float delta, bool self, int duration = 0) {
    return {.Name = name, .Duration = duration, .Delta = delta, .Self = self, .ShowIcon = duration > 0};
}

inline BuffInfo BehaviourItem(BuffInfoName name, bool self, int duration = 3) {
    return {
        .Type = BuffInfoType::BehaviourChangeBuff, .Name = name, .Duration = duration, .Self = self, .ShowIcon = true};
}

inline std::vector<BuffInfoName> NamesOf(const BuffList& buffs) {
    std::vector<BuffInfoName> names;
    for (const auto& buff : buffs) names.push_back(buff->Name);
    return names;
}

} // namespace game
