#pragma once

// What tests and samples share that play the home port against a stand-in server.

#include "account/device/DeviceStandIn.h"
#include "app/subsystems/SubsystemClasses.h"
#include "app/subsystems/SystemManager.h"
#include "engine/loop/Runtime.h"
#include "events/bus/EventSystemEntry.h"
#include "net/ConnectionInfo.h"
#include "net/LoginParameter.h"
#include "net/messages/GoogleProtocolBufMessage.h"
#include "protocol/codec/Schema.h"
#include "protocol/messages/Session.h"
#include "startup/FeatureSources.h"
#include "tools/standin/Server.h"
#include "tutorial/NewbieManager.h"

namespace Standin::HomeSession {

/// Starts the process-wide manager, with lessons and notices of levels locked. The server is stepped in each frame, so
/// it must outlast the world.
inline void Prepare(Engine::Runtime& world, Server& server) {
    world.Service<DeviceStandIn>();
    EventSystemEntry::Instance();
    FillInFeatureSources();
    Subsystems::SystemManager::Instance()->Initialize();
    NewbieManager::Instance()->lockShow = true;
    world.AddStep(Engine::Stage::Clocks, [&server] { server.Step(); });
}

/// Stands for the subsystem that loads them.
struct LoadedTables : Subsystems::SubsystemBase {
    LoadedTables() : SubsystemBase(SubsystemType::TableSystem) {}
    void OnAttached() override { SetReady(true); }
    void OnDetached() override {}
};

/// Without the badges, which only the process's own client can have.
inline std::vector<std::shared_ptr<Subsystems::SubsystemBase>> MakeSubsystems() {
    std::vector<std::shared_ptr<Subsystems::SubsystemBase>> subsystems{std::make_shared<LoadedTables>()};
    for (int id = 0; id < int(SubsystemType::CountSystem); ++id) {
        if (SubsystemType(id) == SubsystemType::TableSystem || SubsystemType(id) == SubsystemType::TestSystem) continue;
        if (auto subsystem = Subsystems::SubsystemClasses::Create(SubsystemType(id))) subsystems.push_back(subsystem);
    }
    return subsystems;
}

inline NetSystem::LoginParameter LoginOf(const Server& server, std::uint64_t account) {
    return {.account = std::to_string(account), .isForDev = true, .host = "127.0.0.1", .port = server.PortNumber()};
}

/// Attaches every subsystem that has a class.
inline void StartLogIn(const Server& server, std::uint64_t account) {
    Subsystems::SystemManager& manager = *Subsystems::SystemManager::Instance();
    for (const auto& subsystem : MakeSubsystems()) manager.Attach(subsystem);
    manager.Attach(Subsystems::SubsystemClasses::Create(SubsystemType::CountSystem));
    manager.Login(LoginOf(server, account));
}

/// Until the client is connected and ready, all that it has sent is answered, and all events are delivered. False when
/// that does not come about.
[[nodiscard]] inline bool Settle(Engine::Runtime& world, const Server& server) {
    Subsystems::SystemManager& manager = *Subsystems::SystemManager::Instance();
    const auto isReady = [&] { return manager.IsGameConnected() && manager.IsAllSystemReady(); };
    for (int quietRounds = 0; quietRounds < 2;) {
        if (!world.PumpUntil(isReady)) return false;
        // Answers come in order, so the time's is the last.
        const auto answered = manager.ConnectionInfo().ServerOperatingTime;
        const std::uint64_t requests = server.RequestCount();
        world.GetClock().Advance(std::chrono::milliseconds(1));
        const auto request = std::make_shared<Wire::MSG_CL2GS_SERVER_TIME_REQUEST>();
        manager.Send(NetSystem::GoogleProtocolBufMessage::Allocate(request->Type().messageId, request));
        if (!world.PumpUntil([&] { return !isReady() || manager.ConnectionInfo().ServerOperatingTime != answered; }))
            return false;
        world.Step(0);
        world.Step(0);
        quietRounds = isReady() && server.RequestCount() == requests + 1 ? quietRounds + 1 : 0;
    }
    return true;
}

}  // namespace Standin::HomeSession
