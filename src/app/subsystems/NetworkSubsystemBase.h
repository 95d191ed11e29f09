#pragma once

#include "app/subsystems/SystemManagerWrap.h"
#include "net/DisconnectReason.h"

namespace Subsystems {

/// A subsystem that hears from the game server. It initialises only while the server is connected and is no longer
/// ready when the connection is lost.
class NetworkSubsystemBase : public SystemManagerWrap {
public:
    void AttachToSystemManager() override;
    /// What DoInitProcess answers alone counts, not what it sets.
    bool InitProcess() override;

    // For managers.
    void NotifyConnected() { OnConnected(); }
    void NotifyDisconnected(NetSystem::DisconnectReason reason);
    void DispatchMessage(NetSystem::Message& message) { OnReceiveMessage(message); }

protected:
    using SystemManagerWrap::SystemManagerWrap;

    // Hooks.
    /// Also right after OnAttached when the server is connected by then.
    virtual void OnConnected() = 0;
    virtual void OnDisconnected([[maybe_unused]] NetSystem::DisconnectReason reason) {}
    /// The messages that the subsystem asked for, ready or not.
    virtual void OnReceiveMessage(NetSystem::Message& message) = 0;

private:
    bool _wasAttached = false;
};

}  // namespace Subsystems
