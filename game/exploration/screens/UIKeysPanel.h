#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/core/screens/Callback.h"
#include "game/records/Engine.h"

// The buttons of the exploration screen. New players get them one by one, as the tutorials explain them.

namespace game {

class UIKeysPanel : public Component {
public:
    /// What the interact button does; see InteractButton.
    Callback InteractCallback;

    FIELDS(UIKeysPanel, rightTabButton, interactButton, talentButton, haterTaskButton, integratedButton, storeButton,
           illustrationButton, ActivityBtn, SetBtn, SystemMessageBtn, talentRedPointImage, achievementPointImage,
           RedPointImage, SystemMessagePointImg, developerTools, returnCardButton, killButton, testButton,
           UIOpenCntText)

    /// Shows the buttons whose tutorials are finished, and hides the others.
    void UpdateKeysStatus();

    void ShowInteractButton(bool isShow);
    void ShowBagButton(bool isShow) { Show(rightTabButton, isShow); }
    /// Also shows or hides the quick task panel.
    void ShowIntegratedButton(bool isShow);
    void ShowTalentButton(bool isShow) { Show(talentButton, isShow); }
    /// Does nothing: the bounty button is always shown.
    void ShowHaterTaskButton(bool) {}
    void ShowSystemMessage(bool isShow) { Show(SystemMessageBtn, isShow); }
    void ShowStoreButton(bool isShow) { Show(storeButton, isShow); }
    void ShowSettingBtn(bool isShow) { Show(SetBtn, isShow); }
    /// The card is one of the developer's shortcuts, so it never shows outside developer mode.
    void ShowReturnCardButton(bool isShow) { Show(returnCardButton, isShow); }
    /// Shows or hides five buttons together: activities, illustrations, system mail, store and settings.
    void ShowActivityBtn(bool isShow);

    // Red dots: there is something new behind the button.

    void ShowTalentRedPoint(bool isShow) { Show(talentRedPointImage, isShow); }
    void ShowAchievement(bool isShow) { Show(achievementPointImage, isShow); }
    void ShowSign(bool isShow) { Show(RedPointImage, isShow); }
    void ShowSystemMessagePointImg(bool isShow) { Show(SystemMessagePointImg, isShow); }

    void OnCreated() override;
    void OnShown() override;
    void OnFrame(float seconds) override;

private:
    static void Show(Object* object, bool isShow);
    static void Show(const Component* button, bool isShow);

    void OnRightTabButtonClick();
    void OnInteractButtonClick();
    Routine AdvanceGuide();

    Ref<Button> rightTabButton, interactButton, talentButton, haterTaskButton, integratedButton, storeButton,
        illustrationButton, ActivityBtn, SetBtn, SystemMessageBtn;
    Ref<Object> talentRedPointImage, achievementPointImage, RedPointImage, SystemMessagePointImg;
    /// Holds the three shortcuts and the count of open panels. It is shown in developer mode only.
    Ref<Object> developerTools;
    Ref<Button> returnCardButton, killButton, testButton;
    Ref<Text> UIOpenCntText;
};

} // namespace game
