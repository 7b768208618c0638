/*
 * Opens windows through UIManager in a started game and checks how they cover, dim, replace and
 * hide each other. Some tests raise a button's event directly with Click, others play taps as tour
 * steps, where the time between two taps matters. Pass moves the world on in frames of 0.1
 * seconds, and the expectations then look at the objects below UIRoot.
 */
#include "game/core/screens/Dialogs.h"
#include "game/core/screens/Notices.h"
#include "tests/core/StartedGame.h"

#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "game/battle/screens/UIExpPanel.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/screens/UIMapPanel.h"
#include "game/net/NotificationMgr.h"

#include <gmock/gmock.h>

namespace game {
namespace {

class WindowsTest : public StartedGame {
protected:
    // Raises the button's event without input and without a frame. The path has to lead to an
    // object with a Button, as neither step is checked.
    static void Click(const Component* panel, const char* button) {
        panel->Owner()->Find(button)->Get<Button>()->clicked.Raise();
    }
    void Pass(float seconds) {
        // The margin of 0.01 absorbs rounding: 2 seconds less twenty times 0.1f may leave a tiny
        // rest, which would otherwise cost a 21st frame.
        for (; seconds > 0.01f; seconds -= 0.1f) world->Frame(0.1f);
    }
    static bool IsShown(const Component* panel) { return panel->Owner()->ActiveInHierarchy(); }

