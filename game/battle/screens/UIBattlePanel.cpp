/*
 * Turns the pointer events of the two keys into calls to the running fight and locks the keys
 * against each other. Pressing one disables the other until release, and a click disables the
 * clicked key until its timer has run. OnFrame lifts that second lock.
 */
#include "game/battle/screens/UIBattlePanel.h"

#include "game/battle/BattleControl.h"
#include "game/battle/screens/UIBattle.h"
#include "game/core/screens/UIManager.h"
#include "game/core/screens/UIUtil.h"

namespace game {

REGISTER_COMPONENTS(UIBattlePanel)

void UIBattlePanel::OnCreated() {
    Bind(punch_, *buttonPunch);
    Bind(kick_, *buttonKick);
}

void UIBattlePanel::Bind(Key& key, Button& button) {
    key.button = &button;
    // Not Button::clicked, because a click on a locked key hides the item bar, too.
    UIUtil::AddEventTrigger(*button.Owner(), PointerAction::Down, [this, &key] { OnDown(key); });
    UIUtil::AddEventTrigger(*button.Owner(), PointerAction::Up, [this, &key] { OnUp(key); });
    UIUtil::AddEventTrigger(*button.Owner(), PointerAction::Click, [this, &key] { OnClick(key); });
}

void UIBattlePanel::InitPressTimer() {
    // Only the timers are set. The next OnFrame enables the buttons, and a key whose partner is
    // still held stays locked.
    punch_.sinceClick = kick_.sinceClick = PUSH_INTERVAL;
}

void UIBattlePanel::OnFrame(float seconds) {
    for (Key* key : {&punch_, &kick_}) {
        key->sinceClick += seconds;
        // Both conditions must hold. With frames of 0.06 s, a clicked key unlocks in the fourth,
        // at 0.24 s, if the other isn't held.
        if (key->sinceClick >= PUSH_INTERVAL && !Other(*key).isDown) key->button->interactable = true;
    }
}

void UIBattlePanel::OnDown(Key& key) {
    if (IsLocked(key)) return;
    key.isDown = true;
    Other(key).button->interactable = false;
    if (BattleControl* battle = RunningBattle()) battle->OnKeyDown(key.type);
}

void UIBattlePanel::OnUp(Key& key) {
    if (IsLocked(key)) return;
    key.isDown = false;
    Other(key).button->interactable = true;
}

void UIBattlePanel::OnClick(Key& key) {
    UIManager::Inst().BattleUI->ShowPropBarPanel(false);
    if (IsLocked(key)) return;
    if (BattleControl* battle = RunningBattle()) battle->OnKeyClick(key.type);
    key.sinceClick = 0;
    key.button->interactable = false;
}

} // namespace game
