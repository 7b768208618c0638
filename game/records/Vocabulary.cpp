/*
 * Keeps one constant table of all design kinds and finds entries by ID, by category and number, or
 * by name. Each of the three lookups builds its own index on its first call and keeps it from then
 * on. The indexes hold pointers into the table, while callers get copies, or nothing if the key is
 * unknown.
 */
#include "game/records/Vocabulary.h"

#include <unordered_map>

namespace game {
namespace {

struct NamedKind {
    DesignKind kind;
    std::string_view idName;
};

// The included lists expand to one entry per KIND line, and the category lines to nothing. The
// name is glued together from both parts: category Prop and kind TombstoneProp would give
// "Prop_TombstoneProp_ID".
constexpr NamedKind kKinds[] = {
#define CATEGORY(category, number)
#define KIND(category, kind, number, id)                                                                               \
    {{EnumType::category, number, id, #category, #kind}, #category "_" #kind "_ID"},
#define END_CATEGORY(category)
#include "content/vocabulary/Vocabulary.inc"
#define KIND(category, kind, number, id)                                                                               \
    {{EnumType::category, number, id, #category, #kind}, #category "_" #kind "_ID"},
#include "content/vocabulary/Furniture.inc"
};

template <class Key, class KeyOf> std::unordered_map<Key, const DesignKind*> IndexBy(KeyOf keyOf) {
    std::unordered_map<Key, const DesignKind*> index;
    // emplace keeps the first entry if two share a key, so an earlier line of the table wins. The
    // pointers stay valid because kKinds lives as long as the program.
    for (const NamedKind& named : kKinds) index.emplace(keyOf(named), &named.kind);
    return index;
}

template <class Key>
std::optional<DesignKind> Find(const std::unordered_map<Key, const DesignKind*>& index, const Key& key) {
    const auto found = index.find(key);
    if (found == index.end()) return {};
    return *found->second;
}

long long PairKey(EnumType category, int kind) {
    // Puts the category into the upper 32 bits and the kind into the lower ones: category 2 and
    // kind 5 give 2 * 4294967296 + 5 = 8589934597. Without the cast to unsigned, a negative kind
    // would overwrite the category's bits.
    return static_cast<long long>(category) << 32 | unsigned(kind);
}

} // namespace

std::optional<DesignKind> GetEnumTypeByID(int id) {
    static const auto index = IndexBy<int>([](const NamedKind& named) { return named.kind.id; });
    return Find(index, id);
}

std::optional<int> GetIDByType(EnumType category, int kind) {
    static const auto index =
        IndexBy<long long>([](const NamedKind& named) { return PairKey(named.kind.category, named.kind.kind); });
    const auto found = Find(index, PairKey(category, kind));
    return found ? std::optional(found->id) : std::nullopt;
}

std::optional<DesignKind> FindDesignKind(std::string_view idName) {
    // The keys are views of string literals, so the index needs no copies of the names.
    static const auto index = IndexBy<std::string_view>([](const NamedKind& named) { return named.idName; });
    return Find(index, idName);
}

} // namespace game
