#pragma once

#include <memory>

#include "battle/navigation/authoring/ObstacleSetting.h"
#include "engine/object/SceneObject.h"
#include "events/component/BaseComponent.h"
#include "render/camera/SingleEngineLayer.h"

namespace BattleField {

/// Places the scenery of a stage below an object of its own, "ObstacleRoot", and is done.
class ObstacleCreator : public BaseComponent {
public:
    Engine::Field<std::shared_ptr<ObstacleSetting>> demoUseSetting{this, "demoUseSetting"};  ///< placed at the start
    Engine::Field<SingleEngineLayer> usedLayer{this, "usedLayer"};

    void OnStart() override;
    /// It goes when all are placed; pieces that are missing are left out. An empty setting changes nothing.
    void InitObstacleSetting(const ObstacleSetting& setting);

private:
    Engine::Routine Place(ObstacleData obstacle);

    Engine::Ref<Engine::SceneObject> _rootTransform;
    int _totalNeedToCreate = 0;
};

}  // namespace BattleField
