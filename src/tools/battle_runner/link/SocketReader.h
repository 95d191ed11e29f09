#pragma once

#include <array>
#include <chrono>
#include <streambuf>

#include "core/types/Stopwatch.h"

namespace NetSystem {
class TcpSocket;
}

namespace BattleRunnerModule {

/// What arrives at a socket, as a stream. Reading waits for the rest of a message, though not for ever: it throws
/// std::system_error when nothing comes for some seconds, or the whole takes minutes.
class SocketReader : public std::streambuf {
public:
    explicit SocketReader(NetSystem::TcpSocket& socket) : _socket(socket) {}

    /// Whether a message begins before the patience ends, or the connection is over.
    bool Await(std::chrono::milliseconds patience);

private:
    int_type underflow() override;

    NetSystem::TcpSocket& _socket;
    std::array<char, 64 << 10> _buffer;
    Core::Stopwatch _sinceBegin;
};

}  // namespace BattleRunnerModule
