/*
 * Gives finds their kind and picture, and decides whether a tip is still due. What has been
 * explained is kept in the saved game rather than in the trigger, so triggers with the same flag
 * share it.
 */
#include "game/exploration/scene/objects/Finds.h"

#include "engine/graphics/SpriteRenderer.h"
#include "engine/scene/Object.h"
#include "game/core/resources/ResManager.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/records/GameProgressData.h"

namespace game {

REGISTER_COMPONENTS(Prop, TipTrigger)

GlobalEnums::PropType Prop::propType() const {
    const auto kind = FindDesignKind(ID);
    // An ID without a known kind gives 0.
    return GlobalEnums::PropType(kind ? kind->kind : 0);
}

void Prop::OnCreated() {
    const Object* picture = Owner()->Find("PropSprite");
    if (picture) picture->Get<SpriteRenderer>()->sprite = ResManager::GetSprite(storyID, true);
}

bool TipTrigger::ShouldPopTip() const {
    if (GameProgressData::TutorialFinished(flag)) return false;
    // How to level up is no use to a role that can't yet.
    return flag != TutorialFlag::TF_LEVELUP || BattleManager::Instance().CanLevelUp();
}

void TipTrigger::SaveStatus() {
    GameProgressData::Instance()->TutorialFlagData[flag] = true;
}

} // namespace game
