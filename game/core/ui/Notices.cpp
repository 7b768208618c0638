/*
 * Ends tips when their time is up: the single tip is only switched off, while a floating one is
 * destroyed.
 */
#include "game/core/ui/Notices.h"

#include "engine/scene/Object.h"
#include "game/core/ui/UIManager.h"

namespace game {

void UITipPanel::OnFrame(float seconds) {
    timer_ += seconds;
    if (timer_ >= SHOW_DURATION) Owner()->SetActive(false);
}

void UIFloatTipPanel::OnFrame(float seconds) {
    timer_ += seconds;
    if (timer_ < SHOW_DURATION) return;
    // Only tips from PopFloatTip were counted, so only they report their end.
    if (IsPopped) UIManager::Inst().DestoryOneFloatTip();
    Owner()->Destroy();
}

} // namespace game
