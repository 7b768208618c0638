#pragma once

#include "game/records/Floor.h"

// What the map builder and the server need to know about the kinds of things on a map.

namespace game {

bool IsTombstone(const PlaceholderParam& thing);

/// Returns whether the thing gives the interact button an action, or takes it away when the player leaves.
bool HasInteractArea(const PlaceholderParam& thing);
/// Returns how far that area reaches beyond the place that maps draw for the thing. Only the merchant's does.
unsigned InteractMargin(const PlaceholderParam& thing);

} // namespace game
