/*
 * Holds look-ups that come from the design tables and the scene in one instance, created at the
 * first call of Instance. FindProjection and LoadBuffIcons fill their fields when they are called,
 * whereas the map list and the purchase amounts are created on first access.
 */
#include "game/core/app/GlobalVariables.h"

#include "engine/base/Text.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/World.h"
#include "game/designdata/Localization.h"
#include "game/designdata/Sheets.h"
#include "game/exploration/MapFileNameList.h"

namespace game {

GlobalVariables& GlobalVariables::Instance() {
    static GlobalVariables variables;
    return variables;
}

bool GlobalVariables::LoadAvatarConfigs() {
    return false;
}

bool GlobalVariables::LoadAvatarTransforms() {
    return false;
}

/// The camera only works while a window shows the figure.
void GlobalVariables::FindProjection() {
    // If the current world has no such object, projectionCamera keeps its former value.
    if (Object* object = World::Current().Find("CameraProjection")) {
        projectionCamera = object->Get<Camera>();
        object->SetActive(false);
    }
}

void GlobalVariables::LoadBuffIcons() {
    buffIcons.clear();
    Buff_Icon::Foreach([this](int, const Buff_Icon& row) {
        // If two names convert to the same key, the later row replaces the earlier one.
        buffIcons[BuffInfoInfo::ConvertName(row.Name)] = {row.CName, row.Intro, Resources::Load<Sprite>(row.Path)};
    });
}

MapFileNameList& GlobalVariables::Maps() {
    if (!maps_) maps_ = std::make_shared<MapFileNameList>();
    // The list object is created once, but Load is called at every access.
    maps_->Load();
    return *maps_;
}

// Prefers the translated term, then the server's own message, then the bare code. A term whose
// translation is empty counts as missing.
std::string GlobalVariables::GetServerErrorTip(const BaseResMessage& reply) {
    const ServerErrorTips_ServerErrorTips* row = ServerErrorTips_ServerErrorTips::GetData(reply.ErrorCode);
    if (row && !LocalizationMgr::Get(row->Term).empty()) return LocalizationMgr::Get(row->Term);
    return reply.ErrorMessage.empty() ? ToText(reply.ErrorCode) : reply.ErrorMessage;
}

const std::map<std::string, int>& GlobalVariables::IAPInfoDict() {
    // An empty map means that the table hasn't been read yet; later calls return the filled map.
    if (iapInfoDict_.empty())
        InAppPurchase_Diamond::Foreach(
            [this](int, const InAppPurchase_Diamond& row) { iapInfoDict_[row.ProductID] = row.DiamondNum; });
    return iapInfoDict_;
}

} // namespace game
