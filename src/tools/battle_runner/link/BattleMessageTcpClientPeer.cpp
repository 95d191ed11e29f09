/*
 * Keeps a quiet connection alive and notices when the other end is gone. OnMessage answers
 * keep-alives and returns true for them and their acknowledgements, while OnUpdateReceive measures
 * the silence, asks for a sign of life and at last moves the state to Timeout.
 */
#include "tools/battle_runner/link/BattleMessageTcpClientPeer.h"

#include "battle/driver/hosting/BattleServerMessageSerializer.h"

namespace BattleRunnerModule {

void BattleMessageTcpClientPeer::OnPrepareIO() {
    keepAliveTimeStamp = 0;
    _isTimedOut = false;
    messageSerializer = std::make_unique<BinaryBattleServerMessageSerializer>();
}

bool BattleMessageTcpClientPeer::OnMessage(const BattleServerMessage& message) {
    if (message.Id() == MessageID::KeepAlive) SendMessage(ConstantMessage::KeepAliveAck);
    return message.Id() == MessageID::KeepAlive || message.Id() == MessageID::KeepAliveAck;
}

void BattleMessageTcpClientPeer::OnUpdateReceive(bool isFull) {
    constexpr std::int64_t quiet = 2000;
    const std::int64_t now = CurrentTimeStamp(), silence = now - LastTrafficTimeStamp();
    if (silence > LongestSilence && !isFull) {
        // Only once: asked for again, it would undo the state that the owner has chosen since.
        if (!_isTimedOut) state.Transit(State::Timeout);
        _isTimedOut = true;
        return;
    }
    _isTimedOut = false;
    // After 3000 ms of silence a keep-alive goes out, but not if the last one left only 500 ms
    // ago.
    if (silence <= quiet || now - keepAliveTimeStamp <= quiet) return;
    SendMessage(ConstantMessage::KeepAlive);
    keepAliveTimeStamp = now;
}

}  // namespace BattleRunnerModule
