/*
 * Pushes the listed bodies away from a center and later freezes them. Explode starts the flight
 * and a timer, whose callback Settle ends it; OnDestroyed withdraws a timer that is still pending.
 * timerKey is 0 when there is none to withdraw.
 */
#include "render/effects/ExplosionController.h"

#include "engine/device/Random.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Collider.h"
#include "engine/view/RigidBody.h"
#include "services/time/TimeManager.h"

using Utility::Time::TimeManager;

ENGINE_COMPONENT(ExplosionController);

namespace {

// The piece may be gone before the wait is over, so it is held by a Ref and tested again
// afterwards.
Engine::Routine DestroyPieceAfter(Engine::Ref<Engine::SceneObject> piece, float seconds) {
    co_await Engine::Seconds(seconds);
    if (piece) piece->Destroy();
}

}  // namespace

void ExplosionController::OnCreated() {
    HOTFIX(OnCreated);
    // A list filled beforehand is kept as it is, so bodies missing from it don't take part.
    if (!_explosionRigidbodys.Empty()) return;
    for (Engine::RigidBody* const body : GetObject().GetAllInChildren<Engine::RigidBody>(Engine::Inactive::Include))
        _explosionRigidbodys.Add() = body;
}

void ExplosionController::Explode() {
    HOTFIX(Explode);
    constexpr float FlightSeconds = 3;
    for (Engine::Collider* const collider : _explosionMeshColliders)
        if (collider) collider->SetEnabled(true);
    const Engine::Vector3 center = (_explosionPos ? *_explosionPos : GetTransform()).Position();
    for (Engine::RigidBody* const body : _explosionRigidbodys) {
        if (!body) continue;
        body->usesGravity = true;
        // Each body draws its own force, so the pieces fly unevenly.
        body->AddExplosion(Engine::Service<Engine::Random>().Between(_minForce.Get(), _maxForce.Get()), center,
                           _radius);
        // This delay runs apart from the flight timer: with 2 a piece vanishes in flight, with 5
        // it first lies frozen for two seconds.
        if (_destroyDelay != 0) GetRuntime().StartRoutine(DestroyPieceAfter(body->GetObject(), _destroyDelay));
    }
    if (TimeManager* const time = TimeManager::Instance())
        timerKey = time->Schedule(FlightSeconds, {this, &ExplosionController::Settle}, true);
}

void ExplosionController::Explode(const std::string& path) {
    HOTFIX(Explode, path);
    Explode();
}

void ExplosionController::Settle() {
    HOTFIX(Settle);
    // The timer has fired, so OnDestroyed must not withdraw this key any more.
    timerKey = 0;
    for (Engine::RigidBody* const body : _explosionRigidbodys) {
        if (!body) continue;
        body->usesGravity = false;
        body->velocity = body->spin = {};
        // Forces no longer move a kinematic body, so a piece stops even in mid-air.
        body->isKinematic = true;
    }
}

void ExplosionController::OnDestroyed() {
    HOTFIX(OnDestroyed);
    if (TimeManager* const time = timerKey != 0 ? TimeManager::Instance() : nullptr) time->Unschedule(timerKey);
    timerKey = 0;
}
