#include "tools/battle_runner/link/SocketReader.h"

#include <system_error>

#include "core/sockets/TcpSocket.h"

namespace BattleRunnerModule {

bool SocketReader::Await(std::chrono::milliseconds patience) {
    _sinceBegin.Restart();
    return gptr() != egptr() || _socket.Wait(false, patience).read;
}

SocketReader::int_type SocketReader::underflow() {
    constexpr std::chrono::seconds longestPause(3);
    constexpr std::chrono::minutes longestMessage(5);
    const Core::Stopwatch pause;
    while (pause.Elapsed() < longestPause && _sinceBegin.Elapsed() < longestMessage) {
        const auto count = _socket.Receive(_buffer);
        if (!count) {
            _socket.Wait(false, longestPause);
            continue;
        }
        if (*count == 0) return traits_type::eof();
        setg(_buffer.data(), _buffer.data(), _buffer.data() + *count);
        return traits_type::to_int_type(_buffer.front());
    }
    throw std::system_error(std::make_error_code(std::errc::timed_out), "The rest of a message does not come");
}

}  // namespace BattleRunnerModule
