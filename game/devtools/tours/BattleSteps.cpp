// Steps that start a fight and play it by its keys, and the values that read it.

#include "engine/base/Clock.h"
#include "engine/motion/RigPlayer.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "game/battle/BattleControl.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/devtools/tours/TourSteps.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/LevelAgent.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/items/ItemFactory.h"
#include "game/records/GameProgressData.h"
#include "game/social/scene/HaterControl.h"

namespace game {
namespace {

/// The length of the fade to black and back that starts a battle.
constexpr float kFadeSeconds = 1.1f;
/// The time scale of an opponent's strike animations.
constexpr float kStrikeSpeed = 1.3f;

// Asks for a battlefield that has been set up, not for a running fight. Steps that need the fight
// itself test IsFighting.
BattleControl& Battle() {
    Require(IsInPlay() && GlobalInstance::Instance()->battleField->playerBattleField, "there has been no fight");
    return *GlobalInstance::Instance()->battleField;
}

bool IsFighting() {
    // IsInPlay must come first, since the global instance is dereferenced right after it.
    return IsInPlay() && GlobalInstance::Instance()->battleField->isFighting;
}

BattleRoleType ReadSide(Arguments& arguments) {
    const std::string side = arguments.Word();
    Require(side == "player" || side == "opponent", "expected player or opponent");
    return side == "player" ? BattleRoleType::Player : BattleRoleType::Monster;
}

// Starting

/// Returns another player's hater that is a copy of the current role and uses only plain strikes.
std::shared_ptr<HaterTaskInfo> HaterOfCurrentRole() {
    const auto task = std::make_shared<HaterTaskInfo>();
    task->PublisherName = "镜子里的人";
    // Going through JSON fills the task's own records from the role and the bag, so the opponent
    // shares no objects with them.
    FromJson(ToJson(TourRole()), task->RoleInfo.RoleData);
    FromJson(ToJson(*TourSavedGame().CurrentBag()), task->RoleInfo.EquipmentData);
    task->RoleInfo.BattleBehaviour.NormalAttack.P = 1;
    return task;
}

void MeetHater(Tour& tour) {
    PlayerControl& player = TourPlayer();
    Object* node = BattleManager::Instance().levelAgent->nonRewardHaterNode;
    HaterControl& hater = tour.GetWorld().Create("Hater", node).Add<HaterControl>();
    hater.haterTaskInfo = HaterOfCurrentRole();
    hater.BattlePower = player.BattlePower;
    // The hater has to be in the player's list, with its task and power filled in, before the
    // battle is started.
    player.haters.push_back(&hater);
    player.StartBattle();
}

// Only places the monster, 0.7 to the player's side along x. Unlike MeetHater it starts no battle
// itself; Fight waits for that.
void MeetMonster(int monsterID) {
    BattleManager& scene = BattleManager::Instance();
    const glm::vec3 beside = TourPlayer().Owner()->Place().Position() + glm::vec3(0.7f, 0, 0);
    Require(scene.levelAgent->CreateMonster(monsterID, beside, scene.CurrRoomId), "there is no such monster");
}

void Fight(Tour& tour, Arguments& arguments) {
    // The result is ignored on purpose of the flow: if the effect doesn't end in time, the step
    // still goes on, and the check for a fight below decides.
    tour.WaitFor([] { return TourPlayer().effect != PropEffectType::Invincible; });
    if (arguments.Peek() == "hater") {
        arguments.Word();
        MeetHater(tour);
    } else if (!arguments.Empty()) {
        // "fight hater" meets the copy of the role and "fight 12" the monster with ID 12, while a
        // bare "fight" creates nobody and just waits for a fight to begin.
        MeetMonster(arguments.Int());
    }
    Require(tour.WaitFor(IsFighting), "no fight begins");
    // Half of 1.1 is 0.55 seconds, the middle of the fade.
    tour.Pass(kFadeSeconds / 2);
}

/// Applies an item's buff to a side, as if the other side had thrown it.
void Afflict(Arguments& arguments) {
    // The side is read before the item ID, so the words must come in that order.
    BattleEnvironment& side = Battle().Env(ReadSide(arguments));
    const ItemPointer item = GenerateBagItemDataWithID(arguments.Int());
    Require(item && FindBuff(*item), "that item has no buff");
    // The side gets a copy, so changes to the buff during the fight don't reach the item's own.
    side.Buffs.push_back(std::make_shared<BuffInfo>(*FindBuff(*item)));
}

// The keys

std::string PathOf(KeyType key) {
    return key == KeyType::KT_PUNCH ? "Panel_BattleUI/ButtonPunch" : "Panel_BattleUI/ButtonKick";
}

KeyType OtherKey(KeyType key) {
    return key == KeyType::KT_PUNCH ? KeyType::KT_KICK : KeyType::KT_PUNCH;
}

// The button must be shown, be interactable, and the battle must accept keys. Any one of these
// failing means a tap has to wait.
bool CanTap(const Tour& tour, KeyType key) {
    const Object* button = tour.FindShown(PathOf(key));
    return button && button->Get<Button>()->interactable && Battle().KeysCanPress;
}

// Adds to CanTap that it is the player's turn to attack and that no key is down for it yet.
bool CanStrike(const Tour& tour, KeyType key) {
    const BattleEnvironment& player = Battle().PlayerEnv();
    return player.turnType == TurnType::TT_PLAYER_ATTACK && !player.keyPressed && CanTap(tour, key);
}

// Holds from the flash until the first blow: the flash sets the shine tick, and the blow ends it
// by setting the first attack tick. The comparison relies on the order of TurnType, with the
// opponent's strikes from TT_MONSTER_NORMALATTACK upwards.
bool HasFlashed() {
    const BattleEnvironment& opponent = Battle().MonsterEnv();
    return opponent.turnType >= TurnType::TT_MONSTER_NORMALATTACK && opponent.monsterShineTick > 0 &&
           opponent.monsterFirstAttackTick == 0;
}

bool IsTimeToShield() {
    const BattleEnvironment& opponent = Battle().MonsterEnv();
    // Measured in real time, like the shine tick. With a flash at 10 and a DeltaTimeBeatback2 of
    // 0.4, this holds once the clock is past 10.45.
    return HasFlashed() && Clock::RealTime() - opponent.monsterShineTick > opponent.DeltaTimeBeatback2 + 0.05f;
}

/// Returns when the last key's first blow has landed.
void Strike(Tour& tour, Arguments& arguments) {
    // At least one key is needed. "strike punch kick" taps punch, then waits until the player may
    // strike again before it taps kick.
    do {
        const std::string word = arguments.Word();
        Require(word == "punch" || word == "kick", "expected punch or kick");
        const KeyType key = word == "punch" ? KeyType::KT_PUNCH : KeyType::KT_KICK;
        Require(tour.WaitFor([&] { return CanStrike(tour, key); }), "the player gets no chance to " + word);
        tour.Do("tap " + PathOf(key));
    } while (!arguments.Empty());
    const float before = Battle().MonsterEnv().MonsterHP;
    const double start = Clock::GameTime();
    // The 0.7 seconds of game time end the wait for a blow that changes no hit points.
    tour.WaitFor([&] { return Battle().MonsterEnv().MonsterHP != before || Clock::GameTime() - start > 0.7; });
}

void WaitUntilTheBlowIsAboutToLand(Tour& tour) {
    RigPlayer& figure = *tour.Shown("MonsterPos/skeleton").Get<RigPlayer>();
    const auto playing = [&] { return figure.Track().Current()->name; };
    Require(tour.WaitFor([&] { return playing().find("attack") != std::string::npos; }), "the opponent doesn't strike");
    // The event time is that of the unscaled animation, so it is divided by the strike speed. An
    // event at 0.65 comes after 0.5 seconds, and the wait stops 0.1 earlier, at 0.4. The animation
    // must have at least one event.
    tour.Pass(figure.rig->FindAnimation(playing())->events.front().time / kStrikeSpeed - 0.1f);
}

/// Answers the opponent's next strike, and returns when its first blow has landed.
void Answer(Tour& tour, Arguments& arguments) {
    const std::string how = arguments.Word();
    Require(how == "shield" || how == "wrong" || how == "beatback" || how == "nothing",
            "expected shield, wrong, beatback or nothing");
    Require(tour.WaitFor(IsTimeToShield), "the opponent doesn't flash");
    if (how == "beatback") WaitUntilTheBlowIsAboutToLand(tour);
    // Read after the waiting, directly before the tap, so that the tap fits the strike that is
    // under way. "wrong" takes the other key, and "nothing" taps none.
    const KeyType announced = Battle().MonsterEnv().monsterAttackType;
    if (how != "nothing") tour.Do("tap " + PathOf(how == "wrong" ? OtherKey(announced) : announced));
    // HasFlashed turns false when the first attack tick is set or the opponent's turn ends.
    Require(tour.WaitFor([] { return !HasFlashed(); }), "no blow lands");
}

/// Punches and kicks in turn, and shields every strike.
void PlayOneMove(Tour& tour) {
    // An even attackCount asks for a punch and an odd one for a kick, so the keys alternate from a
    // punch at 0.
    const KeyType next = Battle().PlayerEnv().attackCount % 2 == 0 ? KeyType::KT_PUNCH : KeyType::KT_KICK;
    const KeyType announced = Battle().MonsterEnv().monsterAttackType;
    if (CanStrike(tour, next))
        tour.Do("tap " + PathOf(next));
    else if (IsTimeToShield() && Battle().PlayerEnv().keyList.empty() && CanTap(tour, announced))
        tour.Do("tap " + PathOf(announced));
    else
        tour.Frame();
}

void FightUntil(Tour& tour, const std::string& condition) {
    constexpr double longest = 300;
    const double start = Clock::GameTime();
    // Check returns an empty text once the condition holds, so a condition that is met at the
    // start plays no move. Otherwise the text says why not, and ends up in the message if 300
    // seconds of game time run out.
    for (std::string why; !(why = tour.Check(condition)).empty(); PlayOneMove(tour))
        Require(Clock::GameTime() - start < longest, "the fight goes on and on: " + why);
}

// Reading

std::string BuffNames(Arguments& arguments) {
    std::string names;
    // Each name is followed by a space, the last one too, so a comparison with a single name has
    // to allow for it.
    for (const auto& buff : Battle().Env(ReadSide(arguments)).Buffs) names += std::string(EnumName(buff->Name)) + " ";
    return names.empty() ? "none" : names;
}

std::string MeanBattlePower(Arguments&) {
    // The sum is cut to a whole number and then halved without rounding: 101 and 104 give 205, and
    // so 102.
    return ToText(int(Battle().playerBattle->BattlePower + Battle().monsterBattle->BattlePower) / 2);
}

// Gives "none" for an object that isn't shown, one without a RigPlayer, and one that plays
// nothing, so a tour can ask at any moment.
std::string AnimationOf(const Tour& tour, const std::string& path) {
    const Object* object = tour.FindShown(path);
    RigPlayer* rig = object ? object->Get<RigPlayer>() : nullptr;
    return rig && rig->Track().Current() ? rig->Track().Current()->name : "none";
}

// "opponenthp" is both a step that sets the hit points and a value that reads them. "fightuntil"
// takes the rest of the line, so its condition may contain spaces, and "turn" gives the number of
// the TurnType, not its name.
const TourSteps steps([](Tour& tour) {
    tour.AddStep("fight", [&tour](Arguments& arguments) { Fight(tour, arguments); });
    tour.AddStep("afflict", Afflict);
    tour.AddStep("strike", [&tour](Arguments& arguments) { Strike(tour, arguments); });
    tour.AddStep("answer", [&tour](Arguments& arguments) { Answer(tour, arguments); });
    tour.AddStep("fightuntil", [&tour](Arguments& arguments) { FightUntil(tour, arguments.Rest()); });
    tour.AddStep("opponenthp", [](Arguments& arguments) { Battle().MonsterEnv().MonsterHP = float(arguments.Int()); });
    tour.AddFlag("fighting", [](Arguments&) { return IsFighting(); });
    tour.AddValue("opponenthp", [](Arguments&) { return ToText(int(Battle().MonsterEnv().MonsterHP)); });
    tour.AddValue("turn", [](Arguments& arguments) { return ToText(int(Battle().Env(ReadSide(arguments)).turnType)); });
    tour.AddValue("meanpower", MeanBattlePower);
    tour.AddValue("buffs", BuffNames);
    tour.AddValue("animation", [&tour](Arguments& arguments) { return AnimationOf(tour, arguments.Word()); });
});

} // namespace
} // namespace game
