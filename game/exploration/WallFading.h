#pragma once

namespace game {

/// Decides which rows of a floor are drawn. Whatever would cover the player is hidden: the objects of the
/// rows nearer to the camera, and all fronts up to that of the player's row. The front of a row
/// is the wall line that closes it toward the camera, with the side walls of the row before.
///
/// When the player walks into another row, the front between the two fades for half a second: out from 1 to 0.5
/// and gone, or in from 0.5 to 1.
class WallFading {
public:
    /// Sets the player's row without a fade.
    void Begin(int row);
    /// Starts the fade to a new row. A running fade jumps to its end.
    void Enter(int row);
    void Advance(float seconds);

    bool Fading() const { return lastRow_ != row_; }
    bool DrawsThingsOf(int row) const { return row >= row_; }
    /// Returns the opacity of a row's front; 0 means hidden.
    float FrontAlpha(int row) const;

private:
    int row_ = 0;
    int lastRow_ = 0;
    float time_ = 0;
};

} // namespace game
