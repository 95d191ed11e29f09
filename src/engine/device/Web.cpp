/*
 * Runs HTTP transfers through one curl multi handle without blocking the frame. Send sets up a
 * connection and adds it to the group; a failure there is noted and reported by the next Poll.
 * Poll lets curl move the data, ends the transfers that curl reports as complete, looks for
 * time-outs among the others, and only then calls onDone. Finish drops the connection, which
 * releases the handle and any temporary file, so a transfer has one only while it runs.
 */
#include "engine/device/Web.h"

#include <curl/curl.h>
#include <netdb.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <cstring>

#include "engine/loop/Runtime.h"

namespace Engine {

namespace fs = std::filesystem;

namespace {

constexpr long MostRedirects = 10;
constexpr long ReceiveBuffer = 512 * 1024;  ///< a frame takes what one buffer after the other holds
constexpr std::uint64_t LargestInMemory = 64 << 20, LargestFile = 4ull << 30;
constexpr double LongestSilence = 60;  ///< in real seconds

std::string Encode(CURL* handle, const std::string& text) {
    const std::unique_ptr<char, decltype(&curl_free)> encoded(curl_easy_escape(handle, text.data(), int(text.size())),
                                                              &curl_free);
    return encoded.get();
}

std::string EncodeForm(CURL* handle, const std::vector<std::pair<std::string, std::string>>& form) {
    std::string encoded;
    for (const auto& [name, value] : form) {
        if (!encoded.empty()) encoded += '&';
        // Both parts are escaped, so that a separator within them is not taken for one: the value
        // a&b is sent as a%26b.
        encoded += Encode(handle, name) + '=' + Encode(handle, value);
    }
    return encoded;
}

/// Those that the environment names, and this machine, which no proxy can reach.
std::string HostsWithoutProxy() {
    // curl no longer looks at these variables once CURLOPT_NOPROXY is set, so they are read here.
    const char* named = std::getenv("no_proxy");
    if (!named) named = std::getenv("NO_PROXY");
    const std::string others = named ? named : "";
    return others == "*" ? others : "localhost,127.0.0.1,::1," + others;
}

}  // namespace

/// What a transfer needs only while it runs.
struct WebTransfer::Connection {
    explicit Connection(WebTransfer& owner) : transfer(owner), handle(curl_easy_init()) {
        if (!handle) throw std::bad_alloc();
    }
    // The handle has to leave the group before its cleanup, and the headers must outlive the
    // handle that uses them. A temporary file that KeepFile has not moved is closed and removed,
    // so a failed or cancelled transfer leaves none behind.
    ~Connection() {
        if (group) curl_multi_remove_handle(group, handle);
        curl_easy_cleanup(handle);
        curl_slist_free_all(headers);
        if (file) std::fclose(file);
        std::error_code ignored;
        if (!temporary.empty()) fs::remove(temporary, ignored);
    }

    void Configure(const fs::path& authorities);
    void OpenFile();
    /// Puts the whole answer in its place; throws when that fails.
    void KeepFile();

