#pragma once

#include "engine/ui/Text.h"
#include "game/records/Engine.h"

#include <glm/vec3.hpp>

// Texts that belong to a point of the world. UIManager makes them and places them.

namespace game {

/// Moves an element of the interface to where a point of the world shows.
void PlaceAt(Object& element, const glm::vec3& worldPoint);

/// The speech bubble of a hologram's figure.
class UIHoloGraphicDialogPanel final : public Component {
public:
    void SetDialog(std::string dialog) { dialogText->text = std::move(dialog); }
    void UpdatePos(const glm::vec3& worldPoint) { PlaceAt(*Owner(), worldPoint); }

    FIELDS(UIHoloGraphicDialogPanel, dialogText)

private:
    Ref<Text> dialogText;
};

/// The card that describes a hologram's figure.
class UIHoloGraphicInfoPanel final : public Component {
public:
    void SetName(std::string name) { nameText->text = std::move(name); }
    void SetStatus(std::string status) { statusText->text = std::move(status); }
    void SetDescription(std::string description) { descText->text = std::move(description); }
    void UpdatePos(const glm::vec3& worldPoint) { PlaceAt(*Owner(), worldPoint); }

    FIELDS(UIHoloGraphicInfoPanel, nameText, statusText, descText)

private:
    Ref<Text> nameText, statusText, descText;
};

/// A hint over a thing on the floor. There is one, and it follows its point.
class LeadDialogPanel final : public Component {
public:
    bool _IsUpdatePos = false;
    glm::vec3 _ShowPos{0};

    /// A short text is centred, and a long one is aligned like a paragraph.
    void SetDialog(const std::string& dialog);
    void Show();
    void Hide();

    void OnFrame(float seconds) override;

    FIELDS(LeadDialogPanel, DialogText)

private:
    Ref<Text> DialogText;
};

} // namespace game
