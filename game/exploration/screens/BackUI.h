#pragma once

#include "engine/ui/Button.h"
#include "game/records/Bags.h"
#include "game/social/screens/RecycledScrollList.h"

// The question that a return card asks. It lists what the role keeps: purified equipment and materials. Confirming
// drops everything else, the card included, and goes to the hall. Cancelling changes nothing.

namespace game {

/// One line of item cells.
class BackUIItemLineControl final : public Component {
public:
    static constexpr int MaxItemCount = 5;

    /// Shows the items that fall on that line of the list. Cells past the last item stay empty.
    void LoadData(const std::vector<ItemPointer>& items, int line);

    FIELDS(BackUIItemLineControl)
};

/// The kept items, in lines of item cells.
class BackUIItemScroRect final : public RecycledScrollList {
public:
    /// Shows the first `Count` of the items that the current role would keep, from the top.
    void LoadData(int Count);

    FIELDS_AFTER(RecycledScrollList, BackUIItemScroRect)

private:
    static constexpr int DataLineCount = BackUIItemLineControl::MaxItemCount;

    void LoadRow(Object& row, int index) override;

    std::vector<ItemPointer> items_;
};

class BackUI final : public Component {
public:
    void LoadData(int Count);

    void OnCreated() override;

    FIELDS(BackUI, BackBtn, CancleBtn, ShareBtn1, ShareBtn2, backUIItemScroRect, emptyNote)

private:
    static void BackToMainCity();
    static void CancleBack();

    Ref<Button> BackBtn, CancleBtn;
    /// Have no action, so the template hides them.
    Ref<Button> ShareBtn1, ShareBtn2;
    Ref<BackUIItemScroRect> backUIItemScroRect;
    /// Shown in place of the list when nothing is kept.
    Ref<Object> emptyNote;
};

} // namespace game
