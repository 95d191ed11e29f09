#include "app/subsystems/SystemManagerWrap.h"

#include <stdexcept>

namespace Subsystems {

namespace {

[[noreturn]] void ThereIsNoConnection() {
    throw std::logic_error("The system manager has no connection");
}

}  // namespace

bool SystemManagerWrap::IsConnected() const {
    const ISystemManager* const manager = UsedSystem();
    return manager && manager->IsGameConnected();
}

const NetSystem::LoginParameter& SystemManagerWrap::LastLoginParameter() const {
    ThereIsNoConnection();
}

RemoteServerType SystemManagerWrap::LastLoginServerType() const {
    ThereIsNoConnection();
}

const NetSystem::ConnectionInfo& SystemManagerWrap::ConnectionInfo() const {
    ThereIsNoConnection();
}

void SystemManagerWrap::Send(const Utility::MemoryManagement::Counted<NetSystem::Message>&) {
    ThereIsNoConnection();
}

void SystemManagerWrap::Send(std::shared_ptr<Protocol::Object>, OnSendCallback, bool) {
    ThereIsNoConnection();
}

void SystemManagerWrap::SendAndShowLoadingMask(std::shared_ptr<Protocol::Object>) {
    ThereIsNoConnection();
}

void SystemManagerWrap::SendAndShowLoadingMask(std::shared_ptr<Protocol::Object>, EMsgType) {
    ThereIsNoConnection();
}

int SystemManagerWrap::GetCorrespondingMessageId(const Protocol::RecordSchema& type) const {
    const ISystemManager* const manager = UsedSystem();
    return manager ? manager->GetCorrespondingMessageId(type) : -1;
}

void SystemManagerWrap::AddConcentratingMessage(EMsgType messageId) {
    if (ISystemManager* const manager = UsedSystem()) manager->AddMessageToSubsystem(messageId, SubsystemId());
}

void SystemManagerWrap::Login(const NetSystem::LoginParameter& parameter) {
    if (ISystemManager* const manager = UsedSystem()) manager->Login(parameter);
}

void SystemManagerWrap::Disconnect(bool clearToken) {
    if (ISystemManager* const manager = UsedSystem()) manager->Disconnect(clearToken);
}

}  // namespace Subsystems
