/*
 * Copies bytes into and out of the ring in up to two pieces, split where the range crosses the
 * end.
 */
#include "game/net/ByteRing.h"

#include <algorithm>

namespace game {

bool ByteRing::Write(std::string_view bytes) {
    if (bytes.size() > Free()) return false;
    const std::size_t toEnd = std::min(bytes.size(), kSize - write_);
    std::copy_n(bytes.data(), toEnd, bytes_.data() + write_);
    std::copy_n(bytes.data() + toEnd, bytes.size() - toEnd, bytes_.data());
    write_ = (write_ + bytes.size()) % kSize;
    return true;
}

std::string ByteRing::Peek(std::size_t skipped, std::size_t count) const {
    // The inner minimum keeps the unsigned subtraction from wrapping when `skipped` exceeds what
    // is stored; the result is then empty.
    count = std::min(count, Used() - std::min(skipped, Used()));
    const std::size_t start = (read_ + skipped) % kSize;
    const std::size_t toEnd = std::min(count, kSize - start);
    return bytes_.substr(start, toEnd) + bytes_.substr(0, count - toEnd);
}

} // namespace game
