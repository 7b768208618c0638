#pragma once

#include "engine/ui/Text.h"
#include "game/records/Engine.h"

#include <glm/vec3.hpp>

// Name labels on the interface, over points of the world. The haters of a floor don't need them: each carries its own
// label, HaterControl::haterNameText.

namespace game {

class UIHaterNameText final : public Component {
public:
    FIELDS(UIHaterNameText, text)

    const std::string& Name() const { return name_; }
    /// Takes another player's name, and shows it as one plain line.
    void SetName(std::string name);
    void Show(bool isShow);

private:
    Ref<Text> text;
    std::string name_;
};

class UIHaterNamePanel final : public Component {
public:
    FIELDS(UIHaterNamePanel)

    /// Creates a label where the main camera shows that point of the world.
    UIHaterNameText& AddHaterNameText(std::string name, const glm::vec3& worldPoint);
    /// Takes the label off the list. Its object stays.
    void RemoveHaterNameText(const UIHaterNameText& label);
    /// Destroys the labels that are on the list.
    void DestoryAllNameTexts();

private:
    std::vector<Ref<UIHaterNameText>> nameTexts;
};

} // namespace game
