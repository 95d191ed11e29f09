#pragma once

#include <memory>

#include "app/scenes/SceneType.h"
#include "engine/assets/TextAsset.h"
#include "tutorial/hooks/NewbieBehaviour.h"

/// Starts the tutorial's own battle, whose armies designers have set up. The player is its first attacker, since the
/// battle's camera stands behind that side.
class NewbieReplay : public NewbieBehaviour {
public:
    /// The step doesn't wait for the battle. Its lesson fails when there can be none.
    Engine::Routine Execute(const TableManager::PerformSetting& setting) override;
    void PlayReplay();
    /// The lessons of the scene that the player returns to go on from there.
    void OnBattleEnd();

private:
    Engine::Field<Utility::Scene::SceneType> _backSceneType{this, "_backSceneType",
                                                            Utility::Scene::SceneType::MainScene};
    Engine::Field<int> _stageId{this, "_stageId"};             ///< for lessons alone: of no stage in the tables
    Engine::Field<int> _battleTime{this, "_battleTime", 180};  ///< in seconds
    Engine::Field<int> _randomSeed{this, "_randomSeed", 1};
    Engine::Field<int> _battleWaveTime{this, "_battleWaveTime", 1};              ///< in seconds
    Engine::Field<std::shared_ptr<Engine::TextAsset>> _replay{this, "_replay"};  ///< the simulator's save text
};
