/*
 * Connects a set of subsystems to a connection, event bus and property store that belong to one
 * object instead of the process, so that several clients can run side by side. The owner calls
 * Login and then Update in each frame. Update drives the connection, starts subsystems once those
 * they depend on are ready, and delivers queued events. Incoming messages go to the subsystem that
 * has claimed their id. A new connection resets readiness, so everything is initialized again.
 */
#pragma once

#include <map>
#include <set>

#include "app/subsystems/NetworkSubsystemBase.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "events/bus/EventSystem.h"
#include "events/properties/PropertyManager.h"
#include "net/ConnectionController.h"
#include "protocol/codec/Schema.h"
#include "resources/database/DataBaseManager.h"

namespace Standin {

/// One of many clients in a process: a manager with a connection, a bus, properties and a database of its own.
class OwnClient final : public Subsystems::ISystemManager,
                        public NetSystem::IConnectionListener,
                        public CommonUtility::EventSystem::IEventExecuteEntry {
public:
    using Subsystem = std::shared_ptr<Subsystems::SubsystemBase>;

    // Each subsystem gets its manager, bus, properties and database before it is attached, so its
    // attach code can already use them. While attaching it finds only itself and those earlier in
    // the list. Ids must differ, as the map holds one subsystem per id.
    explicit OwnClient(const std::vector<Subsystem>& subsystems) {
        _connection.SetConnectionListener(this);
        bus->SetExecuteEntry(this);
        auto& database = Utility::Database::DataBaseManager::Allocate();
        for (const Subsystem& subsystem : subsystems) {
            subsystem->SetUsedSystem(this);
            subsystem->SetUsedEventSystem(bus);
            subsystem->SetUsedPropertyManager(properties);
            subsystem->SetUsedDataBaseSystem(&database);
            _subsystems[subsystem->SubsystemId()] = subsystem;
            subsystem->AttachToSystemManager();
        }
    }
    // Disconnects first, while the subsystems are still attached and can be told. The bus is
    // shared and may outlive this client, so its pointer back is cleared.
    ~OwnClient() override {
        Disconnect(true);
        for (const auto& [id, subsystem] : _subsystems) subsystem->DetachFromSystemManager();
        _connection.ClearConnectionListener();
        bus->SetExecuteEntry(nullptr);
    }

    template <class T>
    T& Get() const {
        // T must be among the subsystems given to the constructor, since a reference is returned.
        return *Subsystems::SystemManagerExtension::GetSubsystem<T>(this);
    }
    /// In each frame.
    void Update() {
        _connection.Update();
        const auto isReady = [this](SubsystemType id) { return _ready.contains(id); };
        // Goes by ascending id, and _ready grows on the way. If 5 needs 3, both can become ready
        // in one frame; if 3 needs 5, it waits for the next. An InitProcess that returns false is
        // tried again in the next frame.
        for (const auto& [id, subsystem] : _subsystems) {
            const auto& needed = subsystem->DependencySystems();
            if (!isReady(id) && std::all_of(needed.begin(), needed.end(), isReady) && subsystem->InitProcess())
                _ready.insert(id);
            subsystem->Update();
        }
        // Comes last, so that events queued by the connection or the subsystems in this frame are
        // delivered in it.
        bus->ExecuteProcess();
    }

    // Comparing sizes is enough, because _ready takes only ids from _subsystems. The connection is
    // asked as well, since _ready keeps its entries after a disconnect.
    bool IsAllSystemReady() const override { return IsGameConnected() && _ready.size() == _subsystems.size(); }
    const ProtocolVersion& ClientProtocolVersion() const override { return _connection.ClientProtocolVersion(); }
    const NetSystem::LoginParameter& LoginParameter() const override { return _connection.LoginParameter(); }
    const NetSystem::ConnectionInfo& ConnectionInfo() const override { return _connection.ConnectionInfo(); }
    bool IsGameConnected() const override { return _connection.IsGameConnected(); }
    Subsystems::SubsystemBase* GetSubsystem(SubsystemType id) const override {
        return _subsystems.contains(id) ? _subsystems.at(id).get() : nullptr;
    }
    void Send(const NetSystem::MessagePtr& message) override { _connection.Send(message); }
    void ShowWaitingResponseMessageBox(EMsgType) override {}
    // A later claim on the same message replaces the earlier one. The claimant must be a networked
    // subsystem of this client, as messages are dispatched to it directly.
    void AddMessageToSubsystem(EMsgType messageId, SubsystemType id) override { _claims[int(messageId)] = id; }
    int GetCorrespondingMessageId(const Protocol::RecordSchema& type) const override { return type.messageId; }
    void Login(const NetSystem::LoginParameter& parameter) override { _connection.Login(parameter); }
    void Disconnect(bool clearToken) override { _connection.Disconnect(clearToken); }

    const std::shared_ptr<CommonUtility::EventSystem::EventSystem> bus =
        CommonUtility::EventSystem::EventSystem::Allocate();
    const std::shared_ptr<CommonUtility::EventSystem::PropertyManager> properties =
        CommonUtility::EventSystem::PropertyManager::Allocate();
    int connectionCount = 0;

private:
    // Null for an unknown id and for a subsystem that has nothing to do with the network; the
    // connection callbacks skip those.
    Subsystems::NetworkSubsystemBase* Networked(SubsystemType id) const {
        return dynamic_cast<Subsystems::NetworkSubsystemBase*>(GetSubsystem(id));
    }

    void OnConnected() override {
        ++connectionCount;
        // Readiness belongs to one connection. Cleared before the subsystems are notified, it
        // makes Update run InitProcess again for each.
        _ready.clear();
        for (const auto& [id, subsystem] : _subsystems)
            if (auto* const networked = Networked(id)) networked->NotifyConnected();
    }
    void OnDisconnected(NetSystem::DisconnectReason reason) override {
        for (const auto& [id, subsystem] : _subsystems)
            if (auto* const networked = Networked(id)) networked->NotifyDisconnected(reason);
    }
    // A message that nobody has claimed is dropped.
    void OnReceiveMessage(NetSystem::Message& message) override {
        if (_claims.contains(message.MessageId)) Networked(_claims.at(message.MessageId))->DispatchMessage(message);
    }
    // Nothing needs to be scheduled here, because Update runs the bus in each frame.
    void StartProcessEvent() override {}

    NetSystem::ConnectionController _connection;
    std::map<SubsystemType, Subsystem> _subsystems;
    std::set<SubsystemType> _ready;
    std::map<int, SubsystemType> _claims;
};

}  // namespace Standin