    // curl passes 1 as the first, unnamed size, so the second is the number of bytes. The error
    // value makes curl end the transfer.
    static std::size_t Receive(char* data, std::size_t, std::size_t size, void* connection) {
        return static_cast<Connection*>(connection)->Receive({data, size}) ? size : CURL_WRITEFUNC_ERROR;
    }
    bool Receive(std::string_view data) {
        const std::uint64_t limit = transfer._request.sizeLimit;
        // Counted before the block is stored: with a limit of 1000 and 900 taken, a block of 200
        // makes 1100 and is refused.
        if ((taken += data.size()) > (limit ? limit : file ? LargestFile : LargestInMemory)) {
            // The swap releases the memory now; clear could keep it for as long as the transfer is
            // held.
            std::string().swap(transfer._body);
            Fail(WebResult::NetworkError, "The answer is too long");
            return false;
        }
        if (!file) {
            transfer._body += data;
            return true;
        }
        if (std::fwrite(data.data(), 1, data.size(), file) == data.size()) return true;
        Fail(WebResult::FileError, "Cannot write " + temporary.string() + ": " + std::strerror(errno));
        return false;
    }
    static curl_socket_t Open(void* connection, curlsocktype, curl_sockaddr* address) {
        // The name is already resolved here, so the check sees the very address that the socket is
        // for.
        char number[NI_MAXHOST] = "";
        ::getnameinfo(&address->addr, address->addrlen, number, sizeof number, nullptr, 0, NI_NUMERICHOST);
        return static_cast<Connection*>(connection)->MayReach(number)
                   ? ::socket(address->family, address->socktype, address->protocol)
                   : CURL_SOCKET_BAD;
    }
    /// The connection may be one that another request has left open.
    static int Ask(void* connection, char* address, char*, int, int) {
        return static_cast<Connection*>(connection)->MayReach(address) ? CURL_PREREQFUNC_OK : CURL_PREREQFUNC_ABORT;
    }
    bool MayReach(const char* address) {
        if (transfer._request.mayReach(address)) return true;
        Fail(WebResult::NetworkError, "The address leads where it must not");
        return false;
    }
    /// The transfer ends so in the next poll, whatever else goes wrong.
    void Fail(WebResult result, std::string text) {
        // Only noted, because this may run inside a callback of curl, where the handle must not be
        // removed from its group as Finish would do.
        failure = result;
        failureText = std::move(text);
    }
    void ReadProgress() {
        curl_off_t received = 0, total = 0;
        long status = 0;
        curl_easy_getinfo(handle, CURLINFO_SIZE_DOWNLOAD_T, &received);
        curl_easy_getinfo(handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &total);
        curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
        transfer._received = std::uint64_t(received);
        // curl gives -1 while the length is unknown, which becomes 0.
        transfer._total = total > 0 ? std::uint64_t(total) : 0;
        transfer._status = int(status);
    }

    WebTransfer& transfer;
    CURL* const handle;
    CURLM* group = nullptr;
    curl_slist* headers = nullptr;
    char message[CURL_ERROR_SIZE] = "";
    std::string form;
    fs::path temporary;
    std::FILE* file = nullptr;
    // Running means that nothing has failed so far.
    WebResult failure = WebResult::Running;
    std::string failureText;
    std::uint64_t taken = 0;  ///< unpacked bytes
    double startedAt = 0;
    // Empty until the first Poll has looked at the transfer.
    std::optional<double> silentSince;
};

void WebTransfer::Connection::Configure(const fs::path& authorities) {
    const WebRequest& request = transfer._request;
    const auto set = [this](CURLoption option, auto value) {
        // Send catches this, so an option that curl refuses ends the transfer instead of being
        // passed over.
        if (const CURLcode result = curl_easy_setopt(handle, option, value); result != CURLE_OK)
            throw std::invalid_argument(curl_easy_strerror(result));
    };
    set(CURLOPT_ERRORBUFFER, message);
    set(CURLOPT_PRIVATE, &transfer);
    set(CURLOPT_WRITEFUNCTION, static_cast<std::size_t (*)(char*, std::size_t, std::size_t, void*)>(&Receive));
    set(CURLOPT_WRITEDATA, this);
    set(CURLOPT_BUFFERSIZE, ReceiveBuffer);
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    // A secure address leads to no other.
    set(CURLOPT_REDIR_PROTOCOLS_STR, curl_strnequal(request.url.c_str(), "http:", 5) ? "http,https" : "https");
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_MAXREDIRS, MostRedirects);
    set(CURLOPT_SSL_VERIFYPEER, 1L);
    set(CURLOPT_SSL_VERIFYHOST, 2L);
    if (!authorities.empty()) set(CURLOPT_CAINFO, authorities.c_str());
    set(CURLOPT_URL, request.url.c_str());
    set(CURLOPT_NOPROXY, HostsWithoutProxy().c_str());
    if (request.mayReach) {
        set(CURLOPT_PROXY, "");  // it alone would know the server's number
        set(CURLOPT_OPENSOCKETFUNCTION, &Open);
        set(CURLOPT_OPENSOCKETDATA, this);
        set(CURLOPT_PREREQFUNCTION, &Ask);
        set(CURLOPT_PREREQDATA, this);
    }
    // A file is kept as it lies on the server.
    if (request.file.empty()) set(CURLOPT_ACCEPT_ENCODING, "");

    for (const auto& [name, value] : request.headers) {
        // A line break would end this header and turn the rest of the text into another one.
        if ((name + value).find_first_of("\r\n") != std::string::npos)
            throw std::invalid_argument("The header " + name + " holds a line break");
        // An empty header needs the other separator, or it would be left out.
        curl_slist* const longer =
            curl_slist_append(headers, (value.empty() ? name + ";" : name + ": " + value).c_str());
        // The old list is still in headers at this point, so the destructor can free it; assigning
        // the null result directly would lose it.
        if (!longer) throw std::bad_alloc();
        headers = longer;
    }
    if (headers) set(CURLOPT_HTTPHEADER, headers);

