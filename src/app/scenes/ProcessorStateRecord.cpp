/*
 * Remembers what a processor answered, so that a caller can poll once per frame without calling a
 * processor again that is done.
 */
#include "app/scenes/ProcessorStateRecord.h"

#include <cmath>

namespace Utility::Scene {

PrepareState ProcessorStateRecord::DoSceneChangeProcess(SceneType from, SceneType to, const SceneBundle& bundle) {
    // Only Success sticks; after None, Wait or Fail the processor is asked afresh.
    if (_prepareState != PrepareState::Success)
        _prepareState = _processor ? _processor->PrepareProcess(from, to, bundle) : PrepareState::Success;
    return _prepareState;
}

float ProcessorStateRecord::DoTargetSceneInitProcess(SceneType from, SceneType to, const SceneBundle& bundle) {
    if (!IsComplete(_targetSceneState)) _targetSceneState = _processor ? _processor->InitProcess(from, to, bundle) : 1;
    return _targetSceneState;
}

void ProcessorStateRecord::ResetState() {
    _prepareState = PrepareState::None;
    _targetSceneState = 0;
}

bool ProcessorStateRecord::IsComplete(float targetSceneState) {
    // The tolerance absorbs float rounding: 0.9999995 is complete, while 0.99999 and 1.5 are not.
    return std::abs(targetSceneState - 1) < 0.000001f;
}

}  // namespace Utility::Scene
