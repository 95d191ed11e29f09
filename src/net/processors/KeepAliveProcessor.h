#pragma once

#include <chrono>
#include <cstdint>
#include <optional>

#include "core/state/FiniteState.h"
#include "core/types/Stopwatch.h"
#include "net/connection/IMessagePreprocessor.h"

namespace NetSystem {

/// Asks the server for a sign of life now and then, and disconnects when nothing comes back.
class KeepAliveProcessor final : public IMessagePreprocessor {
public:
    /// Both in seconds.
    KeepAliveProcessor(int sendInterval, int timeOutInterval)
        : _sendInterval(sendInterval), _timeOutInterval(timeOutInterval) {}

    /// Asks in the next frame, if the last keep-alive is still unanswered.
    void SendKeepAliveMessage();
    /// Whether the server has read all that was sent so long ago, as its answer to a later keep-alive tells. If not, it
    /// is asked in the next frame, unless it has yet to answer.
    bool HasServerRead(std::chrono::nanoseconds ago);

    void OnConnected(INetConnection& connection) override;
    void OnDisconnected(INetConnection& connection, DisconnectReason reason) override;
    bool PreprocessReceivedMessage(INetConnection& connection, Message& message,
                                   IConnectionListener* listener) override;
    void Update(INetConnection& connection, IConnectionListener* listener, float dt) override;

private:
    enum class KeepAliveState { None = 0, Send = 1, WaitServer = 2 };

    void Send(INetConnection& connection);

    const int _sendInterval;
    const int _timeOutInterval;
    Utility::FiniteState<KeepAliveState> _state{KeepAliveState::None};
    bool _newTrafficEvent = false;  ///< something else came from the server
    bool _forceResend = false;
    std::uint32_t _sqNum = 0;
    std::uint32_t _receivedNum = 0;
    /// The keep-alive whose answer is awaited. More may go out before it comes, since any traffic is a sign of life.
    std::uint32_t _question = 0;
    Core::Stopwatch _sinceQuestion;
    std::optional<Core::Stopwatch> _sinceAnswered;  ///< since the last answered question went out
};

}  // namespace NetSystem
