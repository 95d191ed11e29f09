#pragma once

#include <functional>
#include <map>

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

    /// Asks for the message that the handler takes, in OnAttached: `Handle(&TestSystem::OnServerTime)`.
    template <class System, class Body>
    void Handle(void (System::*handler)(const Body&)) {
        AddRoute(Body::Schema, [this, handler](const Protocol::Object& body) {
            (static_cast<System*>(this)->*handler)(static_cast<const Body&>(body));
        });
    }
    /// For OnReceiveMessage: hands the body to its handler. A message without a handler or a body is passed over.
    void RouteMessage(const NetSystem::Message& message);

    // Hooks.
    /// Also right after OnAttached when the server is connected by then.
    virtual void OnConnected() = 0;
    virtual void OnDisconnected([[maybe_unused]] NetSystem::DisconnectReason reason) {}
    /// The messages that the subsystem asked for, ready or not.
    virtual void OnReceiveMessage(NetSystem::Message& message) = 0;

private:
    using Route = std::function<void(const Protocol::Object& body)>;

    void AddRoute(const Protocol::RecordSchema& type, Route route);

    std::map<const Protocol::RecordSchema*, Route> _routes;
    bool _wasAttached = false;
};

}  // namespace Subsystems
