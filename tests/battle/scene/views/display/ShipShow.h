/*
 * Runs a fight between ships of the content and counts the effects and wrecks it leaves. The
 * constructor makes this object the answer to three shared interfaces and starts the shared
 * manager of minds, which has to happen before ships are added. Add pairs a display made from a
 * prefab with a mind that gets the same values, and a step of the runtime then updates the minds
 * in each frame. Effects that ships and weapons ask for come back here and end in Play.
 */
#pragma once

#include <deque>
#include <string>

#include "battle/scene/views/display/BaseWeapon.h"
#include "battle/scene/views/display/IWeaponSystem.h"
#include "battle/scene/views/display/ShipDisplay.h"
#include "battle/views/display/ShiAIManager.h"
#include "engine/loop/Runtime.h"
#include "engine/template/Template.h"
#include "render/devtools/ParticleManager.h"
#include "ships/scene/models/AvatarProcessor.h"

/// Hosts ships of the content, which fight each other, and plays their effects.
struct ShipShow : AISystem::IRVOParameter, WeaponSystem::IWeaponSystem, IShipDisplay, Engine::Tracked {
    // Owns neither part: the display belongs to its scene object and the mind to the manager, so
    // an entry must not be used after either has gone.
    struct Ship {
        ShipDisplay& display;
        AISystem::ShipAI& mind;
    };

    explicit ShipShow(Engine::Runtime& runtime) {
        // The interfaces are shared by all ships and weapons, so the show that was created last is
        // the one they ask.
        AISystem::ShipAI::RVOParameterInterface() = this;
        WeaponSystem::BaseWeapon::WeaponSystemInterface() = this;
        ShipDisplay::ShipDisplayInterface() = this;
        minds.Initialize();
        // The runtime may keep this step longer than the show lives. The Ref then turns false and
        // the step does nothing.
        runtime.AddStep(Engine::Stage::Frame, [this, &runtime, show = Engine::Ref<ShipShow>(this)] {
            if (show) minds.Update(runtime.Time().delta);
        });
    }
    ~ShipShow() override { minds.Release(); }

    /// `kind` is a template of Prefabs/Display.
    Ship& Add(const std::string& kind, Engine::Vector2 position, Engine::Vector2 direction, bool isEnemy) {
        const auto ship = Engine::AssetAt<Engine::Template>("Assets/PublicAssets/Prefabs/Display/" + kind + ".prefab");
        auto& display = *ship->Instantiate().Get<ShipDisplay>();
        Engine::Transform& place = display.GetTransform();
        // A position on the plane maps to x and z of the scene, and y is the height. Invisible
        // ships start 50 below the surface.
        place.SetPosition({position.x, display.IsInvisible ? -50.0f : 0.0f, position.y});
        place.SetRotation(Engine::Quaternion::LookRotation({direction.x, 0, direction.y}));
        auto& body = *display.GetObject().GetInChildren<AvatarProcessor>();
        // The radius must be measured before it is read for ScopeRadius below.
        body.UpdateBoundRadius();
        display.ShootSlotTransform = body.GetFirstSlotTransformByKey("ShootSlot");

        AISystem::ShipAIInitData data;
        // The mind fights with the values that the prefab gives to the display, so a change to the
        // prefab reaches both.
        data.RotateSpeed = display.RotateSpeed;
        data.MaxMoveSpeed = display.MaxMoveSpeed;
        data.ShootDistance = display.ShootDistance;
        data.HasEncircleBehavior = display.HasEncircleBehavior;
        data.SelfType = display.SelfType;
        data.IsEnemy = isEnemy;
        data.ScopeRadius = body.BoundRadius();
        data.Position = position;
        data.Direction = direction;
        data.AttackPower = display.AttackPower;
        data.MaxHP = display.MaxHP;
        data.AttackInterval = display.AttackInterval;
        data.IsInvisible = display.IsInvisible;
        AISystem::ShipAI& mind = *minds.CreateShipAI(data);
        // The mind has no body of its own, so this link must be set before the next update of the
        // minds.
        mind.DisplayInterface = &display;
        return ships.emplace_back(Ship{display, mind});
    }
    /// Two fleets of all kinds that face each other.
    void AddFleets(int shipsOfASide, float apart) {
        static constexpr const char* Kinds[] = {"Battleship", "Destroyer", "AircraftCarrier", "Submarine"};
        for (const bool isEnemy : {false, true})
            for (int i = 0; i < shipsOfASide; ++i) {
                // The enemies stand on the positive side and look towards the negative one, and
                // the others the reverse, so the fleets face each other.
                const float side = isEnemy ? 1.0f : -1.0f;
                // Ships stand in rows of five, 260 apart, and further rows lie behind the first.
                // With `apart` at 1300, ship 0 stands at x -520 and 650 from the middle, ship 5 at
                // the same x but 910 away. Both divisions of `i` are whole-number ones, which
                // gives the row.
                Add(Kinds[i % 4], {float(i % 5 - 2) * 260, side * (apart / 2 + float(i / 5) * 260)}, {0, -side},
                    isEnemy);
            }
    }

