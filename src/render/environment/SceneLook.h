#pragma once

#include <memory>
#include <optional>

#include "engine/template/Field.h"

// Small components with which a scene shapes its look.

namespace Engine {
class Material;
}

/// Has all shaders draw their plainer forms from its first frame on.
class LowShaderLOD : public Engine::Component {
public:
    void OnStart() override;
};

/// Sets how far from the camera there are shadows, from its first frame until it is destroyed.
class ShadowSetting : public Engine::Component {
public:
    void OnStart() override;
    void OnDestroyed() override;

    Engine::Field<float> shadowDistance{this, "shadowDistance", 10};

private:
    std::optional<float> prevShadowDistance;
};

/// Dissolves its renderer, waits, and begins again.
class DissolveScript : public Engine::Component {
public:
    void OnStart() override;
    void OnFrame() override;

    // In seconds.
    Engine::Field<float> WaitIntervalTime{this, "WaitIntervalTime", 1};
    Engine::Field<float> DissolveDurationTime{this, "DissolveDurationTime", 1};

private:
    std::shared_ptr<Engine::Material> mat;
    float currentTime = 0, currentWaitTime = 0;
    bool currentDissolve = true;
};

/// Stays over the main camera.
class SkyDomeFollower : public Engine::Component {
public:
    void OnLateFrame() override;

private:
    Engine::Field<bool> _enableFollowHeight{this, "_enableFollowHeight"};
    Engine::Field<float> _offestHeightDistance{this, "_offestHeightDistance"};
};
