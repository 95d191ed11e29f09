/*
 * Reads the battle tables from disk, puts a set of them into the process, fights battles with them
 * and writes results to files. Tables travel as a TableSettingSync: ReadTables makes one,
 * ReloadAllTable installs it, and HasTables compares one with the last that was installed. One
 * lock orders all this: battles and comparisons hold it shared, a reload holds it alone, so no
 * table changes under a running battle.
 */
#include "tools/battle_runner/link/BattleRunnerBaseModule.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <shared_mutex>
#include <system_error>

#include "battle/driver/core/BattleModuleFactory.h"
#include "battle/driver/hosting/BattleRunner.h"
#include "battle/samples/SampleBattle.h"
#include "core/log/Debug.h"
#include "core/text/AsFileName.h"
#include "core/text/ParseInteger.h"
#include "core/types/Format.h"
#include "tables/ReadFile.h"
#include "tables/SettingModule.h"
#include "tables/base/TowerSettings.h"
#include "tables/constants/BattleParameterSettings.h"
#include "tables/ships/BattleEffectSettings.h"
#include "tables/ships/PartSettings.h"
#include "tables/ships/ShipGroupSettings.h"
#include "tables/ships/ShipSettings.h"
#include "tables/ships/SkillSettings.h"
#include "tables/world/StageSettings.h"
#include "tables/world/WeaponSettings.h"

