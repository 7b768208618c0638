#pragma once

#include "game/characters/AvatarResources.h"

#include <map>

// The slots of a figure that an avatar part fills, and any overrides of the rig's default placement in them.

namespace game {

/// Unset values keep the rig's default. Lengths are in pixels of the drawing.
struct AvatarAttachmentTransform {
    std::optional<float> X, Y, ScaleX, ScaleY, Rotation;
};

/// The transforms of one part, by slot name.
struct AvatarAttachmentTransforms {
    std::map<std::string, AvatarAttachmentTransform, std::less<>> Dict;

    /// Returns null if the part leaves the slot empty.
    const AvatarAttachmentTransform* Find(std::string_view slot) const;

    /// Returns nothing if the file is missing or invalid.
    static std::optional<AvatarAttachmentTransforms> LoadFromFile(const std::string& path);
};

/// The transforms of all parts of one kind, by part ID.
struct AvatarAttachmentTransformsConfig {
    std::map<std::string, AvatarAttachmentTransforms, std::less<>> Dict;

    const AvatarAttachmentTransforms* Find(std::string_view id) const;

    /// Returns nothing if the file of any part is missing or invalid.
    static std::optional<AvatarAttachmentTransformsConfig> LoadFromFile(const std::string& folder,
                                                                        const std::vector<std::string>& ids);
};

struct AvatarAttachmentTransformsConfigs {
    /// Skeletons are keyed by gender and skin: "Female_White".
    AvatarAttachmentTransformsConfig Skeletons, Hairstyles, Hat, Faces, Clothes, Trousers, Weapons;

    /// Loads the transforms of all parts in the catalogues. Stops and returns false at the first kind that fails to
    /// load.
    bool Load(const AvatarResourceConfigs& catalogues);
};

} // namespace game
