/*
 * Turns the selected item into the text, sections and skill rows of the details column.
 * `UpdateInfo` passes the item to `SetData`, which fills the parts that each item has and hides
 * the rest; `ShowEquipment` then brings back the sections that a piece of equipment has content
 * for. The item itself is held by `infoGrid`, so `Data` changes as soon as `SetData` runs.
 */
#include "game/items/screens/ItemDetails.h"

#include "engine/scene/Object.h"
#include "game/battle/screens/SkillElementIntro.h"
#include "game/designdata/Localization.h"
#include "game/items/BagItemDataInfo.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENTS(ItemDetails, BagImageBorderMiddle)

/// Fills a section's lines, and hides the section if all are empty.
static void ShowLines(Object& section, const std::vector<std::string>& lines) {
    std::size_t number = 0;
    // Walks the children and not the lines, so with two lines and four children the last two are
    // blanked and hidden.
    for (const auto& child : section.Children()) {
        const std::string line = number < lines.size() ? lines[number] : "";
        child->Get<Text>()->text = line;
        child->SetActive(!line.empty());
        ++number;
    }
    section.SetActive(std::ranges::any_of(lines, [](const std::string& line) { return !line.empty(); }));
}

void ItemDetails::SetData(ItemPointer data, bool IsMine, bool unknown) {
    infoGrid->SetData(data);
    const auto info = data ? BagItemDataInfo::GetBagItemDataInfo(*data, unknown) : BagItemDataInfo();
    nameText->text = info.Name;
    tipText->text = info.Tips;
    // The view is reused, so without this reset a plain item would still show the sections of the
    // equipment described before it.
    for (Object* section : {basic.Get(), wash.Get(), suit.Get(), skills.Get()}) section->SetActive(false);
    intensifyText->text = "";
    purificationText->text = "";
    if (const auto* equipment = dynamic_cast<const EquipmentData*>(data.get()))
        ShowEquipment(*equipment, info, IsMine, unknown);
}

void ItemDetails::ShowEquipment(const EquipmentData& item, const BagItemDataInfo& info, bool IsMine, bool unknown) {
    purificationText->text = info.Purified ? Localization::UI_PURIFIED() : Localization::UI_NOTPURIFIED();
    purificationText->color = info.Purified ? purifiedColor : unpurifiedColor;
    if (item.ImprovedLevel > 0) intensifyText->text = Format("+{0}", item.ImprovedLevel);
    ShowLines(*basic, info.BasicAttr);
    ShowLines(*wash, info.WashAttr);

    suit->SetActive(!info.SuitName.empty());
    SuitNameText->text = info.SuitName;
    ShowLines(*suitLines, info.SuitAttr);

    // The better a weapon, the more of its skills can be used.
    const std::size_t known = std::min(info.skills.size(), std::size_t(item.Q) + 1);
    // With three skills and a `Q` of 1, `known` is min(3, 2) = 2, so the third row stays hidden.
    skills->SetActive(known > 0);
    std::size_t number = 0;
    for (const auto& skill : skills->Children()) {
        skill->SetActive(number < known);
        if (number < known) skill->Get<SkillElementIntro>()->LoadData(info.skills[number], IsMine, unknown);
        ++number;
    }
}

void BagImageBorderMiddle::UpdateInfo(const ItemPointer& item) {
    // Must come before `SetData`, which replaces the item compared here. Refreshing the same item
    // keeps the scroll position.
    if (item != details->Data()) scrolled->SetAnchoredPosition({scrolled->AnchoredPosition().x, 0});
    details->SetData(item, true, unknown);
    details->Owner()->SetActive(item != nullptr);
    hint->SetActive(!item);
}

} // namespace game
