#pragma once

#include "engine/graphics/Sprite.h"
#include "game/records/Roles.h"

#include <memory>
#include <span>

// The texts and pictures that present the six professions.

namespace game {

struct AvatarProperty {
    AvatarProfession Type;
    AvatarProfessionID ID;
    /// The text key of its description.
    const char* Intro;
    /// Pictures below "Sprites/RegisterUI/". The word has two: "_A" is bright, "_B" pale.
    const char* badge;
    const char* word;
    /// The picture of its head, below "Sprites/Heads/".
    const char* head;
    /// The text that names it in a role's details.
    const char* line;
};

/// Returns all professions in the order of their cards.
std::span<const AvatarProperty> AllProfessions();
/// Returns null for a value that is not exactly one profession.
const AvatarProperty* FindProfession(AvatarProfession profession);
/// Returns the stats at a level, or nothing for an unknown profession or level.
std::optional<PlayerInfo> StatsOf(AvatarProfession profession, int level);
std::shared_ptr<const Sprite> HeadOf(AvatarProfession profession);
/// Returns the picture of a profession's name, in the player's script.
std::shared_ptr<const Sprite> WordOf(const AvatarProperty& look, bool isBright = true);

} // namespace game
