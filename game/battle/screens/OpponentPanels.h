#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/records/Engine.h"

// The opponent's side of the battle screen: its HP bar, its speech bubble, and a marker that can follow it.

namespace game {

class BattleControl;

/// Shows the head of the monster's family, or that of the hater's profession.
void ShowOpponentHead(Image& picture, const BattleControl& battle);

/// The opponent's name, level and HP, and the badge of a police shield.
class UIMonsterHPPanel final : public Component {
public:
    FIELDS(UIMonsterHPPanel, HPFGImage, trailingImage, headImage, nameText, levelText, hpText, ShieldImage,
           ShieldLayerCount, HuDun_A, HuDun_B)

    /// Takes the share of HP that is left and clamps it to 0..1.
    void SetHP(float share);
    void ShowShield(bool intact, std::string layers);
    void HideShield();

    void OnShown() override { isIntroduced_ = false; }
    void OnLateFrame(float seconds) override;

private:
    /// The trailing bar lies behind the HP bar and drains down to it after a loss.
    Ref<Image> HPFGImage, trailingImage;
    Ref<Image> headImage, ShieldImage;
    Ref<Text> nameText, levelText, hpText, ShieldLayerCount;
    /// The shield while it is up, and while it cools down.
    std::shared_ptr<const Sprite> HuDun_A, HuDun_B;

    // The panel is shown and set while the fight is still being set up, so it reads its texts in the next frame.
    bool isIntroduced_ = false;
    bool isHPTextCurrent_ = false;
};

/// The bubble with the opponent's slogan. A hater's slogan is another player's text, so it is shown without markup.
class Panel_MonsterSlogn final : public Component {
public:
    FIELDS(Panel_MonsterSlogn, SlognBackGround, SlognText)

    void LoadSlogn(std::string_view slogan);
    void HideSlogn();

private:
    Ref<Object> SlognBackGround;
    Ref<Text> SlognText;
};

/// A small image that follows a point of the stage. It needs an Image on its own object.
class UIAttributeImage final : public Component {
public:
    /// The pictures to choose from. Those that the template leaves unset are loaded at creation.
    std::shared_ptr<const Sprite> transparentSprite, scissorSprite, rockSprite, paperSprite;
    Ref<Image> image;

    FIELDS(UIAttributeImage, transparentSprite, scissorSprite, rockSprite, paperSprite)

    /// Moves the image to where the main camera shows that point of the world.
    void UpdatePos(const glm::vec3& worldPoint);

    void OnCreated() override;
};

} // namespace game
