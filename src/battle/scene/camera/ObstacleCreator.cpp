/*
 * Loads the obstacles of a setting, each in a routine of its own, and sets them below one root
 * object. OnStart makes the root and its layer first, since Place reads both. The routines share
 * one countdown, and the one that brings it to zero calls Destroy.
 */
#include "battle/scene/camera/ObstacleCreator.h"

#include "core/log/Debug.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Template.h"
#include "engine/view/Collider.h"
#include "resources/loading/LoadManager.h"

ENGINE_COMPONENT(BattleField::ObstacleCreator);

using CommonUtility::Debug;
using Utility::Resource::LoadManager;

namespace BattleField {

void ObstacleCreator::OnStart() {
    HOTFIX(OnStart);
    _rootTransform = Engine::SceneObject::Create("ObstacleRoot");
    _rootTransform->layer = usedLayer->LayerIndex();
    if (const auto& setting = demoUseSetting.Get()) InitObstacleSetting(*setting);
}

void ObstacleCreator::InitObstacleSetting(const ObstacleSetting& setting) {
    HOTFIX(InitObstacleSetting, setting);
    // The whole number is added before the first routine starts, so none can reach zero while
    // others are still to be started. A second setting adds to the same count.
    _totalNeedToCreate += int(setting.cachedObstacleDatas.Size());
    for (const auto& obstacle : setting.cachedObstacleDatas) StartTask(Place(*obstacle));
}

Engine::Routine ObstacleCreator::Place(ObstacleData obstacle) {
    HOTFIX_ROUTINE(Place, obstacle);
    const auto request = LoadManager::Instance()->LoadResource<Engine::Template>(obstacle.templateFullPath);
    co_await request;
    if (const auto model = request->LoadedAsset()) {
        Engine::SceneObject& object = model->Instantiate(_rootTransform.Get());
        object.Add<Engine::BoxCollider>();
        object.layer = _rootTransform->layer;
        object.GetTransform().SetLocalPosition(obstacle.localPosition);
        object.GetTransform().SetLocalRotation(obstacle.localRotation);
        object.GetTransform().SetLocalScale(obstacle.localScale);
    } else {
        Debug::LogError("request.LoadedAsset == null :: " + obstacle.templateFullPath.Get());
    }
    // A piece that failed to load gets here too and is counted: with three obstacles and one
    // missing, the count still falls from 3 to 0.
    co_await Engine::NextFrame();
    if (--_totalNeedToCreate == 0) Destroy();
}

}  // namespace BattleField
