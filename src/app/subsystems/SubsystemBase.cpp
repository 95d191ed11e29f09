/*
 * Keeps the state that subsystems share and guards the calls of their manager. Attaching and
 * detaching run their hooks once per change, InitProcess steps until the subsystem is ready, and
 * only then does Update reach OnUpdate. Services are looked up in the instance that was handed in,
 * else in the process-wide one, so several clients can live side by side.
 */
#include "app/subsystems/SubsystemBase.h"

#include <stdexcept>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManager.h"
#include "core/log/Debug.h"
#include "events/bus/EventSystem.h"
#include "events/properties/PropertyManager.h"
#include "resources/database/DataBaseManager.h"

using Utility::Database::DataBaseManager;

namespace Subsystems {

void ThrowMissing(SubsystemType systemId) {
    throw std::logic_error(Core::EnumText(systemId) + " is needed, but not attached");
}

ISystemManager* SubsystemBase::UsedSystem() const {
    return _usedSystem ? _usedSystem : SystemManager::Instance();
}

EventSystem& SubsystemBase::usedEventSystem() const {
    return _inputEventSystem ? *_inputEventSystem : EventSystem::Instance();
}

void SubsystemBase::SetUsedEventSystem(std::shared_ptr<EventSystem> eventSystem) {
    _inputEventSystem = std::move(eventSystem);
}

PropertyManager& SubsystemBase::usedPropertyManager() const {
    return _inputPropertyManager ? *_inputPropertyManager : PropertyManager::Instance();
}

void SubsystemBase::SetUsedPropertyManager(std::shared_ptr<PropertyManager> propertyManager) {
    _inputPropertyManager = std::move(propertyManager);
}

DataBaseManager* SubsystemBase::usedDataBaseSystem() const {
    // The cast down holds because SetUsedDataBaseSystem, which alone fills this field, takes a
    // DataBaseManager.
    return _inputDataBaseSystem ? static_cast<DataBaseManager*>(&*_inputDataBaseSystem) : DataBaseManager::Instance();
}

void SubsystemBase::SetUsedDataBaseSystem(DataBaseManager* database) {
    _inputDataBaseSystem = database;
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
    // Set before the hook, so that a second call from inside OnAttached returns at once.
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
    // DoInitProcess may call SetReady(true) and still answer false. The flag is therefore read
    // again after the call, or that readiness would be lost.
    return _isReady = _isReady || isDone;
}

void SubsystemBase::Update() {
    if (_isReady) OnUpdate();
}

}  // namespace Subsystems
