#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "core/sockets/IPAddress.h"
#include "core/types/DateTime.h"
#include "net/DisconnectReason.h"
#include "net/messages/Message.h"

namespace NetSystem {

class IConnectionListener;

/// Times are in milliseconds, sizes in bytes.
struct ConnectionSettings {
    std::string Name;
    int BufferSize = 1'048'576;  ///< no frame may be larger
    int RetryCount = 0;          ///< so often a lost connection is made anew by itself
    int ConnectTimeout = 10'000;
    bool NoDelay = false;
};

/// The last keep-alive that went out on a connection.
struct SentKeepAlive {
    std::uint32_t KeepAliveSequence = 0;
    Core::DateTime LastSendKeepAliveTime;
};

/// A connection to a server that can be made, lost and made again. Main thread only; everything that happens on it is
/// told from inside Update, and a disconnect from inside Disconnect as well.
class INetConnection {
public:
    virtual ~INetConnection() = default;

    virtual const ConnectionSettings& Settings() const = 0;
    /// The name with the id of the socket and the tag, as it stands in the log: "GameConnection:7:1001".
    virtual std::string NameID() const = 0;
    virtual const std::string& Tag() const = 0;
    virtual void SetTag(const std::string& value) = 0;

    virtual SentKeepAlive LastKeepAlive() const = 0;
    virtual void SetLastKeepAlive(const SentKeepAlive& sent) = 0;

    virtual const std::optional<IPAddress>& Ip() const = 0;
    virtual int Port() const = 0;
    virtual bool IsConnected() const = 0;

    /// The listener must outlive the connection or be replaced.
    virtual void SetConnectionListener(IConnectionListener* listener) = 0;
    /// Starts to connect. False when the connection is not at rest.
    virtual bool Connect(const IPAddress& ip, int port) = 0;
    virtual void Disconnect(DisconnectReason reason = DisconnectReason::User) = 0;
    /// The per-frame step.
    virtual void Update() = 0;
    /// Messages that cannot be sent are dropped with a warning.
    virtual void Send(MessagePtr message) = 0;
};

}  // namespace NetSystem
