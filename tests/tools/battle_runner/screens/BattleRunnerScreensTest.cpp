/*
 * Drives the battle runner's server screen and device screen inside one process, joined over
 * 127.0.0.1. The fixture opens the server screen and moves the process into the world's folder,
 * where the tests write battle files under BattleData. Handlers are called directly, and the
 * results are read back from the texts by object name. What crosses the connection or has to be
 * computed shows up later, so PlayUntil steps the world until it is there. A stage must be chosen
 * before the server is asked to calculate, and a device must be connected before its result can
 * appear.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <thread>

#include "battle/BattleData.h"
#include "battle/samples/PVEBattleArmyCreater.h"
#include "engine/ObjectNamed.h"
#include "engine/assets/Assets.h"
#include "engine/template/Template.h"
#include "tools/battle_runner/screens/BattleClientRunner.h"
#include "tools/battle_runner/screens/BattleServerRunner.h"
#include "ui/windows/WindowWorld.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

/// Both screens, in a working folder of their own.
class BattleRunnerScreensTest : public testing::Test {
protected:
    // The members are initialised before this body runs, so the server screen is already open when
    // the working folder changes.
    BattleRunnerScreensTest() {
        std::filesystem::create_directories(world.folder.path / "BattleData");
        std::filesystem::current_path(world.folder.path);
        world.Step();
        // Port 0 lets the system pick a free port, and the test reads the real one from this same
        // field once the server has started.
        server.runner->serverPort = 0;
    }
    // This body runs before the members are destroyed, so the process has left the world's folder
    // by the time world goes.
    ~BattleRunnerScreensTest() override { std::filesystem::current_path(_before); }

    template <class Screen>
    Screen& Open(const char* file) {
        return *world.Service<Engine::Assets>().LoadNow<Engine::Template>(file)->Instantiate().Get<Screen>();
    }
    static std::string TextOf(Engine::Component& screen, const std::string& name) {
        return Engine::ObjectNamed(screen.GetObject(), name).Get<Engine::Text>()->GetText();
    }
    /// The lines of the connections that are shown.
    static std::vector<std::string> LinesOf(Engine::Component& screen) {
        std::vector<std::string> lines;
        for (const auto* line : screen.GetObject().GetAllInChildren<UITextHandler>()) lines.push_back(line->Text());
        return lines;
    }
    // The limit is a minute of real time, and the short sleep lets other threads get on between
    // steps. A failed ASSERT_LT leaves this function alone; the calling test goes on.
    void PlayUntil(const std::function<bool()>& happened) {
        const auto begin = std::chrono::steady_clock::now();
        while (!happened()) {
            ASSERT_LT(std::chrono::steady_clock::now() - begin, std::chrono::minutes(1));
            world.Step(0.001);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }

    const std::filesystem::path _before = std::filesystem::current_path();
    const GameLogic::BattleData data;
    Utility::UI::StartedWorld world;
    // Has to stay below world, because Open uses it.
    BattleServerRunner& server = Open<BattleServerRunner>("Editors/BattleServerRunner.template");
};

TEST_F(BattleRunnerScreensTest, AStageIsFoundLoadedAndComputedByADevice) {
    server.RequestBattleCalculation();
    EXPECT_EQ(TextOf(server, "messageText"), "No Enough Data to Execute PVP Battle");
    server.ReloadBattleData();
    EXPECT_THAT(TextOf(server, "messageText"), HasSubstr("There are no battles"));
    const PVEBattleArmyCreater creator(1, 5);
    // A second battle in the list gives the choice a meaning: entry 0 is Other, entry 1 is Test.
    world.folder.Write("BattleData/Other_AllArmy.bytes", "");
    world.folder.Write("BattleData/Test_AllArmy.bytes", creator.result);
    world.folder.Write("BattleData/Test_AllUserInputData.bytes", creator.inputResult);
    server.ReloadBattleData();
    server.GetObject().GetAllInChildren<Engine::Dropdown>()[0]->SetValue(1);
    server.OnLoadData();
    EXPECT_THAT(TextOf(server, "userInputDataPath"), HasSubstr("Test_AllUserInputData.bytes"));
    server.SyncPVEStage("987654");
    server.RequestBattleCalculation();
    EXPECT_THAT(TextOf(server, "messageText"), HasSubstr("987654"));
    // An empty number after a real one must change nothing, so the field still holds 5.
    server.SyncPVEStage("5");
    server.SyncPVEStage("");
    EXPECT_EQ(server.GetObject().GetAllInChildren<Engine::InputField>()[0]->GetText(), "5") << "what is sent";

    server.StartServer();
    auto& device = Open<BattleClientRunner>("Editors/BattleClientRunner.template");
    world.Step();
    auto& address = *device.GetObject().GetAllInChildren<Engine::InputField>()[0];
    // An address without a port, one with a colon too many, and one whose port is not a number.
    for (const char* wrong : {"nowhere", "a:b:1", "127.0.0.1:x"}) {
        address.SetText(wrong);
        device.ConnectServer();
        EXPECT_NE(TextOf(device, "messageText"), "") << wrong;
    }
    address.SetText("127.0.0.1:" + std::to_string(server.runner->serverPort));
    device.ConnectServer();
    // Emptiness is checked first because index 0 needs a connection. The device's info can arrive
    // later than the connection itself.
    PlayUntil([&] { return !server.runner->Connections().empty() && server.runner->Connections()[0]->deviceInfo; });
    server.RequestBattleCalculation();
    for (Engine::Component* const screen : std::initializer_list<Engine::Component*>{&device, &server})
        PlayUntil([&] { return LinesOf(*screen)[0].find("Result = Match") != std::string::npos; });
    EXPECT_THAT(LinesOf(server), ElementsAre(HasSubstr("Msg = ReportResult")));
    EXPECT_EQ(TextOf(server, "serverState"), "Server Listening = True, Connections = 1");

    device.Disconnet();
    EXPECT_THAT(LinesOf(device), ElementsAre("Disconnected"));
    // The device knows of its own disconnect at once, but the server hears of it over the network,
    // hence the wait.
    PlayUntil([&] { return LinesOf(server).empty(); });
    server.Shutdown();
    EXPECT_EQ(TextOf(server, "serverState"), "Server Listening = False, Connections = 0");
}

TEST_F(BattleRunnerScreensTest, TheServerTellsOfABattleThatCannotBeFought) {
    // One byte that does not make a battle. The message names it Broken, the part of the file name
    // before the underscore.
    world.folder.Write("BattleData/Broken_AllArmy.bytes", "\xFF");
    server.ReloadBattleData();
    server.OnLoadData();
    server.RequestBattleCalculation();
    PlayUntil([&] { return !TextOf(server, "messageText").empty(); });
    EXPECT_EQ(TextOf(server, "messageText"), "The battle Broken cannot be fought");
}

}  // namespace
