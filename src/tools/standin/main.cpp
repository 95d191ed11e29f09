// A login and game server on this machine for the client to play against.

#include <csignal>
#include <cstdio>

#include "account/device/DeviceRecords.h"
#include "core/program/CommandLine.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "engine/loop/Runtime.h"
#include "tables/TableLoader.h"
#include "tools/standin/FolderLock.h"
#include "tools/standin/ReplayFiles.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/AllianceLife.h"
#include "tools/standin/rules/social/Replays.h"
#include "tools/standin/rules/world/Kingdom.h"

namespace {

volatile std::sig_atomic_t isEnding = false;

// It does no more than this because hardly anything else is allowed in a signal handler.
extern "C" void EndOnSignal(int) {
    isEnding = true;
}

struct WebOptions {
    int port = 0;
    std::filesystem::path certificate;  ///< empty for no web server
};

/// The game goes on without replays when they cannot be served.
std::unique_ptr<Standin::ReplayFiles> ServeReplays(Standin::Server& server, const std::filesystem::path& data,
                                                   const WebOptions& web) {
    // Having no certificate is a choice and no failure, so nothing is reported.
    if (web.certificate.empty()) return nullptr;
    const std::filesystem::path folder = data / "Replays";
    try {
        std::filesystem::create_directories(folder);
        auto files = std::make_unique<Standin::ReplayFiles>(folder, web.certificate, web.port);
        // For a second player's client.
        Engine::ReplaceFile(data / "Replays.pem", Engine::ReadFile(web.certificate / "certificate.pem"));
        // Comes last, so that the server is not told of the folder when a step before has failed.
        Standin::KeepReplaysIn(server, folder);
        return files;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "Battles cannot be watched again: %s\n", error.what());
        return nullptr;
    }
}

int Serve(Standin::Server::Options options, const std::filesystem::path& data, const WebOptions& web) {
    Engine::Runtime runtime;
    runtime.GetLog().SetEcho(false);
    runtime.GetLog().AddListener([](Engine::LogLevel level, std::string_view text) {
        // The text need not end with a zero, hence the explicit length.
        if (level != Engine::LogLevel::Info) std::fprintf(stderr, "%.*s\n", int(text.size()), text.data());
    });
    // Made before the server and so destroyed after it, which covers all that the server does with
    // the folder.
    const Standin::FolderLock lock(data);
    options.stateFile = data / "Standin.state";
    options.isAccessKey = [&data](std::uint64_t account, const std::string& key) {
        // Other devices on this machine have records of their own, and their word must do.
        const DeviceRecords device = DeviceRecords::Read(data / DeviceRecords::FileName);
        const std::string name = std::to_string(account);
        return !device.accounts.contains(name) || device.IsAccessKey(name, key);
    };
    // Set before the tables are loaded: a signal during the loading is remembered, and the loop
    // below is then not entered.
    std::signal(SIGINT, EndOnSignal);
    std::signal(SIGTERM, EndOnSignal);
    // The empty last part makes the path end with a separator.
    GameLogic::TableLoader::GetInstance().Initialize(runtime.Service<Engine::Folders>().content / "TableSetting" / "",
                                                     GameLogic::TableLoader::Reload::AllTables);
    Standin::Server server(options);
    // May be null. Being made after the server, it is destroyed before it.
    const auto replays = ServeReplays(server, data, web);
    Standin::Kingdom::Of(server).Natives();  // so that the first player finds others, and alliances
    std::printf("The stand-in server listens at port %d.\n", server.PortNumber());
    // In a pipe the line could otherwise stay in the buffer while another program waits for the
    // port number.
    std::fflush(stdout);
    while (!isEnding) {
        // The limit lets time pass for the players and a signal be noticed when no request comes,
        // some twenty times a second.
        server.Wait(std::chrono::milliseconds(50));
        server.Step();
        Standin::LiveInAlliances(server);
    }
    return 0;
}

}  // namespace

int main(int count, char** words) {
    Standin::Server::Options options{.port = 7000};
    int speed = 1;
    std::filesystem::path data;
    WebOptions web;
    Core::CommandLine line("A login and game server on this machine for the client to play against.",
                           "Answers wait until they are on the disk, so a crash costs nothing that a player has heard "
                           "of. What time alone has brought in the last ten seconds happens anew.");
    line.Add("--port number", &options.port, "where it listens, for this machine only; 0 takes any free one",
             {0, 0xffff});
    line.Add("--data folder", &data, "where the players are kept, in place of the client's own folder");
    // With 1 as the least, jobs can neither get longer nor be divided by zero; at 10, one of 600
    // seconds takes about 60.
    line.Add("--speed factor", &speed, "jobs take this much less time", {.least = 1});
    line.Add("--replays port", &web.port, "where battles can be fetched over https", {0, 0xffff});
    line.Add("--certificate folder", &web.certificate, "holds certificate.pem and key.pem for that");
    return line.Run(count, words, [&] {
        options.speed = speed;
        if (data.empty()) data = Engine::Folders().data;
        try {
            return Serve(options, data, web);
        } catch (const std::system_error& error) {
            // Other system errors go on unchanged. A failure to serve replays does not come here,
            // since ServeReplays catches it.
            if (error.code() != std::errc::address_in_use) throw;
            throw std::runtime_error("Port " + std::to_string(options.port) +
                                     " is in use, as it is when a game is open already; build/release/bowsprit then "
                                     "joins that as a second player");
        }
    });
}
