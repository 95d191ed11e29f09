#include "tools/standin/ReplayFiles.h"

// As the installed library was built.
#define CPPHTTPLIB_OPENSSL_SUPPORT
#define CPPHTTPLIB_ZLIB_SUPPORT
#define CPPHTTPLIB_BROTLI_SUPPORT
#include <httplib.h>

#include <stdexcept>
#include <thread>

namespace Standin {

struct ReplayFiles::WebServer {
    explicit WebServer(const std::filesystem::path& certificate)
        : http((certificate / "certificate.pem").c_str(), (certificate / "key.pem").c_str()) {}

    httplib::SSLServer http;
    int port = 0;
    std::thread thread;
};

ReplayFiles::ReplayFiles(const std::filesystem::path& folder, const std::filesystem::path& certificate, int port)
    : _server(std::make_unique<WebServer>(certificate)) {
    httplib::SSLServer& http = _server->http;
    http.set_socket_options([](socket_t socket) {  // by itself it would share its port with another server
        const int yes = 1;
        ::setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    });
    if (!http.is_valid()) throw std::runtime_error("the certificate for the replays cannot be read");
    if (!http.set_mount_point("/", folder, {{"Content-Encoding", "gzip"}}))
        throw std::runtime_error("there is no folder for the replays");
    http.set_keep_alive_max_count(1);  // an open connection would hold up the end
    constexpr const char* ThisMachine = "127.0.0.1";
    _server->port = port == 0 ? http.bind_to_any_port(ThisMachine) : http.bind_to_port(ThisMachine, port) ? port : -1;
    if (_server->port < 0) throw std::runtime_error("the port for the replays is in use");
    _server->thread = std::thread([&http] { http.listen_after_bind(); });
    while (!http.is_running()) std::this_thread::yield();
}

ReplayFiles::~ReplayFiles() {
    _server->http.stop();
    _server->thread.join();
}

int ReplayFiles::PortNumber() const {
    return _server->port;
}

}  // namespace Standin
