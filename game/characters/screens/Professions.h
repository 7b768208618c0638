#pragma once

#include "engine/graphics/Sprite.h"
#include "game/records/Roles.h"

#include <memory>
#include <span>

// The six professions as players meet them on the screen.

namespace game {

struct AvatarProperty {
    AvatarProfession Type;
    AvatarProfessionID ID;
    /// The key of its description.
    const char* Intro;
    /// Pictures below "Sprites/RegisterUI/". The word has two: "_A" is bright, "_B" pale.
    const char* badge;
    const char* word;
    /// The picture of its head, below "Sprites/Heads/".
    const char* head;
    /// The line that names it in a role's details.
    const char* line;
};

/// In the order of the cards.
std::span<const AvatarProperty> AllProfessions();
/// None for a value that is no single profession.
const AvatarProperty* FindProfession(AvatarProfession profession);
/// Returns the stats at a level, or nothing for an unknown profession or level.
std::optional<PlayerInfo> StatsOf(AvatarProfession profession, int level);
std::shared_ptr<const Sprite> HeadOf(AvatarProfession profession);
/// Returns the picture of a profession's name, in the player's script.
std::shared_ptr<const Sprite> WordOf(const AvatarProperty& look, bool isBright = true);

} // namespace game
