/*
 * Links a server and its devices in one process for the tests that derive from it. The modules get
 * their turns in PumpUntil, which updates the server, then the added devices, and sleeps briefly.
 * AddDevice makes a whole client module that takes part in this pumping; Call leads a bare peer
 * through the registration, and Await picks its messages. The battle makers give inputs that the
 * server can fight.
 */
#pragma once

#include <gmock/gmock.h>

#include <functional>
#include <thread>

#include "battle/BattleData.h"
#include "battle/samples/PVEBattleArmyCreater.h"
#include "battle/samples/PVPBattleArmyCreater.h"
#include "core/types/Stopwatch.h"
#include "engine/TestFolder.h"
#include "tools/battle_runner/link/BattleRunnerClientModule.h"
#include "tools/battle_runner/link/BattleRunnerServerModule.h"

namespace BattleRunnerModule {

inline std::shared_ptr<BattleServerMessage> MessageOf(MessageID id, BattleServerMessage::Payload payload) {
    return std::make_shared<BattleServerMessage>(id, std::move(payload));
}

/// A server that listens, with the content's battle data and a folder of its own for what it writes.
class RunnerLink : public testing::Test {
protected:
    using Peer = BattleMessageTcpClientPeer;
    using ComparedResult = Peer::ComparedResult;

    RunnerLink() {
        server.logRoot = folder.path / "Different";
        server.logOkRoot = folder.path / "Same";
        // Port 0 lets the system choose a free one. StartListening puts the real number here, so
        // callers read it after that.
        server.serverPort = 0;
        server.Init();
        server.StartListening();
    }

    /// Until it happens; a minute only ends a hang.
    void PumpUntil(const std::function<bool()>& happened) {
        const Core::Stopwatch hang;
        while (!happened()) {
            // A fatal failure leaves just this function, so after a hang the test itself goes on.
            // The condition is asked before the first update, so one that already holds pumps
            // nothing.
            ASSERT_LT(hang.Elapsed(), std::chrono::minutes(1));
            server.UpdateRunner();
            for (const auto& device : devices) device->UpdateRunner();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    BattleRunnerClientModule& AddDevice() {
        devices.push_back(std::make_unique<BattleRunnerClientModule>(RegisterDevice{.DeviceInfo = "Phone"}));
        devices.back()->serverPort = server.serverPort;
        PumpUntil([&] {
            devices.back()->ConnectToServer();  // again, if it has given up on a busy machine
            // The count is compared first, which also keeps IsRegistered from asking an empty list
            // for its last entry. Bare peers that are still connected make the numbers differ and
            // the wait fail.
            return server.Connections().size() == devices.size() && IsRegistered();
        });
        return *devices.back();
    }
    /// The newest caller.
    bool IsRegistered() const { return server.Connections().back()->deviceInfo.has_value(); }

    /// A device that says only what the test makes it say.
    void Call(Peer& peer, const RegisterDevice& device) {
        peer.BeginConnect("127.0.0.1", server.serverPort);
        // The same id is used both ways: the server asks with it and the device answers with it.
        // The tables that follow show that the server has accepted the answer.
        Await(peer, MessageID::RegisterClient);
        peer.SendMessage(MessageOf(MessageID::RegisterClient, device));
        Await(peer, MessageID::TableSettingSync);
    }
    TcpClientPeer::Message Await(Peer& peer, MessageID id) {
        TcpClientPeer::Message message;
        // Takes at most one message a turn. Those with another id are dropped for good, so a test
        // must await messages in the order in which they come.
        PumpUntil([&] { return (message = peer.ReceiveMessage()) && message->Id() == id; });
        return message;
    }

    static ExecuteBundleInput PlayerBattle(int seed) {
        const PVPBattleSize small{.needRound = 1, .roundAddArmyCount = 0, .defenderCount = 1, .attackerCount = 1};
        // The seed is part of the name, so 2 gives Players2, by which the tests tell battles
        // apart.
        return {.allArmy = PVPBattleArmyCreater(seed, true, small).result.front(),
                .battleName = "Players" + std::to_string(seed)};
    }
    static ExecuteBundleInput StageBattle() {
        // The armies and the input must speak of the same stage.
        constexpr int stage = 5;
        const PVEBattleArmyCreater creator(1, stage);
        return {.allArmy = creator.result,
                .allUserInput = creator.inputResult,
                .stageId = stage,
                .point = 30,
                .battleName = "Stage",
                .isPVE = true};
    }

    // Members are destroyed from the last to the first: the devices go before the server, and the
    // folder and the data outlast both.
    const Engine::TestFolder folder;
    const GameLogic::BattleData data;
    BattleRunnerServerModule server{{.DeviceInfo = "Server"}};
    std::vector<std::unique_ptr<BattleRunnerClientModule>> devices;
};

}  // namespace BattleRunnerModule
