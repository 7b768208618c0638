/*
 * Picks the size, border, density and named parts out of an SVG text by scanning for its <svg>
 * tags, without building an XML tree. ReadSvgTags lists the attributes of these tags in the order
 * of the text. Svg::Read takes the first as the drawing itself and the later ones with an id as
 * its parts. Nesting isn't tracked, so an <svg> at any depth can become a part.
 */
#include "engine/compiler/Svg.h"

#include "engine/base/Text.h"

#include <map>
#include <stdexcept>

namespace engine {

namespace {

using Attributes = std::map<std::string, std::string, std::less<>>;

constexpr std::string_view kWhiteSpace = " \t\r\n";

/// Parses the attributes of a tag. `tag` is the text between its name and its ">".
Attributes ReadAttributes(std::string_view tag) {
    Attributes attributes;
    for (std::size_t at = 0; (at = tag.find_first_not_of(kWhiteSpace, at)) != tag.npos;) {
        const std::size_t equals = tag.find('=', at);
        const std::size_t open = tag.find_first_of("\"'", equals);
        // Ends the loop at whatever is no attribute, such as the "/" of a tag that closes itself.
        // Attributes read so far are kept.
        if (equals == tag.npos || open == tag.npos) break;
        // The value ends at the same kind of quote that opened it, so it may contain the other
        // kind.
        const std::size_t close = tag.find(tag[open], open + 1);
        if (close == tag.npos) break;
        attributes[Trim(tag.substr(at, equals - at))] = tag.substr(open + 1, close - open - 1);
        at = close + 1;
    }
    return attributes;
}

/// Returns the attributes of each <svg> tag, the outermost first.
std::vector<Attributes> ReadSvgTags(std::string_view text) {
    std::vector<Attributes> tags;
    for (std::size_t at = 0; (at = text.find('<', at)) != text.npos;) {
        const std::string_view rest = text.substr(at);
        // A comment is skipped up to its "-->", so tags inside it don't count.
        const bool comment = rest.starts_with("<!--");
        const std::size_t end = text.find(comment ? "-->" : ">", at);
        if (end == text.npos) break;
        if (rest.starts_with("<svg")) tags.push_back(ReadAttributes(text.substr(at + 4, end - at - 4)));
        at = end;
    }
    return tags;
}

// Returns an empty list if the attribute is missing or blank, and skips the empty words that
// double spaces leave.
std::vector<float> Numbers(const Attributes& attributes, std::string_view name) {
    std::vector<float> numbers;
    const auto found = attributes.find(name);
    if (found == attributes.end()) return numbers;
    for (const std::string& word : Split(found->second, ' ')) {
        if (word.empty()) continue;
        const auto number = ParseNumber<float>(word);
        if (!number) throw std::runtime_error(Format("{0}=\"{1}\" is no number", name, found->second));
        numbers.push_back(*number);
    }
    return numbers;
}

float Number(const Attributes& attributes, std::string_view name, float otherwise) {
    const std::vector<float> numbers = Numbers(attributes, name);
    return numbers.empty() ? otherwise : numbers[0];
}

} // namespace

Svg Svg::Read(std::string_view text) {
    const std::vector<Attributes> tags = ReadSvgTags(text);
    if (tags.empty()) throw std::runtime_error("there is no <svg> in it");

    Svg svg;
    svg.size = {Number(tags[0], "width", 0), Number(tags[0], "height", 0)};
    // A missing width or height was read as 0, so it is caught here too.
    if (svg.size.x <= 0 || svg.size.y <= 0) throw std::runtime_error("its <svg> needs a width and a height in units");
    svg.density = Number(tags[0], "data-density", svg.density);
    const std::vector<float> border = Numbers(tags[0], "data-border");
    // A single number holds for all four sides: "20" becomes 20, 20, 20, 20.
    if (border.size() == 1) svg.border = glm::vec4(border[0]);
    if (border.size() == 4) svg.border = {border[0], border[1], border[2], border[3]};
    if (border.size() != 0 && border.size() != 1 && border.size() != 4)
        throw std::runtime_error("data-border takes one number, or those for left, top, right and bottom");

    // Starts after the outermost tag. The corner is taken from the part's own x and y, without
    // adding those of an <svg> around it.
    for (std::size_t i = 1; i < tags.size(); ++i)
        if (const auto id = tags[i].find("id"); id != tags[i].end())
            svg.parts.push_back({id->second,
                                 {Number(tags[i], "x", 0), Number(tags[i], "y", 0)},
                                 {Number(tags[i], "width", 0), Number(tags[i], "height", 0)}});
    return svg;
}

} // namespace engine
