/*
 * Repositions a reader and decodes its UTF-16 texts.
 */
#include "game/designdata/TableBytes.h"

#include "engine/base/Text.h"

namespace game {

TableBytes TableBytes::From(std::int64_t position) const {
    const auto end = static_cast<std::int64_t>(file_.size());
    TableBytes other = *this;
    other.failed_ = failed_ || position < 0 || position > end;
    // A failed reader stands at the end, so Left() is 0.
    other.position_ = other.failed_ ? end : position;
    return other;
}

std::string TableBytes::Text() {
    const std::size_t count = UInt16();
    // A count of 3 takes 6 bytes.
    const char* units = Take(2 * count);
    return units && count > 0 ? engine::ToUtf8(units, count) : std::string();
}

} // namespace game
