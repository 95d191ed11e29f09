#pragma once

// What other families need of the stages and of the battle computer.

#include <cstdint>
#include <memory>
#include <optional>

#include "protocol/messages/Forward.h"

namespace TableManager {
class PVEStageSetting;
class PVPStageSetting;
}  // namespace TableManager

namespace Standin {

class Player;

/// 0 for a stage that he has not cleared.
int StarsOf(Player& player, int stageId);

/// Adds a fleet of so many ships, as strong as the player's own abilities make them, the parts that he has fitted to
/// their type, and the captains who are in the army by then. Ships that the tables lack stay out.
void AddOwnFleet(Player& player, Wire::Army& army, int shipId, int count);
/// Workers cannot: they are unarmed, and a battle with one among its defenders fails to load. Nor can what the tables
/// lack.
bool CanFight(int shipId);

/// Before any battle is fought.
void UseContentBattlefields();

// The battle computer. Nothing is the answer when the battle cannot be fought, and the log says why.
struct Verdict {
    bool hasPlayerWon = false;
    std::shared_ptr<Wire::BattleResult> result;
    std::int64_t replayId = 0;  ///< of a duel: the battle id by which the player may ask for it
};
/// Fights the stage again as the player says that he did.
std::optional<Verdict> JudgeStage(const TableManager::PVEStageSetting& stage, const Wire::AllArmy& start,
                                  const Wire::AllUserInputData& input, int tacticsPoints);
/// The opponent attacks the player's idle ships, which come to no harm.
std::optional<Verdict> JudgeDuel(Player& player, const TableManager::PVPStageSetting& opponent, std::int64_t battleId);

}  // namespace Standin
