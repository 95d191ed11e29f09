// The battle computer, without a screen.

#include <poll.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <csignal>
#include <cstdio>
#include <filesystem>
#include <optional>
#include <sstream>
#include <stdexcept>

#include "core/program/CommandLine.h"
#include "core/text/AsFileName.h"
#include "core/text/ParseInteger.h"
#include "core/types/Format.h"
#include "engine/ui/Utf8.h"
#include "tools/battle_runner/link/BattleDataSource.h"
#include "tools/battle_runner/link/BattleRunnerClientModule.h"
#include "tools/battle_runner/link/BattleRunnerServerModule.h"

namespace {

using namespace BattleRunnerModule;

// Atomic because a signal handler sets it, and little more is allowed there. The loop in Serve
// looks at it once a round.
std::atomic<bool> s_isEnded = false;

extern "C" void EndBattleRunner(int) {
    s_isEnded = true;
}

RegisterDevice ThisMachine() {
    utsname names{};
    // The names start zeroed, so they are empty strings if this fails.
    uname(&names);
    return {.DeviceInfo = names.nodename, .OSInfo = Core::Format("{0} {1}", names.sysname, names.release)};
}

int ReadNumber(const std::string& text) {
    const auto number = Core::ParseInteger<int>(text);
    if (!number) throw std::invalid_argument(text + " is no number");
    return *number;
}

int ReadPort(const std::string& text) {
    const int port = ReadNumber(text);
    if (port < 0 || port > 0xFFFF) throw std::invalid_argument("There is no port " + text);
    return port;
}

/// Lines of the standard input.
class Orders {
public:
    static constexpr int Pass = 10;  ///< milliseconds

