#pragma once

#include <arpa/inet.h>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "core/sockets/IPAddress.h"
#include "net/connection/ReceiveBuffer.h"
#include "net/messages/LittleEndian.h"
#include "net/messages/MessageFactory.h"

namespace NetSystem {

inline const IPAddress Loopback(127, 0, 0, 1);

/// A server on this machine that the test plays itself, between the client's frames.
class TestPeer {
public:
    explicit TestPeer(int backlog = 8) {
        sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof address;
        if (bind(_listener, reinterpret_cast<sockaddr*>(&address), size) < 0 || listen(_listener, backlog) < 0)
            throw std::runtime_error("The test server has no port");
        getsockname(_listener, reinterpret_cast<sockaddr*>(&address), &size);
        _port = ntohs(address.sin_port);
    }
    ~TestPeer() {
        HangUp();
        close(_listener);
    }
    TestPeer(const TestPeer&) = delete;
    TestPeer& operator=(const TestPeer&) = delete;

    int Port() const { return _port; }

    /// Takes the next client that calls. False when none is there yet.
    bool Accept() {
        HangUp();
        _client = accept4(_listener, nullptr, nullptr, SOCK_NONBLOCK);
        return _client >= 0;
    }
    void HangUp() {
        if (_client >= 0) close(_client);
        _client = -1;
        _buffer.Reset();
    }
    /// Hangs up with what the client has not read yet thrown away.
    void Break() {
        const linger now{.l_onoff = 1, .l_linger = 0};
        setsockopt(_client, SOL_SOCKET, SO_LINGER, &now, sizeof now);
        HangUp();
    }

    void SendBytes(std::string_view bytes) {
        while (!bytes.empty()) {
            const auto sent = send(_client, bytes.data(), bytes.size(), MSG_NOSIGNAL);
            if (sent < 0) throw std::runtime_error("The client does not listen");
            bytes.remove_prefix(std::size_t(sent));
        }
    }
    /// Repeats the bytes until the client has taken none for a while, or so many have gone. Answers how many did.
    std::size_t SendUntilBlocked(std::string_view bytes, std::size_t most) {
        std::size_t sent = 0;
        for (pollfd writable{_client, POLLOUT}; sent < most && poll(&writable, 1, 300) > 0;) {
            const std::string_view rest = bytes.substr(sent % bytes.size());
            const auto size = send(_client, rest.data(), rest.size(), MSG_NOSIGNAL);
            if (size < 0) break;
            sent += std::size_t(size);
        }
        return sent;
    }
    void Send(MessagePtr message) { SendBytes(FrameOf(*message)); }
    static std::string FrameOf(Message& message) {
        std::string frame;
        message.Header().Serialize(frame);
        return frame + message.Serialize();
    }

    /// The next message of the client; null when none is complete yet.
    MessagePtr Receive() {
        for (;;) {
            if (const auto frame = _buffer.TakeFrame())
                return MessageFactory::CreateMessage(frame->Header, frame->body);
            const auto segment = _buffer.GetReceiveSegment();
            const auto size = recv(_client, segment.data(), segment.size(), 0);
            if (size <= 0) return nullptr;
            _buffer.IncreaseReceivedSize(std::size_t(size));
        }
    }
    /// Whether the client has hung up.
    bool IsDeserted() const {
        char byte;
        return recv(_client, &byte, 1, MSG_PEEK) == 0;
    }

private:
    const int _listener = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0);
    int _client = -1;
    int _port = 0;
    ReceiveBuffer _buffer{1 << 22};
};

}  // namespace NetSystem
