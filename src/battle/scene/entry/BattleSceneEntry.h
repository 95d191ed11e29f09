#pragma once

#include <cstdint>
#include <vector>

#include "app/scenes/SceneEntry.h"
#include "battle/memory/Pooled.h"

/// Runs the battle that the player plays or watches. Without one it has no units, no time and no ids.
class BattleSceneEntry : public Utility::Scene::SceneEntry {
public:
    using SceneType = Utility::Scene::SceneType;
    using SceneBundle = Utility::Scene::SceneBundle;

    SceneType CurrentSceneType() const override { return SceneType::BattleScene; }
    float InitProcess(SceneType from, SceneType to, const SceneBundle& bundle) override;

    bool IsBattling() const;
    int GetRemainingTime() const;  ///< in seconds
    int GetStageId() const;        ///< -1 without a stage
    std::int64_t GetBattleId() const;
    /// Replaces the list.
    void GetAllUnits(std::vector<GameLogic::Handle<GameLogic::IUnit>>& units) const;
    /// Null when there is none of this index.
    GameLogic::IUnit* GetUnitByIndex(int index) const;

protected:
    void OnAwake() override {}
};
