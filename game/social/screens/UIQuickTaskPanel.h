#pragma once

#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/records/Engine.h"

// The player's current tasks, as a short list on the exploration screen that can be slid out of the way.

namespace game {

class UIQuickTaskPanel final : public Component {
public:
    /// Rewrites the lines and shows them unless a fight is on. Does nothing while roles are being managed.
    void ShowQuickTaskPanel();
    void HideQuickTaskPanel() { Image_Background->SetActive(false); }

    void OnCreated() override;

    FIELDS(UIQuickTaskPanel, TaskText, Image_Background, CloseBtn, DeteMineBtn, anim, openColor, completeColor)

private:
    void InitAllData();
    void Slide(bool away);

    std::vector<Ref<Text>> TaskText;
    Ref<Object> Image_Background;
    /// They slide the list away and back.
    Ref<Button> CloseBtn, DeteMineBtn;
    Ref<ClipPlayer> anim;
    Color openColor, completeColor;
};

} // namespace game
