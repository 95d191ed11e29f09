#pragma once

#include <cstdint>
#include <ostream>
#include <string>
#include <vector>

namespace LoadTest {

/// What the process holds at one moment.
struct Vitals {
    std::int64_t megabytes = 0;  ///< of the heap that are in use
    std::int64_t residentMegabytes = 0;
    std::int64_t threads = 0, files = 0;
    std::int64_t listeners = 0, timers = 0, tasks = 0;
    std::int64_t pooledObjects = 0;  ///< that are lent out

    static Vitals Now();
    static void PrintHeading(std::ostream& out);
    void Print(const std::string& moment, std::ostream& out) const;
};

/// The lengths of frames, kept in steps of a tenth of a millisecond.
class FrameTimes {
public:
    void Add(double seconds);
    /// So many milliseconds are longer than this share of the frames.
    double Percentile(double share) const;

private:
    std::vector<std::int64_t> _counts = std::vector<std::int64_t>(20'000);
    std::int64_t _total = 0;
};

}  // namespace LoadTest
