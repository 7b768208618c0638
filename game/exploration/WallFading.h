#pragma once

namespace game {

/// Which rows of a floor are drawn. What stands in front of the player's row would hide him from the
/// camera, so it isn't: the things in the rows before it, and all fronts up to his own. The front of a row
/// is the wall line that closes it toward the camera, with the side walls of the row before.
///
/// When he walks into another row, the front between the two fades for half a second: out from 1 to 0.5
/// and gone, or in from 0.5 to 1.
class WallFading {
public:
    /// A row that he stands in from the start.
    void Begin(int row);
    /// A row that he walks into. A fade that still runs is at its end at once.
    void Enter(int row);
    void Advance(float seconds);

    bool Fading() const { return lastRow_ != row_; }
    bool DrawsThingsOf(int row) const { return row >= row_; }
    /// How solid a front is, 0 for one that isn't drawn.
    float FrontAlpha(int row) const;

private:
    int row_ = 0;
    int lastRow_ = 0;
    float time_ = 0;
};

} // namespace game
