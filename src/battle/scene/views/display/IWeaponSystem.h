#pragma once

#include <memory>

#include "engine/maths/Quaternion.h"

namespace Engine {
class SceneObject;
class Template;
}  // namespace Engine

namespace WeaponSystem {

/// The scene of the show, which plays the effects of all its weapons.
class IWeaponSystem {
public:
    using Effect = std::shared_ptr<Engine::Template>;

    // Each takes a part of a weapon that the scene may show and hide.
    virtual void SetupMissileMeshBody(Engine::SceneObject& body) = 0;
    virtual void SetupTorpdeoMeshBody(Engine::SceneObject& body) = 0;
    virtual void SetupAirplaneMeshBody(Engine::SceneObject& body) = 0;
    virtual void SetupMissileFireEffect(Engine::SceneObject& effect) = 0;
    virtual void SetupMissileSmokeEffect(Engine::SceneObject& effect) = 0;

    // These take places in the world. The effect may be null.
    virtual void PlayMissileHitEffect(const Effect& effect, const Engine::Vector3& position,
                                      const Engine::Quaternion& rotation, float fScaleSize) = 0;
    virtual void PlayMissileShootFireEffect(const Effect& effect, const Engine::Vector3& position,
                                            const Engine::Quaternion& rotation, float fScaleSize) = 0;
    virtual void PlayLaserHitEffect(const Effect& effect, const Engine::Vector3& position,
                                    const Engine::Quaternion& rotation, float fScaleSize) = 0;
    virtual void PlayLaserShootFireEffect(const Effect& effect, const Engine::Vector3& position,
                                          const Engine::Quaternion& rotation, float fScaleSize) = 0;

    virtual bool IsShowCohesionEffect() const = 0;
    virtual void SetupTorpdeoEffect(Engine::SceneObject& effect) = 0;
    virtual void PlayTorpdeoHitEffect(const Effect& effect, const Engine::Vector3& position,
                                      const Engine::Quaternion& rotation, float fScaleSize) = 0;
    virtual void SetupAirplaneEffect(Engine::SceneObject& effect) = 0;
    virtual bool IsShowLaserLinerRender() const = 0;
    virtual void SetupAirplaneTrailRender(Engine::SceneObject& trail) = 0;

protected:
    ~IWeaponSystem() = default;
};

}  // namespace WeaponSystem
