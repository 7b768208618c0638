#pragma once

#include <string>
#include <string_view>

namespace game {

/// A ring buffer of bytes with a fixed size. Threads that share one must lock it themselves.
class ByteRing {
public:
    static constexpr std::size_t kSize = 8 << 20;
    /// One byte stays free: a full ring would look like an empty one.
    static constexpr std::size_t kCapacity = kSize - 1;

    std::size_t Used() const { return (write_ + kSize - read_) % kSize; }
    std::size_t Free() const { return kCapacity - Used(); }

    /// Returns false, and writes nothing, unless all bytes fit.
    bool Write(std::string_view bytes);
    /// Returns up to `count` bytes after the first `skipped` ones, without consuming them.
    std::string Peek(std::size_t skipped, std::size_t count) const;
    void Drop(std::size_t count) { read_ = (read_ + count) % kSize; }
    /// Discards all but the first `count` bytes.
    void Keep(std::size_t count) { write_ = (read_ + count) % kSize; }

private:
    std::string bytes_ = std::string(kSize, '\0');
    std::size_t read_ = 0;
    std::size_t write_ = 0;
};

} // namespace game
