#pragma once

#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "battle/driver/core/BattlePace.h"
#include "battle/driver/core/IBattleModuleApi.h"
#include "battle/maths/Vector3.h"

namespace GameLogic {
class BattleModuleDriver;
}

/// How a battle has ended.
struct BattleOutcome {
    static constexpr int Failed = -1;

    int battleResult = Failed;  ///< otherwise a BattleUpdateResult
    float elapsedTime = 0;
    /// An encoded BattleResult. A battle that failed in a step has that of the state reached, one that did not load
    /// none.
    std::optional<std::string> output;
    /// The lines of the battle's log, if the runner keeps one.
    std::string log;

    bool operator==(const BattleOutcome&) const = default;
};

/// Fights whole battles on the caller's thread, without a scene. Failures are logged and show in the outcome.
class BattleRunner {
public:
    static constexpr const char* DefaultRootPath = "./RunScript/BattleModule/Config/";
    static constexpr int WaveTime = 30;

    /// A server takes each round's new fleets when their round comes. A device has them all from the start and makes
    /// their units then, so with late fleets the two fight different battles.
    explicit BattleRunner(bool isServer) : _isServer(isServer) {}

    /// The folder that holds BattleUseData.
    std::string rootPath = DefaultRootPath;
    /// Where the drivers come from; from the pool while it is empty.
    std::function<GameLogic::Lent<GameLogic::BattleModuleDriver>()> createDriver;
    /// Logs the battle, whatever the switch of the process says.
    bool keepsLog = false;
    /// Sees the battle before each frame and after the last one.
    std::function<void(GameLogic::BattleModuleDriver&)> onFrame;

    // Encoded AllArmy records: the start, and then one for each later round.
    /// On the battlefield of the first root that any runner has read.
    BattleOutcome RunPVP(std::span<const std::string> usedBytes) const;
    BattleOutcome RunPVP(std::span<const std::string> usedBytes, std::string_view formationData,
                         std::string_view navMeshData) const;

    // An encoded AllArmy and AllUserInputData, and the player's tactics points.
    BattleOutcome RunPVE(std::string_view allarmyInput, std::string_view userInput, int stageID, int point) const;
    BattleOutcome RunPVE(std::string_view allarmyInput, std::string_view userInput, std::string_view formationData,
                         std::string_view navMeshData, int point, int maxFleetCount) const;

    // The same two, but they throw when the battle does not load.
    BattleOutcome RunPVPBattle(std::span<const std::string> usedBytes, std::string_view formationData,
                               std::string_view navMeshData,
                               GameLogic::BattlePace pace = GameLogic::PaceOfPlayerBattles) const;
    BattleOutcome RunPVEBattle(std::string_view allarmyInput, std::string_view userInput,
                               std::string_view formationData, std::string_view navMeshData, int point,
                               int maxFleetCount) const;

    /// Where the ships of a stage begin.
    static std::vector<GameLogic::Vector3> GetPVEEnemyPosition(std::string_view formulaDataString);

private:
    GameLogic::Lent<GameLogic::BattleModuleDriver> BeginBattle(int timeLimit, GameLogic::BattlePace pace) const;
    BattleOutcome FightRounds(GameLogic::BattleModuleDriver& driver, std::span<const std::string> updates) const;

    bool _isServer;
};
