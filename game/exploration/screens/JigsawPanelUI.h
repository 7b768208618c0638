#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/exploration/Jigsaw.h"

// The window of a puzzle door. It spends jigsaw pieces on the next part of the picture, and opens the door. The rules
// are in game/exploration/Jigsaw.h; the template sets the prices.

namespace game {

class DoorAgent;

class JigsawControl final : public Component {
public:
    /// Fills the window for this door and shows it.
    void LoadData(DoorAgent& door);
    const Jigsaw& Rules() const { return jigsaw; }

    void OnCreated() override;
    void OnFrame(float seconds) override;

    FIELDS(JigsawControl, jigsaw, CloseBtn, DetemineBtn, OpenDoorBtn, ShowImg, BtnText, IntroText, NeedNumText,
           NeedNumTextG)

private:
    void OnDetemineBtnClick();
    void OpenDoor();
    void ShowUnlockButton(bool show);
    void UpDateNumText();

    Jigsaw jigsaw;
    Ref<Button> CloseBtn, DetemineBtn, OpenDoorBtn;
    Ref<Image> ShowImg;
    Ref<Text> BtnText, IntroText, NeedNumText;
    Ref<Object> NeedNumTextG;

    /// True while a new part of the picture fills in.
    bool StartMove = false;
    Ref<DoorAgent> doorAgent;
};

class JigsawPanelUI final : public Component {
public:
    void ShowJigsawPanel(DoorAgent& door) { jigsawControl->LoadData(door); }
    const Jigsaw& Rules() const { return jigsawControl->Rules(); }

    FIELDS(JigsawPanelUI, jigsawControl)

private:
    Ref<JigsawControl> jigsawControl;
};

} // namespace game
