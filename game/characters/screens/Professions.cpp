/*
 * Keeps the fixed table of professions and finds what belongs to one: stats, head and name
 * picture. StatsOf and HeadOf both go through FindProfession and turn its null into an empty
 * result, while WordOf takes a table entry that the caller has already found.
 */
#include "game/characters/screens/Professions.h"

#include "game/designdata/Localization.h"
#include "game/items/RoleStats.h"
#include "game/records/GlobalDefinition.h"

#include <algorithm>

namespace game {

std::span<const AvatarProperty> AllProfessions() {
    using enum AvatarProfession;
    using enum AvatarProfessionID;
    // Static storage keeps the returned span, and the pointers that FindProfession takes from it,
    // valid for the whole run.
    static constexpr AvatarProperty professions[] = {
        {BALANCER, BALANCER_ID, "UI_BALANCER_DESC", "HuiZhang_PingHengZhe", "Zi_ZhiYe04", "Balancer", "职业:平衡者"},
        {ATTACKER, ATTACKER_ID, "UI_ATTACKER_DESC", "HuiZhang_GongJiZhe", "Zi_ZhiYe01", "Attacker", "职业:攻击者"},
        {INDIGNANT, INDIGNANT_ID, "UI_INDIGNANT_DESC", "HuiZhang_FenNuZhe", "Zi_ZhiYe03", "Indignant", "职业:愤怒者"},
        {DEFENDER, DEFENDER_ID, "UI_DEFENDER_DESC", "HuiZhang_FangYuZhe", "Zi_ZhiYe06", "Defender", "职业:防御者"},
        {LUCKYDOG, LUCKYDOG_ID, "UI_LUCKYDOG_DESC", "HuiZhang_XingYunZhe", "Zi_ZhiYe05", "LuckyDog", "职业:幸运家"},
        {COLLECTOR, COLLECTOR_ID, "UI_COLLECTOR_DESC", "HuiZhang_ShouCangJia", "Zi_ZhiYe02", "Collector",
         "职业:收藏家"},
    };
    return professions;
}

const AvatarProperty* FindProfession(AvatarProfession profession) {
    const auto all = AllProfessions();
    const auto found = std::ranges::find(all, profession, &AvatarProperty::Type);
    return found == all.end() ? nullptr : &*found;
}

std::optional<PlayerInfo> StatsOf(AvatarProfession profession, int level) {
    // The stats are looked up by the number of the ID, not by the value of Type.
    const AvatarProperty* look = FindProfession(profession);
    return look ? GetPlayerInfo(int(look->ID), level) : std::nullopt;
}

std::shared_ptr<const Sprite> HeadOf(AvatarProfession profession) {
    const AvatarProperty* look = FindProfession(profession);
    return look ? Resources::Load<Sprite>("Sprites/Heads/" + std::string(look->head)) : nullptr;
}

std::shared_ptr<const Sprite> WordOf(const AvatarProperty& look, bool isBright) {
    // Only Traditional Chinese has a folder of its own; every other language shares the base
    // folder. There the bright word of BALANCER is "Traditional/Zi_ZhiYe04_A", elsewhere
    // "Zi_ZhiYe04_A".
    const bool isTraditional = LocalizationMgr::CurrentLanguage() == Language::ChineseTraditional;
    const std::string folder = Path_Sprite_RegisterUI + std::string(isTraditional ? "Traditional/" : "");
    return Resources::Load<Sprite>(folder + look.word + (isBright ? "_A" : "_B"));
}

} // namespace game
