// How many battles devices compute when each gets its own: with a core for each, eight should finish at least five
// times as many as one.

#include <benchmark/benchmark.h>
#include <spawn.h>
#include <sys/wait.h>

#include <filesystem>
#include <thread>

#include "battle/driver/hosting/BattleFiles.h"
#include "battle/samples/PVPBattleArmyCreater.h"
#include "battle/samples/SampleBattle.h"
#include "tools/battle_runner/link/BattleRunnerServerModule.h"

namespace BattleRunnerModule {
namespace {

/// Processes of their own, as operators start them. They end with the connection.
class Devices {
public:
    Devices(int count, int port) {
        // Looks for the runner beside the benchmark's own executable, so the working directory
        // does not matter.
        const std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "battlerunner";
        const std::string address = "127.0.0.1:" + std::to_string(port);
        posix_spawn_file_actions_t quietly;
        posix_spawn_file_actions_init(&quietly);
        // Sends the error output of the devices, descriptor 2, to /dev/null, so that it does not
        // mix with the results.
        posix_spawn_file_actions_addopen(&quietly, 2, "/dev/null", 1, 0);
        const char* const arguments[]{program.c_str(), "device", address.c_str(), nullptr};
        // The vector gets its full size first, and each call then writes a process id into its
        // place. The argument strings need to live only until the calls return, since each new
        // process has its own copy.
        for (_processes.resize(std::size_t(count)); pid_t & process : _processes)
            posix_spawn(&process, program.c_str(), &quietly, nullptr, const_cast<char**>(arguments), environ);
        posix_spawn_file_actions_destroy(&quietly);
    }
    // Waits for each process but stops none, so the server must have ended the connections by now.
    // The devices are declared after the server and thus destroyed before it, which is why the
    // benchmark calls ShutdownServer itself.
    ~Devices() {
        for (const pid_t process : _processes) waitpid(process, nullptr, 0);
    }

private:
    std::vector<pid_t> _processes;
};

void DevicesFightTheirOwnBattles(benchmark::State& state) {
    const int count = int(state.range(0));
    constexpr std::chrono::milliseconds pass(5);
    constexpr int each = 4;

    BattleRunnerServerModule server{{}};
    // Port 0 leaves the choice of a free port to the system. The devices need the real one, so
    // they are started only after StartListening.
    server.serverPort = 0;
    server.Init();
    server.StartListening();
    const Devices devices(count, server.serverPort);
    // A connection alone is not enough: a device counts once its info has arrived, and
    // UpdateRunner is called during the wait to keep the server going.
    const auto isReady = [](const auto& peer) { return peer->deviceInfo.has_value(); };
    while (std::ranges::count_if(server.Connections(), isReady) < count) {
        server.UpdateRunner();
        std::this_thread::sleep_for(pass);
    }

    const auto files = GameLogic::BattleFiles::OfPlayerBattles(GameLogic::ContentBattleData());
    int seed = 0;
    for (auto _ : state) {
        for (const auto& peer : server.Connections())
            for (int battle = 0; battle < each; ++battle) {
                // The seeds go 1, 2, 3, 0 and each device takes four in a row. Every device thus
                // gets the same four seeds in each pass, which keeps the runs with one and with
                // eight comparable.
                ExecuteBundleInput input{.allArmy = PVPBattleArmyCreater(++seed % each, true).result.front(),
                                         .navMeshData = files.navMeshData,
                                         .formationData = files.formationData};
                peer->SendMessage(std::make_shared<BattleServerMessage>(MessageID::ExecuteBundle, std::move(input)));
            }
        // Waits for as many messages as battles were sent, 32 for eight devices, and counts each
        // message whatever its kind. A round takes at most one from each device and then sleeps 5
        // ms, so the time is only about that exact.
        for (int reports = 0; reports < count * each; std::this_thread::sleep_for(pass))
            for (const auto& peer : server.Connections()) reports += peer->ReceiveMessage() != nullptr;
    }
    // An item is one battle, so the rates for one and for eight devices can be set side by side.
    state.SetItemsProcessed(state.iterations() * count * each);
    server.ShutdownServer();
}
// Uses real time because the battles are computed in other processes, whose work the CPU time of
// this one does not include.
BENCHMARK(DevicesFightTheirOwnBattles)->Arg(1)->Arg(8)->UseRealTime()->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace BattleRunnerModule
