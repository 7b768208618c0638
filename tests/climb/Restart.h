#pragma once

// Checks that a restart loses nothing that was saved.

namespace game::climb {

/// Notes what the save file holds. To be called just before the game is killed.
void RememberWhatIsSaved();
/// Fails the climb unless the game that has just signed in has all of that. Returns false if nothing was noted.
bool RequireWhatWasSaved();

} // namespace game::climb
