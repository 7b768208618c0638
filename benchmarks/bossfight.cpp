#include "benchmarks/common/Limits.h"

#include "engine/app/Components.h"
#include "engine/app/Shell.h"
#include "engine/base/Clock.h"
#include "engine/base/ErrorWatch.h"
#include "game/battle/BattleControl.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/devtools/tours/TourSteps.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/LevelAgent.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/items/ItemFactory.h"
#include "tests/base/TestFolder.h"
#include "tests/net/TestServer.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <chrono>

// The real game on floor 5, through fights against its boss with buffs on both sides. Every frame is timed by itself.

using namespace game;

namespace {

constexpr int kBoss = 30013;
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
        AddEngineComponents();
        Shell::OpenPackage(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "package");
        Shell::AddSystems(world_);
        TourSteps::AddAll(tour_);
        display_.paused = true;
        tour_.Do("save hall; level 14; wear 50009; floor 5; set ViewedStoryIDs [103,104]");
        tour_.Pass(PlayerControl::INVINCIBLE_DURATION);
    }

    FrameTimes Fight(bool drawn) {
        display_.paused = !drawn;
        tour_.Do("level 14");
        Frame();
        BattleManager& scene = BattleManager::Instance();
        scene.levelAgent->CreateMonster(kBoss, scene.player->Owner()->Place().Position(), scene.CurrRoomId);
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
        tour_.Play("pass 1.2\ntap Panel_BattleSettlement/Button_OK");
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
        const auto start = std::chrono::steady_clock::now();
        Shell::Frame(world_);
        if (!display_.paused) {
            display_.Show();
            glFinish();
        }
        return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
    }

    TestFolder folder_;
    TestServer server_;
    ErrorWatch errors_;
    Shell shell_{{.title = "bench", .offscreen = true}};
    Display& display_ = shell_.GetDisplay();
    World world_;
    Tour tour_{world_, errors_};
};

FrameTimes Fight(benchmark::State& state, bool drawn) {
    static Game& game = *new Game;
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
