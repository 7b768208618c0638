/*
 * Fills the row of key icons and the element line from one skill's data. The element text is built
 * first, and an unknown skill then overwrites it.
 */
#include "game/battle/screens/SkillElementIntro.h"

#include "engine/scene/Object.h"
#include "game/items/SkillElements.h"
#include "game/items/Talents.h"

namespace game {

REGISTER_COMPONENTS(SkillElementIntro)

void SkillElementIntro::LoadData(const BagItemDataInfo::SkillDataInfo& data, bool IsMine, bool unknown) {
    IntroText->text.clear();
    if (const SkillElementInfo* element = FindSkillElement(data.element)) {
        IntroText->text = Format("元素:{0} buff:{1}", element->name, element->buffName);
        if (IsMine) IntroText->text += Format(" 概率:{0}%", TalentDataManager::Instance().GetValue(element->chance));
    }
    if (unknown) IntroText->text = "???";

    std::size_t number = 0;
    for (const auto& icon : keys->Children()) {
        // With 3 keys and 5 child icons, icons 0 to 2 are shown and 3 and 4 are hidden. Keys
        // beyond the last child get no icon.
        const bool isUsed = number < data.keys.size();
        icon->SetActive(isUsed);
        if (isUsed)
            icon->Get<Image>()->sprite = unknown && unknownSprite ? unknownSprite : data.keys[number] == 0 ? A : B;
        ++number;
    }
}

} // namespace game
