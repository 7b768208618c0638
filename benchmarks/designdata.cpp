/*
 * Compiles the design tables once per process and measures how fast they open and how fast a row
 * is found. Opening is judged twice: by its time, and as a share of the time that parsing the same
 * rows as JSON takes. The JSON is made from the loaded tables, so they have to be open before it
 * is written. Two of the benchmarks take their own time with Seconds, because their figures are a
 * ratio and a time per row.
 */
#include "benchmarks/common/Limits.h"
#include "engine/base/Fields.h"
#include "game/compiler/TableCompiler.h"
#include "game/designdata/CBinaryDesignDataReader.h"

#include <nlohmann/json.hpp>

#include <chrono>

// Loading the tables of the game, which happens before the first screen, and looking up rows, which
// happens everywhere. The same rows as JSON are the yardstick.

using namespace game;

namespace {

// The first call compiles, and later calls return the same bytes. The paths are relative, so the
// working directory decides whether the tables are found.
const std::string& TableFile() {
    static const std::string file = [] {
        engine::Problems problems;
        return CompileTables("content/tables", "content/texts/Localization.csv", problems);
    }();
    return file;
}

void LoadTables() {
    const OpenResult result = CBinaryDesignDataReader::Inst().Open(TableFile());
    benchmark::DoNotOptimize(&result);
}

// DESIGN_SHEETS applies the macro to its sheets, so each of them is released by its own type.
void ForgetTables() {
#define SHEET(name) name::Release();
    DESIGN_SHEETS(SHEET)
#undef SHEET
}

void OpenTables(benchmark::State& state) {
    if (TableFile().empty()) return state.SkipWithError("the tables don't compile; run it in the project's folder");
    for (auto _ : state) LoadTables();
    AtMostMilliseconds(state, 50);
}
BENCHMARK(OpenTables);

// Returns the rows that are loaded at the moment, without their keys.
template <class Row> std::string SheetAsJson() {
    std::vector<Row> rows;
    Row::Foreach([&rows](const auto&, const Row& row) { rows.push_back(row); });
    return ToJson(rows);
}

double Seconds(auto work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

/// How long the JSON library takes to parse the same rows.
double SecondsForJson() {
    const std::string sheets[] = {
#define SHEET(name) SheetAsJson<name>(),
        DESIGN_SHEETS(SHEET)
#undef SHEET
    };
    // The best of ten rounds counts. The starting value is also a cap: the result is never above
    // one second.
    double least = 1;
    for (int i = 0; i < 10; ++i)
        least = std::min(least, Seconds([&sheets] {
                             for (const std::string& sheet : sheets)
                                 benchmark::DoNotOptimize(engine::Json::parse(sheet));
                         }));
    return least;
}

// The tables are released outside the measured span, so only the opening counts. An average of 2
// ms against 40 ms for JSON gives 0.05, within the limit of 0.1.
void OpenTablesInsteadOfJson(benchmark::State& state) {
    LoadTables();
    const double json = SecondsForJson();
    double tables = 0;
    for (auto _ : state) {
        ForgetTables();
        tables += Seconds(LoadTables);
    }
    AtMost(state, 0.1, tables / double(state.iterations()) / json, "of JSON's time");
}
BENCHMARK(OpenTablesInsteadOfJson);

void FindRow(benchmark::State& state) {
    LoadTables();
    std::vector<int> keys;
    Medicine_Medicine::ForeachKey([&keys](int key) { keys.push_back(key); });
    // The benchmark loop runs inside the measured work. With 50 keys, 1000 iterations in 0.5 ms
    // are 50,000 lookups of 10 ns each.
    const double seconds = Seconds([&] {
        for (auto _ : state)
            for (const int key : keys) benchmark::DoNotOptimize(Medicine_Medicine::GetData(key));
    });
    AtMost(state, 20, seconds * 1e9 / double(state.iterations() * keys.size()), "ns a row");
}
BENCHMARK(FindRow);

} // namespace
