/*
 * Keeps pooled row k on record moveDistance_ + k. Fill and Reload lay out the whole pool, while
 * OnLateFrame carries single rows from one end to the other as the content scrolls; both load rows
 * through Place. The pool is made at the first fill.
 */
#include "game/social/screens/RecycledScrollList.h"

#include "engine/scene/World.h"

#include <algorithm>

namespace game {

void RecycledScrollList::InitView() {
    Content->SetAnchoredPosition({Content->AnchoredPosition().x, 0});
}

void RecycledScrollList::Fill(int count) {
    InitView();
    Reload(count);
}

void RecycledScrollList::Reload(int count) {
    if (rows_.empty()) MakePool();
    dataCount_ = count;

    // A height of 0 would mean "as high as the children".
    const float height = std::max(1.0f, float(count) * Pitch());
    // With a pitch of 165 and a view 600 high, ten records allow scrolling to 1050. If five
    // remain, the content is 825 high and an offset of 1050 drops to 225.
    const float scrolled = std::clamp(Content->AnchoredPosition().y, 0.0f, std::max(0.0f, height - Rect->Size().y));
    Content->SetSize({Content->Size().x, height});
    Content->SetAnchoredPosition({Content->AnchoredPosition().x, scrolled});

    // Must follow the new count and position, as FirstIndexInView reads both.
    moveDistance_ = FirstIndexInView();
    for (int k = 0; k < MaxCount; ++k) {
        const int index = moveDistance_ + k;
        if (index < count) Place(*rows_[k], index);
        rows_[k]->SetActive(index < count);
    }
}

void RecycledScrollList::MakePool() {
    rowTemplate->Owner()->SetActive(false);
    for (int k = 0; k < MaxCount; ++k) {
        Object& row = GetWorld()->Instance(*rowTemplate->Owner(), Content->Owner());
        rows_.emplace_back(&row);
        InitRow(row);
    }
}

void RecycledScrollList::Place(Object& row, int index) {
    RectTransform& rect = *RectTransform::Of(&row);
    rect.SetAnchoredPosition({rect.AnchoredPosition().x, -TopGap() - float(index) * Pitch()});
    LoadRow(row, index);
}

int RecycledScrollList::MaxMoveDistance() const {
    return std::max(0, dataCount_ - MaxCount);
}

int RecycledScrollList::FirstIndexInView() const {
    return std::clamp(int(Content->AnchoredPosition().y / Pitch()), 0, MaxMoveDistance());
}

void RecycledScrollList::OnLateFrame(float) {
    if (MaxMoveDistance() == 0) return;
    const int first = FirstIndexInView();
    // After a jump of a whole pool no loaded row can stay, so one reload replaces moving rows
    // through all the skipped records.
    if (std::abs(first - moveDistance_) >= MaxCount) return Reload(dataCount_);
    while (moveDistance_ < first) {
        std::ranges::rotate(rows_, rows_.begin() + 1);
        // If four rows hold records 2 to 5, the former top row gets record 6 and moveDistance_
        // becomes 3.
        Place(*rows_.back(), moveDistance_++ + MaxCount);
    }
    while (moveDistance_ > first) {
        std::ranges::rotate(rows_, rows_.end() - 1);
        Place(*rows_.front(), --moveDistance_);
    }
}

} // namespace game