namespace BattleRunnerModule {

using CommonUtility::Debug;

namespace {

const std::string VersionFile = std::string("BattleUseData/") + BattleModuleFactory::DataVersionFileName;

/// Battles share it, and a reload has it alone.
std::shared_mutex s_tableLock;
// What the last reload was given, guarded by s_tableLock.
TableSettingSync s_loadedTables;

template <class... Tables>
std::vector<TableManager::TableBase*> ListOf() {
    return {&Tables::GetInstance()...};
}

/// Asked for anew each time, since tests drop the tables.
std::vector<TableManager::TableBase*> BattleModuleTableList() {
    using namespace TableManager;
    return ListOf<BattleEffectSettings, BattleSuppressSettings, BattleParameterSettings, PartBaseSettings,
                  PartQualitySettings, ShipSettings, ShipPVESettings, ShipGroupSettings, SkillSettings,
                  TacticSkillSettings, TowerSettings, WeaponIndexSettings, PVEStageSettings>();
}

// Null when no entry has that name. The pointer leads into the given tables and must not outlive
// them.
const std::string* Find(const TableSettingSync& tables, const std::string& fileName) {
    const auto file = std::ranges::find(tables.tableFiles, fileName, &TableFile::filename);
    return file == tables.tableFiles.end() ? nullptr : &file->content;
}

}  // namespace

BattleRunnerBaseModule::BattleRunnerBaseModule(RunnerMode mode, const RegisterDevice& machine)
    : Mode(mode), _machine(machine) {}

void BattleRunnerBaseModule::Init(const std::string& dataRoot) {
    if (s_dataRoot.empty() && !dataRoot.empty()) s_dataRoot = dataRoot + "/";
}

const std::string& BattleRunnerBaseModule::DataRoot() {
    // Asking for the root settles it too: once a folder stands here, a later Init with another one
    // has no effect.
    if (s_dataRoot.empty()) s_dataRoot = GameLogic::ContentBattleData();
    return s_dataRoot;
}

TableSettingSync BattleRunnerBaseModule::ReadTables() {
    TableSettingSync tables;
    // Without the folder even the version is left out, so an empty list tells the caller that
    // there are no own tables.
    if (!std::filesystem::is_directory(DataRoot())) return tables;
    for (const TableManager::TableBase* table : BattleModuleTableList()) {
        const std::string path = DataRoot() + table->FileName();
        if (std::filesystem::is_regular_file(path)) {
            tables.tableFiles.push_back({table->FileName(), Tavrin::ReadFile(path)});
            Debug::LogFormat("Setting file is loaded completely: {0}", path);
        } else {
            Debug::LogWarningFormat("Load TableSetting Fail, FilePath:{0}", path);
        }
    }
    const std::string version = DataRoot() + VersionFile;
    // Without a version file the module's number stands in, but at least 1: a MODULE_VERSION of 0
    // goes out as "1".
    tables.tableFiles.push_back({VersionFile, std::filesystem::is_regular_file(version)
                                                  ? BattleModuleFactory::GetStaticContentFromFile(version)
                                                  : std::to_string(std::max(1, BattleModuleFactory::MODULE_VERSION))});
    return tables;
}

void BattleRunnerBaseModule::ReloadAllTable(const TableSettingSync& tables, const std::function<void()>& onLoaded) {
    // Waits for the battles that are running and holds back new ones until the tables and the
    // version are both replaced.
    const std::unique_lock lock(s_tableLock);
    // Serves each file by name from the given set. For one that is not in it, invoke is not
    // called, and only a warning is logged.
    const Tavrin::Modules::CustomLoadSetting loader(
        [&](const std::string& fileName, const Tavrin::Modules::TextCallback& invoke) {
            if (const std::string* const content = Find(tables, fileName)) {
                invoke(*content);
                Debug::LogFormat("Setting file is synced completely: {0}", fileName);
            } else {
                Debug::LogWarningFormat("Sync TableSetting Fail, FileName:{0}", fileName);
            }
        },
        Tavrin::Modules::CustomLoadSetting::Place::InsteadOfOthers);
    const std::vector<TableManager::TableBase*> list = BattleModuleTableList();
    std::size_t loaded = 0;
    for (TableManager::TableBase* table : list) table->ReplaceAll([&] { ++loaded; });
    // Text that is no number leaves the version as it was, and so does a set without a version
    // entry.
    if (const std::string* const version = Find(tables, VersionFile))
        BattleModuleFactory::MODULE_VERSION =
            Core::ParseInteger<int>(*version).value_or(BattleModuleFactory::MODULE_VERSION);
    // Remembered even when a table failed to load, so HasTables tells which set was handed over
    // last, not that all of it was accepted.
    s_loadedTables = tables;
    // Runs with the lock still held alone. The callback must not call HasTables or fight a battle,
    // since the same thread cannot lock a std::shared_mutex again.
    if (loaded == list.size() && onLoaded) onLoaded();
}

bool BattleRunnerBaseModule::HasTables(const TableSettingSync& tables) {
    const std::shared_lock lock(s_tableLock);
    // Compares with the remembered set, not with what the tables hold now.
    return s_loadedTables == tables;
}

BattleMessageTcpClientPeer::Output BattleRunnerBaseModule::RequestExecuteBattleRunner(const ExecuteBundleInput& bundle,
                                                                                      bool isServer) {
    // Held until the battle is over. Other battles may hold it at the same time, but a reload has
    // to wait.
    const std::shared_lock lock(s_tableLock);
    BattleRunner runner(isServer);
    runner.keepsLog = true;
    BattleOutcome outcome = bundle.isPVE
                                ? runner.RunPVE(bundle.allArmy, bundle.allUserInput, bundle.formationData,
                                                bundle.navMeshData, bundle.point, bundle.maxFleets)
                                : runner.RunPVP({&bundle.allArmy, 1}, bundle.formationData, bundle.navMeshData);
    // Armies and input go back along with the outcome, since the server recognises a report by
    // them. A battle without output gets an empty string, which the server takes as nothing to
    // compare.
    return std::make_shared<ExecuteBundleOutput>(ExecuteBundleOutput{.logAllText = std::move(outcome.log),
                                                                     .allArmy = bundle.allArmy,
                                                                     .allUserInput = bundle.allUserInput,
                                                                     .output = std::move(outcome.output).value_or(""),
                                                                     .battleResult = outcome.battleResult,
                                                                     .elaspedTime = outcome.elapsedTime,
                                                                     .battleName = bundle.battleName,
                                                                     .isPVE = bundle.isPVE});
}

void BattleRunnerBaseModule::DumpBattleResultWithPrefix(const std::string& root, const ExecuteBundleOutput& result,
                                                        const std::string& id, const RegisterDevice& device) {
    const std::string battle = Core::AsFileName(Shorten(result.battleName));
    const std::string folder = root + "/" + battle;
    const std::string usualName =
        folder + "/" + Core::AsFileName(Core::Format("{0}_{1}_[{2}]", battle, id, Shorten(device.DeviceTag)));
    std::filesystem::create_directories(folder);
    const std::pair<const char*, const std::string*> parts[] = {{"_allarmy.bytes", &result.allArmy},
                                                                {"_allinput.bytes", &result.allUserInput},
                                                                {"_output.bytes", &result.output},
                                                                {".log", &result.logAllText}};
    // A name is taken when a file of one of the parts exists under it with other content. Empty
    // parts are not looked at, as they are never written. Files with equal content do not count,
    // so dumping the same result twice ends at the same name and writes nothing new.
    const auto isOfAnother = [&parts](const std::string& name) {
        return std::ranges::any_of(parts, [&name](const auto& part) {
            const auto& [ending, content] = part;
            return !content->empty() && std::filesystem::exists(name + ending) &&
                   Tavrin::ReadFile(name + ending) != *content;
        });
    };
    std::string name = usualName;
    // The first try is the plain name, then the same with _2, _3 and so on, until no part clashes.
    // All parts of a result thus share one name.
    for (int number = 2; isOfAnother(name); ++number) name = Core::Format("{0}_{1}", usualName, number);
    for (const auto& [ending, content] : parts) {
        const std::string path = name + ending;
        // A file that exists here has the same content, or the name would have been passed over.
        if (content->empty() || std::filesystem::exists(path)) continue;
        std::ofstream file(path, std::ios::binary);
        file << *content;
        // Closing writes out what is still buffered, so a full disk may show only now; hence the
        // check comes after it.
        file.close();
        if (!file) throw std::system_error(errno, std::generic_category(), "Cannot write " + path);
    }
}

}  // namespace BattleRunnerModule
