#pragma once

#include <chrono>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "core/sockets/IPAddress.h"

namespace NetSystem {

/// A TCP connection whose calls return at once, all but Wait. They throw std::system_error when they fail.
/// One thread receives and one sends, which may be the same; others may wake it, or end the connection.
class TcpSocket {
public:
    TcpSocket(AddressFamily family, bool noDelay);
    /// Takes over the socket of a caller (ListeningPort.h).
    explicit TcpSocket(int accepted);

    void BeginConnect(const IPAddress& ip, int port);
    /// Call it when the socket is ready to write; throws when the connection was refused.
    void EndConnect();

    struct Ready {
        bool read = false;  ///< also when the connection is broken
        bool write = false;
    };
    /// Returns as soon as the socket can be read, or written to if that is wanted, when somebody wakes the thread, or
    /// when the patience ends.
    Ready Wait(bool toWrite, std::chrono::milliseconds patience);
    /// Ends the present wait, or the next one.
    void Wake();

    /// How many bytes the socket took.
    std::size_t Send(std::string_view bytes);
    /// How many bytes arrived: 0 when the peer has closed the connection, nothing when there are none yet.
    std::optional<std::size_t> Receive(std::span<char> bytes);

    /// Ends the connection in both directions; whoever waits for it learns that at once.
    void Shutdown();
    /// The own end, as "203.0.113.7:7777".
    std::string LocalEndPoint() const;

private:
    class Descriptor {
    public:
        explicit Descriptor(int value);
        ~Descriptor();
        Descriptor(const Descriptor&) = delete;
        Descriptor& operator=(const Descriptor&) = delete;
        operator int() const { return _value; }

    private:
        const int _value;
    };

    const Descriptor _socket;
    const Descriptor _wake;
};

}  // namespace NetSystem
