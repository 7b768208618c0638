#include "game/compiler/figures/Drawing.h"

#include "engine/base/Text.h"
#include "game/records/Engine.h"

#include <algorithm>
#include <cmath>

namespace game {

namespace {

/// Between two pieces, so that none takes in colour from its neighbour.
constexpr float gap = 2;

/// An even number of units is a whole number of pixels.
float Even(float length) {
    return 2 * std::ceil(length / 2);
}

} // namespace

void ReplaceAll(std::string& text, std::string_view from, std::string_view to) {
    for (std::size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size())
        text.replace(at, from.size(), to);
}

Drawing::Drawing(std::string svg) : svg_(std::move(svg)) {}

bool Drawing::Has(std::string_view piece) const {
    return svg_.find("<g id=\"" + std::string(piece) + "\"") != svg_.npos;
}

std::vector<std::string> Drawing::Pieces() const {
    constexpr std::string_view start = "<g id=\"";
    std::vector<std::string> pieces;
    for (std::size_t at = 0; (at = svg_.find(start, at)) != svg_.npos;) {
        at += start.size();
        const std::size_t shared = svg_.find("<defs>", at), end = svg_.find("</defs>", at);
        if (end < shared) continue;
        pieces.push_back(svg_.substr(at, svg_.find('"', at) - at));
    }
    return pieces;
}

std::string Drawing::CutOut(std::vector<Piece> pieces) const {
    std::ranges::stable_sort(pieces, std::greater(), [](const Piece& piece) { return piece.frame[3]; });
    float area = 0, widest = 0;
    for (const Piece& piece : pieces) {
        area += (piece.frame[2] + gap) * (piece.frame[3] + gap);
        widest = std::max(widest, piece.frame[2] + 2 * gap);
    }
    const float width = Even(std::max(widest, std::sqrt(area * 1.15f)));

    // The pieces get their names back where they are cut out.
    std::string drawn = svg_;
    ReplaceAll(drawn, " id=\"", " id=\"drawn-");
    ReplaceAll(drawn, "href=\"#", "href=\"#drawn-");
    ReplaceAll(drawn, "url(#", "url(#drawn-");

    std::string cut;
    float x = gap, y = gap, bottom = gap;
    for (const auto& [name, frame] : pieces) {
        if (x + frame[2] > width) {
            x = gap;
            y = bottom;
        }
        cut += Format("<svg id=\"{0}\" x=\"{1}\" y=\"{2}\" width=\"{3}\" height=\"{4}\" viewBox=\"{5} {6} {3} {4}\">"
                      "<use href=\"#drawn-{0}\"/></svg>\n",
                      name, x, y, frame[2], frame[3], frame[0], frame[1]);
        x += Even(frame[2]) + gap;
        bottom = std::max(bottom, y + Even(frame[3]) + gap);
    }
    return Format(
        "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"{0}\" height=\"{1}\" stroke=\"var(--ink)\" "
        "stroke-width=\"6\" stroke-linejoin=\"round\" stroke-linecap=\"round\">\n<defs>{2}</defs>\n{3}</svg>\n",
        width, bottom, drawn, cut);
}

} // namespace game
