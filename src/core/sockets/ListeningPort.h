#pragma once

#include <chrono>

#include "core/sockets/IPAddress.h"

namespace NetSystem {

/// A TCP port at which others call. Its calls return at once, all but Await.
class ListeningPort {
public:
    enum class Reach { ThisMachine, AnyAddress };

    /// 0 takes any free one. Throws std::system_error when it cannot be had.
    ListeningPort(int number, Reach reach);
    /// Only for those who call at this IPv4 address of the machine; 0.0.0.0 stands for any.
    ListeningPort(int number, const IPAddress& own);
    ~ListeningPort();
    ListeningPort(const ListeningPort&) = delete;
    ListeningPort& operator=(const ListeningPort&) = delete;

    int Number() const { return _number; }
    /// Can be read as soon as somebody calls.
    int Socket() const { return _socket; }
    /// The socket of the next caller, which is the receiver's to close, or -1 when nobody is calling.
    int Accept();
    /// The same, but it waits for a caller until the patience ends.
    int Await(std::chrono::milliseconds patience);

private:
    const int _socket;
    int _number = 0;
};

}  // namespace NetSystem
