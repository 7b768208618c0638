#pragma once

#include <benchmark/benchmark.h>

// What a benchmark may cost. Say it after the loop:
//
//     void WriteSaveFile(benchmark::State& state) {
//         const long before = Allocations();
//         for (auto _ : state) Write();
//         AtMostMilliseconds(state, 22);
//         AtMost(state, 0, PerIteration(state, Allocations() - before), "allocations");
//     }
//     BENCHMARK(WriteSaveFile);
//
// Every benchmark runs several times, and its best run counts: other programs can only slow it down. What
// happens only once in a process is BENCHMARK(...)->Iterations(1)->Repetitions(1).
// The program prints each figure beside its limit and exits 1 when one is missed. ./bench runs them all.

/// The time that one iteration takes, paused time left out. A benchmark may do without a limit.
void AtMostMilliseconds(benchmark::State& state, double limit);

/// Any other figure.
void AtMost(benchmark::State& state, double limit, double figure, const char* unit);

double PerIteration(const benchmark::State& state, long count);

/// How often the program has asked for memory with new.
long Allocations();
