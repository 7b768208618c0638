#pragma once

#include "game/records/Bags.h"

#include <functional>

// Everything that the battle's rules need from outside: figures, stage, screen and server. The game implements these
// interfaces with the scene and the windows; tests and benchmarks implement them with timers. Random numbers come from
// engine::Random.
//
// An operation that takes a `done` callback must call it exactly once, unless the fighters are destroyed first. The
// fight waits for it.

namespace game {

class CharacterBattleControl;
struct MessageWithType;

using BattleCallback = std::function<void()>;
/// The buffs on one side, in the order in which they were laid.
using BuffList = std::vector<std::shared_ptr<BuffInfo>>;

enum class KeyType : int { KT_PUNCH, KT_KICK };

/// The effect skeletons around a fighter. Each plays one animation at a time.
enum class EffectSlot { Eye, Hit1, Hit2, Hit3, Moving, Static, Arrow, Icon, IconSide, IconChest, Property };

/// Blue announces a punch and yellow a kick.
enum class FighterTint { White, Blue, Yellow };

/// A floating number. Negative amounts are damage; a heal has the element E_CURE.
struct HurtNumber {
    int amount = 0;
    HurtType type = HurtType::HT_NORMAL;
    Element element = Element::E_NONE;
    HurtText_ValueType hv = HurtText_ValueType::HV_NORMAL;
    HurtText_HurtType hh = HurtText_HurtType::HH_NORMAL;
    /// Shown at the side's anchor on the floor instead of the fighter's HurtTextPos.
    bool atAnchor = false;
};

/// The figure of one fighter. It reports back through the notification methods of its CharacterBattleControl.
class FighterView {
public:
    virtual ~FighterView() = default;

    // The body's animation track.

    /// Must call AnimationState_Start before it returns: damage is dealt when a hit animation starts.
    virtual void SetAnimation(const std::string& name, bool loop, bool clearTracks) = 0;
    /// Clears the track and resets the pose and the tint.
    virtual void StopAnimation() = 0;
    /// Empty after StopAnimation. An animation that has run through stays current.
    virtual std::string_view CurrentAnimation() const = 0;
    /// Scales the body's animation only, not the effects or the shake.
    virtual void SetTimeScale(float timeScale) = 0;

    /// Shows the slot, plays an animation on it once and calls EffectComplete at its end, even if the animation is
    /// missing. Replaces what the slot was playing.
    virtual void PlayEffect(EffectSlot slot, const std::string& name) = 0;

    /// Tweens the fighter along x to `distance` from its anchor, towards the other fighter. 0 walks it back.
    virtual void WalkTo(float distance, float seconds, BattleCallback done) = 0;
    /// Plays the under-attack shake. A new shake drops the callback of the one that it replaces.
    virtual void PlayOnUnderAttackAnim(BattleCallback done) = 0;
    /// Lets the rising or falling wave of an attribute change pass over the figure.
    virtual void StartPropEffect(bool rising, EquipAttribute attribute, BattleCallback done) = 0;

    /// Sends the figure back to its anchor. Nothing waits for it.
    virtual void ReturnToAnchor() {}
    virtual void SetColor(FighterTint) {}
    /// Flashes the figure red for a tenth of a second.
    virtual void FlashHit() {}
    virtual void PopHurtText(const HurtNumber&) {}
};

enum class BattleSound { Warn, StepBack, AddHp, Bomb, IceCombo, FireCombo, WindCombo, ElectricCombo };

/// What a victory pays. The settlement panel credits it.
struct BattleRewards {
    int exp = 0;
    int coin = 0;
    int haterCoin = 0;
    ItemPointer data;
};

/// The scene of the fight, the floor behind it, and the windows that are not part of the battle screen.
class BattleStage {
public:
    virtual ~BattleStage() = default;

    /// Real seconds since the application started. Must be above 0, which stands for "not yet".
    virtual float Now() const = 0;
    /// The distance between the two anchors.
    virtual float AnchorDistance() const = 0;
    /// The battle power of the exploring player.
    virtual float PlayerBattlePower() const = 0;

    /// Creates and dresses the figure of a fighter, whose data is complete by now. The view belongs to the stage and
    /// lives until DestroyFighters.
    virtual FighterView& CreateFighter(CharacterBattleControl& fighter) = 0;
    /// May be called from inside a notification of one of the views. They send none afterwards.
    virtual void DestroyFighters() = 0;

