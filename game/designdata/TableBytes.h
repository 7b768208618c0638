#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// The bytes of a table file, read from front to back: little-endian numbers that lie at any byte,
// and texts as a count of UTF-16 units and the units.
//
// Reading past either end gives zeros and marks the bytes as failed from there on, so a reader checks
// once after a row instead of before every number.

namespace game {

class TableBytes {
public:
    explicit TableBytes(std::string_view file) : file_(file) {}

    /// The same file, read from another place.
    TableBytes From(std::int64_t position) const;

    std::int64_t Position() const { return position_; }
    std::int64_t Left() const { return static_cast<std::int64_t>(file_.size()) - position_; }
    bool Failed() const { return failed_; }

    std::uint8_t UInt8();
    std::uint16_t UInt16();
    std::uint32_t UInt32();
    std::int32_t Int32();
    float Float32();
    /// As UTF-8.
    std::string Text();

private:
    template <class T> T Number();
    /// The next bytes, or nothing if there are fewer.
    std::string_view Take(std::size_t count);

    std::string_view file_;
    std::int64_t position_ = 0;
    bool failed_ = false;
};

} // namespace game
