#pragma once

#include "engine/base/EnumNames.h"
#include "engine/base/Fields.h"
#include "engine/base/Text.h"

#include <algorithm>
#include <array>
#include <limits>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

// The operations on the types that records are made of. Any other type is supported by specialising ValueOps:
//
//     template <> struct ValueOps<Color> {
//         static void Write(const Color& value, JsonWriter& to);     // leave out Write and Read for
//         static void Read(Color& value, const Json& from);          // what is never stored
//         static bool Equal(const Color& a, const Color& b);         // only where a == b won't do
//         static void Remap(Color& value, const Remapping& copies);  // only where it holds a Ref
//     };

namespace engine {

template <class T> struct ValueOps;

template <class T>
concept Writable = requires(const T& value, JsonWriter& to) {
    ValueOps<T>::Write(value, to);
};
template <class T>
concept Readable = requires(T& value, const Json& from) {
    ValueOps<T>::Read(value, from);
};
template <class T>
concept Remappable = requires(T& value, const Remapping& copies) {
    ValueOps<T>::Remap(value, copies);
};

template <class T> bool EqualValues(const T& a, const T& b) {
    if constexpr (requires { ValueOps<T>::Equal(a, b); })
        return ValueOps<T>::Equal(a, b);
    else
        return a == b;
}

/// Returns whether two containers hold equal values in the same order.
template <class List> bool EqualLists(const List& a, const List& b) {
    using T = typename List::value_type;
    return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                      [](const T& x, const T& y) { return EqualValues<T>(x, y); });
}

template <class List> void WriteList(const List& list, JsonWriter& to) {
    to.BeginArray();
    for (const typename List::value_type& value : list) ValueOps<typename List::value_type>::Write(value, to);
    to.EndArray();
}

template <class T> void ReadElement(T& value, const Json& list, std::size_t index) {
    try {
        ValueOps<T>::Read(value, JsonElement(list, index));
    } catch (const JsonError& error) {
        throw error.Within(std::to_string(index));
    }
}

// Numbers and bools

template <class T>
requires std::is_arithmetic_v<T>
struct ValueOps<T> {
    static void Write(T value, JsonWriter& to) {
        if constexpr (std::is_same_v<T, bool>)
            to.Bool(value);
        else if constexpr (std::is_same_v<T, float>)
            to.Float(value);
        else if constexpr (std::is_floating_point_v<T>)
            to.Double(value);
        else
            to.Int(static_cast<long long>(value));
    }

    static void Read(T& value, const Json& from) {
        using Limits = std::numeric_limits<T>;
        if constexpr (std::is_same_v<T, bool>)
            value = JsonBool(from);
        else if constexpr (std::is_same_v<T, float>)
            value = JsonFloat(from);
        else if constexpr (std::is_floating_point_v<T>)
            value = JsonDouble(from);
        else if constexpr (sizeof(T) < sizeof(long long))
            value = static_cast<T>(JsonInt(from, Limits::lowest(), Limits::max()));
        else
            value = static_cast<T>(JsonInt(from, std::is_signed_v<T> ? std::numeric_limits<long long>::lowest() : 0,
                                           std::numeric_limits<long long>::max()));
    }
};

// Enums: written as numbers, read from a number or a name

template <class T>
requires std::is_enum_v<T>
struct ValueOps<T> {
    using Number = std::underlying_type_t<T>;

    static void Write(T value, JsonWriter& to) { to.Int(static_cast<long long>(value)); }

    static void Read(T& value, const Json& from) {
        if (IsJsonString(from))
            if (const auto named = EnumValue<T>(JsonString(from))) {
                value = *named;
                return;
            }
        Number number;
        ValueOps<Number>::Read(number, from);
        value = static_cast<T>(number);
    }
};

// Strings. Null is read as an empty string; use an optional to tell the two apart.

template <> struct ValueOps<std::string> {
    static void Write(const std::string& value, JsonWriter& to) { to.Text(value); }
    static void Read(std::string& value, const Json& from) {
        if (IsNull(from))
            value.clear();
        else
            value = JsonString(from);
    }
};

// Records

