#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "app/scenes/SceneType.h"
#include "battle/BattleTypes.h"
#include "battle/units/base/BaseUnit.h"
#include "battle/units/records/PlayerBattleInfo.h"
#include "core/types/OrderedMap.h"
#include "engine/object/Callback.h"
#include "engine/object/Data.h"

namespace Engine {
class Template;
}
namespace ProtocolDefine {
struct GuildFlag;
struct PlayerPhoto;
}  // namespace ProtocolDefine

// What the battle scene hands to its windows. The units belong to the battle: let go of them when the window ends.

/// Opens the HUD of a battle that is watched.
struct BattleUIInitData : Engine::Data {
    using Units = std::vector<GameLogic::Handle<GameLogic::IUnit>>;

    std::uint64_t MainPlayerID = 0;  ///< from whose side it is seen
    GameLogic::CampType MainPlayerCampType = GameLogic::CampType::Attacker;
    bool CutsceneEnable = false;
    int BattleTotalSecond = 0;
    Core::OrderedMap<int, GameLogic::PlayerBattleInfo> WarPlayers;  ///< by team
    Units UnitList;
    std::shared_ptr<Engine::Template> Template;  ///< the window of the designers' simulator, in its battles
    std::int64_t BattleID = 0;
    Utility::Scene::SceneType BackSceneType = Utility::Scene::SceneType::None;
    bool IsNPC = false;  ///< the attacker's name is the key of a text
    std::string AttackerName, DefenderName;
    // Null without one. A flag takes the place of the portrait.
    std::shared_ptr<ProtocolDefine::PlayerPhoto> AttackerIcon, DefenderIcon;
    std::shared_ptr<ProtocolDefine::GuildFlag> AttackerFlag, DefenderFlag;
};

/// Opens the window in which the player fights a stage.
struct BattleInputInitData : Engine::Data {
    int stageId = -1;
    BattleUIInitData::Units units;
};

/// Opens the window that tells who has won.
struct BattleVictoryUIData : Engine::Data {
    bool StaticResultSpecified = false;
    bool StaticResult = false;  ///< what a report says of its battle, if it is specified
    GameLogic::CampType MainPlayerCampType = GameLogic::CampType::Attacker;
    GameLogic::BattleResult BattleResult = GameLogic::BattleResult::Defender;
    std::string DefeatAdvice;  ///< what would help the next time
    Engine::Callback<void()> OnClose;
};
