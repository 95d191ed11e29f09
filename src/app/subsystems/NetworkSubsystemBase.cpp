#include "app/subsystems/NetworkSubsystemBase.h"

#include "net/messages/Message.h"
#include "protocol/codec/Object.h"
#include "protocol/codec/Schema.h"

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
    const auto body = std::dynamic_pointer_cast<Protocol::Object>(message.Data);
    if (!body) return;
    if (const auto route = _routes.find(&body->Type()); route != _routes.end()) route->second(*body);
}

}  // namespace Subsystems
