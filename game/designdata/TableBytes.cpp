#include "game/designdata/TableBytes.h"

#include "engine/base/Text.h"

#include <bit>

namespace game {

TableBytes TableBytes::From(std::int64_t position) const {
    const auto end = static_cast<std::int64_t>(file_.size());
    TableBytes other = *this;
    other.failed_ = failed_ || position < 0 || position > end;
    other.position_ = other.failed_ ? end : position;
    return other;
}

std::string_view TableBytes::Take(std::size_t count) {
    if (failed_ || file_.size() - position_ < count) {
        failed_ = true;
        return {};
    }
    const std::string_view bytes = file_.substr(position_, count);
    position_ += static_cast<std::int64_t>(count);
    return bytes;
}

template <class T> T TableBytes::Number() {
    const std::string_view bytes = Take(sizeof(T));
    T number = 0;
    for (std::size_t i = 0; i < bytes.size(); ++i)
        number = static_cast<T>(number | static_cast<std::uint32_t>(static_cast<std::uint8_t>(bytes[i])) << 8 * i);
    return number;
}

std::uint8_t TableBytes::UInt8() {
    return Number<std::uint8_t>();
}
std::uint16_t TableBytes::UInt16() {
    return Number<std::uint16_t>();
}
std::uint32_t TableBytes::UInt32() {
    return Number<std::uint32_t>();
}
std::int32_t TableBytes::Int32() {
    return static_cast<std::int32_t>(UInt32());
}
float TableBytes::Float32() {
    return std::bit_cast<float>(UInt32());
}

std::string TableBytes::Text() {
    const std::string_view bytes = Take(2 * std::size_t(UInt16()));
    std::u16string units(bytes.size() / 2, 0);
    for (std::size_t i = 0; i < units.size(); ++i)
        units[i] = static_cast<char16_t>(static_cast<std::uint8_t>(bytes[2 * i]) |
                                         static_cast<std::uint8_t>(bytes[2 * i + 1]) << 8);
    return engine::ToUtf8(units);
}

} // namespace game
