/*
 * Drives hazards by contacts and by frames. Contacts of the player reach the concrete hazards
 * through Do, DoStay and DoExit, while each frame updates the glow and then calls DoUpdate.
 * Whether the player can be affected is checked at the moment of each effect, not at entry, so the
 * answer may change while he stands in the patch.
 */
#include "game/exploration/scene/objects/Hazards.h"

#include "engine/contacts/Collider.h"
#include "engine/scene/Object.h"
#include "game/core/scene/GlobalVariables.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/exploration/scene/objects/RoomObject.h"
#include "game/exploration/scene/player/Death.h"
#include "game/exploration/screens/UIJoystickPanel.h"
#include "game/items/Talents.h"
#include "game/records/GameProgressData.h"
#include "game/records/GlobalDefinition.h"

namespace game {

REGISTER_COMPONENTS(Glass, Poison, Magma, Dizzy)

/// The floor where a role died stays behind the role screen, and until the next role's floor is built.
static bool CanAffectPlayer() {
    const PlayerControl& player = *BattleManager::Instance().player;
    return GlobalVariables::Instance().InPlay() && player.effect != PropEffectType::Invincible &&
           player.status != CharacterStatus::Battle;
}

static int PlayerHP() {
    return BattleManager::Instance().playerInfo.curHP;
}

void Obstacle::OnStarted() {
    // Without a copy, hazards that share a material would change their glow together.
    patch->material = material_ = std::make_shared<Material>(*patch->material);
    SetEmission(MinBrightness);
}

void Obstacle::OnFrame(float seconds) {
    GameProgressData* savedGame = GameProgressData::Instance();
    if (savedGame && savedGame->FindTalents(savedGame->CurrentRoleIdx)) {
        const int sensitivity = TalentDataManager::Instance().GetValue(TalentType::TT_OBSTACLE_SENSITIVITY);
        const bool isSensed = sensitivity >= ObstacleSensitivityLevel;
        // Only a change may call TurnShining, which returns the glow to its minimum; calling it in
        // every frame would stop the pulse from rising.
        if (isSensed != Shining) TurnShining(isSensed);
    }
    if (Shining) Pulse(seconds);
    DoUpdate(seconds);
}

void Obstacle::TurnShining(bool on) {
    Shining = IsTurningLight = on;
    SetEmission(MinBrightness);
}

void Obstacle::Pulse(float seconds) {
    // With the default values the glow moves by 0.7 a second, so a frame of 0.02 seconds adds or
    // takes 0.014.
    const float step = seconds * std::abs(MaxBrightness - MinBrightness) / ShineInterval;
    SetEmission(emission_ + (IsTurningLight ? step : -step));
    // Turns only after a limit is reached, so the glow may pass it by up to one step.
    if (IsTurningLight ? emission_ >= MaxBrightness : emission_ <= MinBrightness) IsTurningLight = !IsTurningLight;
}

void Obstacle::SetEmission(float level) {
    emission_ = level;
    material_->SetColor("_EmissionColor", {level, level, level, 1});
    light->intensity = level / MaxBrightness;
}

void Obstacle::OnContactBegin(Collider&, Collider& other) {
    if (IsPlayer(other)) Do();
}
void Obstacle::OnContactStay(Collider&, Collider& other) {
    if (IsPlayer(other)) DoStay();
}
void Obstacle::OnContactEnd(Collider&, Collider& other) {
    if (IsPlayer(other)) DoExit();
}

void Obstacle::HurtPlayer(float value, bool isPercent) const {
    if (!CanAffectPlayer()) return;
    const float amount = isPercent ? float(PlayerHP()) * (value / 100) : value;
    // A result of zero or less costs 1 HP instead. The qualifier is needed because the member of
    // the same name hides the free function.
    game::HurtPlayer(amount > 0 ? amount : 1, true, ShineDuration);
}

void Poison::Do() {
    beginHurt = true;
    // Starts with a full interval, so that the next update hurts without a wait.
    timer = HurtInterval;
}

void Poison::DoUpdate(float seconds) {
    // The timer stands still behind an open window and goes on from there.
    if (!beginHurt || UIManager::Inst().UIOpenCnt() > 0) return;
    timer += seconds;
    if (timer < HurtInterval) return;
    HurtPlayer(HurtValue, IsPercent);
    // Restarts from zero, so a long frame hurts only once and its surplus time is dropped.
    timer = 0;
}

void Magma::Do() {
    if (CanAffectPlayer()) UIManager::Inst().josystickPanel->Slowdown(slowdownTimer, slowdownScale);
}

void Dizzy::Do() {
    if (CanAffectPlayer()) UIManager::Inst().josystickPanel->Dizzy(dizzyTimer);
}

} // namespace game
