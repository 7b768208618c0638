#pragma once

#include "game/core/screens/Callback.h"
#include "game/exploration/StoryScript.h"

// Plays a story script (see StoryScript.h) page by page on the two story panels:
//
//     UIDialogManager& dialogs = UIDialogManager::Instance();
//     dialogs.OnStartDialogCallback = PauseBattle;
//     dialogs.OnEndDialogCallback = ResumeBattle;
//     dialogs.StartDialog(101);
//
// The start callback runs, then the first page shows. A panel calls Next when its page has been read, and after the
// last page the end callback runs. A script that starts while another plays replaces it, and the end callback of the
// old one never runs.
//
// A page that can't be shown is logged and skipped, so every script reaches its end callback. If no page can be
// shown, that happens before StartDialog returns.

namespace game {

class UIDialogManager {
public:
    static UIDialogManager& Instance();

    /// Both stay set for later scripts until a caller replaces them.
    Callback OnStartDialogCallback, OnEndDialogCallback;

    /// Plays a row of Dialog_Dialog, viewed before or not, and sets the player's IsInStory. Does nothing without the
    /// row.
    void StartDialog(int ID);
    /// Plays a script. A caller that wants IsInStory set sets it before this call.
    void StartDialog(std::string_view script);
    /// Shows the next page, or ends the script after the last one.
    void Next();
    void EndDialog();
    /// Shows the current page again after something else has hidden it.
    void Resume() { ShowFromCurrentPage(); }

    /// The callbacks for scripts on a floor: they hide the joystick and the keys panel, and show them again.
    static void OnStartDialogWhenExploring();
    static void OnEndDialogWhenExploring();
    /// Plays a row of Dialog_Dialog with those two callbacks. Does nothing without the row.
    static void StartDialogWhenExploring(int ID);

private:
    void UpdatePlayerNameAndRoleName();
    void ShowFromCurrentPage();
    /// Returns false if the page can't be shown.
    bool ProcessDialog(const std::string& page);

    std::vector<std::string> dialogs_;
    std::size_t curIdx_ = 0;
    StoryNames names_;
};

} // namespace game
