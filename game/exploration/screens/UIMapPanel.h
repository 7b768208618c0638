#pragma once

#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/exploration/screens/FloorMap.h"

// Where the player is: a small map in the corner that moves along below the player, and a big one to
// look around in, which a tap on the small one opens.

namespace game {

class UIMapPanel : public Component {
public:
    FIELDS(UIMapPanel, smallMapMaskImage, smallMapRawImage, smallMapCaptionText, bigMapBackgroundImage, bigMapMaskImage,
           bigMapRawImage, bigMapCaptionText, bigMapCloseButton, bigMapResetButton, showButton, hideButton, animation,
           bossTex, elevatorTex, purifyTex, goldenboxTex, bigMapPlayerMark)

    /// For a new floor.
    void Init();
    /// For a room that the player has entered.
    void UpdateMapTexture();
    void UpdateSmallMapPosition();
    void ShowBigMap(bool isShow);

    void OnCreated() override;
    void OnFrame(float seconds) override;

private:
    void LetFingersMove(Object& area, RawImage& map);
    void CenterOnPlayer(RawImage& map) const;
    void UpdateBigMapPosition();
    void UpdatePositionInfo();
    void Slide(bool away);
    const Texture* MarkOf(unsigned roomId) const;

    // The masks are what the maps show through.
    Ref<Object> smallMapMaskImage, bigMapBackgroundImage, bigMapMaskImage;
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
    glm::vec2 draggedFrom_{0};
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
