#include "game/compiler/figures/Drawing.h"

#include "engine/base/ReplaceAll.h"
#include "engine/base/Text.h"
#include "game/records/Engine.h"

#include <algorithm>
#include <cmath>

namespace game {

namespace {

/// The padding between two pieces, so that filtering doesn't bleed colour from one into the other.
constexpr float gap = 2;

/// Rounds up to an even number of units, which is a whole number of pixels.
float RoundUpToEven(float length) {
    return 2 * std::ceil(length / 2);
}

} // namespace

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
    const float width = RoundUpToEven(std::max(widest, std::sqrt(area * 1.15f)));

    // The drawing's own IDs get a prefix, because the cut-out pieces use the same names.
    std::string drawn = svg_;
    drawn = ReplaceAll(drawn, " id=\"", " id=\"drawn-");
    drawn = ReplaceAll(drawn, "href=\"#", "href=\"#drawn-");
    drawn = ReplaceAll(drawn, "url(#", "url(#drawn-");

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
        x += RoundUpToEven(frame[2]) + gap;
        bottom = std::max(bottom, y + RoundUpToEven(frame[3]) + gap);
    }
    return Format(
        "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"{0}\" height=\"{1}\" stroke=\"var(--ink)\" "
        "stroke-width=\"6\" stroke-linejoin=\"round\" stroke-linecap=\"round\">\n<defs>{2}</defs>\n{3}</svg>\n",
        width, bottom, drawn, cut);
}

} // namespace game
