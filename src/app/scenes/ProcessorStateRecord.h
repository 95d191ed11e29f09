#pragma once

#include "app/scenes/ChangeScene.h"

namespace Utility::Scene {

/// A processor of scene changes with its last answers. One that has said that it is ready is not asked again until its
/// state is reset; one that is gone counts as ready.
class ProcessorStateRecord {
public:
    explicit ProcessorStateRecord(IChangeSceneProcessor& processor) : _processor(processor) {}

    /// Null when it is gone.
    IChangeSceneProcessor* Processor() const { return _processor; }

    PrepareState DoSceneChangeProcess(SceneType from, SceneType to, const SceneBundle& bundle);
    float DoTargetSceneInitProcess(SceneType from, SceneType to, const SceneBundle& bundle);
    void ResetState();

    static bool IsComplete(float targetSceneState);

private:
    const Engine::Ref<IChangeSceneProcessor> _processor;
    PrepareState _prepareState = PrepareState::None;
    float _targetSceneState = 0;
};

}  // namespace Utility::Scene
