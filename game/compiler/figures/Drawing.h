#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

namespace game {

/// An SVG with all pieces of a figure, each in its resting place and in a group of its own:
///
///     <svg viewBox="-120 -310 240 320">
///         <g id="body"><path d="..." fill="var(--ember)"/></g>
///         <g id="larm_up">...</g>
///
/// The point 0, 0 is the floor between the feet. Shapes get an ink outline unless they set their own stroke. Shared
/// definitions go into <defs>.
class Drawing {
public:
    /// The left, top, width and height of the rectangle that is cut out for a piece.
    using Frame = std::array<float, 4>;

    struct Piece {
        std::string name;
        Frame frame;
    };

    explicit Drawing(std::string svg);

    bool Has(std::string_view piece) const;
    /// Returns the IDs of all groups that have one.
    std::vector<std::string> Pieces() const;

    /// Returns an atlas SVG in which the pieces lie side by side.
    std::string CutOut(std::vector<Piece> pieces) const;

private:
    std::string svg_;
};

} // namespace game