    // curl does not copy the body. It stays valid because the request belongs to the transfer and
    // the encoded form to the connection.
    const std::string* body = request.body ? &*request.body : nullptr;
    if (!request.form.empty()) {
        form = EncodeForm(handle, request.form);
        body = &form;
    }
    // A body that is given but empty still makes a POST of size 0; only an absent one leaves a
    // GET.
    if (body) {
        set(CURLOPT_POST, 1L);
        set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(body->size()));
        set(CURLOPT_POSTFIELDS, body->c_str());
    }
}

void WebTransfer::Connection::OpenFile() {
    const fs::path& target = transfer._request.file;
    if (target.empty()) return;
    // Two transfers to one file must not mix.
    static std::atomic<int> count = 0;
    fs::create_directories(target.parent_path());
    // Lies beside the target, so that the later rename stays within one directory. The first
    // transfer to data.bin writes to data.bin.1.part.
    temporary = target;
    temporary += "." + std::to_string(++count) + ".part";
    file = std::fopen(temporary.c_str(), "wb");
    if (!file) throw std::runtime_error("Cannot write " + temporary.string() + ": " + std::strerror(errno));
}

void WebTransfer::Connection::KeepFile() {
    if (!file) return;
    // Only what has reached the disk may take the old file's place.
    const bool written = std::fflush(file) == 0 && ::fsync(::fileno(file)) == 0;
    // fclose stands first in the condition so that it runs even after a failed flush, and the
    // exchange keeps the destructor from closing the file again.
    if (std::fclose(std::exchange(file, nullptr)) != 0 || !written)
        throw std::runtime_error("Cannot write " + temporary.string() + ": " + std::strerror(errno));
    // Taken out of the request before the call: the check may cancel the transfer, and Finish
    // would then clear the function while it is still running.
    if (const auto check = std::exchange(transfer._request.check, nullptr)) check(temporary);
    if (transfer.IsDone()) return;  // the check has cancelled it
    // Replaces an older file in one step. Clearing the path afterwards tells the destructor that
    // there is nothing to remove.
    fs::rename(temporary, transfer._request.file);
    temporary.clear();
}

WebTransfer::WebTransfer(WebRequest request) : _request(std::move(request)) {}
// Defined here because Connection is incomplete in the header, and unique_ptr needs the whole type
// to delete it.
WebTransfer::~WebTransfer() = default;

float WebTransfer::Progress() const {
    // Success counts as 1 even if the server never told a size. Until then 50 of 200 bytes give
    // 0.25.
    if (_result == WebResult::Success) return 1;
    return _total > 0 ? float(std::min(double(_received) / double(_total), 1.0)) : 0;
}

void WebTransfer::Cancel() {
    // A transfer that is already over keeps its result and loses only its callback.
    if (!IsDone()) Finish(WebResult::Cancelled, "Cancelled");
    onDone = nullptr;  // others that ended in the same frame may be told first, and cancel this one
}

// The error is taken by value, since callers pass text that belongs to the connection destroyed in
// the first step.
void WebTransfer::Finish(WebResult result, std::string error) {
    _connection.reset();
    _result = result;
    _error = std::move(error);
    // Functions often hold the transfer itself, or what holds it.
    _request.check = nullptr;
}

Web::Web(Runtime& runtime) : _runtime(runtime) {
    // Static, so that curl is initialized once however many clients are made.
    static const CURLcode initialized = curl_global_init(CURL_GLOBAL_DEFAULT);
    _connections = curl_multi_init();
    if (initialized != CURLE_OK || !_connections) throw std::runtime_error("The web client cannot start");
    if (const char* const named = std::getenv("BOWSPRIT_CERTIFICATES")) certificateAuthorities = named;
    runtime.AddStep(Stage::Loads, [this] { Poll(); });
}

Web::~Web() {
    // Callers may hold transfers for longer than this object lives. Cancelling takes their handles
    // out of the group before it is cleaned up.
    for (const auto& transfer : _running) transfer->Cancel();
    curl_multi_cleanup(_connections);
}

