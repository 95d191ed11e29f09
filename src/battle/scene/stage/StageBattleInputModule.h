#pragma once

#include <optional>
#include <vector>

#include "battle/units/records/StageDataInfo.h"
#include "engine/input/Finger.h"
#include "engine/template/Field.h"
#include "engine/view/Layers.h"
#include "events/component/BaseComponent.h"

class OnNewbieStageSpawn;

/// Tells of each short tap on the battlefield of a stage with an OnStageBattleClicked, which says whether ships may be
/// placed there. Until it knows the regions for that, it ignores all taps.
class StageBattleInputModule : public BaseComponent {
public:
    void SetSpawnRegions(std::vector<GameLogic::Region> spawnRegions);

    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;

private:
    void OnFingerTap(const Engine::FingerPtr& finger);
    /// The tutorial taps for the player.
    void OnNewbieStageSpawnTap(const OnNewbieStageSpawn& event);
    void OnFingerTouch(Engine::Vector2 screenPosition);

    Engine::Field<float> _tapTime{this, "_tapTime", 0.2f};  ///< the longest tap, in seconds
    Engine::Field<Engine::LayerMask> _layerMask{this, "_layerMask", Engine::RayCastLayers};
    std::optional<std::vector<GameLogic::Region>> _spawnRegions;
};
