#pragma once

#include <cstdint>

#include "app/SubsystemType.h"
#include "core/memory/Counted.h"

struct ProtocolVersion;
enum class EMsgType : std::int32_t;

namespace NetSystem {
class ConnectionInfo;
class Message;
struct LoginParameter;
}  // namespace NetSystem

namespace Protocol {
struct RecordSchema;
}

namespace Subsystems {

class SubsystemBase;

/// What subsystems and windows see of the manager to which a client's subsystems belong.
class ISystemManager {
public:
    virtual bool IsAllSystemReady() const = 0;
    virtual const ProtocolVersion& ClientProtocolVersion() const = 0;
    /// Of the last login.
    virtual const NetSystem::LoginParameter& LoginParameter() const = 0;
    virtual const NetSystem::ConnectionInfo& ConnectionInfo() const = 0;
    /// The game server is connected and entered.
    virtual bool IsGameConnected() const = 0;

    /// The attached subsystem, ready or not, or null.
    virtual SubsystemBase* GetSubsystem(SubsystemType subsystemId) const = 0;

    virtual void Send(const Utility::MemoryManagement::Counted<NetSystem::Message>& message) = 0;
    /// Covers the screen until a message with this id arrives.
    virtual void ShowWaitingResponseMessageBox(EMsgType responseMessageType) = 0;
    /// Messages with this id go to this subsystem, which must be the only one to ask for them.
    virtual void AddMessageToSubsystem(EMsgType messageId, SubsystemType subsystemId) = 0;
    /// -1 for a type that is never sent by itself.
    virtual int GetCorrespondingMessageId(const Protocol::RecordSchema& type) const = 0;

    virtual void Login(const NetSystem::LoginParameter& parameter) = 0;
    /// With clearToken the next login begins at the login server.
    virtual void Disconnect(bool clearToken) = 0;

protected:
    ~ISystemManager() = default;
};

}  // namespace Subsystems
