#pragma once

#include "game/records/Roles.h"

// The figure that the role screens show: it stands apart from the scene, and the projection camera draws it
// into their pictures.

namespace game {

/// Dressed as the role in the slot looks, breathing.
void ShowPreview(const RoleData& role, int roleIdx, bool hideInvisibleSlots);
void HidePreview();
/// Switches its camera.
void FilmPreview(bool on);

} // namespace game
