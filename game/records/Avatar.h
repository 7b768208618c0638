#pragma once

#include "game/records/Engine.h"

// How a character looks: a skeleton and six parts laid over it like the clothes of a paper doll.

namespace game {

enum class AvatarGender : int { MALE = 1, FEMALE = 2, ALL = 3 };
ENUM_NAMES(AvatarGender, MALE, FEMALE, ALL)

/// One bit each, so that a part can name all the professions that may wear it.
enum class AvatarProfession : int {
    BALANCER = 1,
    ATTACKER = 2,
    DEFENDER = 4,
    INDIGNANT = 8,
    LUCKYDOG = 16,
    COLLECTOR = 32,
    ALL = 63,
};

/// The professions by their design IDs, as `RoleData::ID` holds them.
enum class AvatarProfessionID : int {
    BALANCER_ID = 20000,
    ATTACKER_ID = 20001,
    DEFENDER_ID = 20002,
    INDIGNANT_ID = 20003,
    LUCKYDOG_ID = 20004,
    COLLECTOR_ID = 20005,
};

/// A role with any other ID is no role: its slot counts as empty.
constexpr bool IsProfession(int designID) {
    return designID >= int(AvatarProfessionID::BALANCER_ID) && designID <= int(AvatarProfessionID::COLLECTOR_ID);
}

enum class AvatarWeaponType : int { A = 0, B = 1, C = 2 };
ENUM_NAMES(AvatarWeaponType, A, B, C)

/// One part of a look and its tint. An empty path means that the part is absent.
struct AvatarAttachmentAttribute {
    std::string Path;
    float R = 1;
    float G = 1;
    float B = 1;
    float A = 1;

    FIELDS(AvatarAttachmentAttribute, Path, R, G, B, A)
};

struct AvatarAttachmentAttributes {
    AvatarAttachmentAttribute Skeleton;
    AvatarAttachmentAttribute Hairstyle;
    AvatarAttachmentAttribute Hat;
    AvatarAttachmentAttribute Face;
    AvatarAttachmentAttribute Clothes;
    AvatarAttachmentAttribute Trousers;
    AvatarAttachmentAttribute Weapon;

    FIELDS(AvatarAttachmentAttributes, Skeleton, Hairstyle, Hat, Face, Clothes, Trousers, Weapon)
};

inline namespace Utils {
/// Returns the last folder name of a part's path: "017" for "Rigs/Players/Hats/017/". Returns nothing for an empty path
/// or "None".
std::optional<std::string> GetDictPathFromAvatarPath(std::string_view avatarPath);
} // namespace Utils

} // namespace game