template <HasFields T> struct ValueOps<T> {
    static const RecordType& Type(const T& record) {
        if constexpr (HasDynamicFields<T>)
            return record.DynamicFields();
        else
            return T::FieldsOf();
    }

    static const void* Whole(const T& record) {
        if constexpr (HasDynamicFields<T>)
            return dynamic_cast<const void*>(&record);
        else
            return &record;
    }

    static void Write(const T& value, JsonWriter& to) { WriteRecord(Type(value), Whole(value), to); }

    /// Null leaves the record unchanged.
    static void Read(T& value, const Json& from) {
        if (!IsNull(from)) ReadRecord(Type(value), const_cast<void*>(Whole(value)), from);
    }

    static bool Equal(const T& a, const T& b) {
        return &Type(a) == &Type(b) && EqualRecords(Type(a), Whole(a), Whole(b));
    }

    static void Remap(T& value, const Remapping& copies) {
        RemapRecord(Type(value), const_cast<void*>(Whole(value)), copies);
    }
};

// Lists. Reading replaces the content; null is read as an empty list.

template <class T> struct ValueOps<std::vector<T>> {
    using List = std::vector<T>;

    static void Write(const List& list, JsonWriter& to) requires Writable<T> { WriteList(list, to); }

    static void Read(List& list, const Json& from) requires Readable<T> {
        list.clear();
        if (IsNull(from)) return;
        const std::size_t size = JsonListSize(from);
        list.reserve(size);
        for (std::size_t i = 0; i < size; ++i) {
            T value{};
            ReadElement(value, from, i);
            list.push_back(std::move(value));
        }
    }

    static bool Equal(const List& a, const List& b) { return EqualLists(a, b); }

    static void Remap(List& list, const Remapping& copies) requires Remappable<T> {
        for (T& value : list) ValueOps<T>::Remap(value, copies);
    }
};

// Arrays. A shorter list leaves the rest as it is, a longer one is an error.

template <class T, std::size_t N> struct ValueOps<std::array<T, N>> {
    using List = std::array<T, N>;

    static void Write(const List& list, JsonWriter& to) requires Writable<T> { WriteList(list, to); }

    static void Read(List& list, const Json& from) requires Readable<T> {
        const std::size_t size = JsonListSize(from);
        if (size > N)
            throw JsonError("expected at most " + std::to_string(N) + " values, found " + std::to_string(size));
        for (std::size_t i = 0; i < size; ++i) ReadElement(list[i], from, i);
    }

    static bool Equal(const List& a, const List& b) { return EqualLists(a, b); }

    static void Remap(List& list, const Remapping& copies) requires Remappable<T> {
        for (T& value : list) ValueOps<T>::Remap(value, copies);
    }
};

// Maps. An enum key is written by its name. Reading keeps the entries that the JSON doesn't set; null empties the map.

template <class K> std::string KeyText(const K& key) {
    if constexpr (std::is_enum_v<K>)
        return EnumName(key);
    else if constexpr (std::is_integral_v<K>)
        return std::to_string(key);
    else
        return key;
}

template <class K> K KeyFrom(const std::string& text) {
    if constexpr (std::is_enum_v<K>) {
        const std::optional<K> named = EnumValue<K>(text);
        return named ? *named : static_cast<K>(KeyFrom<std::underlying_type_t<K>>(text));
    } else if constexpr (std::is_integral_v<K>) {
        if (const std::optional<K> number = ParseNumber<K>(text)) return *number;
        throw JsonError("\"" + text + "\" is no key of this map");
    } else {
        return text;
    }
}

template <class K, class T, class Order> struct ValueOps<std::map<K, T, Order>> {
    using Map = std::map<K, T, Order>;

    static void Write(const Map& map, JsonWriter& to) requires Writable<T> {
        to.BeginObject();
        for (const auto& [key, value] : map) {
            to.Name(KeyText(key));
            ValueOps<T>::Write(value, to);
        }
        to.EndObject();
    }

    static void Read(Map& map, const Json& from) requires Readable<T> {
        if (IsNull(from)) return map.clear();
        const std::size_t count = JsonMemberCount(from);
        for (std::size_t i = 0; i < count; ++i) {
            const std::string& name = JsonMemberName(from, i);
            T value{};
            try {
                ValueOps<T>::Read(value, JsonMemberValue(from, i));
            } catch (const JsonError& error) {
                throw error.Within(name);
            }
            map.insert_or_assign(KeyFrom<K>(name), std::move(value));
        }
    }

    static bool Equal(const Map& a, const Map& b) {
        return std::equal(a.begin(), a.end(), b.begin(), b.end(), [](const auto& x, const auto& y) {
            return x.first == y.first && EqualValues<T>(x.second, y.second);
        });
    }

    static void Remap(Map& map, const Remapping& copies) requires Remappable<T> {
        for (auto& [key, value] : map) ValueOps<T>::Remap(value, copies);
    }
};