    /// The next one, if it is there after a short wait.
    std::optional<std::string> Take() {
        std::size_t end = _text.find('\n');
        pollfd input{STDIN_FILENO, POLLIN, 0};
        // A line that is already in _text is returned without a wait. Once the input is over, poll
        // gets no descriptors and merely sleeps for 10 ms, which keeps the caller's loop from
        // spinning.
        if (end == std::string::npos && poll(&input, _isOver ? 0 : 1, Pass) > 0) {
            char bytes[4096];
            // A failed read counts as the end of the input, like a count of zero.
            const ssize_t count = read(STDIN_FILENO, bytes, sizeof bytes);
            if (count > 0)
                _text.append(bytes, std::size_t(count));
            else
                _isOver = true;
            // Nothing is read while _text holds a whole line, so what is left at the end is a last
            // line without its newline. It gets one here and is returned like the others.
            if (_isOver && !_text.empty()) _text += '\n';
            end = _text.find('\n');
        }
        if (end == std::string::npos) return {};
        const std::string line = _text.substr(0, end);
        _text.erase(0, end + 1);
        return line;
    }
    bool AreOver() const { return _isOver && _text.empty(); }

private:
    std::string _text;
    bool _isOver = false;
};

void Fight(BattleRunnerServerModule& server, const std::string& folder, const std::string& order) {
    std::istringstream words(order);
    std::string name, stage = "1", points = "30";
    // A blank line is no order and passes without an error.
    if (!(words >> name)) return;
    // A word that is missing leaves its default: "Test01" means stage 1 with 30 points, and
    // "Test01 2" means stage 2 with 30.
    words >> stage >> points;
    for (const BattleDataSource& source : BattleDataSource::In(folder))
        if (source.FileName() == name + "_AllArmy") {
            // Both numbers are read before LoadInto, so a wrong one throws before the battle is
            // loaded.
            ExecuteBundleInput bundle{.stageId = ReadNumber(stage), .point = ReadNumber(points)};
            source.LoadInto(bundle);
            return server.ExecuteServerBattleRunnerAndRequestClientResult(std::move(bundle));
        }
    throw std::invalid_argument("There is no battle " + name + " in " + folder);
}

int Serve(const std::string& folder, const std::string& address, int port) {
    if (!std::filesystem::is_directory(folder)) throw std::invalid_argument("There is no folder " + folder);
    // Both signals end the loop below instead of the process, so the server's destructor still
    // runs.
    std::signal(SIGINT, EndBattleRunner);
    std::signal(SIGTERM, EndBattleRunner);
    BattleRunnerServerModule server(ThisMachine());
    server.listenAddress = address;
    server.serverPort = port;
    server.Init();
    server.StartListening();
    const auto tell = [](const std::string& line) {
        std::puts(Engine::Printable(line).c_str());
        // Into a pipe or a file the output is buffered in blocks, and without this a reader would
        // get the news late.
        std::fflush(stdout);
    };
    // Told after StartListening, since a port of 0 has been replaced by the real one by then.
    tell(Core::Format("Listening at {0}:{1}", address, server.serverPort));

    bool isGood = true;
    const auto tellOf = [&](const std::string& battle, const std::string& news, bool isGoodNews) {
        tell(battle + ": " + news);
        // One piece of bad news settles the exit status; later good news does not mend it.
        isGood = isGood && isGoodNews;
    };
    server.onCompared = [&](const BattleMessageTcpClientPeer& peer) {
        const bool matches = peer.matchState == BattleMessageTcpClientPeer::ComparedResult::Match;
        tellOf(Core::AsFileName(peer.computeResult->battleName),
               Core::Format("device {0} {1}", peer.ID, matches ? "matches" : "DIFFERS"), matches);
    };
    server.onFailed = [&](const ExecuteBundleInput& battle) { tellOf(battle.battleName, "cannot be fought", false); };
    server.onUnchecked = [&](const ExecuteBundleInput& battle) {
        tellOf(battle.battleName, "no device was there to fight it", false);
    };
    server.onUnreported = [&](const BattleMessageTcpClientPeer& peer, const ExecuteBundleOutput& battle) {
        tellOf(battle.battleName, Core::Format("device {0} has not reported it", peer.ID), false);
    };

    // Goes on after the last order until no battle is open, because reports still come in through
    // UpdateRunner. A round without a battle to start waits about 10 ms at most, in Take or in
    // usleep, so reports and signals are noticed soon.
    for (Orders orders; !s_isEnded && (!orders.AreOver() || server.IsBusy()); server.UpdateRunner()) {
        // A long list waits here, where it is short: each battle that is open holds its log.
        constexpr std::size_t mostOpen = 32;
        if (server.OpenBattles() >= mostOpen) {
            // In microseconds: 10 * 1000 is the same 10 ms that Take may wait. Orders stay unread
            // meanwhile.
            usleep(Orders::Pass * 1000);
        } else if (const auto order = orders.Take()) {
            try {
                // An order that throws spoils the exit status but does not keep the following ones
                // from being fought.
                Fight(server, folder, *order);
            } catch (const std::exception& error) {
                tellOf(*order, error.what(), false);
            }
        }
    }
    // After a signal battles may still be open. Such a run gives 1 even if all the news so far was
    // good.
    return isGood && !server.IsBusy() ? 0 : 1;
}

int Compute(const std::string& address) {
    // The last colon separates the port, so a host may have colons of its own: "::1:7777" gives
    // "::1" and 7777.
    const std::size_t colon = address.rfind(':');
    if (colon == std::string::npos) throw std::invalid_argument("A device needs host:port, not \"" + address + "\"");
    BattleRunnerClientModule device(ThisMachine());
    device.serverHost = address.substr(0, colon);
    device.serverPort = ReadPort(address.substr(colon + 1));
    device.ConnectToServer();
    using State = TcpClientPeer::State;
    bool wasConnected = false, isLost = false;
    while (device.ClientPeer()) {
        device.UpdateRunner();
        // Fetched anew and tested, because the check of the loop was made before UpdateRunner.
        if (const auto* const peer = device.ClientPeer()) {
            // Both flags are gathered while there is a peer, for after the loop there is none to
            // ask. Once true, they stay true.
            wasConnected = wasConnected || peer->deviceInfo;
            isLost = isLost || peer->state.Current() == State::Timeout || peer->state.Current() == State::Error;
        }
        usleep(Orders::Pass * 1000);
    }
    // A device that never had its peer's deviceInfo gives 1, and so does one whose peer was seen
    // in Timeout or Error.
    return wasConnected && !isLost ? 0 : 1;
}

}  // namespace

int main(int count, char** words) {
    // What the command line leaves out keeps these values. With the loopback address just programs
    // on this machine can call the server, so devices elsewhere need --address.
    std::string role, place, address = "127.0.0.1";
    int port = 7777;
    Core::CommandLine line(
        "Has several machines fight the same recorded battles, and compares the results.",
        "The folder (BattleData) holds battles like Test01_AllArmy.bytes and, for a stage, "
        "Test01_AllUserInputData.bytes.\n"
        "Each line of the standard input names one: Test01 [stage [tactics points]]. The exit status is 0 if each was\n"
        "fought on a device too, and all had the same results.");
    line.Add("<server|device>", &role, "a server has all its devices fight each battle that it fights");
    line.Add("[folder|host:port]", &place, "with the server's battles; where a device finds its server");
    line.Add("[port]", &port, "at which the server listens", {0, 0xFFFF});
    line.Add("--address ip", &address,
             "at which devices may call the server, without a password; 0.0.0.0 is every address of this machine");
    return line.Run(count, words, [&] {
        // The role decides what place means. A device uses neither port nor address, and an empty
        // place makes Compute throw for want of a colon, while a server falls back to BattleData.
        if (role == "device") return Compute(place);
        if (role != "server") throw std::invalid_argument("It can be a server or a device, no " + role);
        return Serve(place.empty() ? "BattleData" : place, address, port);
    });
}
