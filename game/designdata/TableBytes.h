#pragma once

#include <bit>
#include <cstdint>
#include <cstring>
#include <string>
#include <string_view>

// The bytes of a table file, read from front to back: little-endian numbers without alignment, and texts as a count of
// UTF-16 units and the units.
//
// Reading past either end gives zeros and marks the bytes as failed from there on, so a reader checks
// once after a row instead of before every number.

namespace game {

class TableBytes {
public:
    explicit TableBytes(std::string_view file) : file_(file) {}

    /// Returns a reader of the same file at another position.
    TableBytes From(std::int64_t position) const;

    std::int64_t Position() const { return position_; }
    std::int64_t Left() const { return static_cast<std::int64_t>(file_.size()) - position_; }
    bool Failed() const { return failed_; }

    std::uint8_t UInt8() { return Number<std::uint8_t>(); }
    std::uint16_t UInt16() { return Number<std::uint16_t>(); }
    std::int32_t Int32() { return Number<std::int32_t>(); }
    float Float32() { return Number<float>(); }
    /// Reads a text and converts it to UTF-8.
    std::string Text();

private:
    static_assert(std::endian::native == std::endian::little, "table files hold little-endian numbers");

    template <class T> T Number() {
        T number{};
        if (const char* bytes = Take(sizeof number)) std::memcpy(&number, bytes, sizeof number);
        return number;
    }

    /// Consumes and returns the next bytes, or null if fewer are left.
    const char* Take(std::size_t count) {
        if (failed_ || file_.size() - position_ < count) {
            failed_ = true;
            return nullptr;
        }
        const char* bytes = file_.data() + position_;
        position_ += static_cast<std::int64_t>(count);
        return bytes;
    }

    std::string_view file_;
    std::int64_t position_ = 0;
    bool failed_ = false;
};

} // namespace game
