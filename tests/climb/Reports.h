#pragma once

#include "tests/climb/Record.h"

#include <span>

// What climbs print. A visit counts if a monster was beaten in it. "Hits" is the median over the fights against
// monsters. "HP left" is the median over the visits of what these fights leave of the full HP if no medicine is taken,
// so it can be below zero. Few, heavy blows decide it: its median over twelve climbs varies by about 5 points between
// sets of seeds, so tune a floor only by what several sets agree on.

namespace game::climb {

/// Prints a line for each floor.
void PrintFloors(const Record& record);
/// Prints the frame times beside their limits, and returns whether they keep them.
bool PrintFrameTimes(const FrameTimes& times);

/// Prints one line for a whole climb.
void PrintSummary(const Options& options, const Record& record);
/// Prints each floor's medians beside the plan of content/tables/Growth.tsv. Returns whether all are within a third.
bool CompareWithPlan(std::span<const Record* const> records);
/// Returns the mean share of the full HP that a fight against a monster costs.
double HurtPerFight(std::span<const Record* const> records);

} // namespace game::climb