std::shared_ptr<WebTransfer> Web::Send(WebRequest request) {
    // The constructor is private, so make_shared could not call it.
    const std::shared_ptr<WebTransfer> transfer(new WebTransfer(std::move(request)));
    auto connection = std::make_unique<WebTransfer::Connection>(*transfer);
    connection->startedAt = _runtime.Time().realNow;
    WebResult failure = WebResult::NetworkError;
    try {
        connection->Configure(certificateAuthorities);
        // From here on an exception is reported as a FileError, as when OpenFile cannot create the
        // file.
        failure = WebResult::FileError;
        connection->OpenFile();
        if (const CURLMcode result = curl_multi_add_handle(_connections, connection->handle); result != CURLM_OK)
            throw std::runtime_error(curl_multi_strerror(result));
        // Set only once the handle has been added. A null group tells the destructor not to remove
        // it, and Poll that the transfer never began.
        connection->group = _connections;
    } catch (const std::exception& error) {
        // Kept for the next Poll, so that the caller can still set onDone on the transfer
        // returned.
        connection->Fail(failure, error.what());
    }
    transfer->_connection = std::move(connection);
    _running.push_back(transfer);
    return transfer;
}

void Web::Poll() {
    if (_running.empty()) return;
    int active = 0;
    // Does what is possible without waiting; Receive, Open and Ask are called from within.
    curl_multi_perform(_connections, &active);

    int left = 0;
    while (const CURLMsg* const message = curl_multi_info_read(_connections, &left)) {
        if (message->msg != CURLMSG_DONE) continue;
        // Copied now, because the message does not outlast the removal of its handle, which Finish
        // causes.
        const CURLcode result = message->data.result;
        WebTransfer* transfer = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
        WebTransfer::Connection& connection = *transfer->_connection;
        // Must come before Finish, which drops the handle; the status is also needed for the
        // choice below.
        connection.ReadProgress();
        // Our own failure goes first: to curl, a refused address or an answer that is too long is
        // just a failed connection or write.
        if (connection.failure != WebResult::Running) {
            transfer->Finish(connection.failure, connection.failureText);
        } else if (result != CURLE_OK) {
            transfer->Finish(WebResult::NetworkError,
                             *connection.message ? connection.message : curl_easy_strerror(result));
        } else if (transfer->_status >= 400) {
            transfer->Finish(WebResult::HttpError,
                             "The server answered with status " + std::to_string(transfer->_status));
        } else {
            const auto ended = std::move(transfer->_connection);  // outlives a cancellation by the check
            WebResult outcome = WebResult::Success;
            std::string failure;
            try {
                ended->KeepFile();
            } catch (const std::exception& error) {
                outcome = WebResult::FileError;
                failure = error.what();
            }
            // If the check has cancelled the transfer, that result stands. The connection goes at
            // the end of this block and takes a file that was not kept with it.
            if (!transfer->IsDone()) transfer->Finish(outcome, std::move(failure));
        }
    }

    const double now = _runtime.Time().realNow;
    for (const auto& transfer : _running) {
        if (transfer->IsDone()) continue;
        WebTransfer::Connection& connection = *transfer->_connection;
        const std::uint64_t before = transfer->_received;
        connection.ReadProgress();
        // The first look and each new byte start the count again: with the last byte seen at 100
        // s, the transfer fails once the time is past 160 s.
        if (!connection.silentSince || transfer->_received != before) connection.silentSince = now;
        const double timeout = transfer->_request.timeout;
        // Send has failed before adding the handle, so curl will never report this transfer.
        if (!connection.group)
            transfer->Finish(connection.failure, connection.failureText);
        else if (timeout > 0 && now - connection.startedAt > timeout)
            transfer->Finish(WebResult::NetworkError, "No whole answer within the time-out");
        else if (now - *connection.silentSince > LongestSilence)
            transfer->Finish(WebResult::NetworkError, "The server has been silent for a minute");
    }

    // Callbacks may send and cancel.
    std::vector<std::shared_ptr<WebTransfer>> done;
    // Taken out of the list before any callback runs, because Send appends to it and would disturb
    // the loop. The shared pointers keep the transfers alive meanwhile.
    std::erase_if(_running, [&done](const auto& transfer) {
        if (transfer->IsDone()) done.push_back(transfer);
        return transfer->IsDone();
    });
    for (const auto& transfer : done) {
        // Moved out first, so that a callback that cancels its own transfer does not destroy the
        // function it runs in.
        const auto onDone = std::exchange(transfer->onDone, nullptr);
        _runtime.Guard("the end of a web request", [&] { onDone(*transfer); });
    }
}

}  // namespace Engine
