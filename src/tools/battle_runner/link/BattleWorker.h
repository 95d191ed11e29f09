#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

#include "tools/battle_runner/link/BattleMessageTcpClientPeer.h"

namespace BattleRunnerModule {

/// Computes one battle after another on a thread of its own.
class BattleWorker {
public:
    using Input = BattleMessageTcpClientPeer::Input;
    using Output = BattleMessageTcpClientPeer::Output;
    struct Battle {
        Input input;
        Output output;
    };

    explicit BattleWorker(std::function<Output(const ExecuteBundleInput&)> compute);
    /// Lets the present battle end and forgets the others.
    ~BattleWorker();
    BattleWorker(const BattleWorker&) = delete;
    BattleWorker& operator=(const BattleWorker&) = delete;

    void Add(Input battle);
    /// Those that have ended since the last call, in their order.
    std::vector<Battle> TakeFinished();
    /// How many are left to compute or to take.
    std::size_t OpenBattles() const;

private:
    void Work();

    const std::function<Output(const ExecuteBundleInput&)> _compute;
    mutable std::mutex _lock;
    std::condition_variable _changed;
    std::deque<Input> _waiting;  ///< the first one is being computed
    std::vector<Battle> _finished;
    bool _isEnding = false;
    std::thread _thread;
};

}  // namespace BattleRunnerModule
