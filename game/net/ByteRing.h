#pragma once

#include <string>
#include <string_view>

namespace game {

/// Bytes that wait for their turn, first in, first out, in a memory of fixed size. Threads that share one
/// take turns by a lock of their own.
class ByteRing {
public:
    static constexpr std::size_t kSize = 8 << 20;
    /// One byte stays free: a full ring would look like an empty one.
    static constexpr std::size_t kCapacity = kSize - 1;

    std::size_t Used() const { return (write_ + kSize - read_) % kSize; }
    std::size_t Free() const { return kCapacity - Used(); }

    /// Nothing happens, and it is false, where there is no room for all.
    bool Write(std::string_view bytes);
    /// At most so many bytes, behind the first `skipped` ones. They stay.
    std::string Peek(std::size_t skipped, std::size_t count) const;
    void Drop(std::size_t count) { read_ = (read_ + count) % kSize; }
    /// Forgets all but the first bytes.
    void Keep(std::size_t count) { write_ = (read_ + count) % kSize; }

private:
    std::string bytes_ = std::string(kSize, '\0');
    std::size_t read_ = 0;
    std::size_t write_ = 0;
};

} // namespace game
