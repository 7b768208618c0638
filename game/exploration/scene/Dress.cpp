/*
 * Puts a look on a figure by filling in its data and transforms first and then rebuilding it with
 * ResetAvatar; hair is hidden only if the avatar configs say so for the worn hat.
 */
#include "game/exploration/scene/Dress.h"

#include "game/characters/AvatarResources.h"
#include "game/characters/scene/AvatarControl.h"
#include "game/core/scene/GlobalVariables.h"

namespace game {

bool Dress(AvatarControl& figure, const AvatarAttachmentAttributes& look, const HatData* hat, bool hideInvisibleSlots) {
    const GlobalVariables& variables = GlobalVariables::Instance();
    const bool hidesHair = hat && variables.avatarConfigs && variables.avatarConfigs->HidesHair(hat->AvatarPath);
    figure.data = look;
    figure.config = variables.avatarTransforms;
    return figure.ResetAvatar(hat != nullptr, hidesHair, hideInvisibleSlots);
}

} // namespace game
