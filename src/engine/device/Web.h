#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/object/Callback.h"

namespace Engine {

class Runtime;

/// What to ask a web server for: a GET, or a POST when a body or a form is given.
struct WebRequest {
    std::string url;  ///< http or https
    std::vector<std::pair<std::string, std::string>> headers;
    std::optional<std::string> body;
    /// Sent as a web page's form would be; takes the place of a body.
    std::vector<std::pair<std::string, std::string>> form;
    /// For the whole transfer, in real seconds; 0 for as long as it takes.
    double timeout = 0;
    /// In bytes, unpacked; a longer answer is a NetworkError. 0 stands for 64 MiB in memory and 4 GiB in a file.
    std::uint64_t sizeLimit = 0;
    /// Asked with the number of the server, as in "203.0.113.7", before anything is sent to it, also after a redirect.
    /// What it refuses is a NetworkError. Such a request takes no proxy, which would hide the number.
    std::function<bool(const std::string& address)> mayReach;

    /// Where the answer is kept instead of in memory. It arrives under a temporary name and takes the file's place only
    /// when it is whole, so the file is never seen half written; after a failure it is as before.
    std::filesystem::path file;
    /// Looks at the whole answer under its temporary name; throws when it is not what was asked for.
    std::function<void(const std::filesystem::path& arrived)> check;
};

enum class WebResult {
    Running,
    Success,
    NetworkError,  ///< no whole answer: no connection, cut off, too late or long, a certificate that is not trusted
    HttpError,     ///< the server answered with a status of 400 or more
    FileError,     ///< the answer came, but could not be written or failed the check
    Cancelled,
};

/// A request on its way. Dropping it does not stop the transfer; Cancel does.
class WebTransfer {
public:
    ~WebTransfer();
    WebTransfer(const WebTransfer&) = delete;
    WebTransfer& operator=(const WebTransfer&) = delete;

    const std::string& Url() const { return _request.url; }
    bool IsDone() const { return _result != WebResult::Running; }
    WebResult Result() const { return _result; }
    /// What went wrong, for people; empty while nothing did.
    const std::string& Error() const { return _error; }
    /// The server's status (200, 404 ...); 0 until it answers.
    int Status() const { return _status; }
    /// The answer, unless it went to a file. An HttpError has one too.
    const std::string& Body() const { return _body; }

    std::uint64_t ReceivedBytes() const { return _received; }
    /// 0 while the server has not told.
    std::uint64_t TotalBytes() const { return _total; }
    /// From 0 to 1; 0 while the size is unknown.
    float Progress() const;

    /// Ends the transfer at once, without calling onDone.
    void Cancel();

    /// Called once in Stage::Loads when the transfer is over, unless it was cancelled. That is never inside Web::Send.
    Callback<void(WebTransfer&)> onDone;

private:
    friend class Web;
    struct Connection;

    explicit WebTransfer(WebRequest request);
    void Finish(WebResult result, std::string error);

    WebRequest _request;
    std::unique_ptr<Connection> _connection;  ///< until it is over
    WebResult _result = WebResult::Running;
    std::string _error, _body;
    int _status = 0;
    std::uint64_t _received = 0, _total = 0;
};

/// Web requests, moved on once a frame. They take the proxy that http_proxy or https_proxy names, though never to this
/// machine. Certificates are always checked. A transfer may be as slow as it likes, but one
/// that brings no byte for a minute has failed.
class Web {
public:
    explicit Web(Runtime& runtime);
    ~Web();

    /// `co_await` the transfer, or set its onDone.
    std::shared_ptr<WebTransfer> Send(WebRequest request);

    /// A file of certificate authorities to trust instead of the system's own. BOWSPRIT_CERTIFICATES names it at the
    /// start.
    std::filesystem::path certificateAuthorities;

private:
    void Poll();

    Runtime& _runtime;
    void* _connections;
    std::vector<std::shared_ptr<WebTransfer>> _running;
};

}  // namespace Engine