    float GetNeighborDistance() const override { return 600; }
    int GetMaxNeighbors() const override { return 10; }
    float GetTimeHorizon() const override { return 10; }

    // The common end of all effects, which is why the counter stands here and not in the callers.
    void Play(const Effect& effect, const Engine::Vector3& position, const Engine::Quaternion& rotation, float size) {
        ++effects;
        ParticleManager::Instance()->PlayParticle(effect, position, rotation, size);
    }
    void PlayMissileHitEffect(const Effect& effect, const Engine::Vector3& position, const Engine::Quaternion& rotation,
                              float size) override {
        Play(effect, position, rotation, size);
    }
    void PlayMissileShootFireEffect(const Effect& effect, const Engine::Vector3& position,
                                    const Engine::Quaternion& rotation, float size) override {
        Play(effect, position, rotation, size);
    }
    void PlayLaserHitEffect(const Effect& effect, const Engine::Vector3& position, const Engine::Quaternion& rotation,
                            float size) override {
        Play(effect, position, rotation, size);
    }
    void PlayLaserShootFireEffect(const Effect& effect, const Engine::Vector3& position,
                                  const Engine::Quaternion& rotation, float size) override {
        Play(effect, position, rotation, size);
    }
    void PlayTorpdeoHitEffect(const Effect& effect, const Engine::Vector3& position, const Engine::Quaternion& rotation,
                              float size) override {
        Play(effect, position, rotation, size);
    }
    void PlayBrokenEffect(const Engine::Vector3& position, const Engine::Quaternion& rotation, float size) override {
        // A wreck counts twice, here and once more as an effect in Play.
        ++wrecks;
        Play(sinking, position, rotation, size);
    }
    bool IsEnableBurnEffectToggle() const override { return true; }
    bool IsShowCohesionEffect() const override { return true; }
    bool IsShowLaserLinerRender() const override { return true; }
    // The empty hooks add nothing to what the weapon templates already bring.
    void SetupMissileMeshBody(Engine::SceneObject&) override {}
    void SetupTorpdeoMeshBody(Engine::SceneObject&) override {}
    void SetupAirplaneMeshBody(Engine::SceneObject&) override {}
    void SetupMissileFireEffect(Engine::SceneObject&) override {}
    void SetupMissileSmokeEffect(Engine::SceneObject&) override {}
    void SetupTorpdeoEffect(Engine::SceneObject&) override {}
    void SetupAirplaneEffect(Engine::SceneObject&) override {}
    void SetupAirplaneTrailRender(Engine::SceneObject&) override {}

    // The manager is shared, so two shows at once would update and release the same minds.
    AISystem::ShiAIManager& minds = AISystem::ShiAIManager::Instance();
    // PlayBrokenEffect is not told which effect to play, so ships of all kinds sink with this one.
    Effect sinking = Engine::AssetAt<Engine::Template>("Assets/PublicAssets/Prefabs/Display/Sink.prefab");
    // A deque, because Add returns a reference to its last entry, and that must stay valid while
    // more ships are appended.
    std::deque<Ship> ships;
    int effects = 0, wrecks = 0;
};
