#pragma once

#include <deque>
#include <functional>
#include <ranges>
#include <utility>

namespace Subsystems {

/// What the player has written and the server has not confirmed yet. When the connection ends first, he gets it back: a
/// subsystem calls Lose in OnDisconnected, and in OnConnected for what he sent without a connection.
class Deliveries {
public:
    using GiveBack = std::function<void()>;

    void Add(GiveBack giveBack) { _open.push_back(std::move(giveBack)); }
    /// Answers come in order.
    void Confirm() {
        if (!_open.empty()) _open.pop_front();
    }
    /// The newest first, so that each can be put before what is there.
    void Lose() {
        const auto lost = std::exchange(_open, {});
        for (const GiveBack& giveBack : lost | std::views::reverse) giveBack();
    }

private:
    std::deque<GiveBack> _open;
};

}  // namespace Subsystems
