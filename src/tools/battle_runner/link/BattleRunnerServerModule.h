#pragma once

#include <atomic>
#include <chrono>
#include <mutex>
#include <optional>
#include <thread>
#include <vector>

#include "tools/battle_runner/link/BattleRunnerBaseModule.h"
#include "tools/battle_runner/link/BattleWorker.h"

namespace NetSystem {
class ListeningPort;
}

namespace BattleRunnerModule {

/// Computes battles, has all devices that are connected compute them too, and compares the results byte for byte.
///
/// Its own battles run beside UpdateRunner. It asks the devices for each as soon as it has the result itself, and does
/// not wait for their reports before the next one.
class BattleRunnerServerModule : public BattleRunnerBaseModule {
public:
    using Peer = std::shared_ptr<BattleMessageTcpClientPeer>;

    /// So many battles lie ready at a device. More would fill a slow one's queue, and its link would seem to be dead.
    static constexpr std::size_t MostRequests = 4;
    /// Further callers are turned away.
    static constexpr std::size_t MostConnections = 256;
    /// A device that owes reports and sends none for so long is given up. Its battles, with their logs, would pile up.
    std::chrono::nanoseconds patience = std::chrono::minutes(10);
    /// In bytes. A caller says little until he has registered. A report may be longer if the server's own is.
    static constexpr int LongestGreeting = 16 << 10, LongestReport = 8 << 20;
    /// The IPv4 address of this machine at which devices may call. They need no password, and get the battles.
    std::string listenAddress = "0.0.0.0";

    explicit BattleRunnerServerModule(const RegisterDevice& machine);
    ~BattleRunnerServerModule() override;

    /// Also loads the tables, every time.
    void Init(const std::string& dataRoot = "") override;
    /// Takes them from the files anew, also for the devices that register from now on.
    void LoadBattleSettingTable();
    /// Throws std::invalid_argument for a wrong address and std::system_error when the port cannot be had. Port 0 takes
    /// any free one, which `serverPort` then names.
    void StartListening();
    void ShutdownServer();
    bool AcceptNewClient() const { return _accepts; }
    void UpdateRunner() override;

    /// In the order in which they have called.
    std::vector<Peer> Connections() const;
    /// Has no connection, but the server's own last battle.
    const BattleMessageTcpClientPeer& ServerPeer() const { return _serverPeer; }

    /// Adds the battlefield to the bundle. Throws, and computes nothing, when it lacks its armies or a stage's input,
    /// or when the stage or a file is missing.
    void ExecuteServerBattleRunnerAndRequestClientResult(ExecuteBundleInput bundle);
    /// How many battles are still to be fought here or on the slowest device that is connected.
    std::size_t OpenBattles() const;
    bool IsBusy() const { return OpenBattles() > 0; }
    /// Hears of each report, with the outcome in its `matchState`.
    std::function<void(const BattleMessageTcpClientPeer&)> onCompared;
    /// Hears of each battle that the server itself could not fight to its end. Only if it began are devices asked for
    /// it.
    std::function<void(const ExecuteBundleInput&)> onFailed;
    /// Hears of each battle for which there was no device to ask.
    std::function<void(const ExecuteBundleInput&)> onUnchecked;
    /// Hears of each battle whose report a device has passed over, or still owed when it went.
    std::function<void(const BattleMessageTcpClientPeer&, const ExecuteBundleOutput&)> onUnreported;

private:
    void AcceptClients();
    void AddClient(int caller);
    void RequestClientResult(const BattleWorker::Battle& battle);
    static void SendRequests(BattleMessageTcpClientPeer& peer);
    void TellUnreported(const BattleMessageTcpClientPeer& peer, auto first, auto last) const;
    void OnProcessServerMessage(const BattleServerMessage& message, BattleMessageTcpClientPeer& peer);
    /// Only the first greeting counts.
    void OnRegistedClient(const RegisterDevice& greeting, BattleMessageTcpClientPeer& peer);
    void OnReportResult(const ExecuteBundleOutput& report, BattleMessageTcpClientPeer& peer);

    std::unique_ptr<NetSystem::ListeningPort> _listener;
    std::atomic<bool> _accepts = false;
    std::thread _serverThread;
    int ClientIDGen = 0;  ///< of the accepting thread

    MessageBudget _budget;
    mutable std::mutex _connectionsLock;
    std::vector<Peer> _connections;

    RegisterDevice _deviceInfo;
    BattleMessageTcpClientPeer _serverPeer;
    std::shared_ptr<const BattleServerMessage> TableSettingSyncData;  ///< what each device is sent
    BattleWorker _worker;
};

}  // namespace BattleRunnerModule
