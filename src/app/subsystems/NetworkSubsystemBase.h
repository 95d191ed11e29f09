#pragma once

#include <chrono>
#include <deque>
#include <functional>
#include <map>

#include "app/subsystems/SystemManagerWrap.h"
#include "engine/loop/Routine.h"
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
    void NotifyConnected();
    void NotifyDisconnected(NetSystem::DisconnectReason reason);
    void DispatchMessage(NetSystem::Message& message);

    // A load that is refused or not answered is sent again after a pause. After the quiet refusals the subsystem hears
    // of them and the pause is longer; after the most the server is asked only once a minute.
    static constexpr std::chrono::seconds LoadAgainAfter{3};
    static constexpr int QuietRefusals = 3, MostRefusals = 12;

protected:
    using SystemManagerWrap::SystemManagerWrap;

    /// Asks for the message that the handler takes, in OnAttached: `Handle(&TestSystem::OnServerTime)`.
    template <class System, class Body>
    void Handle(void (System::*handler)(const Body&)) {
        AddRoute(Body::Schema, [this, handler](const Protocol::Object& body) {
            (static_cast<System*>(this)->*handler)(static_cast<const Body&>(body));
        });
    }
    /// Asks for what the subsystem has to know, and again while the server refuses.
    void Load(std::shared_ptr<Protocol::Object> request, bool showLoadingMask = true);
    template <class Request>
    void Load(bool showLoadingMask = true) {
        Load(std::make_shared<Request>(), showLoadingMask);
    }
    /// Asks for somebody who waits for the answer. A question that is lost with the connection is asked again on the
    /// next one, and one that is asked without a connection as soon as there is one. A server that is busy is asked
    /// again, about what the player has earned until it has judged. He is told of its last refusal alone.
    void Inquire(std::shared_ptr<Protocol::Object> request, bool showLoadingMask = true);

    /// For OnReceiveMessage: hands the body to its handler. A frame without a body counts as one without fields.
    void RouteMessage(const NetSystem::Message& message);

    // Hooks.
    /// Also right after OnAttached when the server is connected by then.
    virtual void OnConnected() = 0;
    virtual void OnDisconnected([[maybe_unused]] NetSystem::DisconnectReason reason) {}
    /// The messages that the subsystem asked for, ready or not.
    virtual void OnReceiveMessage(NetSystem::Message& message) = 0;

private:
    using Route = std::function<void(const Protocol::Object& body)>;
    /// A request whose answer is still to come.
    struct Asked {
        std::shared_ptr<Protocol::Object> request;
        bool isInquiry;
        int refusals = 0;  ///< below zero, connections that ended before the answer
    };

    void Ask(Asked asked, bool showLoadingMask);
    /// Sends a load that was refused again later. Answers whether the subsystem need not hear of it.
    bool IsAskedAgain(const NetSystem::Message& answer);
    static Engine::Routine AskAgain(Engine::Ref<NetworkSubsystemBase> self, int connection, Asked asked);

    void AddRoute(const Protocol::RecordSchema& type, Route route);

    std::map<const Protocol::RecordSchema*, Route> _routes;
    std::map<int, std::deque<Asked>> _asked;  ///< by the answer's id, oldest first
    int _connection = 0;                      ///< counts connections
    bool _wasAttached = false;
};

}  // namespace Subsystems
