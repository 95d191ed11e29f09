/*
 * Wraps a nonblocking TCP socket and an eventfd that can interrupt its poll. An outgoing
 * connection goes through BeginConnect, a Wait for writing and EndConnect; an accepted one is
 * ready for Send and Receive. Errors that only mean "not now" become empty results, and the others
 * are thrown.
 */
#include "core/sockets/TcpSocket.h"

#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <system_error>

namespace NetSystem {

namespace {

/// Throws the last error, unless the call only has to be repeated later.
void CheckLater() {
    if (errno != EAGAIN && errno != EWOULDBLOCK && errno != EINTR)
        throw std::system_error(errno, std::system_category());
}

}  // namespace

// Checks errno directly after the call that made the value. If the second descriptor of a
// TcpSocket fails, the first is already a complete member and gets closed.
TcpSocket::Descriptor::Descriptor(int value) : _value(value) {
    if (value < 0) throw std::system_error(errno, std::system_category());
}

TcpSocket::Descriptor::~Descriptor() {
    close(_value);
}

TcpSocket::TcpSocket(AddressFamily family, bool noDelay)
    : _socket(
          socket(family == AddressFamily::IPv6 ? AF_INET6 : AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0)),
      _wake(eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC)) {
    const int value = noDelay;
    setsockopt(_socket, IPPROTO_TCP, TCP_NODELAY, &value, sizeof value);
}

TcpSocket::TcpSocket(int accepted) : _socket(accepted), _wake(eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC)) {}

void TcpSocket::BeginConnect(const IPAddress& ip, int port) {
    const auto networkPort = htons(static_cast<std::uint16_t>(port));
    int result = 0;
    if (ip.Family() == AddressFamily::IPv6) {
        sockaddr_in6 address{.sin6_family = AF_INET6, .sin6_port = networkPort};
        std::memcpy(&address.sin6_addr, ip.GetBytes().data(), sizeof address.sin6_addr);
        result = connect(_socket, reinterpret_cast<const sockaddr*>(&address), sizeof address);
    } else {
        sockaddr_in address{.sin_family = AF_INET, .sin_port = networkPort};
        std::memcpy(&address.sin_addr, ip.GetBytes().data(), sizeof address.sin_addr);
        result = connect(_socket, reinterpret_cast<const sockaddr*>(&address), sizeof address);
    }
    // EINPROGRESS is the usual answer of a nonblocking connect; the outcome comes later, through
    // EndConnect.
    if (result < 0 && errno != EINPROGRESS) throw std::system_error(errno, std::system_category());
}

void TcpSocket::EndConnect() {
    int error = 0;
    socklen_t size = sizeof error;
    // SO_ERROR holds the result of the connect that ran in the background, and reading it clears
    // it.
    getsockopt(_socket, SOL_SOCKET, SO_ERROR, &error, &size);
    if (error != 0) throw std::system_error(error, std::system_category());
}

TcpSocket::Ready TcpSocket::Wait(bool toWrite, std::chrono::milliseconds patience) {
    // Reading is watched even when writing is wanted, so incoming data ends the wait too.
    pollfd waiting[] = {{_socket, static_cast<short>(toWrite ? POLLIN | POLLOUT : POLLIN), 0}, {_wake, POLLIN, 0}};
    if (poll(waiting, std::size(waiting), int(patience.count())) < 0) CheckLater();
    if (waiting[1].revents) {
        std::uint64_t wakes;
        // Reading sets the counter back to zero, so several wakes end just one wait. Without it,
        // every later poll would return at once.
        if (read(_wake, &wakes, sizeof wakes) < 0) CheckLater();
    }
    const int events = waiting[0].revents;
    // Errors and hang-ups count as readable, so that the caller goes on to Receive and learns of
    // them. POLLHUP with POLLOUT, for example, sets both flags.
    return {.read = (events & ~POLLOUT) != 0, .write = (events & POLLOUT) != 0};
}

void TcpSocket::Wake() {
    const std::uint64_t once = 1;
    // The counter stays above zero until Wait reads it, so a wake that comes before the wait is
    // not lost. A full counter gives EAGAIN, which is harmless because a wake is then pending
    // already.
    if (write(_wake, &once, sizeof once) < 0) CheckLater();
}

std::size_t TcpSocket::Send(std::string_view bytes) {
    // Without MSG_NOSIGNAL, sending to a closed peer would raise SIGPIPE, which ends the process
    // by default. The socket may take only part of the bytes, and the caller must send the rest
    // again.
    const auto sent = send(_socket, bytes.data(), bytes.size(), MSG_NOSIGNAL);
    if (sent >= 0) return std::size_t(sent);
    CheckLater();
    return 0;
}

std::optional<std::size_t> TcpSocket::Receive(std::span<char> bytes) {
    // The span must not be empty, since a read of no bytes also gives 0, which callers take for a
    // closed connection.
    const auto received = recv(_socket, bytes.data(), bytes.size(), 0);
    if (received >= 0) return std::size_t(received);
    CheckLater();
    return {};
}

void TcpSocket::Shutdown() {
    // The descriptor stays open until the destructor, so its number cannot pass to another file
    // while a thread still polls it.
    shutdown(_socket, SHUT_RDWR);
}

std::string TcpSocket::LocalEndPoint() const {
    sockaddr_storage address{};
    socklen_t size = sizeof address;
    getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size);
    const auto port = address.ss_family == AF_INET6 ? reinterpret_cast<const sockaddr_in6&>(address).sin6_port
                                                    : reinterpret_cast<const sockaddr_in&>(address).sin_port;
    return IPAddress::Of(reinterpret_cast<const sockaddr&>(address)).ToString() + ":" + std::to_string(ntohs(port));
}

}  // namespace NetSystem