    /// A strike has met a fighter. For sparks, sound and camera only.
    virtual void ShowBlow(BattleRoleType /*struck*/, HurtType, bool /*critical*/) {}
    /// Each side has one sound channel.
    virtual void PlaySFX(BattleRoleType, BattleSound) {}
    /// Plays the attack sound of a weapon, by its Audio_Audio ID, on the struck side's channel. -1 is the default hit.
    virtual void PlayHitSFX(BattleRoleType, int /*audioID*/) {}

    virtual void StartDialog(int /*dialogID*/, BattleCallback /*started*/, BattleCallback done) { done(); }
    virtual void ShowTipPanel(const std::string&) {}
    /// At height 250.
    virtual void ShowFloatTip(const std::string&) {}
    /// The answer comes through BattleControl::Revive or BattleControl::StayDead.
    virtual void ShowDialogRevivePanel() {}
    virtual void ShowBattleSettlementPanel(const BattleRewards&) {}

    /// The keyType of each monster in the exploring player's contact list.
    virtual std::vector<int> ContactKeyTypes() const { return {}; }
    /// Empties the exploring player's contact lists. Defeated monsters and haters also leave their rooms.
    virtual void ReleaseContacts(bool /*defeated*/) {}
    /// Starts the fade back to the floor.
    virtual void FadeToFloor() {}
    /// Returns to the floor without a fade, after a death: scene, panels, camera and music.
    virtual void CutToFloor() {}
    virtual void Save() {}
};

/// The panels of the battle screen. By default nothing is shown and every animation is over at once.
class BattleScreen {
public:
    virtual ~BattleScreen() = default;

    /// The panel only displays BattleControl::timeBar.
    virtual void ShowTimeBarPanel(bool) {}
    /// The punch and kick keys.
    virtual void ShowBattlePanel(bool) {}
    virtual void ShowSkillsPanel(bool) {}
    virtual void ShowPropBarPanel(bool) {}
    /// The banner that says whose round begins.
    virtual void LoadCurrentRoundType(BattleRoleType) {}
    /// Unlocks both keys.
    virtual void InitPressTimer() {}
    /// Shows the skip button of a frozen round and makes it run the action.
    virtual void AddEventToBtn(BattleCallback /*skip*/) {}
    virtual void HideSkipBtn() {}

    // The skill key hints.

    virtual void ShowTipSkillControl(bool) {}
    /// Loads the hints for the equipped weapon: TipSkillControl::InitDataLoadData.
    virtual void LoadSkillHints() {}
    /// A player round starts: TipSkillControl::InitAllState, then ThisTimeIsTrue.
    virtual void ResetSkillHints() {}
    virtual void TipImgShow(KeyType) {}
    virtual void TipNextImg(float /*now*/) {}

    // HP and energy.

    /// The player's HP changed.
    virtual void UpdateHP() {}
    virtual void SetEnergyFull() {}
    /// Lowers CurEnergyCnt by one.
    virtual void SpendEnergy() {}
    /// From 0 to 1.
    virtual void SetMonsterHP(float /*share*/) {}
    virtual void HideShield() {}
    /// The police shield's badge: HuDun_A when intact, else HuDun_B, with the text of its layer count.
    virtual void ShowShield(bool /*intact*/, const std::string& /*layers*/) {}

    // The buff rings.

    /// Shows the ring when a fight is set up.
    virtual void ShowBuffIcons(BattleRoleType) {}
    virtual void UpdateWithBuffInfos(BattleRoleType, const BuffList&) {}
    virtual void ShineBuffIcon(BattleRoleType, int /*index*/) {}
    /// Plays the clear effect on these icons. `done` replaces the ring's earlier callback; with no indices it runs at
    /// once.
    virtual void ClearBuffIcons(BattleRoleType, const std::vector<int>& /*indices*/, BattleCallback done) { done(); }

    // The opponent.

    /// Closes the detail popup.
    virtual void InitBuffDetail() {}
    /// A hater's slogan is another player's text.
    virtual void LoadSlogn(const std::string&) {}
    virtual void HideSlogn() {}
    /// The mathematician's wheel: ConjectureSD::Show. `result` is 0 or 1.
    virtual void ShowGuessWheel(BattleCallback /*right*/, BattleCallback wrong, int /*result*/) { wrong(); }
};

/// Tells the server how a fight against a hater ended.
class BattleReports {
public:
    virtual ~BattleReports() = default;

    /// Returns false when the sending ended with an error text.
    virtual bool SendRequest(const MessageWithType& request) = 0;
};

} // namespace game
