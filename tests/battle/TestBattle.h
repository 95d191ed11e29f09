#pragma once

#include <gmock/gmock.h>

#include <functional>
#include <string>
#include <vector>

#include "battle/formulas/FleetBind.h"
#include "battle/module/BattleModule.h"
#include "battle/units/factories/UnitFactory.h"
#include "battle/units/settings/BaseBuildingInfo.h"
#include "battle/units/settings/SettingFactory.h"
#include "battle/units/settings/ShipInfo.h"
#include "battle/units/ships/BaseShip.h"
#include "tables/TestConstants.h"
#include "tables/ships/ShipSettings.h"

namespace GameLogic {

/// What is logged while the steps run. There is no runtime, so it is what they write to the error stream.
inline std::string LoggedBy(const std::function<void()>& steps) {
    testing::internal::CaptureStderr();
    try {
        steps();
    } catch (...) {
        testing::internal::GetCapturedStderr();
        throw;
    }
    return testing::internal::GetCapturedStderr();
}

/// A unit that does only what a test tells it to.
class Buoy : public virtual BaseUnit {
public:
    std::function<void()> onUpdate, onLateUpdate, onDestroy;
    int updates = 0;
    bool holdsTarget = false;

    void OnUpdate(float deltaTime) override {
        ++updates;
        BaseUnit::OnUpdate(deltaTime);
        if (onUpdate) onUpdate();
    }
    void OnLateUpdate(float) override {
        if (onLateUpdate) onLateUpdate();
    }
    bool hasTarget() const override { return holdsTarget; }

private:
    void OnCreate() override {}
    void OnDestroy() override {
        if (onDestroy) onDestroy();
    }
};

/// A buoy that queries find and that takes damage.
class TargetBuoy : public Buoy, public ITargetableUnit {
public:
    bool isTargetable = true;
    std::function<void()> onWeaponReached;

    bool IsSeen() const override { return true; }
    bool IsTargetable() const override { return isTargetable; }
    bool PredictAttack(IAttackableUnit*, int) override { return isTargetable; }
    void OnGiveUpAttack(const FireIdentifier&) override {}
    void ApplyDamage(int damage, IAttackableUnit*, bool ignoreShield, bool isLowBound) override {
        BattleModule()->CauseDamage(*this, damage, ignoreShield, isLowBound);
    }
    void OnWeaponReached(IAttackableUnit*, FireIdentifier*) override {
        if (onWeaponReached) onWeaponReached();
    }
    void CheckDead() override {}
    bool CheckDistance(IUnit&, float, Vector3&) override { return false; }
    Vector3 TargetPosition(IAttackableUnit&) override { return unitPosition(); }
    void ReleaseTarget(IAttackableUnit&) override {}
};

/// A module with its field and factories, empty tables, no sea and no runtime. It runs at 10 frames a second, thinks in
/// every frame, has rounds of 30 seconds and a limit of 1000, and checks at its end that every object has ended.
///
///     TestBattle battle;
///     auto tower = battle.Add<TargetBuoy>(battle.Info(CampType::Defender), {5, 0, 5});
///     battle.Step(3);
class TestBattle {
public:
    TestBattle() {
        TableManager::LoadBattleParameters(tables);
        module.s_Index = [this] { return _nextIndex++; };
        module.SetUnitFactory(&_units);
        module.SetSettingFactory(&_settings);
        module.onLogEvent = [this](int frame, const std::shared_ptr<Simulator::EventLog>& record) {
            record->frameID = frame;
            log.push_back(record->ToString());
        };
        Begin();
    }
    ~TestBattle() {
        module.Dispose();
        EXPECT_EQ(module.Context().LiveObjects(), 0) << "objects outlive their battle";
    }

    /// Ends the battle and begins the next.
    void Begin(int timeLimit = 1000, int fps = 10, int aiThinkFrames = 1) {
        module.Dispose();
        module.Init(timeLimit, fps, aiThinkFrames, 30);
        module.Context().shipConstants.DurableParameter = 1;
    }
    void Step(int frames = 1) {
        for (int frame = 0; frame < frames; ++frame) module.UpdateOneFrame();
    }

    /// Of something on the field with 100 hit points.
    Handle<BaseBuildingInfo> Info(CampType camp = CampType::Attacker, UnitType type = UnitType::TargetableBuilding) {
        return NewInfo<BaseBuildingInfo>(camp, type);
    }
    /// Initialised, but not added to anything.
    template <class Kind = Buoy>
    Handle<Kind> Make(Handle<IUnitInfo> info, const Vector3& position = {}, std::string_view name = {}) {
        Handle<Kind> unit = module.Context().Make<Kind>();
        unit->ReLocate(name, module, std::move(info), nullptr, false);
        unit->Transform().SetPosition(position);
        unit->Initialize();
        return unit;
    }
    template <class Kind = Buoy>
    Handle<Kind> Add(Handle<IUnitInfo> info, const Vector3& position = {}) {
        Handle<Kind> unit = Make<Kind>(std::move(info), position);
        module.Add(unit.Get());
        return unit;
    }

    /// Of 10 unarmed battleships with 10 hit points each, which see nothing. Loads their row if no ship has one.
    Handle<ShipInfo> FleetInfo(CampType camp) {
        if (!TableManager::ShipSettings::Get(1)) tables.Load<TableManager::ShipSettings>("ShipID|Type", {"1|4"});
        Handle<ShipInfo> info = NewInfo<ShipInfo>(camp, UnitType::Battleship);
        info->TableId = 1;
        info->FleetSize = info->OriFleetSize = 10;
        info->ShipBattleAbility = FleetBindAbility::AllocateSelf();
        info->ShipBattleAbility->Durable = 10;
        info->ShipBattleAbility->type = UnitInvolveType(camp);
        return info;
    }
    /// A real unit from the factories, added as the driver does it.
    Handle<IUnit> Create(const Handle<IUnitInfo>& info) {
        Handle<IUnit> unit(_units.CreateUnit(info, _settings.CreateSetting(*info)));
        module.Add(unit.Get());
        unit->SetEnabled(info->IsAppear);
        return unit;
    }

    TableManager::TestTables tables;
    std::vector<std::string> log;  ///< the lines of the battle's log, while `module.Context().switches` has it on
    BattleModule module;

private:
    template <class Kind>
    Handle<Kind> NewInfo(CampType camp, UnitType type) {
        Handle<Kind> info = module.Context().Make<Kind>();
        info->Id = ++_lastId;
        info->CampType = camp;
        info->UnitType = type;
        info->IsAppear = true;
        info->NowHp = info->MaxHp = 100;
        return info;
    }

    ServerUnitFactory _units{module};
    ServerSettingFactory _settings;
    int _nextIndex = 0;
    int _lastId = 1000;
};

}  // namespace GameLogic
