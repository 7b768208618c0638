#include "game/characters/screens/Professions.h"

#include <algorithm>

namespace game {

std::span<const ProfessionLook> AllProfessions() {
    using enum AvatarProfession;
    using enum AvatarProfessionID;
    static constexpr ProfessionLook professions[] = {
        {BALANCER, BALANCER_ID, "UI_BALANCER_DESC", "HuiZhang_PingHengZhe", "Zi_ZhiYe04", "Balancer"},
        {ATTACKER, ATTACKER_ID, "UI_ATTACKER_DESC", "HuiZhang_GongJiZhe", "Zi_ZhiYe01", "Attacker"},
        {INDIGNANT, INDIGNANT_ID, "UI_INDIGNANT_DESC", "HuiZhang_FenNuZhe", "Zi_ZhiYe03", "Indignant"},
        {DEFENDER, DEFENDER_ID, "UI_DEFENDER_DESC", "HuiZhang_FangYuZhe", "Zi_ZhiYe06", "Defender"},
        {LUCKYDOG, LUCKYDOG_ID, "UI_LUCKYDOG_DESC", "HuiZhang_XingYunZhe", "Zi_ZhiYe05", "LuckyDog"},
        {COLLECTOR, COLLECTOR_ID, "UI_COLLECTOR_DESC", "HuiZhang_ShouCangJia", "Zi_ZhiYe02", "Collector"},
    };
    return professions;
}

const ProfessionLook* FindProfession(AvatarProfession profession) {
    const auto all = AllProfessions();
    const auto found = std::ranges::find(all, profession, &ProfessionLook::Type);
    return found == all.end() ? nullptr : &*found;
}

std::shared_ptr<const Sprite> HeadOf(AvatarProfession profession) {
    const ProfessionLook* look = FindProfession(profession);
    return look ? Resources::Load<Sprite>("Sprites/Heads/" + std::string(look->head)) : nullptr;
}

} // namespace game
