#pragma once

#include <memory>
#include <string>

#include "battle/memory/Pooled.h"
#include "battle/units/factories/ClientUnit.h"
#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "engine/template/Template.h"
#include "tools/workshop/BundledTables.h"

class BattleBuildingUnitClient;
namespace GameLogic {
class BattleModuleLight;
}

/// Fires single shots from one object of the scene at another, without a battle. Both may be moved meanwhile.
class WeaponSimpleTester : public Engine::Component {
public:
    Engine::Field<int> BulletCount{this, "BulletCount", 1};
    Engine::Field<int> BulletCDTime{this, "BulletCDTime"};              ///< milliseconds between the bullets of a shot
    Engine::Field<float> BulletSpeed{this, "BulletSpeed"};              ///< above 0, or nothing is fired
    Engine::Field<int> DelayFireTime{this, "DelayFireTime"};            ///< milliseconds before a shot leaves
    Engine::Field<int> BulletFireInterval{this, "BulletFireInterval"};  ///< milliseconds between shots
    Engine::Field<std::string> TemplatePath{this, "TemplatePath"};      ///< of the shot's view
    Engine::Field<std::string> ExplosionPath{this, "ExplosionPath"};    ///< only loaded ahead
    Engine::Field<std::shared_ptr<Engine::Template>> weaponTemplate{this,
                                                                    "weaponTemplate"};  ///< without a TemplatePath
    Engine::Field<BattleBuildingUnitClient> launcher{this, "launcher"};
    Engine::Field<BattleBuildingUnitClient> target{this, "target"};
    Engine::Field<bool> continueFire{this, "continueFire"};
    Engine::Field<bool> doNext{this, "doNext"};  ///< asks for one shot

    WeaponSimpleTester();
    ~WeaponSimpleTester() override;

    /// The shot in flight, or null. Each new one takes its place.
    GameLogic::Weapon* Shot() const { return _unit.Get(); }

    void OnStart() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    using Tower = GameLogic::Handle<GameLogic::BattleBuildingClientUnit>;

    void Init();
    Tower MakeTower(BattleBuildingUnitClient& view);
    void CreateMissile();
    void DropMissile();

    BundledTables _tables;
    std::unique_ptr<GameLogic::BattleModuleLight> _battleModule;
    Tower _launcherUnit, _targetUnit;
    GameLogic::Handle<GameLogic::WeaponClientUnit> _unit;
    std::string _shownTemplate;   ///< of the shot in flight
    int _fireKey = 0;             ///< the number of the last shot
    float _continueFireTime = 0;  ///< seconds since then
};
