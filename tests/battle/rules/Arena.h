#pragma once

#include "engine/resources/Resources.h"
#include "game/battle/BattleControl.h"
#include "game/designdata/GlobalGameData.h"
#include "game/items/Talents.h"
#include "game/net/Message.h"
#include "game/records/GameProgressData.h"

#include <filesystem>

// For tests and benchmarks: a battle on a stage made of timers. Animations have a length and events but no pictures,
// and whatever the player would have been shown is recorded.

namespace game {

/// Loads the game's tables from the package that lies beside the program.
inline void LoadPackagedTables() {
    Resources::Open(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "package");
    GlobalGameData::Instance().LoadFiles();
    TalentDataManager::Instance().LoadTalentTable();
}

/// Installs a saved game with one bare role in play.
inline GameProgressData& InstallSavedGame(int professionID, int energy) {
    GameProgressData::Install(std::make_unique<GameProgressData>());
    GameProgressData& savedGame = *GameProgressData::Instance();
    savedGame.Roles[0] = RoleData{.ID = professionID, .maxEnergyCnt = energy};
    savedGame.BagItems[0].emplace();
    savedGame.TalentProgress[0].emplace();
    return savedGame;
}

/// Delayed callbacks. Adding one with the key of a pending one replaces that.
class Timers {
public:
    static constexpr int kNoKey = -1;

    void Add(float seconds, BattleCallback call, int key = kNoKey) {
        if (key != kNoKey) std::erase_if(waiting_, [key](const Timer& timer) { return timer.key == key; });
        waiting_.push_back({now_ + seconds, key, std::move(call)});
    }
    void Clear() { waiting_.clear(); }

    void Advance(float seconds) {
        now_ += seconds;
        while (!waiting_.empty()) {
            const auto next = std::ranges::min_element(waiting_, {}, &Timer::due);
            if (next->due > now_) return;
            const BattleCallback call = std::move(next->call);
            waiting_.erase(next);
            call();
        }
    }

private:
    struct Timer {
        float due;
        int key;
        BattleCallback call;
    };

    std::vector<Timer> waiting_;
    float now_ = 0;
};

class TimedFigure final : public FighterView {
public:
    /// A strike's first hit lands this long after its start, and further hits follow at the same interval.
    static constexpr float kHitInterval = 0.2f;

    std::vector<HurtNumber> numbers;
    /// The body animations and effects that were started, in order.
    std::vector<std::string> played;
    /// Effects can outlast the step that started them, and the steps after it.
    float effectLength = 0.4f;

    void Bind(CharacterBattleControl* fighter) {
        fighter_ = fighter;
        timeScale_ = 1;
        StopAnimation();
        others_.Clear();
    }
    void Advance(float seconds) {
        body_.Advance(seconds * timeScale_);
        others_.Advance(seconds);
    }

    void SetAnimation(const std::string& name, bool loop, bool) override {
        current_ = name;
        played.push_back(name);
        body_.Clear();
        Schedule(loop);
        fighter_->AnimationState_Start(name);
    }
    void StopAnimation() override {
        current_.clear();
        body_.Clear();
    }
    std::string_view CurrentAnimation() const override { return current_; }
    void SetTimeScale(float timeScale) override { timeScale_ = timeScale; }

    void PlayEffect(EffectSlot slot, const std::string& name) override {
        played.push_back(name);
        others_.Add(
            effectLength, [this, slot, name] { fighter_->EffectComplete(slot, name); }, int(slot));
    }
    void WalkTo(float, float seconds, BattleCallback done) override { others_.Add(seconds, std::move(done)); }
    void PlayOnUnderAttackAnim(BattleCallback done) override { others_.Add(0.2f, std::move(done), kShakeKey); }
    void StartPropEffect(bool, EquipAttribute, BattleCallback done) override { others_.Add(0.7f, std::move(done)); }
    void PopHurtText(const HurtNumber& number) override { numbers.push_back(number); }

private:
    static constexpr int kShakeKey = 100;

    bool Is(std::string_view kind) const { return current_.find(kind) != std::string::npos; }

