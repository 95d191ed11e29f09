#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "account/device/DeviceStandIn.h"
#include "app/commands/PmSystem.h"
#include "app/subsystems/SubsystemClasses.h"
#include "app/subsystems/SystemManager.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "app/subsystems/TestScreen.h"
#include "engine/TestWorld.h"
#include "events/bus/EventSystem.h"
#include "events/bus/EventSystemEntry.h"
#include "net/ConnectionInfo.h"
#include "net/LoginParameter.h"
#include "net/messages/GoogleProtocolBufMessage.h"
#include "player/system/PlayerSystem.h"
#include "protocol/codec/Schema.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/Session.h"
#include "startup/FeatureSources.h"
#include "tables/ContentTables.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/Profile.h"
#include "tools/standin/rules/Stock.h"

namespace Standin {

/// The subsystems of the home port with the game's own tables, playing against a stand-in server. There are no scenes
/// and no windows; the server is stepped in each frame.
///
///     LogIn();
///     Get<ItemSystem>().Use(...);
///     Settle();
class HomeClient : public testing::Test {
protected:
    static constexpr std::uint64_t Account = 77;

    HomeClient() {
        world.Service<DeviceStandIn>();
        EventSystemEntry::Instance();
        FillInFeatureSources();
        Manager().Initialize();
        world.AddStep(Engine::Stage::Clocks, [this] { server.Step(); });
    }

    static Subsystems::SystemManager& Manager() { return *Subsystems::SystemManager::Instance(); }
    template <class T>
    static T& Get() {
        return *GetSubsystem<T>();
    }
    /// As the server knows him; what a test changes before the login is loaded with it.
    Player& OnServer() { return server.PlayerOf(Account); }

    /// Attaches every subsystem of the home port that has a class, and waits until all are ready.
    void LogIn() {
        StartLogIn();
        Settle();
    }
    void StartLogIn() {
        for (const auto& subsystem : MakeSubsystems()) Manager().Attach(subsystem);
        Manager().Attach(Subsystems::SubsystemClasses::Create(SubsystemType::CountSystem));
        Manager().Login(LoginOf(Account));
    }
    /// Without the badges, which only the process's own client can have.
    static std::vector<std::shared_ptr<Subsystems::SubsystemBase>> MakeSubsystems() {
        std::vector<std::shared_ptr<Subsystems::SubsystemBase>> subsystems{std::make_shared<LoadedTables>()};
        for (int id = 0; id < int(SubsystemType::CountSystem); ++id) {
            if (SubsystemType(id) == SubsystemType::TableSystem || SubsystemType(id) == SubsystemType::TestSystem)
                continue;
            if (auto subsystem = Subsystems::SubsystemClasses::Create(SubsystemType(id)))
                subsystems.push_back(subsystem);
        }
        return subsystems;
    }
    NetSystem::LoginParameter LoginOf(std::uint64_t account) const {
        return {.account = std::to_string(account), .isForDev = true, .host = "127.0.0.1", .port = server.PortNumber()};
    }
    /// Until the client is connected and ready, all that it has sent is answered, and all events are delivered.
    void Settle() {
        for (int quietRounds = 0; quietRounds < 2;) {
            const auto isReady = [] { return Manager().IsGameConnected() && Manager().IsAllSystemReady(); };
            ASSERT_TRUE(world.PumpUntil(isReady)) << testing::PrintToString(world.complaints);
            // Answers come in order, so the time's is the last.
            const auto answered = Manager().ConnectionInfo().ServerOperatingTime;
            const std::uint64_t requests = server.RequestCount();
            world.GetClock().Advance(std::chrono::milliseconds(1));
            Send(std::make_shared<Wire::MSG_CL2GS_SERVER_TIME_REQUEST>());
            ASSERT_TRUE(world.PumpUntil(
                [&] { return !isReady() || Manager().ConnectionInfo().ServerOperatingTime != answered; }));
            world.Step(0);
            world.Step(0);
            quietRounds = isReady() && server.RequestCount() == requests + 1 ? quietRounds + 1 : 0;
        }
    }
    /// Lets time go by for client and server, in frames of this length.
    void Pass(double seconds, double frame = 1) {
        for (double passed = 0; passed < seconds; passed += frame) {
            world.Step(std::min(frame, seconds - passed));
            // Hours pass faster here than the sockets answer a keep-alive.
            if (std::fmod(passed, 5) < frame) Settle();
        }
        Settle();
    }
    /// The same in one frame, for hours and days.
    void JumpBy(double seconds) { Pass(seconds, seconds); }
    /// The client gives up on a server that hangs up at once each time.
    void StayAWhile() { Pass(5, 5); }
    /// The connection breaks, and the client comes back by itself.
    void Reconnect() {
        server.Cut(OnServer());
        ASSERT_TRUE(world.PumpUntil([] { return !Manager().IsGameConnected(); }));
        Settle();
    }
    /// Of a game master: "pm addattr gold 500".
    void Command(const std::string& line) {
        Get<PmSystem>().ProcessCommand(line);
        Settle();
    }
    /// A request that no subsystem would send.
    void Send(const std::shared_ptr<Protocol::Object>& request) {
        Manager().Send(NetSystem::GoogleProtocolBufMessage::Allocate(request->Type().messageId, request));
    }
    /// A message that the server would not send; it is heard at once.
    template <class Message>
    void Hear(const Message& message) {
        Manager().OnReceiveMessage(*NetSystem::GoogleProtocolBufMessage::Allocate(Message::Schema.messageId,
                                                                                  std::make_shared<Message>(message)));
    }

    /// The server gives them, and the client has heard of it.
    void Grant(const Goods& goods) {
        Give(OnServer(), goods);
        Settle();
    }
    /// From now on the list gets what `read` tells of each such event.
    template <class Event>
    const std::vector<int>& Record(std::function<int(Event&)> read = [](Event&) { return 0; }) {
        const auto list = std::make_shared<std::vector<int>>();
        CommonUtility::EventSystem::EventSystem::Instance().RegisterListener<Event>(
            [list, read](Event& event) { list->push_back(read(event)); });
        return *list;
    }
    /// By the clock of the game; it gives up after ten.
    double SecondsUntilReady(const Subsystems::SubsystemBase& subsystem) {
        const Core::Stopwatch watch;
        while (!subsystem.IsReady() && watch.Elapsed() < std::chrono::seconds(10)) {
            server.Wait(std::chrono::milliseconds(20));
            world.Step(0.05);
        }
        return std::chrono::duration<double>(watch.Elapsed()).count();
    }

    TableManager::ContentTables tables;
    Server server{{}};
    Engine::TestWorld world;

private:
    struct LoadedTables : Subsystems::SubsystemBase {
        LoadedTables() : SubsystemBase(SubsystemType::TableSystem) {}
        void OnAttached() override { SetReady(true); }
        void OnDetached() override {}
    };
};

}  // namespace Standin
