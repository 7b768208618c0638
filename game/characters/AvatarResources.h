#pragma once

#include "game/records/Avatar.h"

// The catalogues of avatar parts, one for each kind of part. A part's ID is also the name of the folder with its
// pictures: the hat "Cap" is at Rigs/Players/Hats/Cap/.

namespace game {

struct AvatarResourceAttribute {
    std::string ID;
    std::string Name;
    AvatarGender Gender{};
    AvatarProfession Profession{};
    /// For a hat: whether it covers all of the hair.
    bool HatHidesHair = false;
    AvatarWeaponType WeaponType = AvatarWeaponType::A;
    FIELDS(AvatarResourceAttribute, ID, Name, Gender, Profession, HatHidesHair, WeaponType)
};

struct AvatarResourceAttributes {
    /// In the order in which the parts are offered.
    std::vector<AvatarResourceAttribute> Dict;

    /// Returns null if there is no such part.
    const AvatarResourceAttribute* Find(std::string_view id) const;

    /// Returns nothing if the folder's catalogue is missing or invalid.
    static std::optional<AvatarResourceAttributes> LoadFromFile(std::string_view folder);
};

struct AvatarResourceConfigs {
    AvatarResourceAttributes Hairstyles, Hats, Faces, Clothes, Trousers, Weapons;

    /// Loads the six catalogues. Returns false if one is missing.
    bool Load();
    /// Returns whether the hat with that avatar path covers all of the hair.
    bool HidesHair(std::string_view hatPath) const;
};

} // namespace game
