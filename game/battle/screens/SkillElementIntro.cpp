#include "game/battle/screens/SkillElementIntro.h"

#include "engine/scene/Object.h"
#include "game/items/Talents.h"

namespace game {

REGISTER_COMPONENTS(SkillElementIntro)

namespace {

struct ElementWords {
    std::string_view element;
    std::string_view buff;
    TalentType chance;
};

const ElementWords* WordsOf(Element element) {
    static const std::map<Element, ElementWords> words{
        {Element::E_ICE, {"冰", "冰冻", TalentType::TT_ICE_BUFF_P}},
        {Element::E_FIRE, {"火", "灼烧", TalentType::TT_FIRE_BUFF_P}},
        {Element::E_WIND, {"风", "减速", TalentType::TT_WIND_BUFF_P}},
        {Element::E_ELECTRIC, {"电", "混乱", TalentType::TT_ELECTRIC_BUFF_P}},
    };
    const auto found = words.find(element);
    return found == words.end() ? nullptr : &found->second;
}

} // namespace

void SkillElementIntro::LoadData(const BagItemDataInfo::SkillDataInfo& data, bool IsMine, bool unknown) {
    if (const ElementWords* words = WordsOf(data.element)) {
        IntroText->text = Format("元素:{0} buff:{1}", words->element, words->buff);
        if (IsMine) IntroText->text += Format(" 概率:{0}%", TalentDataManager::Instance().GetValue(words->chance));
    }
    if (unknown) IntroText->text = "???";

    std::size_t number = 0;
    for (const auto& icon : keys->Children()) {
        const bool isUsed = number < data.keys.size();
        icon->SetActive(isUsed);
        if (isUsed)
            icon->Get<Image>()->sprite = unknown && unknownSprite ? unknownSprite : data.keys[number] == 0 ? A : B;
        ++number;
    }
}

} // namespace game
