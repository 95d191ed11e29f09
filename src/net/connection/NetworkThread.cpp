/*
 * Does the blocking work of a connection on a thread of its own. Send queues messages and wakes
 * the thread, which packs them into a buffer, writes them out and puts them on the sent list.
 * Incoming bytes are cut into frames, made into messages and put on the received list, and the
 * main thread empties both lists. Stop ends the thread without an event; a failure is reported
 * once as lost, after which the thread ends by itself. Stop is needed even then, before the next
 * Start.
 */
#include "net/connection/NetworkThread.h"

#include <stdexcept>
#include <system_error>

#include "core/log/Debug.h"
#include "core/text/HiResDateTime.h"
#include "net/messages/MessageFactory.h"

using CommonUtility::Debug;
using CommonUtility::LogTag;

namespace NetSystem {

namespace {

/// In bytes. Beyond it the server must wait until the main thread has caught up.
constexpr std::size_t MostUndelivered = 16 << 20;
/// What a message takes beside its body, roughly.
constexpr std::size_t MessageOverhead = 256;
/// A server that lets so many messages pile up does not read any more.
constexpr std::size_t MostUnsent = 100'000;

}  // namespace

NetworkThread::NetworkThread(const ConnectionSettings& settings, Events events)
    : _settings(settings),
      _events(std::move(events)),
      _sendBuffer(settings.BufferSize),
      _receiveBuffer(settings.BufferSize) {}

void NetworkThread::Start(const IPAddress& ip, int port) {
    _socket = std::make_unique<TcpSocket>(ip.Family(), _settings.NoDelay);
    // Must be reset before the thread starts, or Run would end at once after an earlier Stop.
    _stopping = false;
    _thread = std::thread([this, ip, port] { Run(ip, port); });
}

void NetworkThread::Stop() {
    if (!IsRunning()) return;
    _stopping = true;
    // The thread may be sleeping in Wait, while connecting for as long as the whole
    // ConnectTimeout.
    _socket->Wake();
    // Everything below is used by the thread without further protection or filled by it, so it may
    // be cleared only after the join. Messages that were sent but not yet told by OnSend are
    // dropped too.
    _thread.join();
    _socket.reset();
    _next = nullptr;
    _sendBuffer.Reset();
    _receiveBuffer.Reset();
    _sendMessageList.Clear();
    received.Clear();
    sent.Clear();
}

void NetworkThread::Send(MessagePtr message) {
    // The header needs the encoded message, which is made here while nobody else has it.
    if (message->Header().TotalSize() > _settings.BufferSize)
        throw std::length_error("the message is too large for a frame");
    _sendMessageList.Add(std::move(message));
    _socket->Wake();
}

void NetworkThread::Run(const IPAddress& ip, int port) {
    if (const auto failure = Connect(ip, port)) {
        // When stopping, the caller of Stop already knows of the end and needs no event.
        if (!_stopping) _events.lost(*failure);
        return;
    }
    Debug::LogFormat("({0})NetConnection OnConnectedAsync", nameID.Get(), LogTag::Network);
    _events.connected();

    constexpr std::chrono::milliseconds patience(100);
    while (!_stopping) {
        // Asks for writability only when there is something to write. An idle socket is nearly
        // always writable, and Wait would return at once again and again.
        const bool toWrite = !_sendBuffer.IsAllSended() || _next || _sendMessageList.Size() > 0;
        const auto ready = _socket->Wait(toWrite, patience);
        if (_stopping) return;
        if ((ready.read && !Read()) || (ready.write && !Write())) return _events.lost(DisconnectReason::Network);
        if (_sendMessageList.Size() > MostUnsent) {
            Debug::LogErrorFormat("({0})NetConnection: the server takes no more messages", nameID.Get(),
                                  LogTag::Network);
            return _events.lost(DisconnectReason::Network);
        }
    }
}

std::optional<DisconnectReason> NetworkThread::Connect(const IPAddress& ip, int port) {
    try {
        _socket->BeginConnect(ip, port);
    } catch (const std::system_error& error) {
        Debug::LogWarningFormat("({0})NetworkThreadOnConnectingProcess Exception: {1}", nameID.Get(), error.what(),
                                LogTag::Network);
        return DisconnectReason::TimeOut;
    }
    using std::chrono::steady_clock;
    const auto end = steady_clock::now() + std::chrono::milliseconds(_settings.ConnectTimeout);
    while (!_stopping) {
        // Rounded up, so that a rest of 0.4 ms becomes a wait of 1 ms and not a timeout before the
        // end.
        const auto rest = std::chrono::ceil<std::chrono::milliseconds>(end - steady_clock::now());
        if (rest.count() <= 0) {
            Debug::LogWarningFormat("({0})NetworkThreadOnConnectingProcess Timeout {1} secs.", nameID.Get(),
                                    _settings.ConnectTimeout, LogTag::Network);
            return DisconnectReason::TimeOut;
        }
        // Writable means that the attempt is over, for better or worse; EndConnect tells which by
        // throwing.
        if (!_socket->Wait(true, rest).write) continue;
        try {
            _socket->EndConnect();
            return {};
        } catch (const std::system_error& error) {
            Debug::LogErrorFormat("({0})NetConnection EndConnect failed !!! e: {1}", nameID.Get(), error.what(),
                                  LogTag::Network);
            return DisconnectReason::Network;
        }
    }
    // Reached only when stopping, and Run then drops the reason.
    return DisconnectReason::User;
}

bool NetworkThread::Write() {
    // New frames are packed only when the last buffer is out. If the socket takes 3000 of 5000
    // bytes, the other 2000 go first at the next call.
    if (_sendBuffer.IsAllSended()) PackFrames();
    try {
        _sendBuffer.IncreaseSendedSize(_socket->Send(_sendBuffer.Unsent()));
        return true;
    } catch (const std::system_error& error) {
        Debug::LogErrorFormat("({0})NetConnection Send failed !!! ErrorCode: {1}, e: {2}", nameID.Get(),
                              error.code().value(), error.what(), LogTag::Network);
        return false;
    }
}

void NetworkThread::PackFrames() {
    _sendBuffer.Reset();
    const auto now = ORVUtility::HiResDateTime::UtcNow();
    for (;;) {
        // A message that did not fit stays in _next and opens the next buffer, which keeps the
        // order. Send has checked its size against BufferSize, so it does not block the queue for
        // good.
        if (!_next) _next = _sendMessageList.Take();
        if (!_next || !_sendBuffer.WriteToBuffer(*_next)) return;
        _next->UpdateTimestamp(now);
        sent.Add(std::move(_next));
    }
}

bool NetworkThread::Read() {
    // The sum only grows while messages wait, since the main thread does not subtract what it
    // takes. After 17 MiB have come in, reading pauses until the list is empty, even if 10 MiB of
    // them are already handled.
    if (received.Size() == 0) _undelivered = 0;
    if (_undelivered > MostUndelivered) {
        // Unread data keeps the socket readable, so Wait would not pause; this sleep prevents a
        // busy loop. Writing goes on meanwhile.
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
        return true;
    }
    try {
        const auto size = _socket->Receive(_receiveBuffer.GetReceiveSegment());
        if (!size) return true;
        // Zero bytes mean that the server has closed its side; having nothing to read yet is the
        // empty result above.
        if (*size == 0) {
            const SentKeepAlive keepAlive = lastKeepAlive.Get();
            Debug::LogErrorFormat(
                "({0})NetConnection Receive Header Warning!!! receivedSize is ZERO keep alive {1} {2}", nameID.Get(),
                keepAlive.KeepAliveSequence, keepAlive.LastSendKeepAliveTime, LogTag::Network);
            return false;
        }
        // One receive may bring several frames or only part of one, so frames are taken until no
        // whole one is left.
        _receiveBuffer.IncreaseReceivedSize(*size);
        while (const auto frame = _receiveBuffer.TakeFrame()) AddMessage(*frame);
        return true;
    } catch (const std::system_error& error) {
        Debug::LogErrorFormat("({0})NetConnection Receive Header socket failed !!! ErrorCode: {1}, e: {2}",
                              nameID.Get(), error.code().value(), error.what(), LogTag::Network);
    } catch (const std::length_error& error) {
        // Broken messages are caught in AddMessage, so this concerns the framing itself, after
        // which the connection is given up.
        Debug::LogErrorFormat("({0})NetConnection Receive Data happened some error !!! e: {1}", nameID.Get(),
                              error.what(), LogTag::Network);
    }
    return false;
}

void NetworkThread::AddMessage(const ReceiveBuffer::Frame& frame) {
    // Counted before the message is made, so the sum also includes frames that yield no message.
    _undelivered += MessageOverhead + (frame.body ? frame.body->size() : 0);
    try {
        if (MessagePtr message = MessageFactory::CreateMessage(frame.Header, frame.body))
            received.Add(std::move(message));
    } catch (const std::exception& error) {
        // The frame has been taken out whole, so the next one can still be read; only this message
        // is lost and the connection stays.
        Debug::LogErrorFormat("({0})NetConnection Receive {1} CreateMessage failed !!!! msgId: {2}, e: {3}",
                              nameID.Get(), frame.body ? "Content" : "Header", frame.Header.MessageId(), error.what(),
                              LogTag::Network);
    }
}

}  // namespace NetSystem
