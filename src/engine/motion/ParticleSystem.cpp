#include "engine/motion/ParticleSystem.h"

#include <limits>

#include "engine/loop/Runtime.h"
#include "engine/template/Operations.h"

namespace Engine {

ENGINE_COMPONENT(ParticleRenderer);
ENGINE_COMPONENT(ParticleSystem);
ENGINE_OPERATION(ParticleSystem, Play);
ENGINE_OPERATION(ParticleSystem, Stop);
ENGINE_OPERATION(ParticleSystem, Clear);

double ParticleSystem::Now() const {
    return GetRuntime().Time().now;
}

double ParticleSystem::EmissionEnd() const {
    return loops ? _stopped : std::min(_stopped, _begun + duration);
}

bool ParticleSystem::IsAlive() const {
    const double end = EmissionEnd();
    return Now() < end || (end > _cleared && Now() < end + lifetime);
}

template <class Act>
void ParticleSystem::ForTree(Act act) {
    for (ParticleSystem* system : GetObject().GetAllInChildren<ParticleSystem>())
        if (system->IsActiveAndEnabled()) act(*system);
}

void ParticleSystem::Play() {
    ForTree([](ParticleSystem& system) {
        if (system.IsPlaying()) return;
        system._begun = system.Now();
        system._stopped = std::numeric_limits<double>::infinity();
    });
}

void ParticleSystem::Stop() {
    ForTree([](ParticleSystem& system) { system._stopped = std::min(system.EmissionEnd(), system.Now()); });
}

void ParticleSystem::Clear() {
    ForTree([](ParticleSystem& system) { system._cleared = system.Now(); });
}

void ParticleSystem::OnEnabled() {
    if (playsAtOnce) Play();
}

void ParticleSystem::OnDisabled() {
    _stopped = _cleared = Now();
}

}  // namespace Engine
