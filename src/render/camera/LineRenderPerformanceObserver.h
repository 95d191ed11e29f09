#pragma once

#include "render/camera/SceneObjectFitCameraSpawner.h"

/// Fills the view with lines (LinerRenderControler) that all run to a red ball in its middle.
class LineRenderPerformanceObserver : public SceneObjectFitCameraSpawner {
public:
    void OnStart() override;
    void OnFrame() override;
};
