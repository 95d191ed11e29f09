/*
 * Declares one component that answers three interfaces at once: the steering values for the ships'
 * minds, the display of ships and the display of weapons. Ships come from slot grids, one for each
 * side, and every built unit is kept in a single map that other code can read. What the interfaces
 * ask for rests on the fields at the end: numbers for steering, templates for what is built, and
 * toggles for what is drawn. Callers hand in objects or places, so they need not know which switch
 * stands behind an effect.
 */
#pragma once

#include <map>

#include "battle/scene/views/display/IWeaponSystem.h"
#include "battle/scene/views/display/ShipDisplay.h"
#include "battle/views/display/ShipAI.h"
#include "engine/ui/Toggle.h"
#include "render/grid/SlotProcessor.h"

// Used here only by reference, so the declaration is enough. Code that reads the ship's pointers
// has to include DisplayShip.h itself.
struct DisplayShip;

/// Two fleets of the show fight each other, and each thing that is drawn for them can be switched off alone, to see
/// what it costs.
class BattleSceneProcessor : public Engine::Component,
                             public AISystem::IRVOParameter,
                             public IShipDisplay,
                             public WeaponSystem::IWeaponSystem {
public:
    /// Each may be gone before the scene is.
    class BattleUnitInfo {
    public:
        // Keeps three of the four pointers of a DisplayShip; the model is left out. A ship that
        // could not be made has only nulls, and a unit made from it would answer null to
        // everything.
        explicit BattleUnitInfo(const DisplayShip& ship);

        // Test the result for null and ask again later instead of keeping the pointer, since the
        // mind, the display and the object can each be gone while the entry is still in the map.
        AISystem::ShipAI* DestShipAI() const { return _mind; }
        ShipDisplay* DestShipDisplay() const { return _display; }
        Engine::SceneObject* DestSceneObject() const { return _object; }

    private:
        // Refs, not owners: the entry may outlast the ship it describes, and removing the entry
        // does not destroy the ship.
        Engine::Ref<AISystem::ShipAI> _mind;
        Engine::Ref<ShipDisplay> _display;
        Engine::Ref<Engine::SceneObject> _object;
    };

    /// All ships that were built, in their order; wrecks stay.
    const std::map<int, BattleUnitInfo>& Units() const { return _BattleUnitInfo; }
    /// Freezes the ships or lets them go on. Shots that are on their way arrive.
    void ChangeEnableAIState(bool bEnable);

    // The three steering values are read from their fields at each call, so a changed field counts
    // from the next question on.
    float GetNeighborDistance() const override { return _neighborDistance; }
    int GetMaxNeighbors() const override { return _maxNeighbors; }
    float GetTimeHorizon() const override { return _timeHorizon; }

    void PlayBrokenEffect(const Engine::Vector3& position, const Engine::Quaternion& rotation,
                          float fScaleSize) override;
    bool IsEnableBurnEffectToggle() const override { return bool(_sailEffectToggle); }

    // The Setup methods get an object that already exists and can be changed in place. The Play
    // methods get an Effect with a position, a rotation and a scale instead, as nothing has been
    // placed yet.
    void SetupMissileMeshBody(Engine::SceneObject& body) override;
    void SetupTorpdeoMeshBody(Engine::SceneObject& body) override;
    void SetupAirplaneMeshBody(Engine::SceneObject& body) override;
    void SetupMissileFireEffect(Engine::SceneObject& effect) override;
    void SetupMissileSmokeEffect(Engine::SceneObject& effect) override;
    void PlayMissileHitEffect(const Effect& effect, const Engine::Vector3& position, const Engine::Quaternion& rotation,
                              float fScaleSize) override;
    void PlayMissileShootFireEffect(const Effect& effect, const Engine::Vector3& position,
                                    const Engine::Quaternion& rotation, float fScaleSize) override;
    void PlayLaserHitEffect(const Effect& effect, const Engine::Vector3& position, const Engine::Quaternion& rotation,
                            float fScaleSize) override;
    void PlayLaserShootFireEffect(const Effect& effect, const Engine::Vector3& position,
                                  const Engine::Quaternion& rotation, float fScaleSize) override;
    bool IsShowCohesionEffect() const override;
    void SetupTorpdeoEffect(Engine::SceneObject& effect) override;
    void PlayTorpdeoHitEffect(const Effect& effect, const Engine::Vector3& position, const Engine::Quaternion& rotation,
                              float fScaleSize) override;
    void SetupAirplaneEffect(Engine::SceneObject& effect) override;
    bool IsShowLaserLinerRender() const override;
    void SetupAirplaneTrailRender(Engine::SceneObject& trail) override;

    void OnStart() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDestroyed() override;

private:
    using Ship = Engine::Field<std::shared_ptr<Engine::Template>>;
    using Switch = Engine::Field<Engine::Toggle>;

    // Called for one side at a time, but both sides end up in the same _BattleUnitInfo. Keys must
    // therefore differ across the fleets: if both counted from 0, a std::map would have room for
    // only one ship under each number.
    void BuildShips(const SlotProcessor& slots, bool isEnemy);
    // The const covers the pointers in the struct, not what they point to, so listeners can still
    // be added to the ship's parts.
    void AddListeners(const DisplayShip& ship);

    // A std::map is walked by ascending key, so the units come in building order only as long as
    // the keys grow with each ship.
    std::map<int, BattleUnitInfo> _BattleUnitInfo;
    // For the first ten places of a side, the next ten and so on; the fifth for all that follow.
    Ship _template1{this, "_template1"}, _template2{this, "_template2"}, _template3{this, "_template3"};
    // By the rule above, counted from 0, place 35 falls to the fourth template, while places 40,
    // 57 and 99 all fall to the fifth.
    Ship _template4{this, "_template4"}, _template5{this, "_template5"};
    Ship _brokenEffectTemplate{this, "_brokenEffectTemplate"};
    // Either side may be left without slots. BuildShips takes a reference, so the field has to be
    // tested before it is passed on.
    Engine::Field<SlotProcessor> _selfSpawnerSlotProcessr{this, "_selfSpawnerSlotProcessr", Engine::Unset::StaysEmpty};
    Engine::Field<SlotProcessor> _enemySpawnerSlotProcessr{this, "_enemySpawnerSlotProcessr",
                                                           Engine::Unset::StaysEmpty};
    // A plain pointer and not a Field, so code has to set it. That must happen before a ship is
    // built below it, because DisplayShip::Build takes its root by reference.
    Engine::Transform* _rootTransform = nullptr;
    /// Marks how much room the ships take, and whom they fight.
    Engine::Field<bool> _drawDebugInfo{this, "_drawDebugInfo"};
    // FloatingSimulator has the same three values with the same defaults; change both if ships are
    // to steer alike in the two scenes.
    Engine::Field<float> _neighborDistance{this, "_neighborDistance", 600};
    Engine::Field<int> _maxNeighbors{this, "_maxNeighbors", 10};
    Engine::Field<float> _timeHorizon{this, "_timeHorizon", 10};

    // The string is the name a field is known by outside the class. Odd spellings are part of it,
    // so a renamed member must keep its string or existing scenes no longer reach it.
    Switch _shipMeshToggle{this, "_shipMeshToggle"};
    Switch _missileMeshToggle{this, "_missileMeshToggle"};
    Switch _torpdeoMeshToggle{this, "_torpdeoMeshToggle"};
    Switch _airplaneMeshToggle{this, "_airplaneMeshToggle"};
    Switch _sailEffectToggle{this, "_sailEffectToggle"};
    Switch _brokenEffectToggle{this, "_brokenEffectToggle"};
    Switch _missleFireToggle{this, "_missleFireToggle"};
    Switch _missleSmokeToggle{this, "_missleSmokeToggle"};
    Switch _shipBurnToggle{this, "_shipBurnToggle"};
    Switch _missileHitEffectToggle{this, "_missileHitEffectToggle"};
    Switch _missileShootFireEffectToggle{this, "_missileShootFireEffectToggle"};
    Switch _laserCohesionEffectToggle{this, "_laserCohesionEffectToggle"};
    Switch _laserHitEffectToggle{this, "_laserHitEffectToggle"};
    Switch _laserShootFireEffectToggle{this, "_laserShootFireEffectToggle"};
    Switch _torpdeoEffectToggle{this, "_torpdeoEffectToggle"};
    Switch _torpdeoHitEffectToggle{this, "_torpdeoHitEffectToggle"};
    Switch _airplaneEffectToggle{this, "_airplaneEffectToggle"};
    Switch _laserLineRendersToggle{this, "_laserLineRendersToggle"};
    Switch _airplaneTrailRenderToggle{this, "_airplaneTrailRenderToggle"};
};
