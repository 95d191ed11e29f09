#pragma once

#include "net/DisconnectReason.h"

namespace NetSystem {

class Message;

/// Hears what happens on a connection; always on the main thread.
class IConnectionListener {
public:
    virtual ~IConnectionListener() = default;

    virtual void OnConnected() = 0;
    /// The connection lets go of the message afterwards; whoever keeps it holds it by a MessagePtr.
    virtual void OnReceiveMessage(Message& msg) = 0;
    /// Also called from inside a call that disconnects.
    virtual void OnDisconnected(DisconnectReason reason) = 0;
};

}  // namespace NetSystem
