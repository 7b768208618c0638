#pragma once

#include "engine/base/Color.h"
#include "engine/compiler/Source.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// The named values that all content shares: colours, font sizes, corners, lines. They are defined in one file:
///
///     colors: {ink: "#1b1826", ember: "#e2703a"}
///     sizes:  {title: 30, corner: 14}
///
/// Templates use a colour or a size wherever a field takes one, pictures as var(--ember).
class Look {
public:
    Look() = default;
    explicit Look(const Source& source);

    std::optional<float> Size(std::string_view name) const;
    /// Returns the value of a literal number or a named size. Throws ContentError.
    float Number(const Source& word) const;
    /// Returns the JSON with every name replaced by its value.
    Json WithoutNames(const Json& value) const;

    /// Returns the SVG with each var(--name) replaced.
    std::string InPicture(const std::string& svg, const std::string& file) const;

private:
    std::map<std::string, std::string, std::less<>> colors_;
    std::map<std::string, float, std::less<>> sizes_;
};

} // namespace engine
