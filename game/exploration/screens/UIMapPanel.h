#pragma once

#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "game/exploration/screens/FloorMap.h"

// The minimap in the corner, which scrolls to keep the player in its middle, and the big map that a tap on it opens.

namespace game {

/// The area over which a drag pans the big map.
class UIBigMapMask : public Component {
public:
    FIELDS(UIBigMapMask, map)

    /// Resets the panning.
    void ResetDragPosition();

    void OnCreated() override;

private:
    Ref<RectTransform> map;
    /// The pan offset when the current drag began.
    glm::vec2 delta_{0};
};

class UIMapPanel : public Component {
public:
    FIELDS(UIMapPanel, smallMapMaskImage, smallMapRawImage, smallMapCaptionText, bigMapBackgroundImage, bigMapMask,
           bigMapRawImage, bigMapCaptionText, bigMapCloseButton, bigMapResetButton, showButton, hideButton, animation,
           bossTex, elevatorTex, purifyTex, goldenboxTex, bigMapPlayerMark)

    /// Sizes the texture for the floor that has just been built.
    void Init();
    /// Redraws the visited rooms and their doors.
    void UpdateMapTexture();
    void UpdateSmallMapPosition();
    void ShowBigMap(bool isShow);

    void OnCreated() override;
    void OnFrame(float seconds) override;

private:
    void CenterOnPlayer(RawImage& map) const;
    void UpdateBigMapPosition();
    void UpdatePositionInfo();
    void Slide(bool away);
    const Texture* IconOf(unsigned roomId) const;

    Ref<Object> smallMapMaskImage, bigMapBackgroundImage;
    Ref<UIBigMapMask> bigMapMask;
    /// A child of the big map, so that it moves with it.
    Ref<Object> bigMapPlayerMark;
    Ref<RawImage> smallMapRawImage, bigMapRawImage;
    Ref<Text> smallMapCaptionText, bigMapCaptionText;
    Ref<Button> bigMapCloseButton, bigMapResetButton, showButton, hideButton;
    /// Moves the small map out of the picture with "SmallMapSlide".
    Ref<ClipPlayer> animation;
    // The marks of special rooms.
    std::shared_ptr<const Texture> bossTex, elevatorTex, purifyTex, goldenboxTex;

    std::optional<FloorMap> map_;
    float timer_ = 0;
};

/// Names the floor, and tells whether the elevator is getting nearer.
class UIPositionInfoPanel : public Component {
public:
    FIELDS(UIPositionInfoPanel, levelText, elevatorText)

    void OnFrame(float seconds) override;

private:
    void UpdatePositionInfo();
    std::string ElevatorHint();

    Ref<Text> levelText, elevatorText;
    float oldDist_ = 0;
    float timer_ = 0;
};

} // namespace game
