#pragma once

#include "account/device/DeviceStandIn.h"
#include "app/GameApp.h"
#include "app/subsystems/SystemManager.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/config/GameSetting.h"
#include "net/ConnectionInfo.h"
#include "startup/TestClient.h"
#include "tools/standin/Settle.h"

/// The client as a player starts it, with its scenes and windows, against a stand-in server that is stepped in each
/// frame.
class WholeClient : public TestClient {
protected:
    /// From the first scene to the home port.
    void Arrive() {
        ASSERT_NO_FATAL_FAILURE(StartUp());
        ASSERT_TRUE(PlayUntil([] { return IsIn(SceneType::MainScene); }, 60))
            << testing::PrintToString(world.complaints);
    }
    void StartUp() {
        world.Service<DeviceStandIn>();
        world.AddStep(Engine::Stage::Clocks, [this] { server.Step(); });
        Open("FirstScene");
        ASSERT_TRUE(Until([] { return GameApp::GameSettings() != nullptr; }));
        const Utility::ServerHost host{"Test", RemoteServerType::Inner, "127.0.0.1", server.PortNumber(), "7"};
        GameApp::GameSettings()->UpdateServerList({&host, 1});
    }

    /// Frames in which the server answers at once, until the condition holds or so much of the game's time has passed.
    /// A lost connection has a minute of real time to come back, since a busy machine may keep its thread waiting.
    bool PlayUntil(const std::function<bool()>& isOver, double seconds = 20, double frame = 0.05) {
        const auto hang = std::chrono::steady_clock::now() + std::chrono::minutes(1);
        const auto mayConnect = [&] { return !Manager().IsGameConnected() && std::chrono::steady_clock::now() < hang; };
        for (double played = 0; !isOver() && (played < seconds || mayConnect()); played += frame) {
            world.Step(frame);
            if (!Manager().IsGameConnected()) server.Wait(std::chrono::milliseconds(5));
            Settle();
        }
        return isOver();
    }
    /// Until all that the client has sent is answered.
    void Settle() { Standin::Settle(world, server, &Subsystems::SystemManager::Instance); }

    /// The connection breaks, and the client comes back by itself.
    void Reconnect() {
        server.Cut(OnServer());
        ASSERT_TRUE(PlayUntil([] { return !Manager().IsGameConnected(); }));
        AwaitConnection();
    }
    void AwaitConnection() {
        ASSERT_TRUE(PlayUntil([] { return Manager().IsGameConnected() && Manager().IsAllSystemReady(); }, 600));
    }

    static Subsystems::SystemManager& Manager() { return *Subsystems::SystemManager::Instance(); }
    template <class T>
    static T& Get() {
        return *GetSubsystem<T>();
    }
    Standin::Player& OnServer() { return *server.FindPlayer(Manager().ConnectionInfo().PlayerId); }

    bool areKeysValid = true;  ///< what the server says to any access key
    Standin::Server server{{.isAccessKey = [this](auto&&...) { return areKeysValid; }}};
};
