/*
 * Holds what the phases of a battle share, as references to members that live elsewhere. Each
 * phase derives from BattlePhase and copies these references, so a value that one phase writes,
 * such as _mainPlayerCamp, is seen by the others at once. The referenced members must outlive the
 * phases.
 */
#pragma once

#include <cstdint>
#include <memory>

#include "app/scenes/ChangeScene.h"
#include "battle/driver/core/BattleModuleClientDriver.h"
#include "core/state/FiniteState.h"
#include "core/types/EnumNames.h"
#include "engine/object/SceneObject.h"
#include "events/bus/EventSystem.h"

namespace Engine {
class Template;
}
class BattleSceneEntry;

// The order of the values counts: BattlePlanning moves to StartBattle, 5, only from a state with a
// smaller number.
NAMED_ENUM(BattleState, None = 0, InitBattle = 1, BeginStory = 2, AerialViewStory = 3, AerialView = 4, StartBattle = 5,
           BattleTutorial = 6, Battling = 7, EndStory = 8, CloseupCamera = 9, MainTargetExplosion = 10, ShowResult = 11,
           WaitForResponse = 12, BattleFinish = 13);

/// What a phase of a battle's scene sees of the others: the entry, and those of its members that all of them need.
struct BattlePhase {
    using SceneType = Utility::Scene::SceneType;
    using SceneBundle = Utility::Scene::SceneBundle;
    using Units = GameLogic::BattleModuleDriver::UnitList;

    BattleSceneEntry& _entry;
    const SceneBundle& _bundles;
    const SceneType& _fromSceneType;
    const bool& _isSimulator;
    const std::shared_ptr<Engine::Template>& _simulatorEditorTemplate;
    Utility::FiniteState<BattleState>& _battleState;
    GameLogic::Lent<GameLogic::BattleModuleClientDriver>& _battleModuleDriver;
    std::uint64_t& _playerSelfId;
    GameLogic::CampType& _mainPlayerCamp;
    Engine::Ref<Engine::SceneObject>& environmentModel;

    // Needs a driver that already has its static data, since neither pointer is checked.
    const StaticBattleInfo& Battlefield() const { return *_battleModuleDriver->StaticData(); }
    template <class Event>
    static void SendEvent(Event event, bool isForceNow = false) {
        CommonUtility::EventSystem::EventSystem::Instance().SendEvent(std::move(event), isForceNow);
    }
};
