/*
 * Feeds a std::istream from a socket that may have nothing to give yet. Await starts the clock for
 * a message, and underflow refills the buffer when the stream has used it up, measured against
 * that clock.
 */
#include "tools/battle_runner/link/SocketReader.h"

#include <system_error>

#include "core/sockets/TcpSocket.h"

namespace BattleRunnerModule {

bool SocketReader::Await(std::chrono::milliseconds patience) {
    _sinceBegin.Restart();
    // Bytes left in the buffer may already begin the next message, so the socket is not asked
    // then.
    return gptr() != egptr() || _socket.Wait(false, patience).read;
}

SocketReader::int_type SocketReader::underflow() {
    constexpr std::chrono::milliseconds look(50);
    constexpr int mostLooks = 60;  // for 3 seconds, not counting those in which this thread could not run
    constexpr std::chrono::minutes longestMessage(5);
    for (int looks = 0; looks < mostLooks && _sinceBegin.Elapsed() < longestMessage; ++looks) {
        const auto count = _socket.Receive(_buffer);
        if (!count) {
            _socket.Wait(false, look);
            continue;
        }
        if (*count == 0) return traits_type::eof();
        setg(_buffer.data(), _buffer.data(), _buffer.data() + *count);
        return traits_type::to_int_type(_buffer.front());
    }
    throw std::system_error(std::make_error_code(std::errc::timed_out), "The rest of a message does not come");
}

}  // namespace BattleRunnerModule
