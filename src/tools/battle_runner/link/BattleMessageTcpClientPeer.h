#pragma once

#include <deque>
#include <optional>

#include "tools/battle_runner/link/TcpClientPeer.h"

namespace BattleRunnerModule {

/// A connection over which battles are computed, with what was last said on it. It answers keep-alives by itself, also
/// while its owner computes a battle.
class BattleMessageTcpClientPeer final : public TcpClientPeer {
public:
    /// Travels in a ComparedAck.
    NESTED_NAMED_ENUM(ComparedResult, Unknown = 0, Match = 1, DisMatch = 2);
    static constexpr std::int64_t LongestSilence = 10000;  ///< in milliseconds
    using Input = std::shared_ptr<const ExecuteBundleInput>;
    using Output = std::shared_ptr<const ExecuteBundleOutput>;

    ~BattleMessageTcpClientPeer() override { Close(); }

    /// Whether the other end has sent nothing for so long that it must be gone.
    bool IsTimedOut() const { return _isTimedOut; }

    /// Of the device at the other end; on the device its own, as it was sent.
    std::optional<RegisterDevice> deviceInfo;
    Input computeRequest;
    Output computeResult;
    ComparedResult matchState = ComparedResult::Unknown;
    // On a server.
    /// Its own results of the battles that the device is to compute, in this order.
    std::deque<Output> awaitedResults;
    /// The last ones of these battles, which wait until the device has done others.
    std::deque<Message> waitingRequests;
    /// Since the last report, or since there is one to wait for.
    Core::Stopwatch sinceReport;

private:
    void OnPrepareIO() override;
    bool OnMessage(const BattleServerMessage& message) override;
    void OnUpdateReceive(bool isFull) override;

    std::int64_t keepAliveTimeStamp = 0;
    std::atomic<bool> _isTimedOut = false;
};

}  // namespace BattleRunnerModule
