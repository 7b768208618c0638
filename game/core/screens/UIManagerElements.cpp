/*
 * Instantiates small interface templates under UIRoot, fills in their text or number, and settles
 * where they stand and what they cover. The functions that take a world position hand it to the
 * element through PlaceAt or UpdatePos. Later siblings lie over earlier ones, so several functions
 * move an element among its siblings after making it. Hurt numbers come from the queue hurtTexts_
 * and the lead dialog is kept in leadDialogPanel_, while the other elements are made anew by each
 * call. Stacked tips share floatTipPanelNum_ and lastY_ between calls.
 */
#include "engine/graphics/Camera.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "game/battle/screens/HurtNumbers.h"
#include "game/battle/screens/UIBuffIconsPanel.h"
#include "game/battle/screens/UIDialogRevivePanel.h"
#include "game/core/screens/Notices.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/screens/Bubbles.h"
#include "game/net/StatAndAnalysisMgr.h"

#include "game/battle/screens/UIBattle.h"
#include "game/items/screens/UIItemRewardPanel.h"
#include "game/records/GlobalDefinition.h"

// The elements that UIManager creates on demand: tips, numbers, and bubbles over world points.

namespace game {

// The template has to exist and its root has to carry an Element, because both pointers are used
// as they come.
template <class Element> static Element& MakeElement(Object& root, std::string_view name) {
    const auto drawn = Resources::Load<Template>(Path_Blueprint_UI + std::string(name));
    return *World::Current().Instance(drawn->Root(), &root).Get<Element>();
}

static const Camera* FindMainCamera() {
    const Object* object = World::Current().FindWithTag(Tag_MainCamera);
    return object ? object->Get<Camera>() : nullptr;
}

// Goes from the world to the screen with the main camera, and from there to the interface's world
// with BattleUI's UICamera. The depth is replaced by 0, as it was measured from the other camera.
// Without a main camera the result is the origin, which a caller can't tell from a converted
// point.
glm::vec3 UIManager::ConvertPos(const glm::vec3& pos) const {
    const Camera* camera = FindMainCamera();
    if (!camera) return glm::vec3(0);
    return BattleUI->UICamera->ScreenToWorld({glm::vec2(camera->WorldToScreen(pos)), 0});
}

glm::vec3 UIManager::ConvertPosToWorld(const glm::vec3& pos) const {
    const Camera* camera = FindMainCamera();
    if (!camera) return glm::vec3(0);
    return camera->WorldToScreen(BattleUI->UICamera->ScreenToWorld(pos));
}

// Tips

void UIManager::ShowFloatTip(std::string tip, float posY) {
    auto& made = MakeElement<UIFloatTipPanel>(*UIRoot, "Panel_FloatTip");
    made.SetTip(std::move(tip));
    RectTransform::Of(made.Owner())->SetAnchoredPosition({0, posY});
}

// The first tip stays where its template puts it and sets lastY_ back to 0. Each further one moves
// down by its own height: if they are 60 high, the second gets y = -60 and the third -120.
void UIManager::PopFloatTip(std::string tip) {
    constexpr float lowest = -330;
    auto& made = MakeElement<UIFloatTipPanel>(*UIRoot, "Panel_FloatTip");
    made.SetTip(std::move(tip));
    // Makes the tip call DestoryOneFloatTip when its time is up. Tips from ShowFloatTip don't, as
    // they aren't counted.
    made.IsPopped = true;
    RectTransform& rect = *RectTransform::Of(made.Owner());
    if (floatTipPanelNum_++ == 0) {
        lastY_ = 0;
        return;
    }
    lastY_ -= rect.Size().y;
    if (lastY_ < lowest) lastY_ = -lowest;
    rect.SetAnchoredPosition({0, lastY_});
}

// Numbers

/// Returns how far a new number is lowered so that it doesn't cover the side's last two, which are still in the air.
static glm::vec3 OffsetBelowOthers(const Object& root, BattleRoleType side) {
    constexpr float kRowHeight = 56 / Canvas::kUnitsPerWorldUnit;
    const auto shown = std::ranges::count(root.GetAllBelow<UIHurtText>(), side, &UIHurtText::RoleType);
    // The rows repeat after three: a count of 2 lowers the number by two rows, 3 by none, and 4 by
    // one again.
    return {0, -kRowHeight * float(shown % 3), 0};
}

void UIManager::PopHurtText(const glm::vec3& pos, int hurt, BattleRoleType roleType, HurtType type, Element element,
                            HurtText_ValueType hv, HurtText_HurtType) {
    // A number is only made when the queue is empty. It leaves the queue here, so that the next
    // hit can't take the same one.
    if (hurtTexts_.empty()) hurtTexts_.push_back(&MakeElement<UIHurtText>(*UIRoot, "Text_Hurt"));
    UIHurtText& number = *hurtTexts_.front();
    hurtTexts_.pop_front();
    PlaceAt(*number.Owner(), pos);
    Transform& place = number.Owner()->Place();
    place.SetPosition(place.Position() + OffsetBelowOthers(*UIRoot, roleType));
    number.RoleType = roleType;
    number.SetHurt(hurt, type, element, hv == HurtText_ValueType::HV_CRITICAL);
    // Above the older numbers, and below the dialog that a deadly hit opens.
    number.Owner()->SetLastSibling();
    // This index is only right because the number was moved to the end first. With the dialog at 4
    // and the number behind it, the number takes 4 and pushes the dialog to 5. A number that
    // started before the dialog would instead end up over it, since its removal moves the dialog
    // down by one.
    number.Owner()->SetSiblingIndex(dialogRevivePanel->Owner()->SiblingIndex());
    number.Owner()->SetActive(true);
}

void UIManager::PopHealText(const glm::vec3& pos, int hurt, HurtText_HurtType type) {
    auto& number = MakeElement<UIHealText>(*UIRoot, "Text_Heal");
    PlaceAt(*number.Owner(), pos);
    number.SetHurt(hurt, type == HurtText_HurtType::HH_ABSORB);
}

UIBuffIconsPanel* UIManager::GenerateBuffIconsPanel(const glm::vec3& pos) {
    auto& icons = MakeElement<UIBuffIconsPanel>(*UIRoot, "Panel_BuffIcons");
    PlaceAt(*icons.Owner(), pos);
    // As the first sibling it lies under everything else in UIRoot.
    icons.Owner()->SetFirstSibling();
    return &icons;
}

// Bubbles

UIHoloGraphicDialogPanel* UIManager::GenerateHolographicDialogPanel(const glm::vec3& pos, std::string text) {
    auto& bubble = MakeElement<UIHoloGraphicDialogPanel>(*UIRoot, "Panel_HoloGraphicDialog");
    bubble.UpdatePos(pos);
    // Over the exploration screen, under the windows.
    bubble.Owner()->SetSiblingIndex(itemRewardPanel->Owner()->SiblingIndex() - 1);
    bubble.SetDialog(std::move(text));
    return &bubble;
}

UIHoloGraphicInfoPanel* UIManager::GenerateHolographicInfoPanel(const glm::vec3& pos, std::string name,
                                                                std::string status, std::string desc) {
    auto& card = MakeElement<UIHoloGraphicInfoPanel>(*UIRoot, "Panel_HoloGraphicInfo");
    card.UpdatePos(pos);
    card.Owner()->SetFirstSibling();
    card.SetName(std::move(name));
    card.SetStatus(std::move(status));
    card.SetDescription(std::move(desc));
    return &card;
}

// One panel serves all lead dialogs, so a new text replaces one that is still open, and pointers
// returned earlier refer to the same panel.
LeadDialogPanel* UIManager::GenerateLeadDialogPanel(const glm::vec3& pos, std::string text) {
    if (!leadDialogPanel_) leadDialogPanel_ = &MakeElement<LeadDialogPanel>(*UIRoot, "Panel_LeadDialog");
    leadDialogPanel_->Owner()->SetFirstSibling();
    PlaceAt(*leadDialogPanel_->Owner(), pos);
    leadDialogPanel_->SetDialog(text);
    leadDialogPanel_->Show();
    leadDialogPanel_->_IsUpdatePos = true;
    leadDialogPanel_->_ShowPos = pos;
    StatAndAnalysisMgr::ScreenVisit("lead_dialog_panel");
    return leadDialogPanel_;
}

// The panel is kept while hidden, and the next GenerateLeadDialogPanel shows it again.
void UIManager::HideLeadDialogPanel() {
    if (!leadDialogPanel_) return;
    leadDialogPanel_->Hide();
    leadDialogPanel_->_IsUpdatePos = false;
}

} // namespace game
