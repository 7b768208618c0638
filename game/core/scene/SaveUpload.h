#pragma once

#include "game/net/AccountMessages.h"
#include "game/records/GameProgressData.h"

namespace game {

/// The result of an upload. The text is for the player.
struct UploadOutcome {
    bool succeeded = false;
    std::string text;
};

/// Sends a saved game to the server.
UploadOutcome UploadSave(const UploadSaveReqMessage& request);

/// Uploads the installed saved game when a role enters a floor or is freed, with the time of the save just before.
/// Without `knowsHaters`, the lists of haters, tombstones, last words and notifications are sent empty.
void UploadLevelEntry(const GameProgressData& savedGame, bool knowsHaters);

} // namespace game
