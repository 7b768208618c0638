/*
 * Drives the strengthen, refine and purify pages and the dialog that leads to the first two.
 * `PutIn` checks the selected item and places it in the page's slot, and `Run` works on that same
 * object, so the bag's item changes with it. Refining takes two steps: `Run` only rolls attributes
 * into `attributes_`, and the replace button applies them. Upgrades that go through end in
 * `SavePurchase`. The strengthen and purify pages also move their tutorial guide on after each
 * `PutIn` and `Run`.
 */
#include "game/items/screens/UpgradePages.h"

#include "engine/scene/DelayInvoker.h"
#include "engine/ui/Interface.h"
#include "game/designdata/Localization.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/items/BagItemDataInfo.h"
#include "game/items/Inventory.h"
#include "game/items/ItemFactory.h"
#include "game/items/screens/BagWindow.h"
#include "game/items/screens/ItemPages.h"
#include "game/items/screens/UIBagPanel.h"

namespace game {

REGISTER_COMPONENTS(BagImageBorderStrengthen, BagImageBorderRefine, BagImageBorderPurify, UIDialogStrengthenRefinePanel)

namespace {

constexpr auto kStrengthenGuide = TutorialFlag::TF_GUIDE_INTENSIFYEQUPMENT;
constexpr auto kPurifyGuide = TutorialFlag::TF_GUIDE_PURIFYEQUPMENT;
constexpr int kPurifyGuideStage = 6;
constexpr int kStrengthenGuideStage = 7;
/// A guide waits for the window to finish appearing.
constexpr float kGuideDelay = 0.3f;

// Gives null both for a null item and for one that is not equipment, so callers need a single
// test. The result can be modified although the pointer passed in is const.
EquipmentData* AsEquipment(const ItemPointer& item) {
    return dynamic_cast<EquipmentData*>(item.get());
}

/// An early tap may have raised a message, which would cover what the guide points at, or opened the tab that the guide
/// asks for first.
void StartGuide(int stage) {
    UIManager& ui = UIManager::Inst();
    ui.ShowDialogOKPanel(false);
    ui.ShowDialogYesNoPanel(false);
    BagWindow().bagImageBorderRight->InitWithData();
    ui.LoadExploreNewGuide(stage);
}

void AdvanceGuide(TutorialFlag guide) {
    if (!GameProgressData::TutorialFinished(guide)) UIManager::Inst().JudgeBattleNewGuideProgress();
}

/// Returns the line under a page's slot: the item's name and level, or what to do while the slot is empty.
std::string SlotCaption(const ItemPointer& item) {
    const EquipmentData* equipment = AsEquipment(item);
    if (!equipment) return Localization::TEXT_NOSELECTEDITEM();
    // At level 0 the pattern leaves the level out: an item called Sword reads "Sword" at level 0
    // and "Sword +3" at level 3.
    return Format(equipment->ImprovedLevel > 0 ? "{0} +{1}" : "{0}", equipment->name, equipment->ImprovedLevel);
}

std::string CostText(int need, int have) {
    // The amount held comes first: a need of 5 with 3 held gives a red 3/5, and with 5 held a
    // white 5/5.
    return Format(have >= need ? "<color=white>{1}/{0}</color>" : "<color=red>{1}/{0}</color>", need, have);
}

/// Returns how many of the material that a cell shows are in the bag.
int Held(const UIBagGrid& material) {
    // The cell must already hold an item, because its ID is read without a test. `InitWithData`
    // fills the material cells before the first count.
    return Inventory().Bag().GetTotalNum(material.Data()->ID);
}

} // namespace

// Strengthen

void BagImageBorderStrengthen::OnCreated() {
    removeMediaButton->clicked.Add(*this, [this] {
        // Emptying the cell is enough, because `PutIn` only displays the medium there and does not
        // take it out of the bag.
        mediaGrid->SetData(nullptr);
        UpdateStrengthenPanel();
    });
}

void BagImageBorderStrengthen::JudgeNewGuideProgress() {
    if (GameProgressData::TutorialFinished(kStrengthenGuide)) return;
    StartRoutine(DelayInvoker::Invoke([] { StartGuide(kStrengthenGuideStage); }, kGuideDelay));
}

void BagImageBorderStrengthen::InitWithData() {
    // The two material cells hold newly generated items that supply the picture and the ID. The
    // number on them is the bag's count, which `UpdateStrengthenPanel` writes over the cell's own.
    materialGrid->SetData(GenerateBagItemDataWithID(EnumID::Material_StrengthenMaterial_ID));
    qualityGrid->SetData(GenerateBagItemDataWithID(EnumID::Material_QualityStrengthenMaterial_ID));
    strengthenGrid->SetData(nullptr);
    mediaGrid->SetData(nullptr);
    UpdateStrengthenPanel();
}

void BagImageBorderStrengthen::UpdateStrengthenPanel() {
    const EquipmentData* item = AsEquipment(strengthenGrid->Data());
    // Setting the same item again redraws the cell, so a level that has just been gained shows up.
    // Changing the item alone would not do that.
    strengthenGrid->SetData(strengthenGrid->Data());
    nameText->text = SlotCaption(strengthenGrid->Data());
    materialGrid->SetNumText(ToText(Held(*materialGrid)));
    qualityGrid->SetNumText(ToText(Held(*qualityGrid)));
    removeMediaButton->interactable = mediaGrid->Data() != nullptr;
    // All four lines are emptied first, because `ShowGrowth` may fill only one pair or none.
    basicAttrText0->text = basicAttrText1->text = deltaText0->text = deltaText1->text = "";
    bill->SetActive(item != nullptr);
    if (!item) return;
    ShowGrowth(*item);
    ShowCost(*item);
}

void BagImageBorderStrengthen::ShowGrowth(const EquipmentData& item) {
    const std::array<Text*, 2> values{basicAttrText0, basicAttrText1}, growths{deltaText0, deltaText1};
    std::size_t line = 0;
    for (std::size_t i = 0; i < std::min(values.size(), item.EquipAttribB.size()); ++i) {
        const EquipAttributeValuePair& pair = item.EquipAttribB[i];
        if (pair.Attribute == EquipAttribute::BattleSpeed) continue;
        values[line]->text = Format("{0}: {1}", GenAttribString(pair.Attribute), pair.Value);
        growths[line]->text = Format("{0} {1}", "+", StrengthenGrowth(pair));
        ++line;
    }
    // An item without a next cost cannot grow, so the growths written above are replaced on both
    // lines.
    if (!GetStrengthenCost(item)) deltaText0->text = deltaText1->text = Localization::UI_CANNOTSTRENGTHEN();
}

void BagImageBorderStrengthen::ShowCost(const EquipmentData& item) {
    // An item without a next cost is shown with a default `StrengthenCost`, so the optional is
    // never read while empty.
    const StrengthenCost cost = GetStrengthenCost(item).value_or(StrengthenCost());
    const int material = Held(*materialGrid);
    // While the material is free, the amount held also stands in for the need. With 4 held the
    // text is a white 4/4, and with none a white 0/0.
    costNum0Text->text = CostText(IsStrengthenMaterialFree() ? material : cost.strengthenMaterial, material);
    costNum1Text->text = CostText(cost.qualityMaterial, Held(*qualityGrid));
    costNum2Text->text = CostText(cost.coins, GameProgressData::Instance()->CoinNum);
    // The medium may be null. Placing or removing one redraws the panel, so the chance shown
    // always belongs to the medium in the cell.
    probabilityText->text = Format("{0}%", StrengthenChance(item, mediaGrid->Data().get()));
}

void BagImageBorderStrengthen::PutIn(const ItemPointer& item) {
    const EquipmentData* equipment = AsEquipment(item);
    // Equipment is tested before media, and a refused item leaves both slots as they were. A null
    // item fails all three tests and gets the last message.
    if (equipment && IsFullyStrengthened(*equipment))
        ShowBagMessage(Localization::TEXT_CANNOTSTRENGTHENMORE());
    else if (equipment)
        strengthenGrid->SetData(item);
    else if (item && IsMedium(*item))
        mediaGrid->SetData(item);
    else
        ShowBagMessage(Localization::TEXT_SELECTEQUIPMENTORMEDIA());
    UpdateStrengthenPanel();
    AdvanceGuide(kStrengthenGuide);
}

// A result without a case here is reported as missing material, so a new one needs its own case.
static const std::string& MessageFor(StrengthenResult result) {
    switch (result) {
    case StrengthenResult::Succeeded:
        return Localization::UI_STRENGTHENSUCCEEDED();
    case StrengthenResult::Failed:
        return Localization::UI_STRENGTHENFAILED();
    case StrengthenResult::AtTop:
        return Localization::TEXT_CANNOTSTRENGTHENMORE();
    default:
        return Localization::TEXT_MATERIALNOTENOUGH();
    }
}

void BagImageBorderStrengthen::Run() {
    if (EquipmentData* item = AsEquipment(strengthenGrid->Data())) {
        const StrengthenResult result = Strengthen(*item, mediaGrid->Data().get());
        // A failed try counts as a try: the medium leaves its cell and the game is saved, so
        // quitting does not take the failure back. The other results change nothing here and keep
        // the medium in place.
        if (result == StrengthenResult::Succeeded || result == StrengthenResult::Failed) {
            mediaGrid->SetData(nullptr);
            SavePurchase();
        }
        UpdateStrengthenPanel();
        ShowBagMessage(MessageFor(result));
    } else {
        ShowBagMessage(Localization::TEXT_NOSELECTEDITEM());
    }
    AdvanceGuide(kStrengthenGuide);
}

// Refine

void BagImageBorderRefine::OnCreated() {
    replaceAttributeButton->clicked.Add(*this, [this] { OnReplaceAttributeButtonClick(); });
}

void BagImageBorderRefine::InitWithData() {
    refineMaterialGrid->SetData(GenerateBagItemDataWithID(EnumID::Material_RefineMaterial_ID));
    SetItem(nullptr);
}

// A roll belongs to the piece it was made for. Clearing it along with the button keeps the replace
// button from applying it to another piece.
void BagImageBorderRefine::SetItem(ItemPointer item) {
    refineGrid->SetData(std::move(item));
    attributes_.clear();
    replaceAttributeButton->interactable = false;
    UpdateRefinePanel();
}

void BagImageBorderRefine::UpdateRefinePanel() {
    const EquipmentData* item = AsEquipment(refineGrid->Data());
    // There is no cost without an item or when the item has none to offer. Both cases hide the
    // bill and leave its text empty.
    const std::optional<int> cost = item ? GetRefineCost(*item) : std::nullopt;
    nameText->text = SlotCaption(refineGrid->Data());
    refineMaterialGrid->SetNumText(ToText(Held(*refineMaterialGrid)));
    costNumText->text = cost ? CostText(*cost, Held(*refineMaterialGrid)) : "";
    bill->SetActive(cost.has_value());
    // The hint gives way to the attribute lines as soon as there is a roll.
    hint->SetActive(attributes_.empty());

    for (Text* line : attrTextList) line->text = "";
    for (std::size_t i = 0; i < std::min(attrTextList.size(), attributes_.size()); ++i) {
        // A negative value brings its own sign, so only the others get a plus: 5 reads "+5", 0
        // reads "+0" and -3 reads "-3".
        const auto [attribute, value] = attributes_[i];
        attrTextList[i]->text = Format("{0}: {1}{2}", GenAttribString(attribute), value < 0 ? "" : "+", value);
    }
}

void BagImageBorderRefine::PutIn(const ItemPointer& item) {
    if (!AsEquipment(item)) return ShowBagMessage(Localization::TEXT_SELECTEQUIPMENT());
    // Putting the same piece in again would discard a roll that still waits for a decision, so it
    // does nothing.
    if (item != refineGrid->Data()) SetItem(item);
}

void BagImageBorderRefine::Run() {
    const EquipmentData* item = AsEquipment(refineGrid->Data());
    if (!item) return ShowBagMessage(Localization::TEXT_NOSELECTEDITEM());
    std::optional<Attributes> rolled = RollRefine(*item);
    // `attributes_` has not been touched yet, so an earlier roll stays on the page and can still
    // be applied.
    if (!rolled) return ShowBagMessage(Localization::TEXT_MATERIALNOTENOUGH());
    attributes_ = std::move(*rolled);
    replaceAttributeButton->interactable = true;
    UpdateRefinePanel();
    // Saved before the player decides, so leaving without replacing does not undo the roll's
    // price.
    SavePurchase();
    // Another roll would now discard this one.
    GetWorld()->Get<Interface>().IgnoreDoubleTap();
}

void BagImageBorderRefine::OnReplaceAttributeButtonClick() {
    // Switched off first, so one roll is applied once at most. `attributes_` stays filled, which
    // keeps the lines readable until the next roll or item.
    replaceAttributeButton->interactable = false;
    EquipmentData* item = AsEquipment(refineGrid->Data());
    if (!item) return;
    ApplyRefine(*item, attributes_);
    // The details column may be describing this same object, whose attributes have just changed.
    BagWindow().UpdateDetails();
    SavePurchase();
}

// Purify

void BagImageBorderPurify::JudgeNewGuideProgress() {
    if (GameProgressData::TutorialFinished(kPurifyGuide)) return;
    const auto startGuide = [] {
        StartGuide(kPurifyGuideStage);
        PreparePurifyTutorial();
    };
    StartRoutine(DelayInvoker::Invoke(startGuide, kGuideDelay));
}

void BagImageBorderPurify::SetItem(ItemPointer item) {
    // The caption has to be made first, because the move below leaves `item` without its value.
    nameText->text = SlotCaption(item);
    purifyGrid->SetData(std::move(item));
}

void BagImageBorderPurify::PutIn(const ItemPointer& item) {
    const EquipmentData* equipment = AsEquipment(item);
    // A refused item leaves the slot unchanged, so a piece that was put in earlier stays there.
    if (!equipment)
        ShowBagMessage(Localization::TEXT_THISCANNOTBEPURIFIED());
    else if (equipment->Purified)
        ShowBagMessage(Localization::TEXT_THISISALREADYPURIFIED());
    else
        SetItem(item);
    AdvanceGuide(kPurifyGuide);
}

/// One save holds both the purified item and the floor without its altar, so quitting can neither undo the
/// purification nor win a second one.
static void UseUpAltar() {
    // The exchange empties the window's reference before the altar is destroyed, so nothing can
    // reach it through the window afterwards. Without an altar only the save is made.
    if (const Ref<Object> altar = std::exchange(BagWindow().purifyAltar, nullptr)) altar->Destroy();
    SavePurchase();
}

void BagImageBorderPurify::Run() {
    if (EquipmentData* item = AsEquipment(purifyGrid->Data())) {
        Purify(*item);
        // The item was changed in place. Setting it again redraws the cell and its caption.
        SetItem(purifyGrid->Data());
        UseUpAltar();
        // With its altar gone this mode has nothing more to do, so OK closes the window along with
        // the message.
        UIManager::Inst().ShowDialogOKPanel(true, Localization::TEXT_PURIFIED(), [] {
            UIManager::Inst().ShowDialogOKPanel(false);
            CloseBagWindow();
        });
    } else {
        ShowBagMessage(Localization::TEXT_NOSELECTEDITEM());
    }
    AdvanceGuide(kPurifyGuide);
}

// The weapon seller's dialog

static void OpenUpgradeMode(PanelType mode) {
    BattleManager::Instance().PlayUISFX(UISFXType::ButtonClick);
    UIManager::Inst().ShowDialogStrengthenRefinePanel(false);
    // The window is hidden first, because it sets up its pages when it is shown and so has to
    // appear anew for the other mode.
    UIManager::Inst().UIBagPanelShow(false);
    OpenBagWindow(mode);
}

void UIDialogStrengthenRefinePanel::OnCreated() {
    strengthenButton->clicked.Add(*this, [] { OpenUpgradeMode(PanelType::PT_STRENGTHEN); });
    refineButton->clicked.Add(*this, [] { OpenUpgradeMode(PanelType::PT_REFINE); });
    closeButton->clicked.Add(*this, [] { UIManager::Inst().ShowDialogStrengthenRefinePanel(false); });
}

void UIDialogStrengthenRefinePanel::OnShown() {
    // Read at each showing, so refining opens up the next time the dialog appears after the flag
    // is set. Strengthening does not depend on it.
    const bool isOpen = GameProgressData::TutorialFinished(TutorialFlag::TF_REFINE);
    refineButton->interactable = isOpen;
    refineIntro->SetActive(isOpen);
    refineLockedNote->SetActive(!isOpen);
}

} // namespace game
