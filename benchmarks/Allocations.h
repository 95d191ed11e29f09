#pragma once

#include <atomic>

/// Every allocation of a benchmark program since its start.
extern std::atomic<long> allocations;
