#pragma once

// As the installed library was built.
#define CPPHTTPLIB_OPENSSL_SUPPORT
#define CPPHTTPLIB_ZLIB_SUPPORT
#define CPPHTTPLIB_BROTLI_SUPPORT
#include <httplib.h>

#include <atomic>
#include <functional>
#include <string>
#include <thread>

namespace Engine {

/// A web server on this machine for the length of a test.
class TestServer {
public:
    /// `serve` says what the server answers.
    explicit TestServer(const std::function<void(httplib::Server&)>& serve)
        : TestServer(std::make_unique<httplib::Server>(), "http", serve) {}
    TestServer(std::unique_ptr<httplib::Server> server, std::string scheme,
               const std::function<void(httplib::Server&)>& serve)
        : _server(std::move(server)), _scheme(std::move(scheme)) {
        serve(*_server);
        _server->set_keep_alive_max_count(1);  // an open connection would hold up the server's end
        _port = _server->bind_to_any_port("127.0.0.1");
        _thread = std::thread([this] { _server->listen_after_bind(); });
        while (!_server->is_running()) std::this_thread::yield();
    }
    ~TestServer() {
        _server->stop();
        _thread.join();
    }
    TestServer(const TestServer&) = delete;
    TestServer& operator=(const TestServer&) = delete;

    std::string Url(const std::string& path) const { return _scheme + "://localhost:" + std::to_string(_port) + path; }

private:
    std::unique_ptr<httplib::Server> _server;
    std::string _scheme;
    int _port;
    std::thread _thread;
};

/// Holds the server back in the middle of an answer until the test has looked.
class Gate {
public:
    ~Gate() { Open(); }
    void Open() {
        *_open = true;
        _open->notify_all();
    }
    void Wait() const { _open->wait(false); }

    /// Answers with the content, whose second half waits for the gate.
    void AnswerInHalves(httplib::Response& response, const std::string& content) const {
        response.set_content_provider(
            content.size(), "application/octet-stream",
            [open = _open, content](std::size_t offset, std::size_t length, httplib::DataSink& sink) {
                const std::size_t half = content.size() / 2;
                if (offset >= half) open->wait(false);
                return sink.write(content.data() + offset, std::min(length, offset < half ? half - offset : length));
            });
    }

private:
    /// An answer may still be on its way when the gate is gone.
    const std::shared_ptr<std::atomic<bool>> _open = std::make_shared<std::atomic<bool>>(false);
};

/// Answers with half of the content and then hangs up.
inline void AnswerCutOff(httplib::Response& response, const std::string& content) {
    response.set_content_provider(content.size(), "application/octet-stream",
                                  [content](std::size_t offset, std::size_t, httplib::DataSink& sink) {
                                      return offset == 0 && sink.write(content.data(), content.size() / 2);
                                  });
}

}  // namespace Engine
