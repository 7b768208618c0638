/*
 * Times out the two kinds of tips and draws the busy spinner. The single tip is only hidden, to be
 * used again, while a floating tip destroys its object.
 */
#include "game/core/screens/Notices.h"

#include "engine/graphics/Display.h"
#include "engine/scene/World.h"
#include "engine/ui/Interface.h"
#include "game/core/screens/UIManager.h"

namespace game {

REGISTER_COMPONENTS(UITipPanel, UIFloatTipPanel, UIBusyPanel)

void UITipPanel::OnFrame(float seconds) {
    timer_ += seconds;
    if (timer_ >= SHOW_DURATION) Owner()->SetActive(false);
}

void ShowTip(std::string tip) {
    UIManager::Inst().ShowTipPanel(true, std::move(tip));
}

void UIFloatTipPanel::OnFrame(float seconds) {
    timer_ += seconds;
    if (timer_ < SHOW_DURATION) return;
    if (IsPopped) UIManager::Inst().DestoryOneFloatTip();
    Owner()->Destroy();
}

// Draws and presents the picture itself, because the frame loop stands still during a blocking
// request.
void UIBusyPanel::AnimateAndRedraw(float seconds) {
    Display* display = Display::Current();
    if (!display || !Owner()->ActiveInHierarchy()) return;
    animation->Advance(seconds);
    GetWorld()->Get<Interface>().Draw(*GetWorld());
    display->Show();
}

} // namespace game
