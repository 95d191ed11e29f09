#pragma once

#include "render/camera/SceneObjectFitCameraSpawner.h"

/// Makes the copies anew again and again, for effects that end by themselves.
class NoneLoopPerformanceObserver : public SceneObjectFitCameraSpawner {
public:
    void OnStart() override;
    void OnFrame() override;

private:
    /// In seconds. Without one the first copies stay.
    Engine::Field<float> _intervalTime{this, "_intervalTime"};
    float _restTime = 0;
};
