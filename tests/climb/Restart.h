#pragma once

// Checks that a restart loses nothing that was saved. One of the first two functions is called right before a kill.
//
// A sudden kill may cost what has happened since the last save, so the restart is compared with the save file. That
// alone would miss whatever the file's writer or reader drops. So every second kill strikes a game that was put away,
// as a phone does it. Such a game has just saved, and the restart is compared with what was in play.

namespace game::climb {

void RememberWhatIsOnDisk();
void PutAwayAndRememberWhatIsInPlay();

/// Fails the climb unless the game that has just signed in has all that was remembered. Returns false if nothing was.
bool RequireWhatWasSaved();

} // namespace game::climb
