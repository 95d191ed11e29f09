// A login and game server on this machine for the client to play against.

#include <csignal>
#include <cstdio>
#include <span>

#include "account/device/DeviceRecords.h"
#include "core/text/ParseInteger.h"
#include "engine/device/Folders.h"
#include "engine/loop/Runtime.h"
#include "tables/TableLoader.h"
#include "tools/standin/ReplayFiles.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/AllianceLife.h"
#include "tools/standin/rules/social/Replays.h"
#include "tools/standin/rules/world/Kingdom.h"

namespace {

constexpr const char* Usage =
    "standin [--port number] [--data folder] [--speed factor] [--replays port --certificate folder]\n"
    "  --port   on the loopback address; 0 takes any free one\n"
    "  --data   where the players are kept; the client's own folder unless named\n"
    "  --speed  jobs take this much less time\n"
    "  --replays      where battles can be fetched over https\n"
    "  --certificate  holds certificate.pem and key.pem for that\n";
constexpr int UsualPort = 7000;

volatile std::sig_atomic_t isEnding = false;

extern "C" void EndOnSignal(int) {
    isEnding = true;
}

struct WebOptions {
    int port = 0;
    std::filesystem::path certificate;  ///< empty for no web server
};

/// False when the words are not understood.
bool ReadOptions(std::span<char*> words, Standin::Server::Options& options, std::filesystem::path& data,
                 WebOptions& web) {
    for (; words.size() >= 2; words = words.subspan(2)) {
        const std::string_view name = words[0];
        const int number = Core::ParseInteger<int>(words[1]).value_or(-1);
        if (name == "--port" && number >= 0 && number <= 0xffff)
            options.port = number;
        else if (name == "--speed" && number >= 1)
            options.speed = number;
        else if (name == "--data")
            data = words[1];
        else if (name == "--replays" && number >= 0 && number <= 0xffff)
            web.port = number;
        else if (name == "--certificate")
            web.certificate = words[1];
        else
            break;
    }
    if (!words.empty()) std::fprintf(stderr, "%s is no option, or has no such value\n", words[0]);
    return words.empty();
}

/// The game goes on without replays when they cannot be served.
std::unique_ptr<Standin::ReplayFiles> ServeReplays(Standin::Server& server, const std::filesystem::path& folder,
                                                   const WebOptions& web) {
    if (web.certificate.empty()) return nullptr;
    try {
        std::filesystem::create_directories(folder);
        auto files = std::make_unique<Standin::ReplayFiles>(folder, web.certificate, web.port);
        Standin::KeepReplaysIn(server, folder);
        return files;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "Battles cannot be watched again: %s\n", error.what());
        return nullptr;
    }
}

}  // namespace

int main(int count, char** words) {
    Engine::Runtime runtime;
    runtime.GetLog().SetEcho(false);
    runtime.GetLog().AddListener([](Engine::LogLevel level, std::string_view text) {
        if (level != Engine::LogLevel::Info) std::fprintf(stderr, "%.*s\n", int(text.size()), text.data());
    });
    const auto& folders = runtime.Service<Engine::Folders>();
    Standin::Server::Options options{.port = UsualPort};
    std::filesystem::path data = folders.data;
    WebOptions web;
    if (!ReadOptions(std::span(words, std::size_t(count)).subspan(1), options, data, web)) {
        std::fputs(Usage, stderr);
        return 2;
    }
    options.stateFile = data / "Standin.state";
    options.isAccessKey = [&data](std::uint64_t account, const std::string& key) {
        // Other devices on this machine have records of their own, and their word must do.
        const DeviceRecords device = DeviceRecords::Read(data / DeviceRecords::FileName);
        const std::string name = std::to_string(account);
        return !device.accounts.contains(name) || device.IsAccessKey(name, key);
    };
    std::signal(SIGINT, EndOnSignal);
    std::signal(SIGTERM, EndOnSignal);
    try {
        GameLogic::TableLoader::GetInstance().Initialize(folders.content / "TableSetting" / "",
                                                         GameLogic::TableLoader::Reload::AllTables);
        Standin::Server server(options);
        const auto replays = ServeReplays(server, data / "Replays", web);
        Standin::Kingdom::Of(server).Natives();  // so that the first player finds others, and alliances
        std::printf("The stand-in server listens at port %d.\n", server.PortNumber());
        std::fflush(stdout);
        while (!isEnding) {
            server.Wait(std::chrono::milliseconds(50));
            server.Step();
            Standin::LiveInAlliances(server);
        }
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
    return 0;
}
