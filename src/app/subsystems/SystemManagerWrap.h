#pragma once

#include <memory>

#include "app/ServerTypes.h"
#include "app/subsystems/ISystemManager.h"
#include "app/subsystems/SubsystemBase.h"
#include "engine/object/Callback.h"

namespace Protocol {
class Object;
}

namespace Subsystems {

/// How a subsystem talks to the servers: through the manager to which it belongs. Without one nothing happens.
class SystemManagerWrap : public SubsystemBase {
public:
    using OnSendCallback = Engine::Callback<void(NetSystem::Message& message)>;

    /// The game server is connected and entered.
    bool IsConnected() const;
    NetSystem::LoginParameter LastLoginParameter() const;
    /// The kind of server that the last login went to.
    RemoteServerType LastLoginServerType() const;
    NetSystem::ConnectionInfo ConnectionInfo() const;

    void Send(const Utility::MemoryManagement::Counted<NetSystem::Message>& message);
    /// The callback hears that the message went out. The loading mask stays until the answer arrives; a request without
    /// one shows none.
    void Send(std::shared_ptr<Protocol::Object> message, OnSendCallback onSendCallback, bool showLoadingMask);
    /// An order of the player: he is told when the connection is lost before its answer has come.
    void SendAndShowLoadingMask(std::shared_ptr<Protocol::Object> message);
    void SendAndShowLoadingMask(std::shared_ptr<Protocol::Object> message, EMsgType responseMessageType);
    /// -1 for a type that is never sent by itself.
    int GetCorrespondingMessageId(const Protocol::RecordSchema& type) const;
    /// Messages with this id come to this subsystem from now on.
    void AddConcentratingMessage(EMsgType messageId);

    void Login(const NetSystem::LoginParameter& parameter);
    void Disconnect(bool clearToken);

protected:
    using SubsystemBase::SubsystemBase;

private:
    void ShowLoadingMask(EMsgType responseMessageType);
};

}  // namespace Subsystems
