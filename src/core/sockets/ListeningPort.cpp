/*
 * Opens a nonblocking IPv4 socket, binds it and listens, all in the constructor, so an object that
 * exists can take callers. Await only adds a wait before Accept.
 */
#include "core/sockets/ListeningPort.h"

#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <cstdint>
#include <cstring>
#include <string>
#include <system_error>

namespace NetSystem {

ListeningPort::ListeningPort(int number, Reach reach)
    : ListeningPort(number, reach == Reach::ThisMachine ? IPAddress(127, 0, 0, 1) : IPAddress(0, 0, 0, 0)) {}

ListeningPort::ListeningPort(int number, const IPAddress& own)
    : _socket(socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0)) {
    const int on = 1;
    // Lets the port be bound again while old connections to it linger in TIME_WAIT.
    setsockopt(_socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
    sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(std::uint16_t(number))};
    std::memcpy(&address.sin_addr, own.GetBytes().data(), sizeof address.sin_addr);
    socklen_t size = sizeof address;
    if (bind(_socket, reinterpret_cast<sockaddr*>(&address), size) < 0 || listen(_socket, SOMAXCONN) < 0) {
        // close may change errno, so it is saved first. The destructor does not run after a throw
        // here.
        const int error = errno;
        close(_socket);
        throw std::system_error(error, std::generic_category(), "Cannot listen at port " + std::to_string(number));
    }
    // For number 0 the system has chosen the port, which is read back here.
    getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size);
    _number = ntohs(address.sin_port);
}

ListeningPort::~ListeningPort() {
    close(_socket);
}

int ListeningPort::Accept() {
    // On Linux an accepted socket does not inherit these flags, so they are given again.
    return accept4(_socket, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
}

int ListeningPort::Await(std::chrono::milliseconds patience) {
    pollfd caller{_socket, POLLIN, 0};
    poll(&caller, 1, int(patience.count()));
    return Accept();
}

}  // namespace NetSystem
