/*
 * Boils the visits and fights of a record down to figures for a floor, prints them, and judges
 * them. FiguresOf does the gathering: PrintFloors and PrintSummary show what it finds in one
 * climb, while CompareWithPlan takes the median of its results over several climbs. Records are
 * only read here. The functions that return a verdict also print the numbers behind it.
 */
#include "tests/climb/Reports.h"

#include "game/characters/screens/Professions.h"
#include "game/compiler/TextTable.h"

#include <cstdio>

namespace game::climb {
namespace {

// Takes a copy, because it sorts. For 3 values both indices are 1. For 4 they are 2 and 1, so the
// middle two are averaged. No values give 0.
double Median(std::vector<double> values) {
    if (values.empty()) return 0;
    std::ranges::sort(values);
    return (values[values.size() / 2] + values[(values.size() - 1) / 2]) / 2;
}

// MedianOf picks a figure by a pointer to a double member, so a figure to be compared with the
// plan must be a double. HP left and gear are percentages here, not shares.
struct FloorFigures {
    double minutes = 0, visits = 0, fights = 0, hits = 0, hpLeft = 0, gear = 0;
    int deaths = 0, coins = 0, level = 0;
};

std::vector<double> HitsAgainstMonsters(const Record& record, int visit) {
    std::vector<double> hits;
    for (const Fight& fight : record.fights)
        if (fight.visit == visit && !fight.againstHater) hits.push_back(fight.hits);
    return hits;
}

FloorFigures FiguresOf(const Record& record, int floor) {
    FloorFigures figures;
    std::vector<double> hits, hpLeft, gear;
    for (int index = 0; index < record.visits.Count(); ++index) {
        const Visit& visit = record.visits[index];
        if (visit.floor != floor) continue;
        // Time, deaths and fights are added before anything is skipped, so they include dozed
        // visits, visits without a beaten monster, and fights against haters.
        figures.minutes += visit.seconds / 60;
        figures.deaths += visit.deaths;
        figures.fights += double(std::ranges::count(record.fights, index, &Fight::visit));
        const std::vector<double> hitsOfVisit = HitsAgainstMonsters(record, index);
        if (hitsOfVisit.empty()) continue;
        ++figures.visits;
        // Overwritten by each counted visit, so the last one's coins and level remain.
        figures.coins = visit.coins;
        figures.level = visit.level;
        // A dozed visit has been counted by now, but stays out of the medians.
        if (visit.dozed) continue;
        hits.insert(hits.end(), hitsOfVisit.begin(), hitsOfVisit.end());
        // A hurt of 0.35 leaves 65, and one of 1.2 leaves -20.
        hpLeft.push_back(100 * (1 - visit.hurt));
        gear.push_back(100 * visit.gear);
    }
    figures.hits = Median(hits);
    figures.hpLeft = Median(hpLeft);
    figures.gear = Median(gear);
    return figures;
}

// Every climb weighs the same, however many fights it had. One without a counted visit to the
// floor adds a 0.
double MedianOf(std::span<const Record* const> records, int floor, double FloorFigures::*figure) {
    std::vector<double> values;
    for (const Record* record : records) values.push_back(FiguresOf(*record, floor).*figure);
    return Median(values);
}

} // namespace

void PrintFloors(const Record& record) {
    std::printf("floor  minutes  visits  fights  hits a fight  HP left  deaths  coins  level\n");
    for (int floor : {-1, -2, -3, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10}) {
        const FloorFigures f = FiguresOf(record, floor);
        if (f.minutes > 0)
            std::printf("%5d %8.1f %7.0f %7.0f %13.1f %7.0f%% %7d %6d %6d\n", floor, f.minutes, f.visits, f.fights,
                        f.hits, f.hpLeft, f.deaths, f.coins, f.level);
    }
}

bool PrintFrameTimes(const FrameTimes& times) {
    // Frames that write a file are left out of the rate. 24 slow ones among 30,000 others make 0.8
    // of 1,000, which passes.
    const long others = times.frames - times.saving;
    const double notQuick = 1000.0 * double(times.notQuick) / double(others);
    std::printf("%ld frames wrote a file; of the %ld others, %.2f of 1,000 took %g ms or more (at most 1)\n",
                times.saving, others, notQuick, FrameTimes::kQuickMilliseconds);
    std::printf("the longest frame in sight took %.1f ms (at most %g)\n", times.longest,
                FrameTimes::kLongestMilliseconds);
    return notQuick <= 1 && times.longest <= FrameTimes::kLongestMilliseconds;
}

void PrintSummary(const Options& options, const Record& record) {
    int visits = 0, deaths = 0;
    // Only floors from 1 up are counted, while deaths and fights cover all visits.
    for (int floor = 1; floor <= kTopFloor; ++floor) visits += int(FiguresOf(record, floor).visits);
    for (const Visit& visit : record.visits) deaths += visit.deaths;
    std::printf("seed %2lld  %-9s  %s after %3.0f minutes, %2d visits, %3d fights, %2d deaths, %2d restarts%s\n",
                static_cast<long long>(options.seed),
                AllProfessions()[options.SeedModulo(int(AllProfessions().size()))].head,
                record.reachedTop ? "at the top" : "stopped", record.seconds / 60, visits, record.fights.Count(),
                deaths, record.starts - 1, options.shields ? "" : ", never shielding");
}

bool CompareWithPlan(std::span<const Record* const> records) {
    const TextTable plan = ReadTextTable("content/tables/Growth.tsv");
    bool isFair = true;
    std::printf("\nMedians, with the plan in brackets; ! is off by more than a third.\n");
    std::printf("floor   hits a fight      HP left %%         visits         gear %%\n");
    for (int floor = 1; floor <= kTopFloor; ++floor) {
        const auto print = [&](const char* column, double FloorFigures::*figure, bool counts) {
            // The table's lines must be in the order of the floors, from floor 1. A missing line
            // throws, and so does a cell that doesn't start with a number.
            const double planned = std::stod(std::string(plan.Cell(plan.lines.at(floor - 1), plan.ColumnAt(column))));
            const double median = MedianOf(records, floor, figure);
            // If 6 is planned, medians from 4 to 8 pass. If 0 is planned, only 0 does.
            const bool isOff = counts && 3 * std::abs(median - planned) > planned;
            std::printf("%9.1f (%2.0f)%c", median, planned, isOff ? '!' : ' ');
            isFair = isFair && !isOff;
        };
        std::printf("%5d ", floor);
        print("HitsToWin", &FloorFigures::hits, true);
        print("HPLeft", &FloorFigures::hpLeft, true);
        print("Visits", &FloorFigures::visits, true);
        // Printed for information; it can't spoil the verdict.
        print("Gear", &FloorFigures::gear, false);
        std::printf("\n");
    }
    return isFair;
}

double HurtPerFight(std::span<const Record* const> records) {
    double hurt = 0, fights = 0;
    for (const Record* record : records) {
        for (int visit = 0; visit < record->visits.Count(); ++visit) {
            // Both sums skip a dozed visit, or its cost would distort the mean. Visits of 0.3 over
            // 3 fights and 0.5 over 1 give 0.8 / 4 = 0.2.
            if (record->visits[visit].dozed) continue;
            hurt += record->visits[visit].hurt;
            fights += double(HitsAgainstMonsters(*record, visit).size());
        }
    }
    return hurt / fights;
}

} // namespace game::climb
