#include "benchmarks/common/Limits.h"
#include "benchmarks/common/PlayedGame.h"

#include "engine/base/Clock.h"
#include "game/battle/BattleControl.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/LevelAgent.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/items/ItemFactory.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <chrono>

// The real game on floor 5, through fights against its boss with buffs on both sides. Every frame is timed by itself.

using namespace game;

namespace {

constexpr int kBoss = 30013;
/// In seconds of game time.
constexpr double kLongestFight = 180;
/// Two lasting buffs for the player, and two that are thrown at the boss.
constexpr int kMushrooms[] = {65012, 65013, 65019, 65020};

/// In milliseconds.
struct FrameTimes {
    /// The slowest frame of the half second in which the fight is set up and first drawn.
    double setUp = 0;
    /// Sorted.
    std::vector<double> fight;

    double Percentile(int percent) const { return fight[fight.size() * percent / 100]; }
};

class Game {
public:
    Game() {
        Clock::Hold(Clock::UnixTime());
        display_.paused = true;
        game_.emplace(
            "save hall; level 14; wear 50009; floor 5; set AchievementFlagData/ViewedDialogIDs [103,104]\npass 5");
    }

    FrameTimes Fight(bool drawn) {
        display_.paused = !drawn;
        deadline_ = Clock::GameTime() + kLongestFight;
        game_->Play("level 14");
        Frame();
        BattleManager& scene = BattleManager::Instance();
        const glm::vec3 beside = scene.player->Owner()->Place().Position() + glm::vec3(0.7f, 0, 0);
        scene.levelAgent->CreateMonster(kBoss, beside, scene.CurrRoomId);
        BattleControl& battle = *GlobalInstance::Instance()->battleField;

        FrameTimes times;
        while (!battle.isFighting) times.setUp = Frame();
        for (int i = 0; i < Shell::framesPerSecond / 2; ++i) times.setUp = std::max(times.setUp, Frame());
        for (std::size_t used = 0; battle.isFighting; times.fight.push_back(Frame())) {
            scene.playerInfo.curHP = scene.playerInfo.HP;
            if (used < std::size(kMushrooms))
                used += battle.UseItem(*BuffOf(kMushrooms[used]));
            else
                PressKeys(battle);
        }
        display_.paused = true;
        game_->Play("pass 1.2\ntap Panel_BattleSettlement/Button_OK");
        std::ranges::sort(times.fight);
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
        const auto start = std::chrono::steady_clock::now();
        Shell::Frame(game_->world);
        if (!display_.paused) {
            display_.Show();
            glFinish();
        }
        return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
    }

    Shell shell_{{.title = "bench", .offscreen = true}};
    Display& display_ = shell_.GetDisplay();
    std::optional<PlayedGame> game_;
    double deadline_ = 0;
};

FrameTimes Fight(benchmark::State& state, bool drawn) {
    static Game game;
    FrameTimes times;
    for (auto _ : state) times = game.Fight(drawn);
    return times;
}

/// The first fight of the process, which has to load its pictures.
void SetUpFirstFight(benchmark::State& state) {
    AtMost(state, 22, Fight(state, true).setUp, "ms");
}
BENCHMARK(SetUpFirstFight)->Iterations(1)->Repetitions(1);

void BossFightWithoutDrawing(benchmark::State& state) {
    AtMost(state, 0.5, Fight(state, false).Percentile(99), "ms in 99 of 100 frames");
}
BENCHMARK(BossFightWithoutDrawing)->Iterations(1)->Repetitions(3);

void BossFightDrawn(benchmark::State& state) {
    const FrameTimes times = Fight(state, true);
    AtMost(state, 10, times.Percentile(50), "ms in the median frame");
    AtMost(state, 20, times.Percentile(99), "ms in 99 of 100 frames");
}
BENCHMARK(BossFightDrawn)->Iterations(1)->Repetitions(2);

} // namespace