    UIManager& ui = UIManager::Inst();
};

TEST_F(WindowsTest, TheTipIsOnTop) {
    EXPECT_EQ(ui.UIRoot->Children().back().get(), ui.tipPanel->Owner());
}

TEST_F(WindowsTest, TheExperienceBarIsDimmedWhileAWindowUnderItIsOpen) {
    const auto opacity = [&] {
        // The bar gets a frame to follow what was just opened or closed.
        Pass(0.1f);
        return ui.expPanel->Owner()->Get<CanvasGroup>()->opacity;
    };
    ui.HideAllUIPanels();
    ui.ShowExpPanel(true);
    ui.ShowMapPanel(true);
    EXPECT_EQ(opacity(), 1);
    // The map panel alone doesn't dim the bar. Only its large map does, so the test switches that
    // child by itself.
    Object* largeMap = ui.mapPanel->Owner()->Find("Big");
    largeMap->SetActive(true);
    EXPECT_LT(opacity(), 1);
    largeMap->SetActive(false);
    EXPECT_EQ(opacity(), 1);
    ui.ShowAboutPanel(true);
    EXPECT_LT(opacity(), 1);
}

TEST_F(WindowsTest, HungerRestsUntilEachShowingIsTakenBack) {
    ui.ShowRightTabPanel(true);
    ui.ShowRightTabPanel(true);
    ui.ShowRightTabPanel(false);
    EXPECT_EQ(ui.UIOpenCnt(), 1);
    // Hiding everything doesn't simply reset the count: the first call leaves 2 of 13, and the
    // second ends at 0 and not below.
    ui.SetUIOpenCnt(13);
    ui.HideAllUIPanels();
    EXPECT_EQ(ui.UIOpenCnt(), 2);
    ui.HideAllUIPanels();
    EXPECT_EQ(ui.UIOpenCnt(), 0);
}

TEST_F(WindowsTest, MessagesHideThemselvesQuestionsDoNot) {
    int answers = 0;
    ui.ShowDialogOKPanel(true, "The lift is stuck");
    Click(ui.dialogOKPanel, "ImageBackground/ButtonOK");
    EXPECT_FALSE(IsShown(ui.dialogOKPanel));

    ui.ShowDialogYesNoPanel(true, "Climb the stairs?", [&] { ++answers; });
    Click(ui.dialogYesNoPanel, "ImageBackground/ButtonYes");
    Click(ui.dialogYesNoPanel, "ImageBackground/ButtonNo");
    // Neither answer hides the question. Whoever asked has to do that, as the next line does.
    EXPECT_TRUE(IsShown(ui.dialogYesNoPanel));

    ui.ShowDialogYesNoPanel(false);
    // Brings back the text and the callback of the hidden question, so the second Yes raises
    // answers from 1 to 2.
    ui.RestoreDialogYesNoPanel();
    Click(ui.dialogYesNoPanel, "ImageBackground/ButtonYes");
    EXPECT_EQ(answers, 2);
    EXPECT_EQ(ui.dialogYesNoPanel->Owner()->Find("ImageBackground/TextQuestion")->Get<Text>()->text,
              "Climb the stairs?");
}

TEST_F(WindowsTest, ADoubleTapAnswersOnlyTheFirstOfTwoMessagesOrQuestions) {
    Play("save hall");
    // Both messages use the same panel. The second tap comes right after the first and must not
    // close the message about the lift; after half a second a tap does.
    NotificationMgr::Instance().Notifications = {"Your coins are here", "The lift is stuck"};
    Play("pass 0.5\ntap Panel_DialogOK/ButtonOK\ntap Panel_DialogOK/ButtonOK\n"
         "expect text Panel_DialogOK has lift\npass 0.5\ntap Panel_DialogOK/ButtonOK\nexpect gone Panel_DialogOK");

    // Yes opens the next question in the same panel, so the second tap lands on "Jump?" and would
    // run the failing callback if it were accepted.
    ui.ShowDialogYesNoPanel(true, "Climb?", [&] { ui.ShowDialogYesNoPanel(true, "Jump?", [] { ADD_FAILURE(); }); });
    Play("pass 0.5\ntap Panel_DialogYesNo/ButtonYes\ntap Panel_DialogYesNo/ButtonYes");
}

TEST_F(WindowsTest, ATipThatReplacesAnotherStaysForItsOwnTime) {
    ui.HideAllUIPanels();
    ui.ShowTipPanel(true, "first");
    Pass(2);
    ui.ShowTipPanel(true, "second");
    // Now 4.8 seconds after the first tip and 2.8 after the second. Had the first tip's time still
    // counted, the panel would be hidden already; 0.3 seconds later the second tip's own time is
    // over.
    Pass(2.8f);
    EXPECT_TRUE(IsShown(ui.tipPanel));
    Pass(0.3f);
    EXPECT_FALSE(IsShown(ui.tipPanel));
}

TEST_F(WindowsTest, StackedTipsStayOnTheScreen) {
    ui.HideAllUIPanels();
    std::vector<float> heights;
    for (int i = 0; i < 8; ++i) {
        ui.PopFloatTip("coins");
        heights.push_back(RectTransform::Of(ui.UIRoot->Children().back().get())->AnchoredPosition().y);
    }
    // Tips go down in steps of 60. The seventh would be at -360 and appears 690 higher instead, at
    // 330, from where the steps go on.
    EXPECT_THAT(heights, testing::ElementsAre(0, -60, -120, -180, -240, -300, 330, 270));
    Pass(UIFloatTipPanel::SHOW_DURATION + 0.2f);
    // Once the earlier tips have ended, the places start from 0 again.
    ui.PopFloatTip("coins");
    EXPECT_EQ(RectTransform::Of(ui.UIRoot->Children().back().get())->AnchoredPosition().y, 0);
}

TEST_F(WindowsTest, NumbersTellWhatWasLostOrRegained) {
    ui.HideAllUIPanels();
    using enum HurtType;
    using enum HurtText_ValueType;
    // The sign of the hurt decides the text, whatever the type: -38 stays "-38", 30 becomes "+30"
    // and 0 gets no sign. Only HV_CRITICAL shows the extra picture.
    const struct {
        int hurt;
        HurtType type;
        Element element;
        HurtText_ValueType value;
        std::string text;
        bool isCritical;
    } cases[] = {
        {-38, HT_NORMAL, Element::E_NONE, HV_NORMAL, "-38", false},
        {30, HT_NORMAL, Element::E_NONE, HV_NORMAL, "+30", false},
        {30, HT_SKILL, Element::E_CURE, HV_NORMAL, "+30", false},
        {0, HT_NORMAL, Element::E_NONE, HV_NORMAL, "0", false},
        {-38, HT_SKILL, Element::E_FIRE, HV_CRITICAL, "-38", true},
    };
    const std::size_t others = ui.UIRoot->Children().size();
    for (const auto& c : cases) {
        ui.PopHurtText({}, c.hurt, BattleRoleType::Player, c.type, c.element, c.value);
        const Object& number = *ui.UIRoot->Find("Text_Hurt(Clone)");
        // A lower sibling index puts the number beneath the revive dialog.
        EXPECT_LT(number.SiblingIndex(), ui.UIRoot->Find("Panel_DialogRevive(Clone)")->SiblingIndex());
        EXPECT_EQ(number.Find("Number/Text")->Get<Text>()->text, c.text);
        EXPECT_EQ(number.Find("Number/IntroImg")->ActiveSelf(), c.isCritical);
        // Lets the number end before the next case. Its object is then free to be used again,
        // which the count after the loop relies on.
        Pass(2.2f);
    }
    EXPECT_EQ(ui.UIRoot->Children().size(), others + 1) << "the one number is used again";
}

} // namespace
} // namespace game
