#pragma once

#include <benchmark/benchmark.h>

#include <atomic>

/// Every allocation of a benchmark program since its start.
extern std::atomic<long> allocations;

/// Adds to a benchmark's results how often each iteration allocated; stands right before its loop.
class CountAllocations {
public:
    explicit CountAllocations(benchmark::State& state) : _state(state) {}
    ~CountAllocations() {
        _state.counters["allocations"] =
            benchmark::Counter(double(allocations - _before), benchmark::Counter::kAvgIterations);
    }

private:
    benchmark::State& _state;
    const long _before = allocations;
};
