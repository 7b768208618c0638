#pragma once

#include "tests/climb/Record.h"

#include <string>

// A climb plays the real game off-screen, from an empty data folder until the last boss is beaten. Now and then the
// game's process is killed and a new one started.
//
// It fails at an error in the log, at a crash, after a minute of game time without progress, and when a restart has
// lost something that was saved. At the top it fails if one of the deeds in Record.h has never taken effect. The diary
// in its folder tells what the player did until then.

namespace game::climb {

/// Returns an empty record in memory that child processes share.
Record& NewSharedRecord();

/// Returns false if the climb has failed, after saying why on the standard error.
bool Climb(const Options& options, Record& record);

} // namespace game::climb
