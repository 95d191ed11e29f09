#pragma once

#include <list>

#include "engine/template/Template.h"
#include "render/devtools/ParticleManager.h"
#include "render/grid/SlotProcessor.h"

/// Places a copy of an effect on one slot after the other, again and again, to see what it costs to draw them over each
/// other.
class OverDrawEffectTest : public Engine::Component {
public:
    /// Copies that are there now.
    int GetObjectCount() const { return int(_particleInfos.size()); }
    /// See ParticleManager.
    static Engine::ParticleSystem* GetMaxLengthParticle(const std::vector<Engine::ParticleSystem*>& particles) {
        return ParticleManager::GetMaxLengthParticle(particles);
    }

    void OnStart() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    struct ParticleInfo {
        Engine::Ref<Engine::SceneObject> copy;
        float restTime;  ///< in seconds
    };

    void Age(float deltaTime);
    void PlaceNext();

    Engine::Field<SlotProcessor> _slotProcessor{this, "_slotProcessor", Engine::Unset::StaysEmpty};
    Engine::Field<std::shared_ptr<Engine::Template>> _targetEffect{this, "_targetEffect"};
    Engine::Field<float> _createIntervalTime{this, "_createIntervalTime", 0.5f};  ///< in seconds
    float _createRestTime = 0;
    int _targetSlotIndex = 0;
    float _duration = 0;  ///< of a copy, in seconds
    std::list<ParticleInfo> _particleInfos;
    Engine::Transform* _selfTransform = nullptr;
};
