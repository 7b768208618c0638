/*
 * Lets the player read a tombstone as a story dialog. Do offers the interact button when the
 * trigger fires; a click turns the record into a script and starts it, and DoExit takes the button
 * away and ends a dialog that still runs. TombstoneScript neutralizes signs in the typed text that
 * the script or the panel would act on.
 */
#include "game/social/scene/HaterTombStone.h"

#include "engine/base/ReplaceAll.h"
#include "engine/scene/Object.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/exploration/screens/StoryPanels.h"
#include "game/exploration/screens/UIDialogManager.h"
#include "game/social/HaterPublishing.h"
#include "game/social/PlayerText.h"

namespace game {

REGISTER_COMPONENTS(HaterTombStone)

/// The story panel shows markup and fills in placeholders, so their opening signs become full-width ones.
static std::string WithoutMarkup(std::string_view text, int maxCharacters) {
    return ReplaceAll(ReplaceAll(ToPlainLine(text, maxCharacters), "<", "＜"), "[%", "［%");
}

std::string TombstoneScript(const TombstoneInfo& info) {
    std::string name = WithoutMarkup(info.Name, kLongestName);
    // In the name these three would break up the header, so "A:B" becomes "A：B". The last words
    // keep their "|" and "$".
    for (const auto& [separator, fullWidth] : {std::pair{":", "："}, {"|", "｜"}, {"$", "＄"}})
        name = ReplaceAll(name, separator, fullWidth);
    const std::string header = Format("MESSAGE:（玩家）{0}:38003|", name);
    // Each new page needs the header again: "Hi$Bye" becomes "Hi$", the header and "Bye". The name
    // has lost its own "$" by now, so the header can't open a further page.
    const std::string words = ReplaceAll(WithoutMarkup(info.Message, kLongestLastWords), "$", "$" + header);
    return Format("{0}状态：死亡|等级：{1}|遗言：{2}", header, info.Level, words);
}

void HaterTombStone::Do() {
    InteractButton::Give([this] { OnInteractButtonClick(); });
}

void HaterTombStone::DoExit() {
    InteractButton::TakeAway();
    // Only hiding the panel would leave the joystick and the keys hidden for good.
    if (UIManager::Inst().storyMessagePanel->Running()) UIDialogManager::Instance().EndDialog();
}

void HaterTombStone::OnInteractButtonClick() {
    const std::string script = TombstoneScript(tombstoneInfo);
    InteractButton::TakeAway();
    PlayerControl& player = *BattleManager::Instance().player;
    player.StopRunning();
    // During a battle the player's story flag is left as it is.
    if (player.status != CharacterStatus::Battle) player.SetIsInStory(true);
    UIDialogManager& dialogs = UIDialogManager::Instance();
    // Both callbacks are set before the start, so that they already apply to this dialog.
    dialogs.OnStartDialogCallback = UIDialogManager::OnStartDialogWhenExploring;
    dialogs.OnEndDialogCallback = UIDialogManager::OnEndDialogWhenExploring;
    dialogs.StartDialog(script);
}

} // namespace game
