/*
 * Fills the process-wide look-ups from the scene, the resources and the design tables. The avatar
 * transforms are loaded against the avatar catalogue, so LoadAvatarConfigs must run before
 * LoadAvatarTransforms. FindProjection must likewise run before ResetProjectionAvatar can dress
 * anything. The store's products are read at their first use, while buff icons and map names are
 * loaded anew by each call.
 */
#include "game/core/scene/GlobalVariables.h"

#include "engine/base/Text.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/World.h"
#include "game/characters/scene/AvatarControl.h"
#include "game/designdata/Localization.h"
#include "game/designdata/Sheets.h"
#include "game/exploration/MapFileNameList.h"
#include "game/exploration/scene/Dress.h"
#include "game/records/GameProgressData.h"

namespace game {

GlobalVariables& GlobalVariables::Instance() {
    static GlobalVariables variables;
    return variables;
}

bool GlobalVariables::LoadAvatarConfigs() {
    avatarConfigs = std::make_shared<AvatarResourceConfigs>();
    return avatarConfigs->Load();
}

bool GlobalVariables::LoadAvatarTransforms() {
    avatarTransforms = std::make_shared<AvatarAttachmentTransformsConfigs>();
    return avatarTransforms->Load(*avatarConfigs);
}

/// The camera is hidden here; a window turns it on while it shows the avatar.
void GlobalVariables::FindProjection() {
    if (Object* object = World::Current().Find("CameraProjection")) {
        projectionCamera = object->Get<Camera>();
        object->SetActive(false);
    }
    if (Object* object = World::Current().Find("AvatarControlProjection"))
        projectionAvatarControl = object->Get<AvatarControl>();
}

void GlobalVariables::ResetProjectionAvatar(const AvatarAttachmentAttributes& data, int roleIdx,
                                            bool hideInvisibleSlots) {
    const BagData* bag = GameProgressData::Instance()->FindBag(roleIdx);
    // Without a projection avatar in the scene this does nothing. A role that has no bag is
    // dressed with a null hat.
    if (projectionAvatarControl)
        Dress(*projectionAvatarControl, data, bag ? bag->hat.get() : nullptr, hideInvisibleSlots);
}

void GlobalVariables::LoadBuffIcons() {
    buffIcons.clear();
    Buff_Icon::Foreach([this](int, const Buff_Icon& row) {
        // If two rows convert to the same key, the later one wins.
        buffIcons[BuffInfoInfo::ConvertName(row.Name)] = {row.CName, row.Intro, Resources::Load<Sprite>(row.Path)};
    });
}

void GlobalVariables::LoadMapNames() {
    // The list object is created once and then reloaded in place, so a reference returned by
    // Maps() stays valid.
    if (!maps_) maps_ = std::make_shared<MapFileNameList>();
    maps_->Load();
}

MapFileNameList& GlobalVariables::Maps() {
    LoadMapNames();
    return *maps_;
}

void GlobalVariables::LoadIAPInfo() {
    InAppPurchase_Diamond::Foreach(
        [this](int, const InAppPurchase_Diamond& row) { iapInfoDict_[row.ProductID] = row.DiamondNum; });
}

const std::map<std::string, int>& GlobalVariables::IAPInfoDict() {
    // An empty map means "not read yet".
    if (iapInfoDict_.empty()) LoadIAPInfo();
    return iapInfoDict_;
}

} // namespace game
