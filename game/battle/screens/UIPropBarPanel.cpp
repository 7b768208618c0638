/*
 * Handles the quick-use bar of items and the paged list from which it is filled. Each cell follows
 * one pointer from press to release: a short press uses the item, a drag carries an icon, and a
 * drop is passed to the panel with the cell it landed on. The panel changes the bar through
 * QuickUseBar and then redraws the slots from it. Moves on or off the bar also rebuild listed_,
 * which supplies the pages.
 */
#include "game/battle/screens/UIPropBarPanel.h"

#include "engine/base/Clock.h"
#include "engine/base/Text.h"
#include "engine/scene/World.h"
#include "engine/ui/RectTransform.h"
#include "game/battle/BattleControl.h"
#include "game/battle/screens/UIBattle.h"
#include "game/core/resources/ResManager.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/items/QuickUseBar.h"

namespace game {

REGISTER_COMPONENTS(UIPropBarGrid, DropPropSelectGrid, UIPropBarPanel)

/// A press of this many seconds or more only explains the item.
static constexpr double kLongPress = 0.25;

// A slot or cell

void UIPropBarGrid::Init(UIPropBarPanel& panel, bool isOnBottomBar, int idx) {
    panel_ = &panel;
    isOnBottomBar_ = isOnBottomBar;
    idx_ = idx;
    SetData(nullptr);
}

void UIPropBarGrid::SetData(ItemPointer data) {
    data_ = std::move(data);
    itemImage->sprite = data_ ? ResManager::GetSprite(data_->ID, true) : nullptr;
    itemImage->Owner()->SetActive(itemImage->sprite != nullptr);
    numText->text = ToText(data_ ? data_->num : 0);
    // An empty slot keeps its number, a faded 0, but hides the image.
    numText->color.a = numText->outlineColor.a = data_ ? 1 : 0.2f;
}

void UIPropBarGrid::Handle(PointerAction action, const PointerEvent& event) {
    // Handled before the pointer checks, because a drop reaches the target cell, which need not
    // have received the press.
    if (action == PointerAction::Drop) return panel_->Drop(event, this);
    if (action == PointerAction::Down && !pointer_) return OnPointerDown(event);
    if (pointer_ != event.pointer) return;

    if (action == PointerAction::BeginDrag) OnBeginDrag();
    if (action == PointerAction::BeginDrag || action == PointerAction::Drag) MoveDragIcon(event.position);
    if (action == PointerAction::EndDrag) OnEndDrag();
    // After a drag the release must not use the item; OnEndDrag clears the pointer instead.
    if (action == PointerAction::Up && !IsDrag) OnPointerUp();
}

void UIPropBarGrid::OnPointerDown(const PointerEvent& event) {
    pointer_ = event.pointer;
    DownTime = Clock::GameTime();
    UIManager::Inst().BattleUI->InitBuffDetail();
    JudgeBattleGuideProgress();
    panel_->Explain(*this);
}

void UIPropBarGrid::OnPointerUp() {
    pointer_.reset();
    // A press of exactly 0.25 seconds is already too long. Until TF_GUIDE_USEITEM is finished, a
    // press of whatever length counts as a tap.
    const bool isTap = Clock::GameTime() - DownTime < kLongPress ||
                       !GameProgressData::TutorialFinished(TutorialFlag::TF_GUIDE_USEITEM);
    // A copy, because using the item can redraw this slot.
    const ItemPointer item = data_;
    if (isTap && item && item->num >= 1 && !panel_->Use(*item)) return;
    panel_->tipBubble->SetActive(false);
}

void UIPropBarGrid::OnBeginDrag() {
    IsDrag = true;
    panel_->tipBubble->SetActive(false);
    // An empty cell gets no icon, yet IsDrag is set, so its release isn't taken for a tap.
    if (!itemImage->sprite) return;
    Image& icon = GetWorld()->InstanceOf(*panel_->dragIconTemplate, panel_->Owner());
    icon.sprite = itemImage->sprite;
    dragIcon = icon.Owner();
    dragIcon->name = "DragImg";
    dragIcon->SetActive(true);
}

void UIPropBarGrid::MoveDragIcon(glm::vec2 pointer) {
    if (dragIcon)
        RectTransform::Of(dragIcon)->SetAnchoredPosition(RectTransform::Of(panel_->Owner())->FromScreen(pointer));
}

void UIPropBarGrid::OnEndDrag() {
    IsDrag = false;
    // UIPropBarPanel::Drop compares this pointer with the event's, so a drop must arrive before
    // the reset.
    pointer_.reset();
    if (dragIcon) dragIcon->Destroy();
}

void DropPropSelectGrid::Handle(PointerAction, const PointerEvent& event) {
    // A null target stands for the list as a whole, so a bar item dropped here leaves the bar.
    Owner()->GetInParents<UIPropBarPanel>()->Drop(event, nullptr);
}

// The panel

void UIPropBarPanel::OnCreated() {
    for (int idx = 0; idx < PAGE_ITEM_CNT; ++idx) {
        UIPropBarGrid& cell = GetWorld()->InstanceOf(*itemCellTemplate, itemCellTemplate->Owner()->Parent());
        // The tutorial finds the first cell as "ImageBorder00(Clone)0".
        cell.Owner()->name += ToText(idx);
        cell.Owner()->SetActive(true);
        cell.Init(*this, false, idx);
        ItemList.push_back(&cell);
    }
    BottomItem = bar->GetAllBelow<UIPropBarGrid>();
    // Needs at least PROP_BAR_NUM slots under bar. The index given here is the slot's position in
    // QuickUseBar.
    for (int idx = 0; idx < PROP_BAR_NUM; ++idx) BottomItem[idx]->Init(*this, true, idx);

    upButton->clicked.Add([this] { OnUpButtonClick(); });
    previousButton->clicked.Add([this] { UpdateGridPage(curPageIdx - 1); });
    nextButton->clicked.Add([this] { UpdateGridPage(curPageIdx + 1); });
}

void UIPropBarPanel::OnShown() {
    if (!GameProgressData::Instance()) return;
    tipBubble->SetActive(false);
    UpdateGridInfo();
    InitSelectGrid();
    using enum TutorialFlag;
    if (GameProgressData::TutorialFinished(TF_GUIDE_NORMALATTACK) &&
        GameProgressData::TutorialFinished(TF_GUIDE_COMBOATTACK))
        JudgeBattleGuideProgress();
}

void UIPropBarPanel::UpdateGridInfo() {
    QuickUseBar quickUse;
    quickUse.ForgetMissingItems();
    for (UIPropBarGrid* slot : BottomItem) slot->SetData(quickUse.ItemAt(slot->Idx()));
}

void UIPropBarPanel::InitSelectGrid() {
    listed_ = QuickUseBar().OtherItems();
    UpdateGridPage(0);
}

void UIPropBarPanel::UpdateGridPage(int page) {
    const int count = int(listed_.size());
    // Subtracting one keeps a full last page from adding an empty one: with 8 cells to a page, 16
    // items would end on page 1 and 17 on page 2, counted from 0. An empty list gives page 0.
    const int lastPage = std::max(count - 1, 0) / PAGE_ITEM_CNT;
    curPageIdx = std::clamp(page, 0, lastPage);
    previousButton->Owner()->SetActive(curPageIdx > 0);
    nextButton->Owner()->SetActive(curPageIdx < lastPage);
    for (UIPropBarGrid* cell : ItemList) {
        const int index = curPageIdx * PAGE_ITEM_CNT + cell->Idx();
        cell->SetData(index < count ? listed_[index] : nullptr);
    }
}

bool UIPropBarPanel::IsPropSelectPanelVisible() const {
    return backgroundTopImage->ActiveInHierarchy();
}

void UIPropBarPanel::ShowPropSelectPanel(bool isShow) {
    backgroundTopImage->SetActive(isShow);
    if (!isShow) return;
    nameText->text = LocalizationMgr::Get("UI_BATTLE_ITEMS");
    descText->text = LocalizationMgr::Get("UI_BATTLE_ITEMS_HOWTO");
    UpdateGridPage(curPageIdx);
}

void UIPropBarPanel::OnUpButtonClick() {
    ShowPropSelectPanel(!IsPropSelectPanelVisible());
    StartRoutine(JudgeBattleGuideProgressSoon());
}

void UIPropBarPanel::Drop(const PointerEvent& event, const UIPropBarGrid* target) {
    const UIPropBarGrid* source = event.dragged ? event.dragged->Get<UIPropBarGrid>() : nullptr;
    if (!source || source->pointer_ != event.pointer) return;

    const bool ontoBar = target && target->IsOnBottomBar();
    // Bar to bar swaps, bar to anywhere else takes the item off, and list to bar puts it on. A
    // drop from list to list falls through and changes nothing.
    if (source->IsOnBottomBar() && ontoBar) return SwapPropBarGridData(source->Idx(), target->Idx());
    if (source->IsOnBottomBar()) return MoveGridDataFromPropBarToPropSelectPanel(source->Idx());
    if (ontoBar) MoveGridDataFromPropSelectPanelToPropBar(source->Idx(), target->Idx());
}

void UIPropBarPanel::SwapPropBarGridData(int srcIdx, int destIdx) {
    QuickUseBar().Swap(srcIdx, destIdx);
    UpdateGridInfo();
}

void UIPropBarPanel::MoveGridDataFromPropBarToPropSelectPanel(int srcIdx) {
    QuickUseBar().TakeOff(srcIdx);
    UpdateGridInfo();
    InitSelectGrid();
}

void UIPropBarPanel::MoveGridDataFromPropSelectPanelToPropBar(int srcIdx, int destIdx) {
    // srcIdx counts cells on the visible page, not entries of listed_, so the item comes from the
    // cell.
    const ItemPointer item = ItemList[srcIdx]->Data();
    if (!item) return;
    QuickUseBar().Put(destIdx, *item);
    UpdateGridInfo();
    InitSelectGrid();
}

void UIPropBarPanel::Explain(const UIPropBarGrid& grid) {
    const ItemPointer& item = grid.Data();
    const std::string name = item ? item->name.value_or("") : "", tips = item ? item->tips.value_or("") : "";
    // An empty list cell clears the texts, while an empty bar slot leaves the bubble as it was.
    if (!grid.IsOnBottomBar()) {
        nameText->text = name;
        descText->text = tips;
    } else if (item) {
        tipText->text = Format("<color=yellow>{0}:</color>{1}", name, tips);
        tipBubble->SetActive(true);
    }
}

bool UIPropBarPanel::Use(const BagItemData& item) {
    BattleControl* battle = RunningBattle();
    const BuffInfo* buff = FindBuff(item);
    // True lets the caller hide the tip; it doesn't mean that the item was used, since it is also
    // returned without a battle or a buff for the item.
    if (!battle || !buff) return true;
    if (battle->PlayerEnv().HasFreeze && !IsThawItem(item.ID)) {
        UIManager::Inst().ShowTipPanel(true, "请先使用正确道具解冻");
        return false;
    }
    // Spent only when the battle accepts the use, so a rejected item costs nothing.
    if (battle->UseItem(*buff)) QuickUseBar().Spend(item);
    return true;
}

} // namespace game
