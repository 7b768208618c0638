// What several test scenes need around their scripts. Only templates name these components, so they have no header.

#include "engine/base/Log.h"
#include "engine/scene/ComponentType.h"
#include "engine/ui/Text.h"
#include "game/core/scene/GlobalVariables.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/GlobalGameData.h"
#include "game/designdata/Localization.h"

#include <deque>

namespace game {

/// Stands in for the game's start-up: loads tables and texts, and makes the game's panels, hidden. It has to come
/// before the scripts that rely on it.
class GameServices final : public Component {
public:
    FIELDS(GameServices)

    void OnStarted() override {
        GlobalGameData::Instance().LoadFiles();
        LocalizationMgr::Load();
        LocalizationMgr::GetSystemLanguage();
        GlobalVariables::Instance().LoadBuffIcons();
        UIManager::Inst().HideAllUIPanels();
    }
};

/// Shows the last lines of the log, which is all that many test scripts produce.
class LogView final : public Component {
public:
    FIELDS(LogView, text, lineCount)

    void OnCreated() override {
        Log::Feed().Add(*this, [this](const LogMessage& message) { Append(message.text); });
    }

private:
    void Append(const std::string& message) {
        constexpr std::size_t kLongest = 100;
        // A tour logs its own steps with this prefix, and must not find them when it reads the view.
        if (message.starts_with("> ")) return;
        for (const std::string& line : Split(Trim(message), '\n')) lines_.push_back(line.substr(0, kLongest));
        while (int(lines_.size()) > lineCount) lines_.pop_front();
        text->text.clear();
        for (const std::string& kept : lines_) text->text += kept + "\n";
    }

    Ref<Text> text;
    int lineCount = 8;
    std::deque<std::string> lines_;
};

REGISTER_COMPONENTS(GameServices, LogView)

} // namespace game
