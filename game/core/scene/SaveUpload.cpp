/*
 * Sends a save over WWWMgr and turns the reply into a flag and a text for the player. The
 * level-entry path builds its request from the saved game and only logs the outcome.
 */
#include "game/core/scene/SaveUpload.h"

#include "engine/base/Log.h"
#include "game/core/save/SaveFile.h"
#include "game/designdata/Localization.h"
#include "game/net/WWWMgr.h"

namespace game {

UploadOutcome UploadSave(const UploadSaveReqMessage& request) {
    WWWMgr::SendRequest(request);
    // The transport error is tested first; ResMsg is dereferenced only when there is none.
    if (const auto& error = WWWMgr::ErrMsg()) return {false, *error};
    const auto* result = WWWMgr::ResMsg()->As<BaseResMessage>();
    if (!result || result->ErrorCode != ERR_OK) return {false, Localization::TEXT_UPLOADSAVEFAILED()};
    return {true, Localization::TEXT_UPLOADSAVESUCCEEDED()};
}

void UploadLevelEntry(const GameProgressData& savedGame, bool knowsHaters) {
    const auto record = ToRegisterOrLoginResMessage(savedGame);
    if (!record) return;
    // The lists travel as text, so an empty one is the two characters "[]", not an empty string.
    if (!knowsHaters)
        for (auto* list :
             {&record->TombstoneDatas, &record->DeadMessageDatas, &record->NotificationDatas,
              &record->NonRewardHaterDatas, &record->NonRewardSelfHaterDatas, &record->RewardSelfHaterDatas})
            *list = "[]";
    const UploadOutcome outcome = UploadSave(UploadSaveReqMessage(*record));
    Log::Write(outcome.succeeded ? LogLevel::Log : LogLevel::Warning, outcome.text);
}

} // namespace game
