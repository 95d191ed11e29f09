#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <thread>

#include "core/sockets/TcpSocket.h"
#include "net/connection/INetConnection.h"
#include "net/connection/ReceiveBuffer.h"
#include "net/connection/SendBuffer.h"
#include "net/messages/MessageQueue.h"

namespace NetSystem {

/// A value that several threads read and write.
template <class T>
class Shared {
public:
    T Get() const {
        const std::lock_guard guard(_lock);
        return _value;
    }
    void Set(const T& value) {
        const std::lock_guard guard(_lock);
        _value = value;
    }

private:
    mutable std::mutex _lock;
    T _value;
};

/// The half of a connection that works beside the main thread: it connects a socket and moves messages through it.
/// All functions are called by the main thread, which finds the results in the queues.
class NetworkThread {
public:
    /// What the thread reports, from itself.
    struct Events {
        std::function<void()> connected;
        std::function<void(DisconnectReason)> lost;  ///< the last thing that the thread does
    };

    NetworkThread(const ConnectionSettings& settings, Events events);
    ~NetworkThread() { Stop(); }

    /// Throws std::system_error when there is no socket to be had.
    void Start(const IPAddress& ip, int port);
    /// Ends the connection and drops all messages. Returns when the thread has ended.
    void Stop();
    bool IsRunning() const { return _thread.joinable(); }

    /// Throws std::length_error for a message that fits no frame.
    void Send(MessagePtr message);

    MessageQueue received;
    /// Messages come back when their frames go to the socket, so that only one thread counts their holders.
    MessageQueue sent;

    // What the log says of the connection.
    Shared<std::string> nameID;
    Shared<SentKeepAlive> lastKeepAlive;

private:
    void Run(const IPAddress& ip, int port);
    /// Answers why there is no connection, if so.
    std::optional<DisconnectReason> Connect(const IPAddress& ip, int port);
    // They answer whether the connection is still good.
    bool Write();
    bool Read();
    void PackFrames();
    void AddMessage(const ReceiveBuffer::Frame& frame);

    const ConnectionSettings& _settings;
    const Events _events;

    MessageQueue _sendMessageList;
    std::unique_ptr<TcpSocket> _socket;
    std::atomic<bool> _stopping = false;
    std::thread _thread;

    // Only the thread uses these.
    MessagePtr _next;  ///< taken from the list; there was no room for it yet
    SendBuffer _sendBuffer;
    ReceiveBuffer _receiveBuffer;
    std::size_t _undelivered = 0;  ///< bytes received since the main thread last had taken all
};

}  // namespace NetSystem
