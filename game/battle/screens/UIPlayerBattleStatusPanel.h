#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/records/Engine.h"
#include "game/records/Roles.h"

namespace game {

/// The player's status strip. It always shows HP, head, name and level; on a floor also hunger and money, and in battle
/// the energy that is left in the round.
class UIPlayerBattleStatusPanel : public Component {
public:
    static constexpr int MAX_ENERGY = RoleData::kMostEnergy;

    FIELDS(UIPlayerBattleStatusPanel, HpSpriteRed, HpSpriteOrange, playerHeadImage, nameText, levelText, hpText, energy,
           energySockets, energySlots, hunger, hungerValueImage, money, coinText, diamondText)

    /// Redraws the strip. Call it after a change of level, money or equipment.
    void UpdatePlayerInfo();
    void UpdateHP();

    void SetIsInBattle(bool isInBattle);
    void ShowHungerUI(bool show);
    /// Returns what a full hunger bar stands for. It is read from the talent, so it can't fall behind an upgrade.
    static int MaxHunger();

    /// Lights the pips of a new round: the role's energy, or as many as the running lesson allows.
    void SetEnergyFull();
    int CurEnergyCnt() const { return curEnergyCnt_; }
    /// Lights that many pips. The count may exceed the role's energy, as it does in the combination lesson.
    void SetCurEnergyCnt(int count);

    // The strip has no chip slots, so these do nothing.

    void UpdateChipInfo() {}
    void EnableChipSlots(bool) {}
    void ResetChipSlots() {}
    void SetChipSlotSprite(int, const std::shared_ptr<const Sprite>&) {}

    void OnFrame(float seconds) override;

private:
    void ShowHP();
    void ShowHead();
    void UpdateHunger();

    /// The HP bar, and behind it the trailing bar, which drains down to it after a loss.
    Ref<Image> HpSpriteRed, HpSpriteOrange;
    Ref<Image> playerHeadImage, hungerValueImage;
    Ref<Text> nameText, levelText, hpText, coinText, diamondText;
    /// Each has MAX_ENERGY children: the sockets of a full round, and over them the pips that are left.
    Ref<Object> energySockets, energySlots;
    Ref<Object> energy, hunger, money;

    /// True until the first redraw, which sets the trailing bar at once.
    bool IsFirstLogin = true;
    int curEnergyCnt_ = 0;
};

} // namespace game
