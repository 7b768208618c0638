#pragma once

#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

// The names of an enum's values, as texts. An enum gets them right after its declaration, in its own
// namespace:
//
//     enum class Hand { Left = 1, Right };
//     ENUM_NAMES(Hand, Left, Right)
//
//     EnumName(Hand::Left)          "Left"
//     EnumValue<Hand>("Right")      Hand::Right

namespace engine {

class EnumTable {
public:
    template <class E> EnumTable(std::string_view names, std::initializer_list<E> values) {
        std::vector<long long> numbers;
        for (E value : values) numbers.push_back(static_cast<long long>(value));
        Fill(names, numbers);
    }

    /// Returns an empty text for a value without a name.
    std::string_view Name(long long value) const;
    std::optional<long long> Value(std::string_view name) const;

    using Entry = std::pair<std::string_view, long long>;
    /// Returns all names with their values, the lowest value first.
    const std::vector<Entry>& Entries() const { return byValue_; }

private:
    void Fill(std::string_view names, const std::vector<long long>& values);

    std::vector<Entry> byName_;
    std::vector<Entry> byValue_;
};

template <class E>
concept HasEnumNames = std::is_enum_v<E> && requires(E value) {
    EnumTableOf(value);
};

/// Returns the name of a value, or its number as text if it has none.
template <class E> std::string EnumName(E value) {
    if constexpr (HasEnumNames<E>) {
        const std::string_view name = EnumTableOf(value).Name(static_cast<long long>(value));
        if (!name.empty()) return std::string(name);
    }
    return std::to_string(static_cast<long long>(value));
}

template <class E> std::optional<E> EnumValue(std::string_view name) {
    if constexpr (HasEnumNames<E>)
        if (const auto value = EnumTableOf(E{}).Value(name)) return static_cast<E>(*value);
    return std::nullopt;
}

} // namespace engine

#define ENUM_NAMES(Enum, ...)                                                                                          \
    inline const ::engine::EnumTable& EnumTableOf(Enum) {                                                              \
        using enum Enum;                                                                                               \
        static const ::engine::EnumTable table(#__VA_ARGS__, {__VA_ARGS__});                                           \
        return table;                                                                                                  \
    }
