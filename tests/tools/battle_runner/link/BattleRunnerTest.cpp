/*
 * Lets the battle runner's server and its devices talk over local connections: the server fights a
 * battle, sends it out, compares the reports with its own result and files both. Devices are
 * either whole client modules or bare peers that say just what a test makes them say; in a few
 * tests a bare peer plays the server instead. The modules act on messages when they are updated,
 * so tests pump them until something happens. Tests that must catch messages before they are acted
 * on wait without pumping.
 */
#include <filesystem>

#include "battle/driver/core/BattleModuleFactory.h"
#include "core/sockets/ListeningPort.h"
#include "core/sockets/TcpSocket.h"
#include "tables/ReadFile.h"
#include "tables/ships/SkillSettings.h"
#include "tools/battle_runner/link/BattleDataSource.h"
#include "tools/battle_runner/link/RunnerLink.h"

namespace BattleRunnerModule {
namespace {

using testing::ElementsAre;
using testing::UnorderedElementsAre;

// Gives paths relative to the folder, so they can be compared wherever the test folder lies. A
// folder that does not exist counts as empty, where the iterator would throw. The order is
// whatever the file system yields, so callers must not rely on it.
std::vector<std::string> FilesIn(const std::filesystem::path& folder) {
    std::vector<std::string> files;
    if (std::filesystem::exists(folder))
        for (const auto& file : std::filesystem::recursive_directory_iterator(folder))
            if (file.is_regular_file()) files.push_back(file.path().lexically_relative(folder));
    return files;
}

using BattleRunnerTest = RunnerLink;

TEST_F(BattleRunnerTest, DevicesHaveTheServersResults) {
    const auto& early = AddDevice();
    server.ExecuteServerBattleRunnerAndRequestClientResult(PlayerBattle(1));
    server.ExecuteServerBattleRunnerAndRequestClientResult(StageBattle());
    PumpUntil([&] { return !server.IsBusy(); });
    // Comes after two battles are done and gets just the one that follows, which the number of
    // files below confirms.
    const auto& late = AddDevice();
    server.ExecuteServerBattleRunnerAndRequestClientResult(PlayerBattle(2));
    PumpUntil([&] { return !server.IsBusy() && late.ClientPeer()->matchState != ComparedResult::Unknown; });

    EXPECT_EQ(late.ClientPeer()->matchState, ComparedResult::Match);
    EXPECT_EQ(late.ClientPeer()->computeResult->battleName, "Players2");
    EXPECT_FALSE(late.ClientPeer()->computeResult->logAllText.empty());
    // Devices are numbered from 0 in the order in which they connect.
    EXPECT_EQ(early.ClientPeer()->ID, 0);
    EXPECT_EQ(late.ClientPeer()->ID, 1);
    // Results that agree go to logOkRoot alone; logRoot is for those that differ.
    EXPECT_TRUE(FilesIn(server.logRoot).empty());
    const std::vector<std::string> same = FilesIn(server.logOkRoot);
    EXPECT_THAT(same, testing::Contains("Stage/Stage_Server_[Server_]_allinput.bytes"));
    EXPECT_THAT(same, testing::Contains("Stage/Stage_0_[Phone_]_allinput.bytes"));
    // Players1 leaves 3 files from the server and 3 from the early device, Stage 4 and 4 because
    // of its input, and Players2 3 from each of the server and the two devices: 23 in all.
    EXPECT_EQ(same.size(), 3u + 3 + 4 + 4 + 3 + 3 + 3) << "players give no input";
}

TEST_F(BattleRunnerTest, AReportIsComparedWithTheBattleThatItIsAbout) {
    Peer device;
    // The tag tries to climb out of the log folder. In the file names below its slashes have
    // become underscores, so the files stay in the folder of their battle.
    Call(device, {.DeviceTag = "../../liar"});
    std::vector<ExecuteBundleOutput> reports;
    for (const int seed : {1, 2, 3, 4}) {
        server.ExecuteServerBattleRunnerAndRequestClientResult(PlayerBattle(seed));
        Await(device, MessageID::ExecuteBundle);
        // The server's own result serves as the device's report, so it matches until the test
        // changes it.
        reports.push_back(*server.ServerPeer().computeResult);
    }
    // One flipped bit in the output of Players2 is enough to make it differ.
    reports[1].output.back() ^= 1;
    reports.erase(reports.begin() + 2);  // one gets lost
    const std::string earlier = "Different/Players2/Players2_0_[.._.._liar].log";
    folder.Write(earlier, "of an earlier battle");
    std::vector<int> answers;
    std::vector<std::string> unreported;
    server.onUnreported = [&](const Peer&, const ExecuteBundleOutput& battle) {
        unreported.push_back(battle.battleName);
    };
    for (const ExecuteBundleOutput& report : reports) {
        device.SendMessage(MessageOf(MessageID::ReportResult, report));
        // Waits for the answer before the next report goes out, so the codes stand in the order of
        // the reports: 1 for a match, 2 for a difference.
        answers.push_back(Await(device, MessageID::ComparedAck)->Data<MessageAck>()->ResultCode);
    }
    EXPECT_THAT(answers, ElementsAre(1, 2, 1));
    // Players4 is reported while Players3 is still awaited. The report is not held against
    // Players3, which is told as unreported instead, and nothing stays open.
    EXPECT_THAT(unreported, ElementsAre("Players3"));
    EXPECT_FALSE(server.IsBusy());
    // The local name server hides the fixture's member, hence this->server below. All files of the
    // device get _2, although just the name of its log was taken.
    const std::string name = "Players2/Players2_", server = "Server_[Server_]", liar = "0_[.._.._liar]_2";
    EXPECT_THAT(
        FilesIn(this->server.logRoot),
        UnorderedElementsAre(name + server + "_allarmy.bytes", name + server + "_output.bytes", name + server + ".log",
                             name + liar + "_allarmy.bytes", name + liar + "_output.bytes", name + liar + ".log",
                             "Players2/Players2_0_[.._.._liar].log"));
    EXPECT_TRUE(Tavrin::ReadFile(folder.path / earlier) == "of an earlier battle") << "nothing is overwritten";
}

TEST_F(BattleRunnerTest, ABattleWithoutAStageIsRefusedAndOneThatCannotBeFoughtIsSentToNobody) {
    Peer device;
    Call(device, {});
    ExecuteBundleInput unknown = StageBattle(), broken = PlayerBattle(1);
    unknown.stageId = 987654;
    EXPECT_THROW(server.ExecuteServerBattleRunnerAndRequestClientResult(unknown), std::invalid_argument);
    EXPECT_THROW(server.ExecuteServerBattleRunnerAndRequestClientResult({}), std::invalid_argument) << "without armies";
    // Unlike the two inputs above, this one is not refused by a throw. It turns out to be broken
    // when it is fought, so it is told through onFailed, and the first battle that reaches the
    // device is Players2.
    broken.allArmy = "\xFF";
    std::string failed;
    server.onFailed = [&](const ExecuteBundleInput& battle) { failed = battle.battleName; };
    server.ExecuteServerBattleRunnerAndRequestClientResult(broken);
    server.ExecuteServerBattleRunnerAndRequestClientResult(PlayerBattle(2));
    EXPECT_EQ(Await(device, MessageID::ExecuteBundle)->Data<ExecuteBundleInput>()->battleName, "Players2");
    EXPECT_EQ(failed, "Players1");
}

TEST_F(BattleRunnerTest, ABattleThatNoDeviceFightsIsTold) {
    std::vector<std::string> unchecked;
    server.onUnchecked = [&](const ExecuteBundleInput& battle) { unchecked.push_back(battle.battleName); };
    Peer stranger;  // who never registers, and so has no tables
    stranger.BeginConnect("127.0.0.1", server.serverPort);
    // The server has asked who is calling, so the connection stands, but without an answer it does
    // not count as a device that could fight.
    Await(stranger, MessageID::RegisterClient);
    server.ExecuteServerBattleRunnerAndRequestClientResult(PlayerBattle(1));
    PumpUntil([&] { return !unchecked.empty(); });
    stranger.Close();
    // AddDevice waits for as many connections as there are devices, so the stranger must be off
    // the list before it is called.
    PumpUntil([&] { return server.Connections().empty(); });
    EXPECT_EQ(server.ServerPeer().computeResult->battleName, "Players1") << "the server has fought it";
    const auto& device = AddDevice();
    server.ExecuteServerBattleRunnerAndRequestClientResult(PlayerBattle(2));
    PumpUntil([&] { return device.ClientPeer()->matchState != ComparedResult::Unknown; });
    // Players2 had a device to fight it and is not added.
    EXPECT_THAT(unchecked, ElementsAre("Players1"));
}

TEST_F(BattleRunnerTest, ASlowDeviceGetsItsBattlesLittleByLittle) {
    Peer device;
    Call(device, {});
    // Two battles more than the server sends to a device that has not reported any yet.
    const int many = int(server.MostRequests) + 2;
    for (int seed = 1; seed <= many; ++seed) server.ExecuteServerBattleRunnerAndRequestClientResult(PlayerBattle(seed));
    // All of them are fought and awaited at once, but the device holds no more than MostRequests;
    // further ones follow as it reports.
    PumpUntil([&] { return server.Connections()[0]->awaitedResults.size() == std::size_t(many); });
    PumpUntil([&] { return device.MessageReceived() == int(server.MostRequests); });
    // A copy, so that the indexes below keep their meaning while the server works through its own
    // list.
    const auto own = server.Connections()[0]->awaitedResults;
    for (int battle = 0; battle < many; ++battle) {
        const auto request = Await(device, MessageID::ExecuteBundle);
        EXPECT_EQ(request->Data<ExecuteBundleInput>()->battleName, own[std::size_t(battle)]->battleName);
        ExecuteBundleOutput report = *own[std::size_t(battle)];
        // All reports but the last agree, so the mismatch at the end can come from nothing else
        // than the time.
        if (battle == many - 1) report.elaspedTime += 1;
        device.SendMessage(MessageOf(MessageID::ReportResult, std::move(report)));
    }
    PumpUntil([&] { return !server.IsBusy(); });
    EXPECT_EQ(server.Connections()[0]->matchState, ComparedResult::DisMatch) << "the last one took longer";
}

TEST_F(BattleRunnerTest, OneThatGoesIsForgottenAndOthersStay) {
    // Must come before the bare peer: AddDevice waits until connections and devices are equal in
    // number, which a caller of another kind would prevent. It also makes the one that leaves
    // number 1.
    AddDevice();
    auto leaving = std::make_unique<Peer>();
    Call(*leaving, {});
    server.ExecuteServerBattleRunnerAndRequestClientResult(PlayerBattle(1));
    Await(*leaving, MessageID::ExecuteBundle);
    std::vector<int> lost;
    server.onUnreported = [&](const Peer& peer, const ExecuteBundleOutput&) { lost.push_back(peer.ID); };
    // Destroys the peer after it got the battle and before it reported. The server must tell that
    // battle as unreported and still finish the comparison with the other device.
    leaving = nullptr;
    PumpUntil([&] { return !server.IsBusy(); });
    EXPECT_EQ(server.Connections().size(), 1u);
    EXPECT_EQ(server.Connections()[0]->matchState, ComparedResult::Match);
    EXPECT_THAT(lost, ElementsAre(1));

    server.ShutdownServer();
    // The device notices by itself that its server is gone and drops its peer.
    PumpUntil([&] { return !devices[0]->ClientPeer(); });
    server.serverPort = 0;  // another program may have taken the old one
    server.StartListening();
    // AddDevice counts these against the connections, and the restarted server has none.
    devices.clear();
    EXPECT_EQ(AddDevice().ClientPeer()->ID, 0) << "numbers begin anew";
}

TEST_F(BattleRunnerTest, ReportsCountAlthoughTheirSenderHasGone) {
    Peer device;
    Call(device, {});
    bool isLost = false;
    server.onUnreported = [&](const Peer&, const ExecuteBundleOutput&) { isLost = true; };
    std::vector<ExecuteBundleOutput> reports;
    for (const int seed : {1, 2}) {
        server.ExecuteServerBattleRunnerAndRequestClientResult(PlayerBattle(seed));
        Await(device, MessageID::ExecuteBundle);
        reports.push_back(*server.ServerPeer().computeResult);
    }
    // Held beyond the server's own list, since its matchState is read after that list has become
    // empty.
    const auto connection = server.Connections()[0];
    for (const ExecuteBundleOutput& report : reports) device.SendMessage(MessageOf(MessageID::ReportResult, report));
    // Until the server looks again.
    const Core::Stopwatch hang;
    // Does not pump, so the server cannot take the reports yet. The connection receives them by
    // itself; once both are queued the device hangs up, and the loop ends when the server's side
    // has noticed. The server then finds a dead line with two unread reports, and has to compare
    // them before it forgets the device.
    while (connection->IsConnected() && hang.Elapsed() < std::chrono::minutes(1)) {
        if (connection->MessageReceived() == 2) device.Close();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    PumpUntil([&] { return server.Connections().empty(); });
    EXPECT_EQ(connection->matchState, ComparedResult::Match);
    EXPECT_FALSE(isLost);
}

TEST_F(BattleRunnerTest, OneThatNeverReportsIsGivenUpAndOthersStay) {
    const auto& device = AddDevice();
    Peer silent;
    Call(silent, {});
    std::vector<int> lost;
    server.onUnreported = [&](const Peer& peer, const ExecuteBundleOutput&) { lost.push_back(peer.ID); };
    server.ExecuteServerBattleRunnerAndRequestClientResult(PlayerBattle(1));
    // Waits for the good device first, so that the silent one is the sole reason why the battle is
    // still open.
    PumpUntil([&] { return device.ClientPeer()->matchState == ComparedResult::Match; });
    EXPECT_EQ(server.OpenBattles(), 1u);
    // No patience at all, so the next updates give the silent device up instead of waiting for its
    // report. Its battle is told as unreported and its connection is ended.
    server.patience = {};
    PumpUntil([&] { return !server.IsBusy(); });
    EXPECT_THAT(lost, ElementsAre(1));
    PumpUntil([&] { return !silent.IsConnected(); });
    EXPECT_EQ(server.Connections().size(), 1u);
}

TEST_F(BattleRunnerTest, StrangersKeepNoDeviceOut) {
    const auto& device = AddDevice();
    Peer talker;  // keeps the line alive, and never says who it is
    talker.BeginConnect("127.0.0.1", server.serverPort);
    // A bare socket that sends nothing and does not even answer a KeepAlive, unlike the talker,
    // whose peer does so on its own.
    NetSystem::TcpSocket mute(NetSystem::AddressFamily::IPv4, true);
    mute.BeginConnect(NetSystem::IPAddress(127, 0, 0, 1), server.serverPort);
    // Both must have been let in at first, or the wait for a single connection would prove
    // nothing.
    PumpUntil([&] { return server.Connections().size() == 3; });
    PumpUntil([&] { return server.Connections().size() == 1; });
    EXPECT_TRUE(device.ClientPeer()->IsConnected());
}

TEST_F(BattleRunnerTest, NobodySendsMoreThanADeviceHasToSay) {
    Peer stranger, known;
    stranger.BeginConnect("127.0.0.1", server.serverPort);
    Await(stranger, MessageID::RegisterClient);
    Call(known, {});
    // The log alone has the given size, so the whole message is always somewhat longer than that.
    const auto send = [](Peer& peer, int size) {
        peer.SendMessage(MessageOf(MessageID::ReportResult, ExecuteBundleOutput{.logAllText = std::string(size, ' ')}));
    };
    // Each message is a little over half of LongestGreeting, so two of them fill what is held for
    // a caller that has not registered, and the other seven stay on the line.
    for (int times = 0; times < 9; ++times) send(stranger, server.LongestGreeting / 2);
    const auto connection = server.Connections()[0];
    const Core::Stopwatch hang;
    // Pumping would let the server take the messages out of the queue, so this just waits for the
    // connection's own reading.
    while (connection->MessageReceived() < 2 && hang.Elapsed() < std::chrono::minutes(1))
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    std::this_thread::sleep_for(std::chrono::milliseconds(200));  // for some looks at the socket
    EXPECT_EQ(connection->MessageReceived(), 2) << "the others wait for the server";
    // The same length ends the stranger's connection and not the registered one, which has the
    // larger limit of LongestReport and loses its line once it exceeds that too.
    send(stranger, server.LongestGreeting);
    send(known, server.LongestGreeting);
    PumpUntil([&] { return !stranger.IsConnected(); });
    EXPECT_TRUE(known.IsConnected());
    send(known, server.LongestReport);
    PumpUntil([&] { return !known.IsConnected(); });
}

TEST_F(BattleRunnerTest, WhatAStrangerSaysOfHimselfTakesNoRoom) {
    Peer stranger;
    const std::string longName(server.LongestGreeting / 2, 'x');
    Call(stranger, {.DeviceInfo = longName});
    const auto connection = server.Connections()[0];
    // A copy by value, to show below that a second registration changes nothing.
    const RegisterDevice known = *connection->deviceInfo;
    EXPECT_LT(known.DeviceInfo.size(), 100u);
    server.ExecuteServerBattleRunnerAndRequestClientResult(PlayerBattle(1));
    Await(stranger, MessageID::ExecuteBundle);

    stranger.SendMessage(MessageOf(MessageID::RegisterClient, RegisterDevice{.OSInfo = longName}));
    // Tables go from the server to its devices. One that is sent the other way must not be taken
    // in.
    stranger.SendMessage(MessageOf(MessageID::TableSettingSync, TableSettingSync{{{"Skill.bytes", ""}}}));
    stranger.SendMessage(MessageOf(MessageID::ReportResult, ExecuteBundleOutput{.battleName = longName}));
    std::vector<int> heard;
    PumpUntil([&] {
        // Notes the last received id whenever it has changed between two updates. The second
        // registration has the same id as the first and adds nothing, and TableSettingSync must
        // not turn up in between.
        if (heard.empty() || heard.back() != connection->lastReceiveHdr.MessageId)
            heard.push_back(connection->lastReceiveHdr.MessageId);
        return heard.back() == int(MessageID::ReportResult);
    });
    EXPECT_THAT(heard, ElementsAre(int(MessageID::RegisterClient), int(MessageID::ReportResult)));
    EXPECT_EQ(connection->deviceInfo, known);
    PumpUntil([&] { return connection->computeResult != nullptr; });
    // The name of the battle in a report is cut short just like the device's own words.
    EXPECT_LT(connection->computeResult->battleName.size(), 100u);
}

TEST_F(BattleRunnerTest, ADeviceGivesUpWhereNobodyListensOrSpeaksAndMayTryAgain) {
    // Connections to this port succeed, but nobody ever speaks on them.
    NetSystem::ListeningPort mute(0, NetSystem::ListeningPort::Reach::ThisMachine);
    BattleRunnerClientModule refused{{}}, ignored{{}};
    refused.serverPort = 1;
    ignored.serverPort = mute.Number();
    for (BattleRunnerClientModule* const device : {&refused, &ignored}) {
        device->ConnectToServer();
        // These devices are not in the fixture's list, so the condition has to update them itself.
        // The comma lets the update run first and then asks whether the peer is gone.
        PumpUntil([&] { return device->UpdateRunner(), !device->ClientPeer(); });
        // The same module is used again, now with the real server, and has to get as far as being
        // registered.
        device->serverPort = server.serverPort;
        PumpUntil([&] {
            device->ConnectToServer();  // again, if it has given up on a busy machine
            device->UpdateRunner();
            return device->ClientPeer() && device->ClientPeer()->deviceInfo;
        });
    }
}

TEST_F(BattleRunnerTest, ADeviceHearsTheLastComparisonAlthoughItsServerHasGone) {
    NetSystem::ListeningPort port(0, NetSystem::ListeningPort::Reach::ThisMachine);
    BattleRunnerClientModule device{{}};
    device.serverPort = port.Number();
    device.ConnectToServer();
    device.UpdateRunner();
    // Plays the server: it takes the connection that the device has opened.
    Peer stranger;
    stranger.StartThreadingIO(std::make_unique<NetSystem::TcpSocket>(port.Await(std::chrono::minutes(1))));
    stranger.SendMessage(MessageOf(MessageID::ComparedAck, MessageAck{1}));
    // The device is not updated from here until its line is dead, so the answer lies unread in its
    // queue when the connection ends. It must still be read before the peer is dropped.
    PumpUntil([&] { return device.ClientPeer()->MessageReceived() == 1; });
    stranger.Close();
    PumpUntil([&] { return !device.ClientPeer()->IsConnected(); });
    // Starts this late so that nothing but the output of the following updates is caught.
    testing::internal::CaptureStderr();
    PumpUntil([&] { return device.UpdateRunner(), !device.ClientPeer(); });
    EXPECT_THAT(testing::internal::GetCapturedStderr(), testing::HasSubstr("Compared Result: Match"));
}

TEST_F(BattleRunnerTest, DevicesUseTheTablesOfTheirServerAsLongAsOneIsConnected) {
    // Tables and version belong to the whole process, so both devices below share them and this
    // reads what either of them has put in place.
    const auto cost = [] { return TableManager::SkillSettings::Get(201)->Cost; };
    const int ownCost = cost(), ownVersion = BattleModuleFactory::MODULE_VERSION;
    std::string skills = Tavrin::ReadFile(data.root + "Skill.bytes");
    const std::string row = "{Skill_201}\t";
    // Puts a 7 in front of the row's first field, so that a 3 there would become 73. The new cost
    // therefore differs from the own one whatever that is.
    skills.insert(skills.find(row) + row.size(), "7");

    NetSystem::ListeningPort port(0, NetSystem::ListeningPort::Reach::ThisMachine);
    struct Link {
        BattleRunnerClientModule device{{}};
        Peer stranger;
    } links[2];
    const auto update = [&] {
        // Both are updated in every turn, also the one that has not been connected yet.
        for (Link& link : links) link.device.UpdateRunner();
    };
    for (Link& link : links) {
        link.device.serverPort = port.Number();
        link.device.ConnectToServer();
        link.device.UpdateRunner();
        link.stranger.StartThreadingIO(std::make_unique<NetSystem::TcpSocket>(port.Await(std::chrono::minutes(1))));
        link.stranger.SendMessage(MessageOf(
            MessageID::TableSettingSync,
            TableSettingSync{{{"Skill.bytes", skills}, {"BattleUseData/BattleModuleDataVersion.txt", "4321"}}}));
        PumpUntil([&] {
            update();
            return link.device.ClientPeer()->lastReceiveHdr.MessageId == int(MessageID::TableSettingSync);
        });
        EXPECT_NE(cost(), ownCost);
        EXPECT_EQ(BattleModuleFactory::MODULE_VERSION, 4321) << "which results bear";
    }
    links[0].stranger.Close();
    PumpUntil([&] { return update(), !links[0].device.ClientPeer(); });
    // The received tables stay until the last device has lost its server; putting the own ones
    // back now would change the battles of the second.
    EXPECT_NE(cost(), ownCost) << "the other still fights for the server";
    links[1].stranger.Close();
    PumpUntil([&] { return update(), !links[1].device.ClientPeer(); });
    EXPECT_EQ(cost(), ownCost);
    EXPECT_EQ(BattleModuleFactory::MODULE_VERSION, ownVersion);
}

TEST_F(BattleRunnerTest, FindsTheBattlesOfAFolder) {
    folder.Write("AllArmy/B_AllArmy.bytes", "army B");
    folder.Write("AllArmy/A_AllArmy.bytes", "army A");
    folder.Write("AllArmy/A_AllUserInputData.bytes", "input A");
    // Has no name before AllArmy and is no battle; neither is the file in the inner folder, as
    // folders within are not searched. That leaves two sources, in the order of their names
    // although B was written first.
    folder.Write("AllArmy/AllArmy.bytes", "");
    folder.Write("AllArmy/inner/C_AllArmy.bytes", "");
    const auto sources = BattleDataSource::In(folder.path / "AllArmy");
    ASSERT_EQ(sources.size(), 2u);
    ExecuteBundleInput bundle;
    sources[0].LoadInto(bundle);
    // The file with user input beside the army is what makes this a PVE battle.
    EXPECT_EQ(bundle,
              (ExecuteBundleInput{.allArmy = "army A", .allUserInput = "input A", .battleName = "A", .isPVE = true}));
    // Loads into the bundle that A has filled, so isPVE must be set back and not just left alone.
    sources[1].LoadInto(bundle);
    EXPECT_EQ(bundle.battleName, "B");
    EXPECT_FALSE(bundle.isPVE);
    EXPECT_TRUE(BattleDataSource::In(folder.path / "nowhere").empty());
}

}  // namespace
}  // namespace BattleRunnerModule
