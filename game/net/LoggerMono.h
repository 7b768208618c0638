#pragma once

#include <optional>
#include <string>

namespace game {

struct LoggerMono {
    /// The errors of the previous run, until they are uploaded.
    static inline std::optional<std::string> errorLog;
};

} // namespace game
