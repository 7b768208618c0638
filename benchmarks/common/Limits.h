#pragma once

#include <benchmark/benchmark.h>

#include <functional>
#include <vector>

// The limits of a benchmark. State them after its loop:
//
//     void WriteSaveFile(benchmark::State& state) {
//         const long before = Allocations();
//         for (auto _ : state) Write();
//         AtMostMilliseconds(state, 22);
//         AtMost(state, 0, PerIteration(state, Allocations() - before), "allocations");
//     }
//     BENCHMARK(WriteSaveFile);
//
// Every benchmark runs several times, and its best run counts: other programs can only slow it down. What takes long is
// BENCHMARK(...)->Iterations(1)->Repetitions(1), and what happens only once in a process is measured by MedianOfStarts.
// The program prints each figure beside its limit and exits 1 when one is missed. ./bench runs them all.

/// Limits the time of one iteration, without paused time. A benchmark without any limit only prints its time.
void AtMostMilliseconds(benchmark::State& state, double limit);

/// Limits a figure that the benchmark has measured itself.
void AtMost(benchmark::State& state, double limit, double figure, const char* unit);

/// Calls `measure` in several new processes, one after the other, and returns the median of each of its figures. A
/// program does this before it starts threads of its own, which the new processes would lack.
std::vector<double> MedianOfStarts(const std::function<std::vector<double>()>& measure);

double PerIteration(const benchmark::State& state, long count);

/// Returns how often operator new has been called so far.
long Allocations();
