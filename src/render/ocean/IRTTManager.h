#pragma once

#include "engine/maths/Geometry.h"

class BaseRTT;

/// An ocean as its views and the PostRenderManager see it. Whoever implements it is tracked.
class IRTTManager {
public:
    /// How far the mirror and the planes that clip the views lie below the water.
    virtual float GetClipPlaneOffset() const = 0;
    virtual Engine::Color GetDeepWaterColor() const = 0;
    virtual bool IsShowDebugInfo() const = 0;
    /// Draws all views, inside the call.
    virtual void CameraPreCull() = 0;
    /// Shows the view and hands its texture to the material of the ocean.
    virtual void SetUpRtt(BaseRTT& view) = 0;

protected:
    ~IRTTManager() = default;
};
