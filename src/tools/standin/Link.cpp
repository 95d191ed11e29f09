#include "tools/standin/Link.h"

#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <system_error>

#include "protocol/codec/Codec.h"
#include "protocol/codec/Schema.h"

namespace Standin {

namespace {

constexpr int LargestBody = 1 << 20;
constexpr std::size_t MostUnsentBytes = 16 << 20;
constexpr int On = 1;

bool MustWait() {
    return errno == EAGAIN || errno == EINTR;
}

}  // namespace

Link::Link(int socket) : _socket(socket), _received(LargestBody) {
    setsockopt(_socket, IPPROTO_TCP, TCP_NODELAY, &On, sizeof On);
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
    if (_state == State::Closing) Cut();
}

void Link::Close() {
    if (IsOpen()) _state = State::Closing;
}

Port::Port(int number) : _socket(socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0)) {
    setsockopt(_socket, SOL_SOCKET, SO_REUSEADDR, &On, sizeof On);
    sockaddr_in address{
        .sin_family = AF_INET, .sin_port = htons(std::uint16_t(number)), .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    if (bind(_socket, reinterpret_cast<sockaddr*>(&address), size) < 0 || listen(_socket, SOMAXCONN) < 0) {
        const int error = errno;
        close(_socket);
        throw std::system_error(error, std::generic_category(), "Cannot listen at port " + std::to_string(number));
    }
    getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size);
    _number = ntohs(address.sin_port);
}

Port::~Port() {
    close(_socket);
}

std::unique_ptr<Link> Port::Accept() {
    const int caller = accept4(_socket, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
    return caller < 0 ? nullptr : std::make_unique<Link>(caller);
}

}  // namespace Standin
