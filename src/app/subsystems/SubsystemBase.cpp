#include "app/subsystems/SubsystemBase.h"

#include "app/subsystems/SystemManager.h"
#include "core/log/Debug.h"

namespace Subsystems {

ISystemManager* SubsystemBase::UsedSystem() const {
    return _usedSystem ? _usedSystem : SystemManager::Instance();
}

SubsystemBase* SubsystemBase::GetOtherSystem(SubsystemType systemId) {
    if (systemId == _subsystemId) {
        CommonUtility::Debug::LogWarning("You should not get self");
        return this;
    }
    const ISystemManager* const manager = UsedSystem();
    return manager ? manager->GetSubsystem(systemId) : nullptr;
}

void SubsystemBase::AttachToSystemManager() {
    if (_isAttached) return;
    _isAttached = true;
    OnAttached();
}

void SubsystemBase::DetachFromSystemManager() {
    if (!_isAttached) return;
    _isAttached = false;
    OnDetached();
}

bool SubsystemBase::InitProcess() {
    if (_isReady) return true;
    const bool isDone = DoInitProcess();
    return _isReady = _isReady || isDone;
}

void SubsystemBase::Update() {
    if (_isReady) OnUpdate();
}

}  // namespace Subsystems
