#include "app/subsystems/NetworkSubsystemBase.h"

#include "net/messages/Message.h"
#include "protocol/codec/Object.h"
#include "protocol/codec/Registry.h"

namespace Subsystems {

void NetworkSubsystemBase::AttachToSystemManager() {
    SystemManagerWrap::AttachToSystemManager();
    if (_wasAttached) return;
    _wasAttached = true;
    if (IsConnected()) OnConnected();
}

bool NetworkSubsystemBase::InitProcess() {
    if (IsReady()) return true;
    if (!IsConnected()) return false;
    SetReady(DoInitProcess());
    return IsReady();
}

void NetworkSubsystemBase::NotifyDisconnected(NetSystem::DisconnectReason reason) {
    SetReady(false);
    OnDisconnected(reason);
}

void NetworkSubsystemBase::AddRoute(const Protocol::RecordSchema& type, Route route) {
    AddConcentratingMessage(EMsgType(type.messageId));
    _routes[&type] = std::move(route);
}

void NetworkSubsystemBase::RouteMessage(const NetSystem::Message& message) {
    const auto route = _routes.find(Protocol::FindMessage(message.MessageId));
    if (route == _routes.end()) return;
    const auto body = message.Data ? message.GetData<Protocol::Object>() : route->first->create();
    if (&body->Type() == route->first) route->second(*body);
}

}  // namespace Subsystems
