#pragma once

#include "game/records/Progress.h"

// The rules of the jigsaw that opens puzzle doors. There is one jigsaw for the whole saved game:
//
// 1. Holograms pay pieces, and pieces finish the next part of the picture.
// 2. A finished part opens every puzzle door for free, until the player has played the angel's game.
// 3. Then the next part is due. After the last one, each door counts as a part and has its own price, or none.

namespace game {

struct Jigsaw {
    /// Part k costs k times this many pieces.
    int UnlockJigsawNeedNum = 10;
    /// What a door costs once the picture is complete.
    int UnlockdoorNeedNum = 10;
    /// The number of parts.
    int MaxCount = 3;

    FIELDS(Jigsaw, UnlockJigsawNeedNum, UnlockdoorNeedNum, MaxCount)

    bool IsComplete(const AchievementData& progress) const { return progress.JigsawFinsihCount >= MaxCount; }
    /// Returns the finished share of the picture, from 0 to 1.
    float Fill(const AchievementData& progress) const;
    int PiecesNeeded(const AchievementData& progress) const;
    /// Returns whether puzzle doors are free now, but no more once the angel's game has been played.
    bool DoorsWillCostPieces(const AchievementData& progress) const;
    /// Spends the pieces for the next part or door. Returns false, and changes nothing, if there are too few.
    bool Pay(AchievementData& progress) const;
};

/// Returns whether the angel's game has been played since the last part was finished.
bool IsChallengeDone(const AchievementData& progress);
void MarkChallengeDone(AchievementData& progress);
bool PuzzleDoorsOpenForFree(const AchievementData& progress);

} // namespace game
