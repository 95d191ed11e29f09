#include "app/tables/TableSystem.h"

#include "app/subsystems/SubsystemClasses.h"

REGISTER_SUBSYSTEM(TableSystem);

using CommonUtility::EventSystem::EventSystem;

const std::string TableSystem::SettingPath =
    "Assets/PublicAssets" + std::string(Tavrin::Modules::SettingModule::SubFolder);

TableSystem::TableSystem() : SubsystemBase(SubsystemType::TableSystem) {}

EventSystem& TableSystem::UsedEventSystem() const {
    return _inputEventSystem ? *_inputEventSystem : EventSystem::Instance();
}

void TableSystem::SetUsedEventSystem(std::shared_ptr<EventSystem> eventSystem) {
    _inputEventSystem = std::move(eventSystem);
}

bool TableSystem::CheckTableDataCheckSum() {
    return false;
}

void TableSystem::OnAttached() {}

void TableSystem::OnDetached() {}

bool TableSystem::DoInitProcess() {
    return false;
}
