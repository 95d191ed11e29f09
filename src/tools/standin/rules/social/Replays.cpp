/*
 * Keeps battle replays in memory and, once a folder is set, also writes them below it as gzip
 * files. KeepReplay gives a battle its id, stores a copy and queues the packed bytes;
 * LookAfterFiles empties that queue, both right then and every second, and clears out old files
 * once an hour. FindReplay looks in memory alone. All of them share the Replays service of the
 * server, so KeepReplaysIn must run before any battle whose replay is to reach the disk.
 */
#include "tools/standin/rules/social/Replays.h"

#include <zlib.h>

#include "core/log/Debug.h"
#include "core/types/DateTime.h"
#include "engine/device/Files.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/Records.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"

using CommonUtility::Debug;

namespace Standin {

namespace {

namespace fs = std::filesystem;

// Limits the replays in memory and, separately, the files that wait to be written.
constexpr std::size_t MostReplays = 200;
// Names the folder, sets the age for removal and is told to the client, so the three agree.
constexpr int DaysKept = 7;
constexpr int GameId = 1;
constexpr const char* Version = "Beta";

struct Replays {
    explicit Replays(Server&) {}
    fs::path folder;  ///< empty for none
    std::map<std::int64_t, std::shared_ptr<Wire::PlaybackPacket>> byBattleId;
    std::map<fs::path, std::string> unwritten;  ///< the files to come
    bool isWaiting = false;                     ///< for room on the disk
    std::int64_t hourOfTidying = 0;
};

/// In the format of gzip.
std::string Packed(std::string bytes) {
    // 15 is the largest window of zlib, and the added 16 asks for a gzip header and trailer
    // instead of those of zlib.
    constexpr int GzipWindow = 15 + 16, UsualMemory = 8;
    z_stream stream{};
    if (deflateInit2(&stream, Z_BEST_SPEED, Z_DEFLATED, GzipWindow, UsualMemory, Z_DEFAULT_STRATEGY) != Z_OK)
        throw std::bad_alloc();
    // The bound is enough for the worst case, so a single call with Z_FINISH completes the stream.
    // The unused rest is cut off afterwards.
    std::string packed(deflateBound(&stream, uLong(bytes.size())), '\0');
    stream.next_in = reinterpret_cast<Bytef*>(bytes.data());
    stream.avail_in = uInt(bytes.size());
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = uInt(packed.size());
    deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return packed;
}

/// There is a folder for each hour, by a clock five hours behind UTC.
fs::path FileOf(std::int64_t battleId, std::int64_t unixTime) {
    // At 03:20 UTC the hour is 22 of the day before, and battle 42 goes into that day's folder as
    // 22/1.beta42.gz.
    const Core::DateTime hour = Core::DateTime::FromUnixSeconds(unixTime).AddHours(-5);
    return fs::path("storage") / ("data_" + std::to_string(DaysKept) + "days") / hour.ToString("yyyyMMdd") /
           hour.ToString("HH") / (std::to_string(GameId) + ".beta" + std::to_string(battleId) + ".gz");
}

void RemoveOld(const fs::path& folder) {
    const auto oldest = fs::file_time_type::clock::now() - std::chrono::days(DaysKept);
    // Files are gathered first and removed later, so that the folder does not change under the
    // iterator. Emptied folders stay.
    std::vector<fs::path> old;
    for (const auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file() && entry.last_write_time() < oldest) old.push_back(entry.path());
    for (const fs::path& file : old) fs::remove(file);
}

/// Removes what is too old, and writes what is left to write, also what a full disk refused before.
void LookAfterFiles(Server& server) {
    Replays& replays = server.Service<Replays>();
    if (replays.folder.empty()) return;
    try {
        const std::int64_t hour = server.Now() / std::chrono::milliseconds(std::chrono::hours(1)).count();
        // The hour is noted before the removal starts, so a removal that fails is not tried again
        // until the next hour.
        if (std::exchange(replays.hourOfTidying, hour) != hour) RemoveOld(replays.folder);
        // An entry leaves the queue only after its file is written. If writing throws, it and all
        // behind it stay for the next second.
        for (; !replays.unwritten.empty(); replays.unwritten.erase(replays.unwritten.begin()))
            Engine::ReplaceFile(replays.folder / replays.unwritten.begin()->first, replays.unwritten.begin()->second);
        replays.isWaiting = false;
    } catch (const std::system_error& error) {
        // Only the first failure is logged. The flag falls back once the whole queue is written,
        // so a later trouble is reported again.
        if (!std::exchange(replays.isWaiting, true)) Debug::LogWarningFormat("Replays have to wait: {0}", error.what());
    }
}

}  // namespace

void KeepReplaysIn(Server& server, const fs::path& folder) {
    // If this throws, the folder stays unset and replays are kept in memory only.
    fs::create_directories(folder);
    server.Service<Replays>().folder = folder;
}

void KeepReplay(Server& server, const Wire::PlaybackPacket& replay, Wire::BattleReport& report) {
    Replays& replays = server.Service<Replays>();
    // Makes room before adding, by dropping the replay with the lowest id.
    if (replays.byBattleId.size() >= MostReplays) replays.byBattleId.erase(replays.byBattleId.begin());
    // The id is written into the caller's report, so KeepReplay has to come before SendReport,
    // which copies it.
    report.n64BattleId = server.Shared("replays").NewId();
    const auto copy = std::make_shared<Wire::PlaybackPacket>();
    Rules::CopyInto(*copy, replay);
    for (const auto& army : copy->allArmy) army->n64BattleId = report.n64BattleId;  // the seed stays
    replays.byBattleId[report.n64BattleId] = copy;
    // Without a folder the report has its battle id but no reportInfo.
    if (replays.folder.empty()) return;

    // Milliseconds become seconds. The same value names the file and goes into the report, so both
    // mean the same hour.
    const std::int64_t now = server.Now() / 1000;
    replays.unwritten[FileOf(report.n64BattleId, now)] = Packed(Protocol::Encode(*copy));
    // Paths sort by day and hour, so an overfull queue gives up a file of its earliest hour.
    if (replays.unwritten.size() > MostReplays) replays.unwritten.erase(replays.unwritten.begin());
    LookAfterFiles(server);
    report.reportInfo = std::make_shared<Wire::BattleReportInfoPacket>();
    report.reportInfo->day = DaysKept;
    report.reportInfo->version = Version;
    report.reportInfo->gameId = GameId;
    report.reportInfo->timestamp = now;
}

std::shared_ptr<Wire::PlaybackPacket> FindReplay(Server& server, std::int64_t battleId) {
    const auto& replays = server.Service<Replays>().byBattleId;
    // The replay is shared, so whoever holds it keeps it alive even after it is dropped from the
    // map.
    return replays.contains(battleId) ? replays.at(battleId) : nullptr;
}

SERVER_RULES(Replay) {
    // This is what retries the files that could not be written when their battle was kept.
    rules.eachSecond.push_back(&LookAfterFiles);
}

}  // namespace Standin