    /// Gives the current animation the events that the content build demands of the real one.
    void Schedule(bool loop) {
        const int hits = Is("skill") ? current_.back() - '0' : Is("attack") || Is("beatback") || Is("throw");
        for (int hit = 0; hit < hits; ++hit)
            body_.Add(kHitInterval * float(hit + 1),
                      [this, hit] { fighter_->AnimationState_Event(current_, "begin", hit); });
        const float lastHit = kHitInterval * float(hits);
        if (hits > 0 && !Is("throw") && fighter_->characterType != CharacterType::Monster)
            body_.Add(lastHit + 0.1f, [this] { fighter_->AnimationState_Event(current_, "end", 0); });
        body_.Add(Is("stage") || Is("die") || Is("fighting") ? 1 : lastHit + 0.3f, [this, loop] {
            if (loop) Schedule(true);
            fighter_->AnimationState_Complete(current_);
        });
    }

    CharacterBattleControl* fighter_ = nullptr;
    std::string current_;
    float timeScale_ = 1;
    Timers body_, others_;
};

class Arena final : public BattleStage, public BattleScreen, public BattleReports {
public:
    PlayerInfo player;
    BattleControl battle{player, *this, *this, *this};
    TimedFigure playerFigure, opponentFigure;

    float battlePower = 0;
    std::vector<int> contactKeyTypes;
    bool serverIsUp = true;

    // Prompts that wait for the player's answer.
    BattleCallback endDialog, skip, guessRight, guessWrong;
    bool asksToRevive = false;

    // What the rules have shown and sent so far.
    std::optional<BattleRewards> settlement;
    std::vector<MessageWithType> requests;
    std::vector<std::string> tips, floatTips, slogans, shieldTexts;
    int saves = 0;

    /// Runs one frame, in the same order as the game.
    void Frame(float seconds) {
        now_ += seconds;
        battle.Advance(seconds);
        if (afterRules) afterRules();
        screenTimers_.Advance(seconds);
        playerFigure.Advance(seconds);
        opponentFigure.Advance(seconds);
    }
    /// Runs between the rules and the animations of each frame.
    BattleCallback afterRules;

    float Now() const override { return now_; }

private:
    float AnchorDistance() const override { return 4; }
    float PlayerBattlePower() const override { return battlePower; }
    FighterView& CreateFighter(CharacterBattleControl& fighter) override {
        TimedFigure& figure = fighter.characterType == CharacterType::Player ? playerFigure : opponentFigure;
        figure.Bind(&fighter);
        return figure;
    }
    void DestroyFighters() override {
        playerFigure.Bind(nullptr);
        opponentFigure.Bind(nullptr);
    }
    void StartDialog(int, BattleCallback, BattleCallback done) override { endDialog = std::move(done); }
    void ShowTipPanel(const std::string& tip) override { tips.push_back(tip); }
    void ShowFloatTip(const std::string& tip) override { floatTips.push_back(tip); }
    void ShowDialogRevivePanel() override { asksToRevive = true; }
    void ShowBattleSettlementPanel(const BattleRewards& rewards) override { settlement = rewards; }
    std::vector<int> ContactKeyTypes() const override { return contactKeyTypes; }
    void Save() override { ++saves; }

    void AddEventToBtn(BattleCallback action) override { skip = std::move(action); }
    void HideSkipBtn() override { skip = nullptr; }
    void ShowShield(bool, const std::string& layers) override { shieldTexts.push_back(layers); }
    void ClearBuffIcons(BattleRoleType side, const std::vector<int>& indices, BattleCallback done) override {
        indices.empty() ? done() : screenTimers_.Add(0.3f * float(indices.size()), std::move(done), int(side));
    }
    void LoadSlogn(const std::string& text) override { slogans.push_back(text); }
    void ShowGuessWheel(BattleCallback right, BattleCallback wrong, int) override {
        guessRight = std::move(right);
        guessWrong = std::move(wrong);
    }

    bool SendRequest(const MessageWithType& request) override {
        requests.push_back(request);
        return serverIsUp;
    }

    float now_ = 1;
    Timers screenTimers_;
};

} // namespace game
