#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "game/exploration/StoryScript.h"
#include "game/exploration/screens/Bubbles.h"

// A hologram is a scene from the house's past: figures that act out a short conversation.
//
// 1. The player walks in. If the role's talent for truth is high enough, the figures appear and the picture is tinted.
// 2. Each press of the interact button shows the next speech bubble.
// 3. The press after the last bubble ends the conversation, and pays a jigsaw piece the first time.
// 4. The player leaves: all is hidden, and the next visit starts from the first bubble.
//
// No contact ends when the floor is left from inside the scene, by a return card for example. So the scene also
// cleans up when it is destroyed.

namespace game {

/// One figure of a hologram. It flickers, and shows a card about itself while the player stands next to it.
class HoloGraphic final : public Component {
public:
    /// Returns the point that the figure's speech bubble points at.
    glm::vec3 PointAbove() const;

    void OnFrame(float) override;
    void OnHidden() override { RemoveCard(); }
    void OnContactBegin(Collider&, Collider& other) override;
    void OnContactEnd(Collider&, Collider& other) override;

    FIELDS(HoloGraphic, picture, Name, Status, Description)

private:
    glm::vec3 PointBelow() const;
    void RemoveCard();

    Ref<SpriteRenderer> picture;
    /// The lines of the card, as terms of the text table.
    std::string Name, Status, Description;

    Ref<UIHoloGraphicInfoPanel> infoPanel_;
};

class HoloGraphicTrigger final : public Component {
public:
    /// The scene's design ID and kind, which the floor builder sets.
    int ID = 0;
    int subType = 0;
    /// The figures, in the order in which the conversation counts its speakers.
    std::vector<Ref<HoloGraphic>> holoGraphics;
    /// The conversation, a row of Dialog_HoloGraphicDialog.
    int holographicDialogID = 0;

    void OnStarted() override { ShowHoloGraphics(false); }
    void OnLateFrame(float) override;
    void OnContactBegin(Collider&, Collider& other) override;
    void OnContactEnd(Collider&, Collider& other) override;
    void OnDestroyed() override;

    FIELDS(HoloGraphicTrigger, addColor, multiplyColor, holoGraphics, holographicDialogID, truthSensitivityLevel)

private:
    bool RoleCanSee() const;
    void Leave();
    void ShowHoloGraphics(bool isShow);
    void TurnScreenEffect(bool on) const;

    void OnInteractButtonClick();
    void StartDialog();
    void NextDialog();
    void EndDialog(bool dialogFinished);
    void PayJigsawPiece() const;

    /// The tint of the camera's picture while the figures show.
    Color addColor{0, 0, 0, 1};
    Color multiplyColor;
    /// The level of TT_TRUTH_FRAG_SENSITIVITY that a role needs to see the scene.
    int truthSensitivityLevel = 0;

    bool isShow_ = false;
    bool dialogStated_ = false;
    std::vector<DialogInfo> dialog_;
    /// The index of the next bubble to show.
    std::size_t curIdx_ = 0;
    /// One speech bubble for each figure.
    std::vector<Ref<UIHoloGraphicDialogPanel>> dialogPanels_;
};

} // namespace game
