#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

namespace game {

/// What a figure is made of is drawn in one picture, each piece in its place and in a group of its own:
///
///     <svg viewBox="-120 -310 240 320">
///         <g id="body"><path d="..." fill="var(--ember)"/></g>
///         <g id="larm_up">...</g>
///
/// The point 0, 0 is the floor between the feet. Whatever says nothing else has an ink line around it. What
/// several pieces share stands in <defs>.
class Drawing {
public:
    /// Left, top, width and height of what is cut out around a piece.
    using Frame = std::array<float, 4>;

    struct Piece {
        std::string name;
        Frame frame;
    };

    explicit Drawing(std::string svg);

    bool Has(std::string_view piece) const;
    /// The names of all groups that have one.
    std::vector<std::string> Pieces() const;

    /// The same picture with its pieces side by side, as an atlas is drawn.
    std::string CutOut(std::vector<Piece> pieces) const;

private:
    std::string svg_;
};

void ReplaceAll(std::string& text, std::string_view from, std::string_view to);

} // namespace game
