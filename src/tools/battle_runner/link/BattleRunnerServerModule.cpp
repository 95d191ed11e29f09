/*
 * Fights battles on the server, has every registered device fight them too, and compares the
 * results. A bundle is completed with its data files and goes to the worker; UpdateRunner takes
 * finished battles, queues them for the devices, hands out requests a few at a time and checks the
 * reports that return. A thread of its own accepts connections, so the list of them is guarded by
 * a lock, and other code walks a copy. StartListening begins this, and ShutdownServer ends it in
 * the reverse order.
 */
#include "tools/battle_runner/link/BattleRunnerServerModule.h"

#include <algorithm>

#include "battle/driver/hosting/BattleFiles.h"
#include "battle/driver/hosting/BattleRunner.h"
#include "battle/driver/hosting/BattleServerMessageSerializer.h"
#include "core/log/Debug.h"
#include "core/sockets/ListeningPort.h"
#include "core/sockets/TcpSocket.h"
#include "core/types/Format.h"
#include "tables/world/StageSettings.h"

namespace BattleRunnerModule {

using CommonUtility::Debug;

namespace {

/// Also one that says nothing of itself, while it keeps the line alive.
bool IsSilent(const BattleMessageTcpClientPeer& peer) {
    return peer.IsTimedOut() || (!peer.deviceInfo && peer.CurrentTimeStamp() > peer.LongestSilence);
}

bool HaveSameInput(const ExecuteBundleOutput& one, const ExecuteBundleOutput& other) {
    return one.battleName == other.battleName && one.isPVE == other.isPVE && one.allArmy == other.allArmy &&
           one.allUserInput == other.allUserInput;
}

// The log is left out: two sides that log differently but end alike still match.
bool HaveSameResult(const ExecuteBundleOutput& one, const ExecuteBundleOutput& other) {
    return one.battleResult == other.battleResult && one.elaspedTime == other.elaspedTime && one.output == other.output;
}

}  // namespace

// _deviceInfo is a copy that can change, because the address is known only once the server
// listens.
BattleRunnerServerModule::BattleRunnerServerModule(const RegisterDevice& machine)
    : BattleRunnerBaseModule(RunnerMode::Server, machine),
      _budget(BattleServerMessageSerializer::MaxFrameSize),
      _deviceInfo(machine),
      _worker([](const ExecuteBundleInput& battle) { return RequestExecuteBattleRunner(battle, true); }) {
    _deviceInfo.MakeTag();
    _serverPeer.deviceInfo = _deviceInfo;
}

BattleRunnerServerModule::~BattleRunnerServerModule() {
    ShutdownServer();
}

void BattleRunnerServerModule::Init(const std::string& dataRoot) {
    BattleRunnerBaseModule::Init(dataRoot);
    LoadBattleSettingTable();
}

void BattleRunnerServerModule::LoadBattleSettingTable() {
    TableSettingSync tables = ReadTables();
    // Has to come before the move below, which takes the tables away. The message made there is
    // shared by all devices that register.
    ReloadAllTable(tables, nullptr);
    TableSettingSyncData = std::make_shared<BattleServerMessage>(MessageID::TableSettingSync, std::move(tables));
}

void BattleRunnerServerModule::StartListening() {
    if (_listener) return;
    const auto address = NetSystem::IPAddress::Parse(listenAddress);
    // Checked before anything is created, so after a throw the server is simply not listening and
    // can be started again.
    if (!address || address->Family() != NetSystem::AddressFamily::IPv4)
        throw std::invalid_argument("\"" + listenAddress + "\" is no IPv4 address");
    _listener = std::make_unique<NetSystem::ListeningPort>(serverPort, *address);
    serverPort = _listener->Number();
    _deviceInfo.IPAddressInfo = Core::Format("{0}:{1}", listenAddress, serverPort);
    _serverPeer.deviceInfo = _deviceInfo;
    ClientIDGen = 0;
    // Set before the thread starts, which would otherwise see false and end at once. The address
    // is filled in earlier for the same reason: the thread reads it without a lock.
    _accepts = true;
    _serverThread = std::thread([this] { AcceptClients(); });
}

void BattleRunnerServerModule::ShutdownServer() {
    // The order matters: the thread uses the listener and adds connections, so it must have ended
    // before the one is destroyed and the others are closed.
    _accepts = false;
    if (_serverThread.joinable()) _serverThread.join();
    _listener = nullptr;
    const std::lock_guard guard(_connectionsLock);
    for (const Peer& peer : _connections) peer->Close();
    _connections.clear();
}

void BattleRunnerServerModule::AcceptClients() {
    Debug::LogFormat("Start Server on {0}", _deviceInfo.IPAddressInfo);
    while (_accepts) {
        constexpr std::chrono::milliseconds pass(50);
        // Waiting in passes of 50 ms lets the loop look at _accepts again, so a shutdown does not
        // hang until somebody calls.
        const int caller = _listener->Await(pass);
        if (caller < 0) continue;
        // An exception that left the thread's function would end the whole program; this way only
        // one caller is lost.
        try {
            AddClient(caller);
        } catch (const std::exception& error) {
            Debug::LogError(error.what());
        }
    }
}

void BattleRunnerServerModule::AddClient(int caller) {
    // Owned from the start, so the early return below lets go of it too.
    auto socket = std::make_unique<NetSystem::TcpSocket>(caller);
    const std::lock_guard guard(_connectionsLock);
    if (_connections.size() >= MostConnections) {
        Debug::LogWarning("There are too many devices");
        return;
    }
    Debug::Log("New Client Connected");
    const Peer peer = std::make_shared<BattleMessageTcpClientPeer>();
    peer->state.Transit(TcpClientPeer::State::Connected);
    // Limits and expected messages are in place before the IO starts, so they hold from the first
    // message on. Registering raises the limit to LongestReport.
    peer->longestMessage = LongestGreeting;
    peer->budget = &_budget;
    peer->expected = {MessageID::RegisterClient, MessageID::ReportResult};
    peer->StartThreadingIO(std::move(socket));
    RegisterDevice greeting{
        .IPAddressInfo = _deviceInfo.IPAddressInfo, .DeviceInfo = _deviceInfo.DeviceInfo, .RegisterID = ClientIDGen};
    greeting.MakeTag();
    peer->ID = ClientIDGen;
    peer->SendMessage(std::make_shared<BattleServerMessage>(MessageID::RegisterClient, std::move(greeting)));
    _connections.push_back(peer);
    // The number moves on only here, so a connection whose setup threw uses up none.
    Debug::LogFormat("Assign Client ID: {0}", ClientIDGen++);
}

// The copy lets callers go through the devices without the lock, while the accepting thread adds
// others. The shared pointers keep each peer alive meanwhile.
std::vector<BattleRunnerServerModule::Peer> BattleRunnerServerModule::Connections() const {
    const std::lock_guard guard(_connectionsLock);
    return _connections;
}

void BattleRunnerServerModule::UpdateRunner() {
    for (const BattleWorker::Battle& battle : _worker.TakeFinished()) RequestClientResult(battle);
    for (const Peer& peer : Connections()) {
        // One message per device and call, so that a busy one does not hold up the others.
        // SendRequests follows, since a report may just have made room for another request.
        if (const TcpClientPeer::Message message = peer->ReceiveMessage()) OnProcessServerMessage(*message, *peer);
        SendRequests(*peer);
        if (!peer->awaitedResults.empty() && peer->sinceReport.Elapsed() > patience) {
            Debug::LogErrorFormat("Client {0} does not report its results", peer->ID);
            peer->Close();
        } else if (peer->IsConnected() && IsSilent(*peer)) {
            Debug::LogWarningFormat("Client {0} is silent", peer->ID);
            peer->Close();
        }
    }
    // What a device has sent before it went is still heard.
    std::vector<Peer> lost;
    {
        const std::lock_guard guard(_connectionsLock);
        // A closed connection stays listed until its last message is handled, which may take
        // several calls.
        std::erase_if(_connections, [&lost](const Peer& peer) {
            if (peer->IsConnected() || peer->MessageReceived() > 0) return false;
            if (!peer->awaitedResults.empty()) lost.push_back(peer);
            return true;
        });
    }
    // Called without the lock, as the callback may ask for OpenBattles, which takes it again.
    for (const Peer& peer : lost) TellUnreported(*peer, peer->awaitedResults.begin(), peer->awaitedResults.end());
}

void BattleRunnerServerModule::TellUnreported(const BattleMessageTcpClientPeer& peer, auto first, auto last) const {
    if (onUnreported)
        for (; first != last; ++first) onUnreported(peer, **first);
}

void BattleRunnerServerModule::ExecuteServerBattleRunnerAndRequestClientResult(ExecuteBundleInput bundle) {
    using GameLogic::BattleFiles;
    if (bundle.isPVE && (bundle.allArmy.empty() || bundle.allUserInput.empty()))
        throw std::invalid_argument("No Enough Data to Execute PVE Battle");
    if (bundle.allArmy.empty()) throw std::invalid_argument("No Enough Data to Execute PVP Battle");
    BattleFiles files;
    if (bundle.isPVE) {
        const TableManager::PVEStageSetting& stage = GameLogic::RequireStage(bundle.stageId);
        files = BattleFiles::OfStage(DataRoot(), stage);
        bundle.maxFleets = stage.MaxFleetCount;
    } else {
        files = BattleFiles::OfPlayerBattles(DataRoot());
    }
    bundle.formationData = std::move(files.formationData);
    bundle.navMeshData = std::move(files.navMeshData);
    // Checks and file reading are done by now, so their exceptions reach the caller and the worker
    // gets only complete battles.
    _worker.Add(std::make_shared<ExecuteBundleInput>(std::move(bundle)));
}

void BattleRunnerServerModule::RequestClientResult(const BattleWorker::Battle& battle) {
    _serverPeer.computeRequest = battle.input;
    _serverPeer.computeResult = battle.output;
    // No return here: a battle that failed but left an output still goes to the devices.
    if (battle.output->battleResult == BattleOutcome::Failed) {
        Debug::LogErrorFormat("The battle {0} cannot be fought", battle.input->battleName);
        if (onFailed) onFailed(*battle.input);
    }
    // One that broke off has a state in which it did, and the devices should reach the same.
    if (battle.output->output.empty()) return;
    // A battle that goes another way there may also last longer.
    const int longest = int(std::min<std::size_t>(LongestReport + 4 * battle.output->logAllText.size(),
                                                  BattleServerMessageSerializer::MaxFrameSize));
    bool isAsked = false;
    const auto request = std::make_shared<BattleServerMessage>(MessageID::ExecuteBundle, *battle.input);
    for (const Peer& peer : Connections()) {
        // One that has not registered yet has no tables either.
        if (!peer->IsConnected() || !peer->deviceInfo) continue;
        // Only when nothing was owed. Restarting for each new battle would let a stuck device go
        // unnoticed as long as battles keep coming.
        if (peer->awaitedResults.empty()) peer->sinceReport.Restart();
        // The limit grows with the server's own log: 1000 bytes of it allow 4000 more than
        // LongestReport, up to MaxFrameSize. It is never lowered, as reports of earlier battles
        // may still be due.
        peer->longestMessage = std::max<int>(peer->longestMessage, longest);
        // Both queues grow together, so the waiting requests always belong to the tail of the
        // awaited results. SendRequests and OnReportResult rely on this.
        peer->awaitedResults.push_back(battle.output);
        peer->waitingRequests.push_back(request);
        isAsked = true;
    }
    if (!isAsked && onUnchecked) onUnchecked(*battle.input);
}

void BattleRunnerServerModule::SendRequests(BattleMessageTcpClientPeer& peer) {
    auto& waiting = peer.waitingRequests;
    // The difference is what the device has been sent and not yet reported: with 5 awaited and 3
    // waiting, 2 are under way.
    while (!waiting.empty() && peer.awaitedResults.size() - waiting.size() < MostRequests) {
        Debug::LogFormat("Ask Client {0} {1} to execute computation", peer.ID, peer.deviceInfo->DeviceInfo);
        peer.SendMessage(std::move(waiting.front()));
        waiting.pop_front();
    }
}

// Each battle goes to all devices, so the one furthest behind counts, not the sum: 2 battles at
// the worker and devices that owe 3 and 1 make 5.
std::size_t BattleRunnerServerModule::OpenBattles() const {
    std::size_t owed = 0;
    for (const Peer& peer : Connections()) owed = std::max(owed, peer->awaitedResults.size());
    return _worker.OpenBattles() + owed;
}

void BattleRunnerServerModule::OnProcessServerMessage(const BattleServerMessage& message,
                                                      BattleMessageTcpClientPeer& peer) {
    if (const auto* const device = message.Data<RegisterDevice>())
        OnRegistedClient(*device, peer);
    else if (const auto* const report = message.Data<ExecuteBundleOutput>())
        OnReportResult(*report, peer);
}

void BattleRunnerServerModule::OnRegistedClient(const RegisterDevice& greeting, BattleMessageTcpClientPeer& peer) {
    // Only the first registration counts; a repeated one changes nothing and brings no second set
    // of tables.
    if (peer.deviceInfo) return;
    peer.longestMessage = LongestReport;
    // The ID is the one that the server assigned, whatever the greeting says.
    const RegisterDevice& device =
        peer.deviceInfo.emplace(RegisterDevice{.IPAddressInfo = Shorten(greeting.IPAddressInfo),
                                               .DeviceInfo = Shorten(greeting.DeviceInfo),
                                               .OSInfo = Shorten(greeting.OSInfo),
                                               .DeviceTag = Shorten(greeting.DeviceTag),
                                               .RegisterID = peer.ID});
    Debug::LogFormat("Client Register ID = {0}", peer.ID);
    Debug::LogFormat("Regist Client Address: {0}", device.IPAddressInfo);
    Debug::LogFormat("Regist Client Device: {0}", device.DeviceInfo);
    Debug::LogFormat("Regist Client Device Name: {0}", device.OSInfo);
    // Battles are queued only for peers with deviceInfo, which was set just above, so the tables
    // go out before the first request.
    if (TableSettingSyncData)
        peer.SendMessage(TableSettingSyncData);
    else
        Debug::LogError("Table Setting Sync Data is null?");
}

void BattleRunnerServerModule::OnReportResult(const ExecuteBundleOutput& report, BattleMessageTcpClientPeer& peer) {
    auto& awaited = peer.awaitedResults;
    // End of the battles really sent: with 5 awaited and 3 waiting it stands at index 2. If
    // nothing was sent, the report answers no question and is ignored.
    const auto sent = awaited.end() - std::ssize(peer.waitingRequests);
    if (sent == awaited.begin()) return;
    // Reports come in the order of the requests. One that got lost must not shift the others; an input that nobody has
    // sent is a fault of the device, and told as such.
    const auto same = std::find_if(awaited.begin(), sent, [&](const auto& own) { return HaveSameInput(*own, report); });
    // Kept as a flag because the erase below makes the iterators invalid.
    const bool isKnown = same != sent;
    // If A, B and C were sent and C is reported, A and B are told as unreported and dropped, and C
    // is at the front.
    if (isKnown) {
        TellUnreported(peer, awaited.begin(), same);
        awaited.erase(awaited.begin(), same);
    }
    // For an unknown input nothing was dropped, so the oldest battle is used up and counts as a
    // mismatch.
    const BattleMessageTcpClientPeer::Output own = awaited.front();
    awaited.pop_front();
    peer.sinceReport.Restart();

    // Without what the files keep, since there may be hundreds of devices.
    peer.computeResult =
        std::make_shared<ExecuteBundleOutput>(ExecuteBundleOutput{.battleResult = report.battleResult,
                                                                  .elaspedTime = report.elaspedTime,
                                                                  .battleName = Shorten(report.battleName),
                                                                  .isPVE = report.isPVE});
    const bool matches = isKnown && HaveSameResult(*own, report);
    peer.matchState = matches ? ComparedResult::Match : ComparedResult::DisMatch;
    const RegisterDevice device = peer.deviceInfo.value_or(RegisterDevice());
    if (matches)
        Debug::LogFormat("Client {0} {1} {2} is Match with Server", peer.ID, device.IPAddressInfo, device.DeviceInfo);
    else
        Debug::LogFormat("MisMatched Write Output for Check, output to filename {0}", device.DeviceInfo);
    // Files that cannot be written are only logged; the device still gets its answer.
    try {
        const std::string& root = matches ? logOkRoot : logRoot;
        DumpBattleResultWithPrefix(root, *own, "Server", _deviceInfo);
        DumpBattleResultWithPrefix(root, report, std::to_string(peer.ID), device);
    } catch (const std::exception& error) {
        Debug::LogError(error.what());
    }
    peer.SendMessage(std::make_shared<BattleServerMessage>(MessageID::ComparedAck, MessageAck{int(peer.matchState)}));
    // Comes last, so the callback finds the new result and match state in the peer.
    if (onCompared) onCompared(peer);
}

}  // namespace BattleRunnerModule
