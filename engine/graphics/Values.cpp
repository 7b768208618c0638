/*
 * Converts colours to and from the text that JSON holds for them; text that Color::Parse rejects
 * raises a JsonError and leaves the value unchanged.
 */
#include "engine/graphics/Values.h"

#include <cstdio>

namespace engine {

void ValueOps<Color>::Write(const Color& value, JsonWriter& to) {
    const std::uint32_t packed = value.Packed();
    // A "#", eight hex digits and the terminating null fill the ten characters exactly.
    char text[10];
    std::snprintf(text, sizeof text, "#%02x%02x%02x%02x", packed & 0xff, packed >> 8 & 0xff, packed >> 16 & 0xff,
                  packed >> 24);
    to.Text(text);
}

void ValueOps<Color>::Read(Color& value, const Json& from) {
    const std::string& text = JsonString(from);
    const std::optional<Color> color = Color::Parse(text);
    if (!color) throw JsonError("\"" + text + "\" is no colour; write a name or #rrggbb");
    value = *color;
}

} // namespace engine
