#pragma once

#include "game/net/AccountMessages.h"
#include "game/records/GameProgressData.h"

namespace game {

/// What there is to tell of an upload; nothing when the answer makes no sense.
struct UploadOutcome {
    bool succeeded = false;
    std::string text;
};

/// Sends a saved game to the server.
UploadOutcome UploadSave(const UploadSaveReqMessage& request);

/// Sends the saved game as it is when a role comes to a floor. Where the server hasn't told who haunts the
/// floor, nothing of that is sent either.
void UploadLevelEntry(GameProgressData& savedGame, bool knowsHaters);

} // namespace game
