#pragma once

#include "engine/ui/Dropdown.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "game/characters/scene/AvatarControl.h"

// The avatar editor (scene AvatarEditor): puts a look together from the part catalogues, tints its parts, and plays
// any animation on it. Choices and tints reach the preview when the reset button is pressed. It loads its own
// catalogues, needs none of the game's start-up, and saves nothing.

namespace game {

class Panel_Avatar final : public Component {
public:
    /// The parts of a look.
    enum ColorType { CT_SKELETON, CT_HAIRSTYLE, CT_HAT, CT_FACE, CT_CLOTHES, CT_TROUSERS, CT_WEAPON };

    FIELDS(Panel_Avatar, resetSkeletonButton, playAnimationButton, skeletonDropdown, hairstyleDropdown, hatDropdown,
           faceDropdown, clothesDropdown, trousersDropdown, weaponDropdown, animationDropdown, animationAvatarControl)

    void OnCreated() override;
    void OnStarted() override;

private:
    /// One line of the panel.
    struct Part {
        AvatarAttachmentAttribute* inLook;
        Dropdown* dropdown;
        Button* colorButton;
        /// Both are null for the skeleton, whose options the scene lists.
        const AvatarResourceAttributes* catalogue = nullptr;
        const char* folder = nullptr;

        /// Returns the path of the chosen option, which is empty for "None".
        std::string ChosenPath() const;
    };

    /// Red, green or blue in the palette.
    struct Channel {
        Slider* slider;
        Text* valueText;
    };

    template <class Widget> Widget* Child(std::string_view path) const { return Owner()->Find(path)->Get<Widget>(); }
    void BindParts();
    void BindPalette();
    void LoadCatalogues();

    void OnResetSkeletonButtonClick();
    void OnPlayAnimationButtonClick();
    void OnColorButtonClick(ColorType part);
    void _InitPalette(const Color& color);
    void OnSliderValueChanged(const Channel& channel);
    void OnOKButtonClick();
    Color SliderColor() const;

    Ref<Button> resetSkeletonButton, playAnimationButton;
    Ref<Dropdown> skeletonDropdown, hairstyleDropdown, hatDropdown, faceDropdown, clothesDropdown, trousersDropdown,
        weaponDropdown, animationDropdown;
    Ref<AvatarControl> animationAvatarControl;

    Toggle* hatHideHairToggle = nullptr;
    Image* paletteImage = nullptr;
    Image* previewImage = nullptr;
    /// By ColorType.
    std::vector<Part> parts_;
    std::vector<Channel> channels_;

    AvatarAttachmentAttributes data;
    AvatarResourceConfigs avatarConfigs;
    /// The part whose palette is open.
    ColorType colorType = CT_SKELETON;
};

} // namespace game
