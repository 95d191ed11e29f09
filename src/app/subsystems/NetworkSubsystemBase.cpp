#include "app/subsystems/NetworkSubsystemBase.h"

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

}  // namespace Subsystems
