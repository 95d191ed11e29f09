#pragma once

#include "app/scenes/SceneEntry.h"
#include "core/state/FiniteState.h"
#include "engine/template/Field.h"
#include "tutorial/LessonlessScene.h"

class MarchManager;
class WorldMapUiController;
class WorldSceneSharedResourceManager;

/// The tutorial's sea: it looks like the world map, but all that is on it stands in the scene. Only lessons lead out of
/// it.
class NewbieSceneEntry : public Utility::Scene::SceneEntry {
public:
    using SceneType = Utility::Scene::SceneType;
    using SceneBundle = Utility::Scene::SceneBundle;

    enum class NewbieSceneInitState { None = 0, Loading = 1, Finish = 2 };

    SceneType CurrentSceneType() const override { return SceneType::NewbieScene; }
    /// 1 once the camera, the sea and the labels are there.
    float InitProcess(SceneType from, SceneType to, const SceneBundle& bundle) override;
    void OnFrame() override;

protected:
    void OnAwake() override;
    void OnDestroyFromBase() override;

private:
    Engine::Routine Prepare();
    Engine::Routine ShowSea();

    Engine::Field<MarchManager> _marchManager{this, "_marchManager"};
    Engine::Field<WorldMapUiController> _worldUiController{this, "_worldUiController"};
    Engine::Field<Engine::Transform> _viewTarget{this, "_viewTarget"};  ///< what the camera looks at
    Engine::Ref<WorldSceneSharedResourceManager> _sharedRes;
    Utility::FiniteState<NewbieSceneInitState> _state{NewbieSceneInitState::None};
    LessonlessScene _wayOut;
};
