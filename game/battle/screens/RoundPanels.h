#pragma once

#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "game/records/Battle.h"

// The two panels that tell whose round is coming and whose is running. Both only display the state of RunningBattle().

namespace game {

/// Shows BattleControl::timeBar as two heads that race to the finish.
class UITimeBarPanel final : public Component {
public:
    FIELDS(UITimeBarPanel, playerSlider, monsterSlider, playerHead, monsterHead)

    void OnShown() override;
    void OnLateFrame(float seconds) override;

private:
    Ref<Slider> playerSlider, monsterSlider;
    Ref<Image> playerHead, monsterHead;
};

/// The banner of a round. It stays until the time bars run again, and says what to press and how long that can wait.
class UIRoundTipPanel final : public Component {
public:
    FIELDS(UIRoundTipPanel, RoundTipAnim, RoundTipImg, PlayerRoundSpr, MonsterRoundSpr, captionText, adviceText,
           timeLeftBar)

    void LoadCurrentRoundType(BattleRoleType CurrentType);

    void OnLateFrame(float seconds) override;

private:
    Ref<ClipPlayer> RoundTipAnim;
    Ref<Image> RoundTipImg;
    std::shared_ptr<const Sprite> PlayerRoundSpr, MonsterRoundSpr;
    Ref<Text> captionText, adviceText;
    /// The fill of the bar. Its parent is hidden while no key is due.
    Ref<Image> timeLeftBar;
};

} // namespace game
