#pragma once

#include <string>

#include "battle/driver/core/IBattleModuleApi.h"

/// The battle data, and drivers for hosts that take it from a folder:
///
///     <root>/Ship.bytes, ...                                    the tables
///     <root>/BattleUseData/BattleModuleDataVersion.txt
///     <root>/BattleUseData/PVP_FormulaData.txt, PVP_NavData.bytes   the battlefield of players and its sea
///     <root>/BattleUseData/003_012.txt, Pve003_012.bytes            those of chapter 3, unit 12
class BattleModuleFactory {
public:
    static constexpr const char* ProjectAssetFileFullPath =
        "Assets/PublicAssets/Config/BattleUseData/BattleModuleDataVersion.txt";
    static constexpr const char* AssetFileFullPath = ProjectAssetFileFullPath;
    static constexpr const char* VersionFilePlaceFolder = "Assets/PublicAssets/Config/BattleUseData/";
    static constexpr const char* DataVersionFileName = "BattleModuleDataVersion.txt";
    static constexpr const char* DLLVersionFileName = "BattleModuleDLLVersion.txt";
    /// The time limit of the drivers that are made here, in seconds.
    static constexpr int totalTime = 6000;

    /// Tells servers which battle data a result was computed with; 0 until it is loaded.
    static inline int MODULE_VERSION = 0;

    // Battles read the tables without a lock: call these two only while none runs. The path ends with a separator.
    /// Prepares the process for InternalCreatePVP and InternalCreatePVE.
    static void InitResourcePath(const std::string& rootPath);
    /// Loads the version and the tables that battles read, in place of what was known. A folder without a version keeps
    /// the one that is known. Answers the first table that cannot be read, or nothing.
    static std::string LoadTable(const std::string& path);

    /// For a host that has loaded the tables itself: the battlefields lie in this folder.
    static void UseBattlefields(const std::string& folder);

    static void SetFormulaAndNavPath(std::string pvpFormula, std::string pvpNav, std::string pveFormula,
                                     std::string pveNav);
    static void PoolingStaticDataAndNavMesh(int chapter, int unit, int needPreCreatePoolCount);

    /// A driver that waits for InitBattleModule.
    static GameLogic::Lent<GameLogic::IBattleModuleApi> Create();
    // Drivers on their battlefields that wait for InitBattleInfo.
    static GameLogic::Lent<GameLogic::IBattleModuleInternalApi> InternalCreatePVP();
    static GameLogic::Lent<GameLogic::IBattleModuleInternalApi> InternalCreatePVE(int chapter, int unit);

    // Backslashes in these paths part folders too. Both throw std::system_error.
    /// The first line.
    static std::string GetStaticContentFromFile(std::string path);
    static std::string GetNavMeshContentFromFile(std::string path);

    /// Whether the battles that begin from now on are logged.
    static bool NeedLogBattle();
    static void SetNeedLogBattle(bool need);

private:
    static inline int s_waveTime = 0;
};
