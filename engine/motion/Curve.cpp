#include "engine/motion/Curve.h"

#include <algorithm>

// Smooth keys are joined by monotone cubic Hermite splines. The slope at a key is 0 at turning points and at the ends
// of a curve that is no cycle, and otherwise the harmonic mean of the slopes before and after it. So the curve never
// overshoots its keys.

namespace engine {

float Curve::At(float time) const {
    if (keys.empty()) return 0;
    const auto after =
        std::upper_bound(keys.begin(), keys.end(), time, [](float t, const Key& key) { return t < key.time; });
    if (after == keys.begin()) return keys.front().value;
    if (after == keys.end()) return keys.back().value;

    const Key& a = after[-1];
    const Key& b = *after;
    if (a.ease == Ease::Hold) return a.value;
    const float length = b.time - a.time;
    const float t = (time - a.time) / length;
    const float change = b.value - a.value;
    if (a.ease == Ease::Linear) return a.value + change * t;

    const std::size_t first = static_cast<std::size_t>(after - keys.begin()) - 1;
    const float out = Slope(first) * length;
    const float in = Slope(first + 1) * length;
    return a.value + t * (out + t * (3 * change - 2 * out - in + t * (out + in - 2 * change)));
}

/// Returns the slope of the straight line from this key to the next, per second.
float Curve::Rise(std::size_t key) const {
    const float length = keys[key + 1].time - keys[key].time;
    return length > 0 ? (keys[key + 1].value - keys[key].value) / length : 0;
}

float Curve::Slope(std::size_t key) const {
    const std::size_t last = keys.size() - 1;
    const bool atEnd = key == 0 || key == last;
    if (atEnd && keys.front().value != keys.back().value) return 0;
    const float before = Rise(atEnd ? last - 1 : key - 1);
    const float after = Rise(atEnd ? 0 : key);
    return before * after > 0 ? 2 * before * after / (before + after) : 0;
}

float LongestOf(std::initializer_list<const Curve*> curves) {
    float longest = 0;
    for (const Curve* curve : curves) longest = std::max(longest, curve->Length());
    return longest;
}

std::size_t KeySize(const Json& key) {
    const std::size_t size = JsonListSize(key);
    if (size < 2) throw JsonError("expected a time and a value");
    return size;
}

void CheckKeyTime(float time, float earlier) {
    if (time < earlier) throw JsonError("the key's time lies before the one of the key above it");
}

void ValueOps<Curve>::Write(const Curve& curve, JsonWriter& to) {
    to.BeginArray();
    for (const Curve::Key& key : curve.keys) {
        to.BeginArray();
        to.Float(key.time);
        to.Float(key.value);
        if (key.ease != Ease::Smooth) to.Text(EnumName(key.ease));
        to.EndArray();
    }
    to.EndArray();
}

void ValueOps<Curve>::Read(Curve& curve, const Json& from) {
    curve.keys.clear();
    for (std::size_t i = 0; i < JsonListSize(from); ++i) {
        Curve::Key key;
        try {
            const Json& written = JsonElement(from, i);
            const std::size_t size = KeySize(written);
            ReadElement(key.time, written, 0);
            ReadElement(key.value, written, 1);
            if (size > 2) ReadElement(key.ease, written, 2);
            CheckKeyTime(key.time, curve.keys.empty() ? 0 : curve.keys.back().time);
        } catch (const JsonError& error) {
            throw error.Within(std::to_string(i));
        }
        curve.keys.push_back(key);
    }
}

} // namespace engine
