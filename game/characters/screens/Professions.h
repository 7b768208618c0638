#pragma once

#include "game/records/Avatar.h"

#include <span>

// The six professions as players meet them when they make a role.

namespace game {

struct ProfessionLook {
    AvatarProfession Type;
    AvatarProfessionID ID;
    /// The key of its description.
    const char* Intro;
    /// Pictures below "Sprites/RegisterUI/". The word has two: "_A" is bright, "_B" pale.
    const char* badge;
    const char* word;
};

/// In the order of the cards.
std::span<const ProfessionLook> AllProfessions();
/// None for a value that is no single profession.
const ProfessionLook* FindProfession(AvatarProfession profession);

} // namespace game
