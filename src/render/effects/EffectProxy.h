#pragma once

#include "core/memory/RefCountedObject.h"
#include "engine/loop/Routine.h"
#include "services/animation/PlayEffectParameter.h"

class EffectRoot;

namespace Utility::Effect {

/// Stands for one key of the EffectManager, also while the effect's template is loading.
class EffectProxy final : public MemoryManagement::RefCountedObject<EffectProxy> {
public:
    static constexpr int ReserveSize = 100;

    static MemoryManagement::Counted<EffectProxy> Allocate(int key, const PlayEffectParameter& parameter);

    int Key() const { return _key; }
    const PlayEffectParameter& Parameter() const { return _parameter; }

    void SetEffectRoot(EffectRoot& root);
    /// From the start. Does nothing without an instance that acts.
    void Play();
    /// Answers as EffectRoot::Recycle does, or -1 without an instance.
    float Recycle(bool immediately);

    Engine::RoutineHandle waiting;  ///< for the template

private:
    void OnRelease() override;

    int _key = 0;
    PlayEffectParameter _parameter;
    Engine::Ref<EffectRoot> _effectRoot;
};

}  // namespace Utility::Effect
