/*
 * Counts an interval down and rebuilds the copies of the base class when it ends.
 */
#include "tools/prototypes/scenes/effects/NoneLoopPerformanceObserver.h"

#include "engine/loop/Runtime.h"
#include "render/devtools/Weapon_Base.h"

ENGINE_COMPONENT(NoneLoopPerformanceObserver);

void NoneLoopPerformanceObserver::OnStart() {
    SceneObjectFitCameraSpawner::OnStart();
    _restTime = _intervalTime;
}

void NoneLoopPerformanceObserver::OnFrame() {
    if (_intervalTime <= 0) return;
    _restTime -= GetRuntime().Time().delta;
    if (_restTime > 0) return;
    // The rest, zero or negative here, goes in so that the overrun can count.
    _restTime = Weapon_Base::NextRestTime(_restTime, _intervalTime);
    RebuildAllSceneObjects();
}
