#pragma once

#include "net/connection/INetConnection.h"

namespace NetSystem {

/// A step in the chain between a server connection and its listener. It sees everything that passes and may hold
/// messages back, send its own, or hand some straight to the listener, of which there may be none.
class IMessagePreprocessor {
public:
    virtual ~IMessagePreprocessor() = default;

    virtual void OnConnected(INetConnection&) {}
    virtual void OnDisconnected(INetConnection&, DisconnectReason) {}
    /// True keeps the message from all that come after this step.
    virtual bool PreprocessReceivedMessage(INetConnection&, Message&, IConnectionListener*) { return false; }
    /// True keeps the message from being sent.
    virtual bool PreprocessSendMessage(INetConnection&, Message&) { return false; }
    /// Called in every frame, connected or not. `dt` is the time since the last one in seconds.
    virtual void Update(INetConnection&, IConnectionListener*, [[maybe_unused]] float dt) {}
};

}  // namespace NetSystem
