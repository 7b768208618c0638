#pragma once

#include "engine/base/Fields.h"

#include <initializer_list>
#include <vector>

// Values that change with time, given by keys.
//
// A Curve is a number. Between two keys it runs smoothly: flat where it turns round, never beyond
// its keys, and without a pause at those in between. A curve that ends as it began is taken for a
// cycle and has no pause at its seam either. Written as lists of time and value, and of how the value
// goes on from there if not smoothly:
//
//     [[0, -30], [0.25, 10], [0.5, -30]]
//     [[0, 0, "Linear"], [1, 360]]
//
// Steps are values of any kind that change at once, each at its time: [[0, "fist"], [0.4, "palm"]].

namespace engine {

/// How a curve goes from one key to the next. Hold stays, and jumps at the next key.
enum class Ease { Smooth, Linear, Hold };
ENUM_NAMES(Ease, Smooth, Linear, Hold)

class Curve {
public:
    struct Key {
        float time = 0;
        float value = 0;
        Ease ease = Ease::Smooth;

        bool operator==(const Key&) const = default;
    };

    /// In order of time.
    std::vector<Key> keys;

    bool Empty() const { return keys.empty(); }
    /// Before its first and after its last key the curve stays as it is there; without keys it is 0.
    float At(float time) const;
    /// The value for anybody who has one of their own in case there are no keys.
    float At(float time, float otherwise) const { return Empty() ? otherwise : At(time); }
    /// The time of the last key.
    float Length() const { return Empty() ? 0 : keys.back().time; }

    bool operator==(const Curve&) const = default;

private:
    float Slope(std::size_t key) const;
    float Rise(std::size_t key) const;
};

template <class T> class Steps {
public:
    struct Key {
        float time = 0;
        T value{};

        bool operator==(const Key&) const = default;
    };

    /// In order of time.
    std::vector<Key> keys;

    /// None before the first key.
    const T* At(float time) const {
        const T* value = nullptr;
        for (const Key& key : keys) {
            if (key.time > time) break;
            value = &key.value;
        }
        return value;
    }

    float Length() const { return keys.empty() ? 0 : keys.back().time; }

    bool operator==(const Steps&) const = default;
};

/// Of the longest of some curves.
float LongestOf(std::initializer_list<const Curve*> curves);

/// Whether a moment lies in the part of a run that has just gone by. The very beginning belongs to
/// the part that starts there, every other moment to the part that ends with it.
inline bool Passed(float moment, float from, float to) {
    return moment <= to && (moment > from || (from <= 0 && moment <= 0));
}

/// How long a written key is. Fails if it is no list of at least a time and a value.
std::size_t KeySize(const Json& key);
/// Fails if the time lies before the one of the key that came before.
void CheckKeyTime(float time, float earlier);

template <> struct ValueOps<Curve> {
    static void Write(const Curve& curve, JsonWriter& to);
    static void Read(Curve& curve, const Json& from);
};

template <class T> struct ValueOps<Steps<T>> {
    static void Write(const Steps<T>& steps, JsonWriter& to) {
        to.BeginArray();
        for (const auto& key : steps.keys) {
            to.BeginArray();
            to.Float(key.time);
            ValueOps<T>::Write(key.value, to);
            to.EndArray();
        }
        to.EndArray();
    }

    static void Read(Steps<T>& steps, const Json& from) {
        steps.keys.clear();
        for (std::size_t i = 0; i < JsonListSize(from); ++i) {
            typename Steps<T>::Key key;
            try {
                const Json& written = JsonElement(from, i);
                KeySize(written);
                ReadElement(key.time, written, 0);
                ReadElement(key.value, written, 1);
                CheckKeyTime(key.time, steps.keys.empty() ? 0 : steps.keys.back().time);
            } catch (const JsonError& error) {
                throw error.Within(std::to_string(i));
            }
            steps.keys.push_back(std::move(key));
        }
    }
};

} // namespace engine
