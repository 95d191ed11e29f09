#include "tools/standin/Link.h"

#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>

#include "protocol/codec/Codec.h"
#include "protocol/codec/Schema.h"

namespace Standin {

namespace {

constexpr int LargestBody = 1 << 20;
constexpr std::size_t MostUnsentBytes = 16 << 20;

bool MustWait() {
    return errno == EAGAIN || errno == EINTR;
}

}  // namespace

Link::Link(int socket) : _socket(socket), _received(LargestBody) {
    const int on = 1;
    setsockopt(_socket, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
}

Link::~Link() {
    close(_socket);
}

void Link::Read() {
    if (!IsOpen()) return;
    const std::span<char> room = _received.GetReceiveSegment();
    const auto size = recv(_socket, room.data(), room.size(), 0);
    if (size > 0)
        _received.IncreaseReceivedSize(std::size_t(size));
    else if (size == 0 || !MustWait())
        Cut();
}

std::optional<NetSystem::ReceiveBuffer::Frame> Link::TakeFrame() {
    return IsOpen() ? _received.TakeFrame() : std::nullopt;
}

void Link::Send(int messageId, std::string_view body) {
    if (!IsOpen()) return;
    NetSystem::Header(messageId, int(body.size())).Serialize(_unsent);
    _unsent += body;
    if (_unsent.size() > MostUnsentBytes) Cut();
}

void Link::Send(const Protocol::Object& message) {
    Send(message.Type().messageId, Protocol::Encode(message));
}

void Link::Flush(std::int64_t now) {
    if (IsGone() || (IsOpen() && now < _heldUntil)) return;
    if (!_unsent.empty()) {
        const auto sent = send(_socket, _unsent.data(), _unsent.size(), MSG_NOSIGNAL);
        if (sent >= 0)
            _unsent.erase(0, std::size_t(sent));
        else if (!MustWait())
            Cut();
    }
    _flushed = _unsent.size();
    if (_state == State::Closing && _withheld.empty()) Cut();
}

void Link::Withhold() {
    _withheld += std::string_view(_unsent).substr(_flushed);
    _unsent.resize(_flushed);
}

void Link::Close() {
    if (IsOpen()) _state = State::Closing;
}

}  // namespace Standin
