#pragma once

#include "engine/base/Event.h"
#include "engine/ui/RectTransform.h"
#include "game/records/Engine.h"

#include <string>

// The page on which a guide step is explained, and the typewriter that writes its text.

namespace game {

class Spotlight;

/// Reveals the Text of its object one character at a time. A pair of markup tags appears at once with all it encloses.
class TypewriterEffect final : public Component {
public:
    /// Despite its name, the seconds between two characters.
    float charsPerSecond = 0.02f;
    Event<> FinishShowText;

    /// Clears the Text and starts typing these words.
    void StartEffect(std::string text);
    void OnFrame(float seconds) override;

    FIELDS(TypewriterEffect, charsPerSecond)

private:
    std::string words;
    /// How many bytes of the words are shown.
    std::size_t currentPos = 0;
    float timer = 0;
    bool isActive = false;
};

/// Stands beside the spotlight's hole, on a side that has room. When its text is complete it gives input back and shows
/// how to go on: an arrow at a target that is to be pressed, or a note that any tap will do.
class GuideDetailIntrolControl final : public Component {
public:
    /// Shows the page and types the text of this key.
    void LoadIntroText(const std::string& key, const Spotlight& spotlight);
    void Hide() { Owner()->SetActive(false); }

    void OnCreated() override;
    void OnFrame(float) override { UpdateLook(); }

    FIELDS(GuideDetailIntrolControl, Profession)

private:
    void ShowProfessionPage();
    void ShowNextGuideImage();
    void UpdateLook();

    /// The sub-page in use, or null on a page that is the same for all professions.
    Ref<Object> Profession;

    // The sheet in use, which is the child "Image" of the page or sub-page, and its widgets.
    Ref<RectTransform> sheet;
    /// The arrow. It points down when it isn't turned.
    Ref<RectTransform> nextGuideImageAnim;
    Ref<Object> tapNote;

    const Spotlight* spotlight_ = nullptr;
    bool isTyped_ = false;
};

} // namespace game
