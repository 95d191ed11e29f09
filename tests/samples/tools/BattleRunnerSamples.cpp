/*
 * Stages the battle runner tools from their editor templates. The connected sample starts the
 * server of the screen and three clients in this process, and drives both sides by hand until
 * every client has received the tables.
 */
#include <thread>

#include "samples/Sample.h"
#include "tools/battle_runner/link/BattleRunnerClientModule.h"
#include "tools/battle_runner/screens/BattleServerRunner.h"

namespace Samples {

WINDOW_SAMPLE(BattleClientRunner, disconnected) {
    stage.OpenTemplate("Editors/BattleClientRunner");
}

WINDOW_SAMPLE(BattleServerRunner, stopped) {
    stage.OpenTemplate("Editors/BattleServerRunner");
    stage.Object("messageText").Get<Engine::Text>()->SetText("No Enough Data to Execute PVE Battle");
    stage.Object("armyDataPath").Get<Engine::Text>()->SetText("/home/operator/battles/BattleData/Test01_AllArmy.bytes");
}

WINDOW_SAMPLE(BattleServerRunner, connected) {
    auto& screen = *stage.OpenTemplate("Editors/BattleServerRunner").Get<BattleServerRunner>();
    stage.Skip(0.1);
    // Port 0 lets the system choose a free port. The clients therefore read the number back from
    // the runner, and only after StartServer.
    screen.runner->serverPort = 0;
    screen.StartServer();
    const BattleRunnerModule::RegisterDevice phone{.DeviceInfo = "Model 7 Plus", .OSInfo = "Android 13"};
    BattleRunnerModule::BattleRunnerClientModule devices[3]{BattleRunnerModule::BattleRunnerClientModule(phone),
                                                            BattleRunnerModule::BattleRunnerClientModule(phone),
                                                            BattleRunnerModule::BattleRunnerClientModule(phone)};
    for (auto& device : devices) {
        device.serverPort = screen.runner->serverPort;
        device.ConnectToServer();
    }
    // There may be no peer before the connection stands, so that is checked first. Only the header
    // of the last message is looked at.
    const auto hasTables = [](const auto& device) {
        const auto* const peer = device.ClientPeer();
        return peer && peer->lastReceiveHdr.MessageId == int(BattleRunnerModule::MessageID::TableSettingSync);
    };
    // Ends early once all three clients have their tables. Otherwise 60,000 passes of at least 1
    // ms each bound the wait at about a minute or more, and the sample goes on.
    for (int pass = 0; pass < 60'000 && std::ranges::count_if(devices, hasTables) < 3; ++pass) {
        for (auto& device : devices) device.UpdateRunner();
        screen.runner->UpdateRunner();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    stage.Skip(1.5);
    screen.SetEnabled(false);  // the devices go now
}

}  // namespace Samples
