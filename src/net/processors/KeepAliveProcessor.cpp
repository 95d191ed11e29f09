/*
 * Alternates between two states while connected: Send, where a keep-alive goes out once the
 * interval is over or one is forced, and WaitServer, where any real traffic ends the wait and
 * silence ends the connection. Apart from that, it counts keep-alives sent and received to learn
 * which one the server has answered, and HasServerRead draws on this.
 */
#include "net/processors/KeepAliveProcessor.h"

#include "core/log/Debug.h"
#include "net/messages/CustomerClassMessage.h"
#include "net/messages/TransportMessages.h"
#include "protocol/messages/MessageIds.h"

using CommonUtility::Debug;
using CommonUtility::LogTag;

namespace NetSystem {

void KeepAliveProcessor::SendKeepAliveMessage() {
    // In Send nothing is being waited for, and the next keep-alive is left to the interval.
    if (_state.Current() == KeepAliveState::Send) return;
    _state.Transit(KeepAliveState::Send);
    _forceResend = true;
}

bool KeepAliveProcessor::HasServerRead(std::chrono::nanoseconds ago) {
    // _sinceAnswered runs from when the question went out, not from its answer. If that was 2
    // seconds ago, whatever was sent 5 seconds ago came before it and has been read; for 1 second
    // ago this proves nothing.
    if (_sinceAnswered && _sinceAnswered->Elapsed() < ago) return true;
    if (_state.Tick() == KeepAliveState::Send) {
        _forceResend = true;
        _newTrafficEvent = false;  // what came before the question is no answer
    }
    return false;
}

void KeepAliveProcessor::OnConnected(INetConnection&) {
    _newTrafficEvent = false;
    _state.Transit(KeepAliveState::Send);
    _sqNum = 0;
    _receivedNum = 0;
    _question = 0;
    // An answer from the previous connection must not vouch for what is sent on this one.
    _sinceAnswered.reset();
}

void KeepAliveProcessor::OnDisconnected(INetConnection&, DisconnectReason) {
    _newTrafficEvent = false;
    _state.Transit(KeepAliveState::None);
}

bool KeepAliveProcessor::PreprocessReceivedMessage(INetConnection&, Message& message, IConnectionListener*) {
    if (message.MessageId != int(EMsgType::MSG_SERVER_KEEP_ALIVE)) {
        // A message marked IsTimeout is no sign of life from the server.
        if (!message.IsTimeout) _newTrafficEvent = true;
        return false;
    }
    if (_state.Tick() != KeepAliveState::Send) _state.Transit(KeepAliveState::Send);
    // The nth answer belongs to the nth keep-alive, so counting is enough and the number inside
    // the message is not needed.
    if (++_receivedNum >= _question) _sinceAnswered = _sinceQuestion;
    return true;
}

void KeepAliveProcessor::Update(INetConnection& connection, IConnectionListener*, float) {
    if (!connection.IsConnected()) return;
    switch (_state.Tick()) {
        case KeepAliveState::None:
            break;
        case KeepAliveState::Send:
            if (_state.Elapsed() >= _sendInterval || _forceResend) Send(connection);
            break;
        case KeepAliveState::WaitServer:
            // Tested before the timeout, so traffic that arrived by this frame still saves the
            // connection.
            if (_newTrafficEvent) {
                _newTrafficEvent = false;
                _state.Transit(KeepAliveState::Send);
            } else if (_state.Elapsed() >= _timeOutInterval) {
                Debug::LogErrorFormat("({0})[Keep Alive] Not received keep alive package id {1} over {2} seconds",
                                      connection.NameID(), _sqNum, _timeOutInterval, LogTag::Network);
                connection.Disconnect(DisconnectReason::KeepAliveFail);
            }
            break;
    }
}

void KeepAliveProcessor::Send(INetConnection& connection) {
    _forceResend = false;
    // This can happen in normal use, when other traffic ended the wait before the answer came.
    if (_sqNum != _receivedNum)
        Debug::LogWarningFormat("({0})[Keep Alive] sequence number is not matched: s/r = {1}/{2}", connection.NameID(),
                                _sqNum, _receivedNum, LogTag::Network);
    auto keepAlive = std::make_shared<Wire::MSG_SERVER_KEEP_ALIVE>();
    keepAlive->sequentialNum = ++_sqNum;
    connection.Send(CustomerClassMessage::Allocate(int(EMsgType::MSG_SERVER_KEEP_ALIVE), std::move(keepAlive)));
    connection.SetLastKeepAlive({.KeepAliveSequence = _sqNum, .LastSendKeepAliveTime = Core::DateTime::Now()});
    // The stopwatch restarts only when no question is open. Say 1 is the question and 2 goes out
    // before any answer: the question stays 1, and the first answer is timed from 1. Restarting at
    // 2 would make that answer seem to cover what was sent between them. The next to go out, 3,
    // becomes the new question.
    if (_receivedNum >= _question) {
        _question = _sqNum;
        _sinceQuestion.Restart();
    }
    _state.Transit(KeepAliveState::WaitServer);
}

}  // namespace NetSystem
