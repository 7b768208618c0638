#pragma once

#include "engine/base/Fields.h"

#include <initializer_list>
#include <vector>

// Values that change over time, given by keys.
//
// A Curve is an animated number. Between two keys it is interpolated smoothly: flat at its extremes, without overshoot,
// and without pausing at keys in between. A curve that ends at its first value counts as a cycle and doesn't pause at
// its seam either. It is written as a list of keys, each a time, a value and optionally an Ease:
//
//     [[0, -30], [0.25, 10], [0.5, -30]]
//     [[0, 0, "Linear"], [1, 360]]
//
// Steps are values of any type that jump at each key: [[0, "fist"], [0.4, "palm"]].

namespace engine {

/// The interpolation from one key to the next. Hold keeps the value and jumps at the next key.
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
    /// Returns the value, clamped to the first and the last key. Without keys it is 0.
    float At(float time) const;
    /// Returns `otherwise` if there are no keys.
    float At(float time, float otherwise) const { return Empty() ? otherwise : At(time); }
    /// Returns the time of the last key.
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

    /// Returns null before the first key.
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

/// Returns the length of the longest curve.
float LongestOf(std::initializer_list<const Curve*> curves);

/// Returns whether a moment lies in the interval that was just played. The interval excludes `from`, unless that is the
/// very beginning, and includes `to`.
inline bool Passed(float moment, float from, float to) {
    return moment <= to && (moment > from || (from <= 0 && moment <= 0));
}

/// Returns the number of elements of a key. Throws unless it is a list of at least a time and a value.
std::size_t KeySize(const Json& key);
/// Throws if the time is before that of the previous key.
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
