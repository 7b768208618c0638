#pragma once

#include "engine/base/Event.h"
#include "engine/ui/Image.h"
#include "game/battle/BattleServices.h"

// The strip that spells out the keys of a skill during the player's round: the equipped weapon's last unlocked one that
// doesn't take more keys than the role has energy for.
//
// Each right key lights its slot. When the strike of that key has ended, a ring around the slot counts down the second
// that is left for the next key. A wrong key, or a countdown that runs out, dims the strip for the rest of the round.

namespace game {

/// One slot of the strip.
class TipImgControl final : public Component {
public:
    Event<> Timeout;

    FIELDS(TipImgControl, skillImg, timeImg)

    void LoadData(std::shared_ptr<const Sprite> key);
    /// Dims the slot and stops its countdown.
    void InitData();
    /// Lights the slot.
    void TrueChoose();
    /// Takes a moment of real time: the countdown doesn't stretch with slow frames, and neither does the fight's.
    void StartTime(float now) { TimeTick = now; }
    void FinishTime();

    void OnFrame(float seconds) override;

private:
    Ref<Image> skillImg, timeImg;
    /// When the countdown started. Empty while it doesn't run.
    std::optional<float> TimeTick;
};

class TipSkillControl final : public Component {
public:
    /// Whether the strip still follows the keys of this round.
    bool ThisTimeIsTrue = true;

    FIELDS(TipSkillControl, label, ASprite, BSprite)

    /// Loads the skill of the current role's weapon. Without such a skill the strip is empty.
    void InitDataLoadData();
    void InitAllState();
    void TipImgShow(KeyType key);
    /// Starts the countdown of the slot that was lit last, if another key is to follow it.
    void TipNextImg(float now);

private:
    const std::vector<TipImgControl*>& Slots();

    /// The word before the slots.
    Ref<Object> label;
    /// Punch and kick.
    std::shared_ptr<const Sprite> ASprite, BSprite;
    std::vector<TipImgControl*> tipImgControl;
    /// The hinted keys.
    std::vector<KeyType> keys;
    /// The position of the key that is expected next.
    std::size_t NextIndex = 0;
};

} // namespace game
