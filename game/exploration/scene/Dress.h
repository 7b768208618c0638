#pragma once

#include "game/records/Items.h"

namespace game {

class AvatarControl;

/// Shows a look on a figure, with the hat that is worn, if any. Returns false if a part of it is unknown.
bool Dress(AvatarControl& figure, const AvatarAttachmentAttributes& look, const HatData* hat,
           bool hideInvisibleSlots = true);

} // namespace game
