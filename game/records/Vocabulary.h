#pragma once

#include "engine/base/EnumNames.h"

#include <optional>
#include <string_view>

// The design vocabulary: the names of everything that tables, map files and saved games number.
//
// A thing has a category (a monster, a weapon), a kind within it (Monster3Bones), and one design ID
// over all categories (30003). content/vocabulary/Vocabulary.inc lists them; this header makes of that list
//     EnumType                     the categories: EnumType::Monster
//     MonsterType, WeaponType ...  the kinds of each category: MonsterType::Monster3Bones
//     EnumID                       the design IDs, plain ints: Monster_Monster3Bones_ID

namespace game::GlobalEnums {

enum class EnumType : int {
#define CATEGORY(category, number) category = number,
#define KIND(category, kind, number, id)
#define END_CATEGORY(category)
#include "content/vocabulary/Vocabulary.inc"
};

inline const engine::EnumTable& EnumTableOf(EnumType) {
    static const engine::EnumTable table(
#define CATEGORY(category, number) #category ","
#define KIND(category, kind, number, id)
#define END_CATEGORY(category)
#include "content/vocabulary/Vocabulary.inc"
        , {
#define CATEGORY(category, number) EnumType::category,
#define KIND(category, kind, number, id)
#define END_CATEGORY(category)
#include "content/vocabulary/Vocabulary.inc"
          });
    return table;
}

#define CATEGORY(category, number) enum class category##Type : int {
#define KIND(category, kind, number, id) kind = number,
// clang-format off
#define END_CATEGORY(category) };
// clang-format on
#include "content/vocabulary/Vocabulary.inc"

enum EnumID : int {
#define CATEGORY(category, number)
#define KIND(category, kind, number, id) category##_##kind##_ID = id,
#define END_CATEGORY(category)
#include "content/vocabulary/Vocabulary.inc"
};

} // namespace game::GlobalEnums

namespace game {

using GlobalEnums::EnumID;
using GlobalEnums::EnumType;

/// One kind of thing, as the vocabulary names and numbers it.
struct DesignKind {
    EnumType category;
    int kind;
    int id;
    std::string_view categoryName;
    std::string_view name;
};

/// Returns the category and kind of a design ID, or nothing for an ID without a name.
std::optional<DesignKind> GetEnumTypeByID(int id);
/// Returns the design ID of a kind, or nothing if the category has no such kind.
std::optional<int> GetIDByType(EnumType category, int kind);
/// Looks a kind up by its full name, such as "Monster_Monster3Bones_ID".
std::optional<DesignKind> FindDesignKind(std::string_view idName);

} // namespace game
