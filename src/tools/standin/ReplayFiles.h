#pragma once

#include <filesystem>
#include <memory>

namespace Standin {

/// A web server on this machine for the replays of battles, which lie packed in a folder. It has threads of its own.
class ReplayFiles {
public:
    /// The second folder holds certificate.pem and key.pem; port 0 takes any free one. Throws std::runtime_error when
    /// the port is in use or the certificate cannot be read.
    ReplayFiles(const std::filesystem::path& folder, const std::filesystem::path& certificate, int port);
    ~ReplayFiles();

    int PortNumber() const;

private:
    struct WebServer;
    std::unique_ptr<WebServer> _server;
};

}  // namespace Standin
