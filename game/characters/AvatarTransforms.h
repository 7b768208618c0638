#pragma once

#include "game/characters/AvatarResources.h"

#include <map>

// Which slots of a figure a part fills, and where its pictures hang there when the figure's own places
// don't suit it.

namespace game {

/// What isn't set is as the figure has it. Lengths are in pixels of the drawing.
struct AvatarAttachmentTransform {
    std::optional<float> X, Y, ScaleX, ScaleY, Rotation;
};

/// Of one part, by slots.
struct AvatarAttachmentTransforms {
    std::map<std::string, AvatarAttachmentTransform, std::less<>> Dict;

    /// None if the part leaves the slot empty.
    const AvatarAttachmentTransform* Find(std::string_view slot) const;

    /// None if there is no such text, or a broken one.
    static std::optional<AvatarAttachmentTransforms> LoadFromFile(const std::string& path);
};

/// Of one kind of part, by the IDs of the parts.
struct AvatarAttachmentTransformsConfig {
    std::map<std::string, AvatarAttachmentTransforms, std::less<>> Dict;

    const AvatarAttachmentTransforms* Find(std::string_view id) const;

    /// None as soon as one part has none.
    static std::optional<AvatarAttachmentTransformsConfig> LoadFromFile(const std::string& folder,
                                                                        const std::vector<std::string>& ids);
};

struct AvatarAttachmentTransformsConfigs {
    /// Skeletons go by gender and skin: "Female_White".
    AvatarAttachmentTransformsConfig Skeletons, Hairstyles, Hat, Faces, Clothes, Trousers, Weapons;

    /// For all parts of the catalogues. False if any lacks its own; then whatever comes after that one is
    /// missing, too.
    bool Load(const AvatarResourceConfigs& catalogues);
};

} // namespace game
