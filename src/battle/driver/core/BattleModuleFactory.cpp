/*
 * Loads the battle tables and their version from a folder, tells the drivers where the battlefield
 * files lie, and lends out drivers. The version, the wave time and the log flag are shared by the
 * whole process. InitResourcePath does the full preparation. A host that takes the steps itself
 * must have the tables loaded before UseBattlefields, which reads the wave time from them, and
 * must call that before InternalCreatePVP or InternalCreatePVE, which pass the wave time on.
 * Create leaves InitBattleModule to its caller.
 */
#include "battle/driver/core/BattleModuleFactory.h"

#include <algorithm>
#include <filesystem>

#include "battle/driver/BattleModuleDriver.h"
#include "battle/driver/core/BattlePace.h"
#include "core/log/Debug.h"
#include "core/text/ParseInteger.h"
#include "tables/ReadFile.h"
#include "tables/TableLoader.h"
#include "tables/base/TowerSettings.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"
#include "tables/ships/BattleEffectSettings.h"
#include "tables/ships/PartSettings.h"
#include "tables/ships/ShipGroupSettings.h"
#include "tables/ships/ShipSettings.h"
#include "tables/ships/SkillSettings.h"
#include "tables/world/WeaponSettings.h"

using GameLogic::BattleModuleDriver;

namespace {

/// Answers the first one that cannot be read; empty when there is none.
template <class... Tables>
std::string ReplaceTables() {
    std::string missing;
    // The callback runs only if the table was read, so a flag that stays false marks a failure.
    // The fold goes on after a failure: every listed table is tried in order, and only the first
    // missing name is kept.
    const auto replace = [&missing](TableManager::TableBase& table) {
        bool isRead = false;
        table.ReplaceAll([&isRead] { isRead = true; });
        if (!isRead && missing.empty()) missing = table.FileName();
    };
    (replace(Tables::GetInstance()), ...);
    return missing;
}

/// As part of a format that means just this text.
std::string WithBracesDoubled(std::string_view text) {
    std::string doubled;
    // `a{b}` becomes `a{{b}}`, which formatting turns back into `a{b}`.
    for (const char letter : text) doubled.append(letter == '{' || letter == '}' ? 2 : 1, letter);
    return doubled;
}

}  // namespace

void BattleModuleFactory::InitResourcePath(const std::string& rootPath) {
    LoadTable(rootPath);
    UseBattlefields(rootPath + "BattleUseData\\");
    PoolingStaticDataAndNavMesh(0, 0, 1);
}

void BattleModuleFactory::UseBattlefields(const std::string& folder) {
    // The names are appended as they are, so the folder must end with a separator. The last two
    // paths are formats that take chapter and unit, hence the doubled braces: for the folder
    // `a{b}/`, chapter 3 and unit 12 lead to `a{b}/003_012.txt`. The first two are plain paths and
    // keep their braces single.
    SetFormulaAndNavPath(folder + "PVP_FormulaData.txt", folder + "PVP_NavData.bytes",
                         WithBracesDoubled(folder) + "{0:000}_{1:000}.txt",
                         WithBracesDoubled(folder) + "Pve{0:000}_{1:000}.bytes");
    // Stays 0 until this has run, and drivers made before then would get 0 as their wave time.
    s_waveTime = TableManager::BattleParameterSettings::SingleSetting().TimeAttackCD;
}

std::string BattleModuleFactory::LoadTable(const std::string& path) {
    using namespace TableManager;
    using Tavrin::Modules::CustomLoadSetting;
    const CustomLoadSetting loader(GameLogic::TableLoader::ReadsFrom(path), CustomLoadSetting::Place::InsteadOfOthers);

    const std::string versionFile = path + "BattleUseData/" + DataVersionFileName;
    std::optional<int> version;
    // Reading a file that does not exist throws std::system_error, so its absence is tested first
    // and leaves the version empty.
    if (std::filesystem::is_regular_file(versionFile))
        version = Core::ParseInteger<int>(GetStaticContentFromFile(versionFile));
    if (version) {
        // Without a new number, a known version such as 7 stays 7. Only 0, which means that
        // nothing is loaded, becomes 1.
        MODULE_VERSION = *version;
    } else if (MODULE_VERSION == 0) {
        CommonUtility::Debug::LogWarning("No Version File, Set Version 1");
        MODULE_VERSION = 1;
    }

    return ReplaceTables<BattleEffectSettings, BattleSuppressSettings, BattleParameterSettings, PartBaseSettings,
                         PartQualitySettings, ShipSettings, ShipPVESettings, ShipGroupSettings, SkillSettings,
                         TacticSkillSettings, TowerSettings, WeaponIndexSettings>();
}

void BattleModuleFactory::SetFormulaAndNavPath(std::string pvpFormula, std::string pvpNav, std::string pveFormula,
                                               std::string pveNav) {
    BattleModuleDriver::SetFormulaAndNavPath(std::move(pvpFormula), std::move(pvpNav), std::move(pveFormula),
                                             std::move(pveNav));
}

void BattleModuleFactory::PoolingStaticDataAndNavMesh(int chapter, int unit, int needPreCreatePoolCount) {
    BattleModuleDriver::PoolingStaticDataAndNavMesh(chapter, unit, needPreCreatePoolCount);
}

GameLogic::Lent<GameLogic::IBattleModuleApi> BattleModuleFactory::Create() {
    return BattleModuleDriver::AllocateSelf();
}

GameLogic::Lent<GameLogic::IBattleModuleInternalApi> BattleModuleFactory::InternalCreatePVP() {
    // 5 frames a second with thinking in each of them, so the limit of 6000 seconds spans 30000
    // frames. Chapter 0 and unit 0 choose the battlefield of players. Should InitBattleModule
    // throw, the Lent still disposes of the driver.
    const auto [fps, aiThinkFrames] = GameLogic::PaceOfPlayerBattles;
    auto driver = BattleModuleDriver::AllocateSelf();
    driver->InitBattleModule(s_waveTime, totalTime, fps, aiThinkFrames, 0, 0);
    return driver;
}

GameLogic::Lent<GameLogic::IBattleModuleInternalApi> BattleModuleFactory::InternalCreatePVE(int chapter, int unit) {
    const auto [fps, aiThinkFrames] = GameLogic::PaceOfStages;
    auto driver = BattleModuleDriver::AllocateSelf();
    driver->InitBattleModule(s_waveTime, totalTime, fps, aiThinkFrames, chapter, unit);
    return driver;
}

std::string BattleModuleFactory::GetStaticContentFromFile(std::string path) {
    // The mark is dropped because it would otherwise stand before the first character, such as the
    // first digit of the version. Without a line end find_first_of gives npos, and substr then
    // keeps the whole text; an empty file gives an empty string.
    constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";
    std::string text = GetNavMeshContentFromFile(std::move(path));
    if (text.starts_with(byteOrderMark)) text.erase(0, byteOrderMark.size());
    return text.substr(0, text.find_first_of("\r\n"));
}

std::string BattleModuleFactory::GetNavMeshContentFromFile(std::string path) {
    std::ranges::replace(path, '\\', '/');
    return Tavrin::ReadFile(path);
}

bool BattleModuleFactory::NeedLogBattle() {
    return GameLogic::Simulator::LOG_BATTLE;
}

void BattleModuleFactory::SetNeedLogBattle(bool need) {
    GameLogic::Simulator::LOG_BATTLE = need;
}
