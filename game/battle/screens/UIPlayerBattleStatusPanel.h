#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/records/Engine.h"

namespace game {

/// How the player is doing: HP, and the role's head, name and level; on a floor hunger and money, in battle
/// the energy that is left in the round.
class UIPlayerBattleStatusPanel : public Component {
public:
    static constexpr int MAX_ENERGY = 10;

    FIELDS(UIPlayerBattleStatusPanel, HpSpriteRed, HpSpriteOrange, playerHeadImage, nameText, levelText, hpText, energy,
           energySockets, energySlots, hunger, hungerValueImage, money, coinText, diamondText)

    /// After a change of level, money or equipment.
    void UpdatePlayerInfo();
    void UpdateHP();

    void SetIsInBattle(bool isInBattle);
    void ShowHungerUI(bool show);

    /// Lights the pips of a new round: the role's energy, or as many as the running lesson allows.
    void SetEnergyFull();
    int CurEnergyCnt() const { return curEnergyCnt_; }
    /// May be above what a round gives.
    void SetCurEnergyCnt(int count);

    void OnFrame(float seconds) override;

private:
    void ShowHead();
    void UpdateHunger();

    /// What was lost stays to be seen for a while in the trailing bar.
    Ref<Image> HpSpriteRed, HpSpriteOrange;
    Ref<Image> playerHeadImage, hungerValueImage;
    Ref<Text> nameText, levelText, hpText, coinText, diamondText;
    /// Each has MAX_ENERGY children: the sockets of a full round, and over them the pips that are left.
    Ref<Object> energySockets, energySlots;
    Ref<Object> energy, hunger, money;

    bool isFirst_ = true;
    int curEnergyCnt_ = 0;
};

} // namespace game
