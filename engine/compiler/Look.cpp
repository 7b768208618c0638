/*
 * Reads the shared colours and sizes and puts them in place of their names, in JSON by
 * WithoutNames and in SVG text by InPicture. Colours are kept as the text they were written in,
 * sizes as numbers.
 */
#include "engine/compiler/Look.h"

#include "engine/base/Text.h"

#include <nlohmann/json.hpp>

#include <algorithm>

namespace engine {

// Either section may be missing. Sizes are read in order through Number, so one can refer to an
// earlier one: {corner: 14, button: corner} makes both 14, while a reference to a later size
// fails.
Look::Look(const Source& source) {
    if (const Source* colors = source.Find("colors"))
        for (const Source::Member& color : colors->members) {
            if (!color.value.text.starts_with('#') || !Color::Parse(color.value.text))
                color.value.Fail("expected a colour, as \"#1b1826\"");
            colors_[color.name] = color.value.text;
        }
    if (const Source* sizes = source.Find("sizes"))
        for (const Source::Member& size : sizes->members) sizes_[size.name] = Number(size.value);
}

std::optional<float> Look::Size(std::string_view name) const {
    const auto found = sizes_.find(name);
    if (found == sizes_.end()) return std::nullopt;
    return found->second;
}

float Look::Number(const Source& word) const {
    if (word.kind == Source::Kind::Word) {
        if (const auto number = ParseNumber<float>(word.text)) return *number;
        if (const auto size = Size(word.text)) return *size;
    }
    word.Fail("expected a number, or the name of a size in look.yaml");
}

// Replaces only strings that are a name as a whole, and leaves the keys of objects alone. A size
// becomes a JSON number, a colour a string. If both have the same name, the size wins.
Json Look::WithoutNames(const Json& value) const {
    if (value.is_string()) {
        const auto& name = value.get_ref<const std::string&>();
        if (const auto size = Size(name)) return *size;
        if (const auto color = colors_.find(name); color != colors_.end()) return color->second;
        return value;
    }
    Json replaced = value;
    if (value.is_structured())
        for (Json& part : replaced) part = WithoutNames(part);
    return replaced;
}

std::string Look::InPicture(const std::string& svg, const std::string& file) const {
    static constexpr std::string_view opening = "var(--";
    std::string replaced;
    std::size_t done = 0;
    for (std::size_t start; (start = svg.find(opening, done)) != svg.npos;) {
        // Without a closing bracket the name runs to the end of the text. The limit also keeps
        // `done` within the text for the last append.
        const std::size_t end = std::min(svg.find(')', start), svg.size());
        // Everything up to the bracket is the name, so a fallback as in var(--ink, red) looks for
        // "ink, red" and fails.
        const std::string name = svg.substr(start + opening.size(), end - start - opening.size());
        replaced.append(svg, done, start - done);
        if (const auto color = colors_.find(name); color != colors_.end())
            replaced += color->second;
        else if (const auto size = Size(name))
            replaced += ToText(*size);
        else
            throw ContentError({std::make_shared<std::string>(file),
                                static_cast<int>(std::count(svg.begin(), svg.begin() + start, '\n')) + 1, 1},
                               "look.yaml has no colour or size \"" + name + "\"");
        done = std::min(end + 1, svg.size());
    }
    return replaced.append(svg, done);
}

} // namespace engine
