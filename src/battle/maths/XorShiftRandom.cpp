/*
 * Adds the draws within bounds, and seeds generators made without a seed from one generator for
 * the whole process, which starts from the clock.
 */
#include "battle/maths/XorShiftRandom.h"

#include <chrono>
#include <limits>
#include <mutex>
#include <stdexcept>

#include "core/types/ToInteger.h"

namespace {

int FreshSeed() {
    using namespace std::chrono;
    static std::mutex lock;
    static XorShiftRandom seeds(int(duration_cast<milliseconds>(steady_clock::now().time_since_epoch()).count()));
    // A generator is for one thread at a time, but this one serves all threads.
    const std::lock_guard guard(lock);
    return seeds.NextInt();
}

}  // namespace

XorShiftRandom::XorShiftRandom() : XorShiftRandom(FreshSeed()) {}

int XorShiftRandom::Next(int upperBound) {
    if (upperBound < 0) throw std::out_of_range("upperBound must be >=0");
    return int(NextDouble() * upperBound);
}

int XorShiftRandom::Next(int lowerBound, int upperBound) {
    if (lowerBound > upperBound) throw std::out_of_range("upperBound must be >=lowerBound");
    // In 64 bits, as -2000000000 to 2000000000 spans 4000000000, more than an int holds.
    const std::int64_t range = std::int64_t(upperBound) - lowerBound;
    if (range <= std::numeric_limits<int>::max()) return lowerBound + Next(int(range));
    // A range this wide takes all 32 bits of the step, not the 31 of NextInt.
    return lowerBound + Core::Truncate(Step() * REAL_UNIT_UINT * double(range));
}
