#pragma once

#include "engine/ui/Button.h"
#include "game/items/Upgrades.h"
#include "game/items/screens/UIBagGrid.h"

// The strengthen, refine and purify pages of the bag window, and the weapon seller's dialog that leads to the first
// two.
//
// All three work alike. The put-in button calls `PutIn` with the selected item (which may be null), and the action
// button calls `Run`. A page's slot refers to the item; the item itself stays in its bag cell or equipment slot.

namespace game {

class BagImageBorderStrengthen final : public Component {
public:
    FIELDS(BagImageBorderStrengthen, strengthenGrid, materialGrid, qualityGrid, mediaGrid, removeMediaButton, nameText,
           basicAttrText0, basicAttrText1, deltaText0, deltaText1, costNum0Text, costNum1Text, costNum2Text,
           probabilityText, bill)

    /// Empties both slots.
    void InitWithData();
    void UpdateStrengthenPanel();
    void PutIn(const ItemPointer& item);
    void Run();

    void OnCreated() override;
    void OnShown() override { JudgeNewGuideProgress(); }

private:
    /// Starts this page's guide if the player has not finished it.
    void JudgeNewGuideProgress();
    void ShowGrowth(const EquipmentData& item);
    void ShowCost(const EquipmentData& item);

    Ref<UIBagGrid> strengthenGrid, materialGrid, qualityGrid, mediaGrid;
    Ref<Button> removeMediaButton;
    Ref<Text> nameText, basicAttrText0, basicAttrText1, deltaText0, deltaText1;
    Ref<Text> costNum0Text, costNum1Text, costNum2Text, probabilityText;
    /// Holds the costs and the chance, above the action button.
    Ref<Object> bill;
};

class BagImageBorderRefine final : public Component {
public:
    FIELDS(BagImageBorderRefine, refineGrid, refineMaterialGrid, replaceAttributeButton, nameText, attrTextList,
           costNumText, hint, bill)

    /// Empties the slot and the preview.
    void InitWithData();
    void UpdateRefinePanel();
    void PutIn(const ItemPointer& item);
    void Run();

    void OnCreated() override;

private:
    void SetItem(ItemPointer item);
    void OnReplaceAttributeButtonClick();

    Ref<UIBagGrid> refineGrid, refineMaterialGrid;
    Ref<Button> replaceAttributeButton;
    Ref<Text> nameText, costNumText;
    std::vector<Ref<Text>> attrTextList;
    /// Explains refining while there is no preview.
    Ref<Object> hint;
    Ref<Object> bill;

    /// The last roll, which the replace button applies.
    Attributes attributes_;
};

class BagImageBorderPurify final : public Component {
public:
    FIELDS(BagImageBorderPurify, purifyGrid, nameText)

    /// Empties the slot.
    void InitWithData() { SetItem(nullptr); }
    void PutIn(const ItemPointer& item);
    void Run();

    void OnShown() override { JudgeNewGuideProgress(); }

private:
    /// Starts this page's guide if the player has not finished it.
    void JudgeNewGuideProgress();
    void SetItem(ItemPointer item);

    Ref<UIBagGrid> purifyGrid;
    Ref<Text> nameText;
};

class UIDialogStrengthenRefinePanel final : public Component {
public:
    FIELDS(UIDialogStrengthenRefinePanel, strengthenButton, refineButton, closeButton, refineIntro, refineLockedNote)

    void OnCreated() override;
    void OnShown() override;

private:
    Ref<Button> strengthenButton, refineButton, closeButton;
    /// What refining does, and where it opens.
    Ref<Object> refineIntro, refineLockedNote;
};

} // namespace game
