/*
 * Takes stock of the running process and sorts frame lengths into a histogram. A snapshot gathers
 * its numbers from /proc, the allocator, the robots' tasks and the object pools, and prints as one
 * row under a heading of the same format. Frame lengths are only counted per step, so memory stays
 * constant however long a run lasts, and a percentile is read by adding up the counts.
 */
#include "tools/loadtest/Vitals.h"

#include <malloc.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "core/memory/RefCountedObjectPool.h"
#include "core/types/Format.h"
#include "tools/robots/core/RobotTasks.h"

namespace LoadTest {

namespace {

constexpr int StepsInAMillisecond = 10;
constexpr const char* VitalsRow = "{0,-22}{1,8}{2,12}{3,9}{4,7}{5,11}{6,8}{7,7}{8,8}\n";

std::int64_t EntriesOf(const char* folder) {
    return std::distance(std::filesystem::directory_iterator(folder), {});
}

}  // namespace

Vitals Vitals::Now() {
    std::int64_t pages = 0, residentPages = 0;
    std::ifstream("/proc/self/statm") >> pages >> residentPages;
    // Large blocks are mapped outside the arenas, so hblkhd is added to uordblks; the shift by 20
    // turns bytes into megabytes.
    const auto heap = mallinfo2();
    Vitals vitals{.megabytes = std::int64_t((heap.uordblks + heap.hblkhd) >> 20),
                  .residentMegabytes = residentPages * sysconf(_SC_PAGESIZE) >> 20,
                  .threads = EntriesOf("/proc/self/task"),
                  .files = EntriesOf("/proc/self/fd"),
                  .tasks = RobotTasks::RunningCount()};
    for (const auto& pool : Utility::MemoryManagement::ObjectPoolManager::Instance().GetPools()) {
        const std::int64_t lent = pool->AllocateCount() - pool->FreeCount();
        // The first match decides: a type name with both words counts as a listener.
        const auto isOf = [&pool](const char* name) { return pool->TypeName().find(name) != std::string::npos; };
        (isOf("EventListener") ? vitals.listeners : isOf("Scheduler") ? vitals.timers : vitals.pooledObjects) += lent;
    }
    return vitals;
}

void Vitals::PrintHeading(std::ostream& out) {
    out << Core::Format(VitalsRow, "", "heap MB", "resident MB", "threads", "files", "listeners", "timers", "tasks",
                        "pooled");
}

void Vitals::Print(const std::string& moment, std::ostream& out) const {
    out << Core::Format(VitalsRow, moment, megabytes, residentMegabytes, threads, files, listeners, timers, tasks,
                        pooledObjects);
}

void FrameTimes::Add(double seconds) {
    // 0.01665 seconds go to step 166; whatever exceeds the table goes to its last step.
    ++_counts[std::min(std::size_t(seconds * 1000 * StepsInAMillisecond), _counts.size() - 1)];
    ++_total;
}

double FrameTimes::Percentile(double share) const {
    std::int64_t shorter = 0;
    std::size_t step = 0;
    while (step < _counts.size() && double(shorter) < share * double(_total)) shorter += _counts[step++];
    // This is the upper edge of the last step added: if step 166 completes the share, the answer
    // is 16.7. Without frames it is 0.
    return double(step) / StepsInAMillisecond;
}

}  // namespace LoadTest
