#pragma once

#include "game/records/Avatar.h"

// What figures can be dressed with: one catalogue for each kind of part. A part's ID is also the folder in
// which its pictures lie: the hat "Cap" is at Rigs/Players/Hats/Cap/.

namespace game {

struct AvatarResourceAttribute {
    std::string ID;
    std::string Name;
    AvatarGender Gender{};
    AvatarProfession Profession{};
    /// Of a hat: nothing of the hair shows below it.
    bool HatHidesHair = false;
    AvatarWeaponType WeaponType = AvatarWeaponType::A;
    FIELDS(AvatarResourceAttribute, ID, Name, Gender, Profession, HatHidesHair, WeaponType)
};

struct AvatarResourceAttributes {
    /// In the order in which the parts are offered.
    std::vector<AvatarResourceAttribute> Dict;

    /// None if there is no such part.
    const AvatarResourceAttribute* Find(std::string_view id) const;

    /// None if the folder has no catalogue, or a broken one.
    static std::optional<AvatarResourceAttributes> LoadFromFile(std::string_view folder);
};

struct AvatarResourceConfigs {
    AvatarResourceAttributes Hairstyles, Hats, Faces, Clothes, Trousers, Weapons;

    /// False if any of the six is missing.
    bool Load();
    /// For the path of a hat as equipment has it.
    bool HidesHair(std::string_view hatPath) const;
};

} // namespace game