// Optionals

template <class T> struct ValueOps<std::optional<T>> {
    static void Write(const std::optional<T>& value, JsonWriter& to) requires Writable<T> {
        if (value)
            ValueOps<T>::Write(*value, to);
        else
            to.Null();
    }

    static void Read(std::optional<T>& value, const Json& from) requires Readable<T> {
        value.reset();
        if (!IsNull(from)) ValueOps<T>::Read(value.emplace(), from);
    }

    static bool Equal(const std::optional<T>& a, const std::optional<T>& b) {
        return a && b ? EqualValues(*a, *b) : a.has_value() == b.has_value();
    }

    static void Remap(std::optional<T>& value, const Remapping& copies) requires Remappable<T> {
        if (value) ValueOps<T>::Remap(*value, copies);
    }
};

// Shared or polymorphic records. Reading creates a new record.

template <HasFields T> struct ValueOps<std::shared_ptr<T>> {
    using Pointer = std::shared_ptr<T>;

    static void Write(const Pointer& value, JsonWriter& to) {
        if (value)
            ValueOps<T>::Write(*value, to);
        else
            to.Null();
    }

    static void Read(Pointer& value, const Json& from) {
        value.reset();
        if (IsNull(from)) return;
        Pointer made = Make(from);
        if (made) ValueOps<T>::Read(*made, from);
        value = std::move(made);
    }

    static bool Equal(const Pointer& a, const Pointer& b) { return a && b ? EqualValues(*a, *b) : a == b; }

private:
    /// A derived class inherits MakeFrom, but a pointer to it always holds exactly that class.
    static Pointer Make(const Json& from) {
        if constexpr (requires { requires std::is_same_v<decltype(T::MakeFrom(from)), Pointer>; })
            return T::MakeFrom(from);
        else
            return std::make_shared<T>();
    }
};

// Refs are never written. A copied Ref is redirected to its target's copy.

/// Resolves names to Refs while an object tree is read. The most recently created finder is asked; without one, a Ref
/// stays unchanged.
class RefFinder {
public:
    RefFinder() : outer_(std::exchange(current_, this)) {}
    virtual ~RefFinder() { current_ = outer_; }
    RefFinder(const RefFinder&) = delete;
    RefFinder& operator=(const RefFinder&) = delete;

    static RefFinder* Current() { return current_; }

    /// Returns the target of that name and of the wanted class, or null.
    virtual Tracked* Find(const Json& name, bool (*wanted)(const Tracked& thing)) = 0;

private:
    static inline RefFinder* current_ = nullptr;
    RefFinder* outer_;
};

template <class T> struct ValueOps<Ref<T>> {
    static void Read(Ref<T>& value, const Json& from) {
        RefFinder* finder = RefFinder::Current();
        if (!finder) return;
        const auto wanted = [](const Tracked& thing) { return dynamic_cast<const T*>(&thing) != nullptr; };
        value = dynamic_cast<T*>(IsNull(from) ? nullptr : finder->Find(from, wanted));
    }

    static bool Equal(const Ref<T>& a, const Ref<T>& b) { return a.Get() == b.Get(); }

    static void Remap(Ref<T>& value, const Remapping& copies) {
        if (Tracked* copy = copies.CopyOf(value.Get())) value = dynamic_cast<T*>(copy);
    }
};

template <class T> const ValueType& TypeOf() {
    static constexpr ValueType type = [] {
        ValueType made{};
        if constexpr (Writable<T>)
            made.write = [](const void* value, JsonWriter& to) {
                ValueOps<T>::Write(*static_cast<const T*>(value), to);
            };
        if constexpr (Readable<T>)
            made.read = [](void* value, const Json& from) { ValueOps<T>::Read(*static_cast<T*>(value), from); };
        made.equal = [](const void* a, const void* b) {
            return EqualValues(*static_cast<const T*>(a), *static_cast<const T*>(b));
        };
        made.copy = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
        if constexpr (Remappable<T>)
            made.remap = [](void* value, const Remapping& copies) {
                ValueOps<T>::Remap(*static_cast<T*>(value), copies);
            };
        return made;
    }();
    return type;
}

} // namespace engine
