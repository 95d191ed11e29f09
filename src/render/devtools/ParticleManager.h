#pragma once

#include <list>
#include <memory>
#include <unordered_map>
#include <vector>

#include "core/singleton/Singleton.h"
#include "engine/maths/Quaternion.h"

namespace Engine {
class ParticleSystem;
class Template;
}  // namespace Engine

/// Plays effects once, each for as long as its longest particle system, and uses their copies again.
class ParticleManager : public Singleton<ParticleManager> {
public:
    /// The place and the turn are those in the scene; the factor is for the size of the template's own particles. False
    /// without a template.
    bool PlayParticle(const std::shared_ptr<Engine::Template>& effect, const Engine::Vector3& position,
                      const Engine::Quaternion& rotation, float fScaleSize);

    /// The one that emits for the longest time; null when there is none. The list may have gaps.
    static Engine::ParticleSystem* GetMaxLengthParticle(const std::vector<Engine::ParticleSystem*>& particles);

    void OnFrame() override;

private:
    struct ParticleInfo {
        std::shared_ptr<Engine::Template> _templateSceneObject;
        Engine::Ref<Engine::ParticleSystem> _destParticleSystem;  ///< may be null
        float _restTime = 0;                                      ///< in seconds
        int _index = 0;                                           ///< of the copy in its pool
    };

    /// Finds the system to drive, and how long the effect lasts.
    ParticleInfo FillParticleInfo(const std::shared_ptr<Engine::Template>& effect, const Engine::SceneObject& instance);

    std::list<ParticleInfo> _particleInfos;
    std::unordered_map<Engine::Object::Id, float> _particleDurations;  ///< by template
};
