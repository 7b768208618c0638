#pragma once

#include "engine/resources/Resources.h"

// A packaged text, such as a map: Resources::Load<std::string>("Map/Hall"). It is UTF-8 and as long as
// its file.

namespace engine {

template <> struct ResourceKind<std::string> {
    static constexpr std::string_view kExtension = ".txt";
    static std::shared_ptr<const std::string> Read(std::string_view, std::string_view bytes) {
        return std::make_shared<const std::string>(bytes);
    }
};

} // namespace engine
