/*
 * Works the settings panel, the save upload and the feedback form through their controls, then
 * checks what the player is told and what is stored. A changed setting reaches its listeners at
 * once, but PlayerSet gets it when the panel closes or the game restarts. The upload and feedback
 * tests set the server's reply first, press the button and then take the tip. The feedback cases
 * run on one held clock, so each depends on those before it.
 */
#include "engine/base/Clock.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "game/core/save/PlayerSet.h"
#include "game/core/save/SaveFile.h"
#include "game/net/ServiceMessages.h"
#include "game/net/screens/UIAboutPanel.h"
#include "game/net/screens/UIFeedbackPanel.h"
#include "tests/accounts/AtLogin.h"

namespace game {
namespace {

using enum MsgType;

class SettingsAndFeedbackTest : public AtLogin {
protected:
    // A held clock would outlast its test, as Clock is used without an instance. The destructor
    // also runs after a failed assertion, so the next test starts with a released clock.
    ~SettingsAndFeedbackTest() override { Clock::Release(); }
};

TEST_F(SettingsAndFeedbackTest, SettingsAreHeardAtOnceAndKeptOnClosing) {
    UIAboutPanel* panel = ui.aboutPanel;
    ui.ShowAboutPanel(true);
    world->Frame(0.02f);
    std::vector<std::string> heard;
    // This event passes the mute state, the inverse of the switch: Switch(false) arrives as isMute
    // == true. BarrageToggle passes the switch as it stands.
    panel->BGMToggle.Add([&](bool isMute) { heard.push_back(isMute ? "no music" : "music"); });
    panel->BarrageToggle.Add([&](bool isOn) { heard.push_back(isOn ? "last words" : "no last words"); });
    panel->SFXVolume.Add([&](float volume) { heard.push_back("sounds " + ToText(volume)); });
    On<Toggle>(panel, "Toggle_BGM").Switch(false);
    On<Toggle>(panel, "Toggle_Barrage").Switch(false);
    On<Slider>(panel, "Slider_SFX").SetValue(0.25f);
    EXPECT_THAT(heard, testing::ElementsAre("no music", "no last words", "sounds 0.25"));
    EXPECT_TRUE(PlayerSet::GetBGMStatus());

    Tap(panel, "Button_Close");
    EXPECT_FALSE(PlayerSet::GetBGMStatus());
    EXPECT_TRUE(PlayerSet::GetSFXStatus());
    EXPECT_FALSE(PlayerSet::GetBarragePanel());
    EXPECT_EQ(PlayerSet::GetSFXVolume(), 0.25f);
    EXPECT_FALSE(Shows(panel));
}

TEST_F(SettingsAndFeedbackTest, SettingsOutliveAQuitWithThePanelOpenAndHoldForTheLoginMusic) {
    ui.ShowAboutPanel(true);
    world->Frame(0.02f);
    On<Slider>(ui.aboutPanel, "Slider_BGM").SetValue(0.25f);
    Restart();
    Play("scene test\nwait Panel_RegisterOrLogin");
    EXPECT_EQ(world->FindWithTag("MainCamera")->Find("BGM")->Get<SoundSource>()->volume, 0.25f);
}

TEST_F(SettingsAndFeedbackTest, EveryEndOfAnUploadIsTold) {
    GameProgressData::Install(WithRole(kBalancer));
    const struct {
        const char* what;
        MessageWithType reply;
        bool hasFile;
        std::string tip;
    } cases[] = {
        {"kept", Result(0), true, Localization::TEXT_UPLOADSAVESUCCEEDED()},
        {"refused", Result(kRefused), true, Localization::TEXT_UPLOADSAVEFAILED()},
        {"another reply", CheckUpdateResMessage(), true, Localization::TEXT_UPLOADSAVEFAILED()},
        {"no file", Result(0), false, Localization::TEXT_UPLOADSAVEFAILED()},
    };
    for (const auto& c : cases) {
        server.Answer(MT_UPLOAD_SAVE_REQ, c.reply);
        // The cast gives both branches the type void, which the conditional operator needs when
        // one of them is void. The file must be set up anew here, because the cases share user 7.
        c.hasFile ? void(SaveToUserSaveFile(7)) : DeleteUserSaveFile(7);
        Tap(ui.aboutPanel, "Button_UploadSave");
        EXPECT_EQ(TakeTip(), c.tip) << c.what;
    }
}

TEST_F(SettingsAndFeedbackTest, FeedbackIsSentOnceInFiveSeconds) {
    const struct {
        int secondsLater;
        const char* content;
        int reply;
        MsgType request;
        std::string tip;
    } cases[] = {
        {9, " ", 0, MT_NONE, Localization::UI_CONTENTISEMPTY()},
        {0, "More lamps!", kRefused, MT_SEND_FEEDBACK_REQ, "The porter says no"},
        {3, "More lamps!", 0, MT_NONE, Format(Localization::UI_FEEDBACKFREQUENCYTOOHIGH(), 5)},
        {3, "More lamps!", 0, MT_SEND_FEEDBACK_REQ, Localization::TEXT_SENDFEEDBACKSUCCEEDED()},
    };
    Clock::Hold(1700000000);
    ui.ShowFeedbackPanel(true);
    for (const auto& c : cases) {
        // The seconds add up to 9, 9, 12 and 15 after the start. The blank text at 9 starts no
        // waiting time, since the next one goes out in the same second. The refused one at 9 does,
        // so 12 is too early. The attempt blocked at 12 doesn't prolong the wait: 15 is six
        // seconds after the last request, and it is sent.
        Clock::Pass(c.secondsLater);
        server.Answer(MT_SEND_FEEDBACK_REQ, Result(c.reply));
        On<InputField>(ui.feedbackPanel, "InputField_Feedback").SetText(c.content);
        Tap(ui.feedbackPanel, "Button_Send");
        EXPECT_EQ(server.TakeLastRequest(), c.request);
        EXPECT_EQ(TakeTip(), c.tip);
    }
}

} // namespace
} // namespace game
