#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/commands/PmSystem.h"
#include "app/subsystems/SystemManager.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "app/subsystems/TestScreen.h"
#include "engine/TestWorld.h"
#include "events/bus/EventSystem.h"
#include "net/LoginParameter.h"
#include "net/messages/GoogleProtocolBufMessage.h"
#include "player/system/PlayerSystem.h"
#include "protocol/codec/Schema.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/Session.h"
#include "tables/ContentTables.h"
#include "tools/standin/HomeSession.h"
#include "tools/standin/Server.h"
#include "tools/standin/Settle.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/player/Profile.h"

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

    HomeClient() { HomeSession::Prepare(world, server); }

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
    void StartLogIn() { HomeSession::StartLogIn(server, Account); }
    static auto MakeSubsystems() { return HomeSession::MakeSubsystems(); }
    NetSystem::LoginParameter LoginOf(std::uint64_t account) const { return HomeSession::LoginOf(server, account); }
    void Settle() { ASSERT_TRUE(HomeSession::Settle(world, server)) << testing::PrintToString(world.complaints); }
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
    /// By the clock of the game, from the connection on; it gives up after ten.
    double SecondsUntilReady(const Subsystems::SubsystemBase& subsystem) {
        const auto hang = std::chrono::steady_clock::now() + std::chrono::minutes(1);
        Core::Stopwatch watch;
        while (!subsystem.IsReady() && watch.Elapsed() < std::chrono::seconds(10)) {
            if (!Manager().IsGameConnected() && std::chrono::steady_clock::now() < hang) {
                server.Wait(std::chrono::milliseconds(20));
                watch.Restart();
            }
            world.Step(0.05);
            Standin::Settle(world, server, &Subsystems::SystemManager::Instance);
        }
        return std::chrono::duration<double>(watch.Elapsed()).count();
    }

    TableManager::ContentTables tables;
    Server server{{}};
    Engine::TestWorld world;
};

}  // namespace Standin
