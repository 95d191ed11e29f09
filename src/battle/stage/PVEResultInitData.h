#pragma once

#include <memory>
#include <vector>

#include "engine/object/Data.h"

namespace ProtocolDefine {
struct BattleResult;
struct CaptainInfo;
struct StageInfo;
struct StageReward;
}  // namespace ProtocolDefine

/// Opens the window with the result of a stage.
struct PVEResultInitData : Engine::Data {
    std::shared_ptr<ProtocolDefine::StageInfo> Stage;
    int Stars = 0;         ///< of this battle
    int BattleResult = 0;  ///< an EBattleResult; 0 for a battle that was not won
    std::shared_ptr<ProtocolDefine::BattleResult> BattleResultInfo;  ///< null for such a battle
    std::shared_ptr<ProtocolDefine::StageReward> Rewards;            ///< never null
    std::vector<std::shared_ptr<ProtocolDefine::CaptainInfo>> Captains;
    int CaptainExp = 0;  ///< for each of them

    /// Of the player's fleets, in percent; 0 for a battle that was not won.
    int GetSurvivalRate() const;
};
