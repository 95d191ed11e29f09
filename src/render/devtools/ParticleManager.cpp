/*
 * Plays particle effects on pooled copies of templates and gives each copy back when its time is
 * over. PlayParticle takes a copy, scales and places it, and lets FillParticleInfo find the system
 * to drive, start it and look up the duration. The resulting record waits in _particleInfos until
 * OnFrame has counted its time down.
 */
#include "render/devtools/ParticleManager.h"

#include "engine/motion/ParticleSystem.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Template.h"
#include "ui/copies/SceneObjectPoolManager.h"

ENGINE_COMPONENT(ParticleManager);

using Engine::ParticleSystem;

bool ParticleManager::PlayParticle(const std::shared_ptr<Engine::Template>& effect, const Engine::Vector3& position,
                                   const Engine::Quaternion& rotation, float fScaleSize) {
    HOTFIX(PlayParticle, effect, position, rotation, fScaleSize);
    if (!effect) return false;
    Engine::SceneObject* instance = nullptr;
    const int index = SceneObjectPoolManager::Instance()->GetSceneObject(&effect->Prototype(), instance);
    // A negative index means that the pool gave no copy, so nothing is recorded.
    if (index < 0) return false;
    if (auto* const own = instance->Get<ParticleSystem>())
        own->startSize = effect->Prototype().Get<ParticleSystem>()->startSize * fScaleSize;
    instance->GetTransform().SetLocalPosition(position);
    instance->GetTransform().SetLocalRotation(rotation);
    ParticleInfo info = FillParticleInfo(effect, *instance);
    info._index = index;
    _particleInfos.push_back(std::move(info));
    return true;
}

ParticleManager::ParticleInfo ParticleManager::FillParticleInfo(const std::shared_ptr<Engine::Template>& effect,
                                                                const Engine::SceneObject& instance) {
    ParticleInfo info{effect, nullptr, 0, 0};
    // The duration is measured at a template's first play and kept under its prototype's id. It
    // stays 0 if no system is found, and the next OnFrame then gives the copy back.
    const auto [duration, isNew] = _particleDurations.try_emplace(effect->Prototype().GetId());
    if (isNew) {
        info._destParticleSystem = GetMaxLengthParticle(instance.GetAll<ParticleSystem>());
        if (ParticleSystem* const longest = GetMaxLengthParticle(instance.GetAllInChildren<ParticleSystem>())) {
            // A system on the copy's root object is preferred for driving, but the time is that of
            // the longest one found in the children search.
            if (!info._destParticleSystem) info._destParticleSystem = longest;
            duration->second = longest->duration;
        }
    } else {
        info._destParticleSystem = instance.GetInChildren<ParticleSystem>();
    }
    info._restTime = duration->second;
    if (info._destParticleSystem && !info._destParticleSystem->playsAtOnce) info._destParticleSystem->Play();
    return info;
}

ParticleSystem* ParticleManager::GetMaxLengthParticle(const std::vector<ParticleSystem*>& particles) {
    HOTFIX_STATIC(ParticleManager, GetMaxLengthParticle, particles);
    ParticleSystem* longest = nullptr;
    // Of equal durations the first wins: 2, 5, 5 answers the second entry.
    for (ParticleSystem* const particle : particles)
        if (particle && (!longest || particle->duration > longest->duration)) longest = particle;
    return longest;
}

void ParticleManager::OnFrame() {
    HOTFIX(OnFrame);
    std::erase_if(_particleInfos, [delta = GetRuntime().Time().delta](ParticleInfo& info) {
        info._restTime -= delta;
        if (info._restTime > 0) return false;
        if (info._destParticleSystem) info._destParticleSystem->Stop();
        // The copy goes back under the prototype and index it was taken with. The record holds the
        // template, so the prototype is still there at this point.
        SceneObjectPoolManager::Instance()->ClaimSceneObject(&info._templateSceneObject->Prototype(), info._index);
        return true;
    });
}
