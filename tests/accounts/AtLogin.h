#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "game/core/screens/Notices.h"
#include "tests/core/StartedGame.h"

#include <gmock/gmock.h>

// For tests: the game has started, and waits at the login screen.

namespace game {

class AtLogin : public StartedGame {
protected:
    AtLogin() {
        world->LoadScene("test");
        for (int frame = 0; frame < 100 && status != GameStatus::GS_REGISTERORLOGIN; ++frame) world->Frame(0.02f);
        world->Frame(0.02f);
        server.TakeLastRequest();
    }

    /// Returns the widget of the object with that name, at any depth below the panel.
    template <class Widget> static Widget& On(const Component* panel, const char* name) {
        return *panel->Owner()->FindDeep(name)->Get<Widget>();
    }
    static void Tap(const Component* panel, const char* button) { On<Button>(panel, button).clicked.Raise(); }
    static bool Shows(const Component* panel, const char* name = nullptr) {
        return (name ? panel->Owner()->FindDeep(name) : panel->Owner())->ActiveInHierarchy();
    }
    std::string TakeTip() {
        const std::string tip = Shows(ui.tipPanel) ? ui.tipPanel->Tip() : "";
        ui.ShowTipPanel(false);
        return tip;
    }

    /// Returns a generic reply with that error code.
    static BaseResMessage Result(int code, int coins = 0, int haterCoins = 0) {
        BaseResMessage result;
        result.ErrorCode = code;
        result.ErrorMessage = "The porter says no";
        result.IntArg = coins;
        result.IntArg2 = haterCoins;
        return result;
    }
    /// An error code without a text in the tables, so the reply's own message is shown.
    static constexpr int kRefused = -999;

    static std::unique_ptr<GameProgressData> WithRole(int ID, bool isAlive = true) {
        auto savedGame = std::make_unique<GameProgressData>();
        savedGame->UserID = 7;
        savedGame->Name = "阿九";
        RoleData& role = savedGame->Roles[0].emplace();
        role.ID = ID;
        role.isAlive = isAlive;
        savedGame->BagItems[0].emplace();
        savedGame->TalentProgress[0].emplace();
        return savedGame;
    }
    static constexpr int kBalancer = int(AvatarProfessionID::BALANCER_ID);

    UIManager& ui = UIManager::Inst();
};

} // namespace game
