#pragma once

#include <chrono>
#include <cstdint>

#include "tools/standin/Keeper.h"

namespace Standin {

/// The server's time. It follows the machine's clock, also over a sleep or an end, but never goes back: when that clock
/// is set back, the server stays ahead of it from then on. Else all that was begun meanwhile would have to wait until
/// the same time comes again.
class ServerClock {
public:
    /// What is kept outlasts the server.
    explicit ServerClock(Keeper& kept) : _ahead(kept.Number("ahead")), _machine(kept.Number("machine")) {}

    /// For what was kept without a clock: time was as late as this.
    void BeginAt(std::int64_t time) { _machine = time; }
    /// In milliseconds since 1970, UTC.
    std::int64_t Now();
    void Jump(std::chrono::milliseconds by);

private:
    std::int64_t& _ahead;    ///< of the machine's clock
    std::int64_t& _machine;  ///< what the machine's clock showed last; 0 at first
};

}  // namespace Standin
