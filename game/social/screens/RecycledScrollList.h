#pragma once

#include "engine/ui/RectTransform.h"
#include "game/records/Engine.h"

#include <vector>

// A vertical list that shows any number of records with a fixed pool of rows. A ScrollView moves the content; when
// a row has left the view, the list moves it to the other end and loads it with the record that belongs there.
//
//     class BountyList final : public RecycledScrollList {
//         void InitAllData() { bounties_ = Fetch(); Fill(int(bounties_.size())); }
//         void LoadRow(Object& row, int index) override { row.Get<BountyRow>()->LoadData(bounties_[index]); }
//         FIELDS_AFTER(RecycledScrollList, BountyList)
//     };
//
// In a template the part `RecycledList` provides the view, and the row to copy lies in its `Content`:
//
//     List:
//       use: RecycledList
//       children: {Content: {children: {Row: {use: Row, rect: {left: 0, right: 0, top: 0, height: 140}}}}}
//       BountyList: {Rect: ., Content: Content, rowTemplate: Content/Row, MaxCount: 4, ChildSpace: 25}
//
// The pool must cover the view with one row to spare: (MaxCount - 1) * (row height + ChildSpace) >= view height.
// Which records are loaded follows from the content's position alone, so a flick can't outrun the rows.

namespace game {

class RecycledScrollList : public Component {
public:
    /// The view, and the rectangle that moves inside it. Content and rows are anchored at their top.
    Ref<RectTransform> Rect, Content;
    Ref<RectTransform> rowTemplate;
    /// The number of pooled rows.
    int MaxCount = 4;
    /// The gap between two rows.
    float ChildSpace = 0;
    bool gapAboveFirst = true;

    void Show() { Owner()->SetActive(true); }
    void Hide() { Owner()->SetActive(false); }
    /// Scrolls back to the first record.
    void InitView();

    int DataCount() const { return dataCount_; }
    /// Returns the index of the record in the topmost pooled row.
    int MoveDistance() const { return moveDistance_; }
    /// Returns the pool, topmost row first. Rows without a record are hidden.
    const std::vector<Ref<Object>>& Rows() const { return rows_; }

    void OnLateFrame(float) override;

    FIELDS(RecycledScrollList, Rect, Content, rowTemplate, MaxCount, ChildSpace, gapAboveFirst)

protected:
    /// Shows `count` records from the top.
    void Fill(int count);
    /// Reloads the rows for `count` records and keeps the scroll position as far as the list still reaches.
    void Reload(int count);

    /// Called once for each row of the pool, before its first load.
    virtual void InitRow(Object&) {}
    virtual void LoadRow(Object& row, int index) = 0;

private:
    void MakePool();
    void Place(Object& row, int index);
    float Pitch() const { return rowTemplate->Size().y + ChildSpace; }
    float TopGap() const { return gapAboveFirst ? ChildSpace : 0; }
    int MaxMoveDistance() const;
    int FirstIndexInView() const;

    std::vector<Ref<Object>> rows_;
    int dataCount_ = 0;
    int moveDistance_ = 0;
};

} // namespace game
