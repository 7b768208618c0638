/*
 * Computes the jigsaw's prices and payments from the count of finished parts and from FinishCount,
 * which is keyed by that count. Pay raises the count, and doors are free until MarkChallengeDone
 * marks the new one.
 */
#include "game/exploration/Jigsaw.h"

#include "game/records/Utils.h"

#include <algorithm>

namespace game {

float Jigsaw::Fill(const AchievementData& progress) const {
    return std::clamp(float(progress.JigsawFinsihCount) / float(MaxCount), 0.0f, 1.0f);
}

int Jigsaw::PiecesNeeded(const AchievementData& progress) const {
    // With the default prices the parts cost 10, 20 and 30 pieces, and each door after them 10.
    return IsComplete(progress) ? UnlockdoorNeedNum
                                : UnlockJigsawNeedNum * (std::max(0, progress.JigsawFinsihCount) + 1);
}

bool Jigsaw::DoorsWillCostPieces(const AchievementData& progress) const {
    return PuzzleDoorsOpenForFree(progress) && PiecesNeeded(progress) > 0;
}

bool Jigsaw::Pay(AchievementData& progress) const {
    const int needed = PiecesNeeded(progress);
    if (progress.JigsawNum < needed) return false;
    progress.JigsawNum -= needed;
    // Keeps counting past the last part, so each paid door gets its own key in FinishCount.
    progress.JigsawFinsihCount = AddSaturated(progress.JigsawFinsihCount, 1);
    return true;
}

bool IsChallengeDone(const AchievementData& progress) {
    return progress.FinishCount.contains(progress.JigsawFinsihCount);
}

void MarkChallengeDone(AchievementData& progress) {
    progress.FinishCount[progress.JigsawFinsihCount] = true;
}

bool PuzzleDoorsOpenForFree(const AchievementData& progress) {
    return progress.JigsawFinsihCount >= 1 && !IsChallengeDone(progress);
}

} // namespace game
