#include "benchmarks/common/DrawnGame.h"

#include "engine/base/Clock.h"
#include "game/battle/BattleControl.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/LevelAgent.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/items/ItemFactory.h"

// The real game on floor 5, through fights against its boss with buffs on both sides. Every frame is timed by itself.

using namespace game;

namespace {

constexpr int kBoss = 30013;
/// In seconds of game time.
constexpr double kLongestFight = 180;
/// Two lasting buffs for the player, and two that are thrown at the boss.
constexpr int kMushrooms[] = {65012, 65013, 65019, 65020};

class Game {
public:
    /// Returns the slowest frame of the half second in which the fight is set up and first drawn, in milliseconds.
    double SetUpFight() {
        deadline_ = Clock::GameTime() + kLongestFight;
        game_.Play("level 14");
        Frame();
        BattleManager& scene = BattleManager::Instance();
        const glm::vec3 beside = scene.player->Owner()->Place().Position() + glm::vec3(0.7f, 0, 0);
        scene.levelAgent->CreateMonster(kBoss, beside, scene.CurrRoomId);
        double slowest = 0;
        while (!GlobalInstance::Instance()->battleField->isFighting) slowest = Frame();
        for (int i = 0; i < Shell::kFramesPerSecond / 2; ++i) slowest = std::max(slowest, Frame());
        return slowest;
    }

    FrameTimes Fight(bool drawn) {
        game_.drawn = drawn;
        SetUpFight();
        BattleManager& scene = BattleManager::Instance();
        BattleControl& battle = *GlobalInstance::Instance()->battleField;
        FrameTimes times;
        for (std::size_t used = 0; battle.isFighting; times.Add(Frame(), game_.DrawCalls())) {
            scene.playerInfo.curHP = scene.playerInfo.HP;
            if (used < std::size(kMushrooms))
                used += battle.UseItem(*BuffOf(kMushrooms[used]));
            else
                PressKeys(battle);
        }
        game_.Play("pass 1.2\ntap Panel_BattleSettlement/Button_OK");
        return times;
    }

private:
    static std::optional<BuffInfo> BuffOf(int itemID) {
        return std::static_pointer_cast<MushroomData>(GenerateBagItemDataWithID(itemID, AvatarGender::MALE))->buffInfo;
    }

    static void PressKeys(BattleControl& battle) {
        const BattleEnvironment& player = battle.PlayerEnv();
        if (player.keyPressed) return;
        const KeyType key = player.attackCount % 2 == 0 ? KeyType::KT_PUNCH : KeyType::KT_KICK;
        battle.OnKeyDown(key);
        battle.OnKeyClick(key);
    }

    double Frame() {
        Require(Clock::GameTime() < deadline_, "the fight doesn't come to an end");
        return game_.Frame();
    }

    DrawnGame game_{
        "save hall; level 14; wear 50009; floor 5; set AchievementFlagData/ViewedDialogIDs [103,104]\npass 5"};
    double deadline_ = 0;
};

FrameTimes Fight(benchmark::State& state, bool drawn) {
    static Game game;
    FrameTimes times;
    for (auto _ : state) times = game.Fight(drawn);
    return times;
}

/// The first fight of a process has to load its pictures. Comes before the benchmarks that start a game in this one.
void SetUpFirstFight(benchmark::State& state) {
    for (auto _ : state) AtMost(state, 22, MedianOfStarts([] { return std::vector{Game().SetUpFight()}; })[0], "ms");
}
BENCHMARK(SetUpFirstFight)->Iterations(1)->Repetitions(1);

void BossFightWithoutDrawing(benchmark::State& state) {
    AtMost(state, 0.5, Fight(state, false).Percentile(99), "ms in 99 of 100 frames");
}
BENCHMARK(BossFightWithoutDrawing)->Iterations(1)->Repetitions(3);

void BossFightDrawn(benchmark::State& state) {
    Fight(state, true).ReportDrawn(state);
}
BENCHMARK(BossFightDrawn)->Iterations(1)->Repetitions(2);

} // namespace
