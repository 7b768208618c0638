// The scripts of the scene TestInterface, which try out nested buttons and the buff icons.

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/battle/screens/UIBuffIconsPanel.h"

namespace game {

/// Logs which of two nested buttons takes a click.
class ClickTest final : public Component {
public:
    FIELDS(ClickTest)

    void OnCreated() override {
        Owner()->Find("Button1")->Get<Button>()->clicked.Add(*this, [] { Log::Info("Button1"); });
        Owner()->Find("Button1/Button2")->Get<Button>()->clicked.Add(*this, [] { Log::Info("Button2"); });
    }
};

/// Shows two buffs. Its button lets the first icon shine.
class BuffIconsTest final : public Component {
public:
    FIELDS(BuffIconsTest, panel, button)

    void OnStarted() override {
        panel->UpdateWithBuffInfos({Buff(BuffInfoName::HPIncrease, 1), Buff(BuffInfoName::AttackIncrease, 2)});
        button->clicked.Add(*this, [this] {
            Log::Info("button clicked");
            panel->ShineBuffIcons({0});
        });
    }

private:
    static std::shared_ptr<BuffInfo> Buff(BuffInfoName name, int rounds) {
        return std::make_shared<BuffInfo>(
            BuffInfo{.Type = BuffInfoType::ValueChangeBuff, .Name = name, .Duration = rounds});
    }

    Ref<UIBuffIconsPanel> panel;
    Ref<Button> button;
};

/// Only notes when it started. It counts no frames and shows nothing.
class ShowFPS final : public Component {
public:
    float m_LastUpdateShowTime = 0;
    float m_UpdateShowDeltaTime = 0.1f;
    int m_FrameUpdate = 0;
    float m_FPS = 0;
    Ref<engine::Text> Text;

    FIELDS(ShowFPS, m_UpdateShowDeltaTime, Text)

    void OnStarted() override { m_LastUpdateShowTime = float(Clock::RealTime()); }
};

REGISTER_COMPONENTS(ClickTest, BuffIconsTest, ShowFPS)

} // namespace game
