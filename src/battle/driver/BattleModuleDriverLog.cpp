/*
 * Gathers the events of a battle in _allLogs, adds closing figures when it ends, and writes the
 * log or an encoded message to a file named after the battle. LogLines chooses which events become
 * text, both for WriteLogFile and for LogText. After writing, the content also goes to an outside
 * callback if one is set.
 */
#include <algorithm>
#include <filesystem>
#include <fstream>

#include "battle/driver/BattleModuleDriver.h"
#include "battle/samples/FileWriter.h"
#include "core/log/Debug.h"
#include "core/text/AsFileName.h"
#include "protocol/codec/Codec.h"

namespace GameLogic {

using CommonUtility::Debug;

// The event is shared, so the frame number set here is seen by other holders of it too.
void BattleModuleDriver::OnLogEvent(int frameCount, std::shared_ptr<Simulator::EventLog> log) {
    log->frameID = frameCount;
    _allLogs.push_back(std::move(log));
}

void BattleModuleDriver::LogInfo(std::initializer_list<Simulator::LogEntry> entries) {
    _battleModule.WriteLog(Simulator::EventType::Info, entries);
}

void BattleModuleDriver::LogUnitCounts() {
    // Counts what _cachedRemainUnits held when it was last filled. Whatever is not an attacker
    // counts as a defender: 7 units with 3 attackers log 3 and 4.
    const auto attackers = std::ranges::count(_cachedRemainUnits, CampType::Attacker,
                                              [](const Handle<IUnit>& unit) { return unit->UnitInfo()->CampType; });
    LogInfo("attackerCount", attackers);
    LogInfo("defenderCount", std::ssize(_cachedRemainUnits) - attackers);
}

void BattleModuleDriver::LogAppearance(const IUnitInfo& info, int round) {
    LogInfo({{"AppearID", info.Id},
             {"AppearCampType", info.CampType},
             {"AppearType", info.UnitType},
             {"AppearRound", round}});
}

void BattleModuleDriver::DoBattleFinish(BattleResult result) {
    if (!_battleModule.IsLogging()) return;
    _battleModule.WriteLog(Simulator::EventType::Result, {{"Result", result}});
    // Refills the list that LogUnitCounts reads, so it has to come first.
    GetAllUnits(_cachedRemainUnits);
    LogUnitCounts();
    try {
        // Not into the driver's own forces: the result reports those, and a log must not change it.
        std::int64_t attackerForce = 0, defenderForce = 0, attackerMaxForce = 0, defenderMaxForce = 0;
        _battleModule.needUpdateForce = true;
        CalculateForce(attackerForce, defenderForce, attackerMaxForce, defenderMaxForce);
        LogInfo("attackerForce", attackerForce);
        LogInfo("defenderForce", defenderForce);
    } catch (const std::exception&) {
        Debug::LogError("Cant Get Force Result");
    }
}

std::string BattleModuleDriver::PrepareFilePath(const std::string& logDirectory, std::int64_t battleId,
                                                std::string_view ending) const {
    // A PvP battle with no name, id 42 and round 3 gives PVP_, the time, then _42_3.log. The time
    // is the one stored at loading, not that of writing.
    const std::string name = Core::AsFileName(
        Core::Format("{0}{1}_{2:yyyyMMdd_HHmmss}_{3}_{4}{5}", IsPVE() ? "PVE" : "PVP",
                     _battleName.empty() ? "" : "_" + _battleName, _battleTime, battleId, NowRound(), ending));
    // Without a directory the bare name is returned, relative to the working directory, and
    // nothing is created.
    if (logDirectory.empty()) return name;
    std::filesystem::create_directories(logDirectory);
    return logDirectory + "/" + name;
}

std::string BattleModuleDriver::LogText() const {
    std::string text;
    for (const std::string& line : LogLines()) (text += line) += '\n';
    return text;
}

// Movement events are left out unless LOG_MOVEMENT is on, but they stay in _allLogs.
std::vector<std::string> BattleModuleDriver::LogLines() const {
    std::vector<std::string> lines;
    for (const auto& log : _allLogs)
        if (log->type != Simulator::EventType::Move || Simulator::LOG_MOVEMENT) lines.push_back(log->ToString());
    return lines;
}

void BattleModuleDriver::WriteLogFile(const std::string& logDirectory) {
    std::int64_t battleId = _battleId;
    if (battleId == 0) {
        Debug::Log("ERROR WriteAllFile :: _battleId == 0");
        // The current ticks stand in for the missing id in the file name; _battleId itself stays
        // 0.
        battleId = Core::DateTime::Now().Ticks();
    }
    FileWriter::WriteFile(PrepareFilePath(logDirectory, battleId, ".log"), LogLines());
    if (OnExternalLogFile) OnExternalLogFile(LogText());
}

void BattleModuleDriver::WriteProtocolDataToFile(const Protocol::Object& protocol, const std::string& typeName,
                                                 const std::string& logDirectory) {
    const std::string path = PrepareFilePath(logDirectory, _battleId, "_" + typeName + ".bytes");
    try {
        const std::string bytes = Protocol::Encode(protocol);
        // Binary mode keeps the bytes as encoded; text mode would alter line ends on Windows.
        std::ofstream file(path, std::ios::binary);
        file << bytes;
        // Closing flushes what is still buffered, so a failed write, as on a full disk, may show
        // only after it. The test of the stream must therefore follow.
        file.close();
        if (!file) throw std::system_error(errno, std::generic_category(), "Cannot write " + path);
        // Reached only after a complete write. A failure inside this block is logged and not
        // passed on.
        if (OnExternalLogProtocolData) OnExternalLogProtocolData(typeName, bytes);
        Debug::LogFormat("Write Protocol {0} to {1}", typeName, path);
    } catch (const std::exception& error) {
        Debug::LogError(error.what());
    }
}

}  // namespace GameLogic
