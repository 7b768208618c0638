/*
 * Plays the game one frame at a time and keeps the account of it. Whatever waits or touches the
 * screen ends in `Frame`, which runs the frame, advances the record's clock and then looks at what
 * has changed. The visit is watched before the fight, because the fight writes into the last
 * visit. The check for a standstill and the kill come after both. The record outlives a killed
 * process, while the climber's own members begin anew with each start.
 */
#include "tests/climb/Climber.h"

#include "engine/app/Shell.h"
#include "engine/base/Files.h"
#include "engine/ui/Interface.h"
#include "engine/ui/RectTransform.h"
#include "game/battle/BattleControl.h"
#include "game/battle/screens/UIBattle.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/core/scene/GlobalVariables.h"
#include "game/core/screens/UIManager.h"
#include "game/devtools/tours/TourSteps.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/camera/CameraFadeOut.h"
#include "game/exploration/screens/UIKeysPanel.h"
#include "game/items/RoleStats.h"
#include "tests/climb/Restart.h"

#include <chrono>
#include <csignal>

namespace game::climb {
namespace {

constexpr float kFrameSeconds = 1.0f / Shell::kFramesPerSecond;
constexpr int kThumb = 1;
constexpr glm::vec2 kJoystick{180, 170};

/// In seconds of game time.
constexpr double kLongestStandstill = 60, kLongestVisit = 30 * 60, kLongestClimb = 20 * 3600;
/// How long the game runs until it is killed.
constexpr float kShortestRun = 60, kLongestRun = 30 * 60;

// Also true wherever no role stands in the hall or on a floor, so `TimeFrame` doesn't hold the
// slow frames there against the game.
bool IsBehindFadeOrLoading() {
    return !IsOnFloor() || BattleManager::Instance().cameraFadeOut->matFadeOut->GetFloat("_Float") != 0;
}

/// Returns a text that changes whenever the player gets anywhere. Hunger and walking within a room don't count.
std::string Progress(Climber& climber) {
    std::string progress(EnumName(GlobalVariables::Instance().status));
    if (!IsOnFloor()) return progress;
    const BattleControl* battle = RunningBattle();
    // In a fight a change of either side's HP counts as progress. Outside a fight both are left
    // out.
    progress += battle ? Format(" {0} {1}", Strength().curHP, battle->MonsterEnv().MonsterHP) : "";
    return Format("{0} {1} {2} {3} {4} {5}", progress, Role().curFloor, BattleManager::Instance().CurrRoomId,
                  SavedGame().CoinNum, Strength().curExp, climber.tour.Check("guide = none"));
}

std::mt19937 NewDice(std::int64_t seed, int start) {
    // The number of the start is mixed in, so that a restarted climb rolls other numbers than
    // before, yet the same ones whenever the seed is the same.
    std::seed_seq words{std::uint32_t(seed), std::uint32_t(seed >> 32), std::uint32_t(start)};
    return std::mt19937(words);
}

double GearShare() {
    EquipmentTotal gear = GetEquipAttributes(SavedGame().CurrentRoleIdx);
    return (gear[EquipAttribute::Attack] / Strength().attack + gear[EquipAttribute::HP] / float(Strength().HP)) / 2;
}

} // namespace

GameProgressData& SavedGame() {
    return TourSavedGame();
}

RoleData& Role() {
    return TourRole();
}

PlayerInfo& Strength() {
    return BattleManager::Instance().playerInfo;
}

int FullHP() {
    return Strength().HP + Strength().deltaHP;
}

bool IsOnFloor() {
    const GameStatus status = GlobalVariables::Instance().status;
    return status == GameStatus::GS_WAITINGROOM || status == GameStatus::GS_MAZE;
}

glm::vec2 MiddleOf(const Object& widget) {
    const RectTransform& rect = *RectTransform::Of(&widget);
    // The rectangle's own origin is its pivot. With a pivot of (0, 0) and a size of 200 by 100,
    // the middle lies at (100, 50) before it is turned into a place on the screen.
    return rect.ToScreen((glm::vec2(0.5f) - rect.Pivot()) * rect.Size());
}

Climber::Climber(Tour& tour, const Options& options, Record& record)
    : tour(tour), options(options), record(record), dice_(NewDice(options.seed, record.starts)),
      diary_(options.Diary(), std::ios::app), progressAt_(record.seconds) {
    // The record's clock runs on across restarts, so the time of the kill is counted from where
    // this start found it.
    killAt_ = record.seconds + Between(kShortestRun, kLongestRun);
}

// Time

void Climber::Frame() {
    TimeFrame();
    record.seconds += kFrameSeconds;
    if (IsOnFloor()) {
        WatchVisit();
        WatchFight();
    }
    if (++frames_ % Shell::kFramesPerSecond == 0) FailIfStuck();
    // A kill that falls due while the game loads waits until the player is on a floor again. After
    // the victory at the top there is none.
    if (record.seconds > killAt_ && IsOnFloor() && !record.reachedTop) Kill();
}

void Climber::Pass(float seconds) {
    // Stopping at half a frame rounds to whole frames, and keeps the rounding errors of the
    // subtraction from adding one.
    for (float left = seconds; left > kFrameSeconds / 2; left -= kFrameSeconds) Frame();
}

bool Climber::WaitFor(const std::function<bool()>& condition, float seconds) {
    // A condition that already holds costs no frame, and one that comes true in the very last
    // frame still counts.
    for (float left = seconds; left > 0 && !condition(); left -= kFrameSeconds) Frame();
    return condition();
}

/// Each file that is written takes its place in the game's folder by renaming, which changes the folder's time.
static std::filesystem::file_time_type LastWrite() {
    return std::filesystem::last_write_time(Files::Folder());
}

void Climber::TimeFrame() {
    const bool wasHidden = IsBehindFadeOrLoading();
    const auto lastWrite = LastWrite();
    const auto start = std::chrono::steady_clock::now();
    tour.Frame();
    const double took = std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
    const bool saved = LastWrite() != lastWrite;

    FrameTimes& times = record.frameTimes;
    ++times.frames;
    times.saving += saved;
    times.notQuick += !saved && took >= FrameTimes::kQuickMilliseconds;
    // A frame is left out if it was hidden at its beginning or its end. This concerns only the
    // longest time and the note; the counts above include hidden frames.
    if (wasHidden || IsBehindFadeOrLoading()) return;
    times.longest = std::max(times.longest, took);
    if (took > FrameTimes::kLongestMilliseconds) Note(Format("a frame took {0} ms", int(took)));
}

// The record

void Climber::WatchVisit() {
    // A restart on the same floor continues the visit, since the record still holds it. Coming
    // from the training, whose floor is below zero, is no return to the hall.
    if (record.visits.Count() == 0 || record.visits.Last().floor != Role().curFloor) {
        const bool comesFromAbove = record.visits.Count() > 0 && record.visits.Last().floor > 0;
        if (comesFromAbove && Role().curFloor == 0) record.Add(Deed::ReturnToHall);
        record.visits.Add({.floor = Role().curFloor});
        Note(Format("== floor {0}, level {1}, {2} coins", Role().curFloor, Strength().level, SavedGame().CoinNum));
    }
    Visit& visit = record.visits.Last();
    visit.seconds += kFrameSeconds;
    visit.coins = SavedGame().CoinNum;
    visit.level = Strength().level;
}

void Climber::WatchFight() {
    const BattleControl& battle = *GlobalInstance::Instance()->battleField;
    // The first frame after a fight must get past this line, because the victory is recorded
    // there.
    if (!battle.isFighting && !fight_.isRunning) return;
    Visit& visit = record.visits.Last();
    if (!fight_.isRunning) {
        fight_ = {.hp = Strength().curHP};
        visit.gear = GearShare();
        Note(Format("fight with weapon {0}, {1} energy and {2}% from gear", SavedGame().CurrentBag()->weapon->ID,
                    Role().maxEnergyCnt, std::lround(100 * visit.gear)));
    }
    fight_.isRunning = battle.isFighting;

    const int hitsInRound = battle.PlayerEnv().attackCount;
    // The count starts over with each round, so only a rise is a hit: 0, 1, 2, 0, 1 makes three,
    // as long as the monster has HP left.
    if (hitsInRound > fight_.hitsInRound && battle.MonsterEnv().MonsterHP > 0) ++fight_.hits;
    fight_.hitsInRound = hitsInRound;

    // Only losses add up, and a cure doesn't make up for them. With 100 full HP, going from 100 to
    // 70, 90 and 80 gives 0.3 + 0.1 = 0.4.
    const double hurt = double(std::max(0, fight_.hp - Strength().curHP)) / FullHP();
    fight_.hp = Strength().curHP;
    fight_.hurt += hurt;
    if (battle.Monster()) visit.hurt += hurt;

    // The climber never runs away, so a fight that it has survived is won.
    if (!battle.isFighting && fight_.hp > 0) RecordVictory();
}

void Climber::RecordVictory() {
    const BattleControl& battle = *GlobalInstance::Instance()->battleField;
    record.fights.Add({record.visits.Count() - 1, fight_.hits, battle.Hater() != nullptr});
    if (Role().curFloor == kTopFloor && battle.monsterBattle->isBoss) record.reachedTop = true;
    Note(Format("won against {0} with {1} hits, at a cost of {2}% of the HP; {3} of {4} are left",
                battle.Monster() ? std::to_string(battle.Monster()->ID) : "a hater", fight_.hits,
                std::lround(100 * fight_.hurt), fight_.hp, FullHP()));
}

void Climber::FailIfStuck() {
    // The new text is stored and compared with the old one in one go. After a start the old one is
    // empty, so the first check always counts as progress.
    if (const std::string now = Progress(*this); std::exchange(progress_, now) != now) progressAt_ = record.seconds;
    Require(record.seconds - progressAt_ < kLongestStandstill, "for a minute nothing has changed");
    Require(!IsOnFloor() || record.visits.Last().seconds < kLongestVisit, "the visit to this floor doesn't end");
    Require(record.seconds < kLongestClimb, "the top is out of reach");
}

void Climber::Kill() {
    // The two ways to die take turns from start to start.
    const bool isInBackground = record.starts % 2 == 0;
    Note(isInBackground ? "the game is put away and killed" : "the game is killed");
    if (isInBackground)
        PutAwayAndRememberWhatIsInPlay();
    else
        RememberWhatIsOnDisk();
    // This has to be in the shared record before the signal, as nothing in this process runs after
    // it.
    record.killedOnPurpose = true;
    std::raise(SIGKILL);
}

void Climber::Note(const std::string& text) {
    const int seconds = int(record.seconds);
    // Ending the line also flushes it, so that the last lines survive the kill. After 125.9
    // seconds the time reads 2:05.
    diary_ << Format("{0}:{1}{2} {3}", seconds / 60, seconds % 60 < 10 ? "0" : "", seconds % 60, text) << std::endl;
}

void Climber::TakePicture(const std::string& name) {
    if (!options.draws) return;
    // The number comes from the record, so pictures after a restart continue the count.
    tour.shots = record.pictures++;
    tour.Shoot(name);
}

// Eyes

/// Most panels are hidden most of the time. Remembering them saves a search of the whole scene at every look.
Object* Climber::Shown(std::string_view path) {
    if (!UIManager::initialized) return nullptr;
    const std::string name(path.substr(0, path.find('/')));
    Ref<Object>& panel = panels_[name];
    const Object& canvas = *UIManager::Inst().keysPanel->Owner()->Parent();
    if (!panel) panel = canvas.FindDeep(name + "(Clone)");
    if (!panel) panel = canvas.FindDeep(name);
    Require(panel, "there is no panel " + name);
    if (!panel->ActiveInHierarchy()) return nullptr;
    // A bare panel name gives the panel itself. For "Panel_Keys/ButtonInteract" the search for
    // "ButtonInteract" is limited to that panel.
    return name == path ? panel.Get() : Tour::FindShown(*panel, path.substr(name.size() + 1));
}

bool Climber::CanTap(const Object& widget) const {
    // The finger may hit a child, such as a label on a button. That counts as the widget, so the
    // search goes up through the parents.
    const Object* hit = tour.GetWorld().Get<Interface>().HitAt(MiddleOf(widget));
    while (hit && hit != &widget) hit = hit->Parent();
    return hit;
}

// Hand

void Climber::Send(InputEvent event) {
    tour.GetWorld().Get<Interface>().Push(std::move(event));
    Frame();
}

bool Climber::Tap(const Object* widget) {
    if (!widget || !CanTap(*widget)) {
        // Time passes even when the tap fails, so a caller that keeps trying runs into
        // `FailIfStuck` instead of looping forever.
        Frame();
        return false;
    }
    // The keys of a fight would bury everything else in the diary.
    if (widget->name != "ButtonPunch" && widget->name != "ButtonKick") Note("  tap " + widget->name);
    TapAt(MiddleOf(*widget));
    return true;
}

bool Climber::Choose(const Object* widget) {
    if (!Tap(widget)) return false;
    Pass(0.4f);
    return true;
}

void Climber::TapAt(glm::vec2 place) {
    Send(InputEvent::Down(place));
    Frame();
    Send(InputEvent::Up(place));
}

void Climber::Drag(glm::vec2 from, glm::vec2 to) {
    constexpr int kMoves = 10;
    Send(InputEvent::Down(from));
    for (int move = 1; move <= kMoves; ++move) Send(InputEvent::Move(glm::mix(from, to, float(move) / kMoves)));
    // A finger that rests before it lifts leaves no momentum.
    Pass(0.3f);
    Send(InputEvent::Up(to));
}

void Climber::Steer(glm::vec2 direction) {
    constexpr float kPull = 90;
    if (!std::exchange(steering_, true)) Send(InputEvent::Down(kJoystick, kThumb));
    // Only the direction matters, not its length: (3, 4) puts the thumb at (180 + 54, 170 + 72).
    // It must not be zero, which can't be normalized.
    Send(InputEvent::Move(kJoystick + glm::normalize(direction) * kPull, kThumb));
}

void Climber::ReleaseJoystick() {
    // Without a thumb on the joystick this sends nothing and lets no frame pass.
    if (std::exchange(steering_, false)) Send(InputEvent::Up(kJoystick, kThumb));
}

float Climber::Between(float lowest, float highest) {
    return std::uniform_real_distribution(lowest, highest)(dice_);
}

int Climber::Below(int end) {
    // The end itself is never rolled: 5 gives 0 to 4. It must be at least 1.
    return std::uniform_int_distribution(0, end - 1)(dice_);
}

} // namespace game::climb
