#pragma once

#include <memory>
#include <vector>

#include "engine/object/Callback.h"
#include "engine/object/Component.h"

namespace Engine {
class Animator;
class Material;
class Renderer;
}  // namespace Engine

/// Lets a ship's body or part come into being: the pieces that a ShipyardObjectInfo marks as dissolvable fade in. All
/// other renderers below the object count as effects; they and the animators wait for PlayCachedParticle.
///
/// It is enabled only while it runs.
class ShipDisplayProcess : public Engine::Component {
public:
    // In seconds.
    static constexpr float MAX_TIME = 2;
    static constexpr float CAST_SHADOW_TIME = 1.2f;

    void ShowDisplay(Engine::Callback<void()> finishAction = {});
    /// Shows the pieces whole at once, and does not call back.
    void Stop();
    void StopParticle() const;
    void PlayCachedParticle() const;
    /// Finds the pieces and makes them invisible.
    void InitMaterialNew();
    /// Shows the pieces as they are after this time.
    void DisplayNew(float seconds);

    void OnCreated() override;
    void OnFrame() override;

private:
    std::vector<Engine::Ref<Engine::Renderer>> targetRenderers;
    std::vector<Engine::Ref<Engine::Animator>> _cachedAnimator;
    std::vector<Engine::Ref<Engine::Renderer>> _cachedVFX;
    bool _changeShadow = false;
    float _timer = MAX_TIME;
    Engine::Callback<void()> _finishAction;
    std::vector<std::shared_ptr<Engine::Material>> originMats;  ///< one for each target, or null
};
