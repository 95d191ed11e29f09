/*
 * Sets up a small battle on a test sea in which ships and towers run their own minds, so that
 * tests can step it and read what they do. A test describes a unit first, may change that
 * description, and then puts it on the field. The fight keeps a handle to each unit launched
 * through it, so the references it hands out stay good while it lives. A separate listener
 * attaches to one unit and notes its shots and state changes from then on.
 */
#pragma once

#include "battle/TestBattle.h"
#include "battle/ai/BaseShipAI.h"
#include "battle/driver/armies/BattlePartInfo.h"
#include "battle/maths/Mathf.h"
#include "battle/navigation/TestSea.h"
#include "tables/base/TowerSettings.h"
#include "tables/ships/PartSettings.h"
#include "tables/world/StageSettings.h"
#include "tables/world/WeaponSettings.h"

namespace GameLogic {

/// A battle on a sea whose ships and towers do no damage. Ships sail 2 units a second and turn 30 degrees; they find
/// enemies within 30 units, prefer those within 20 and fire within 10, every 5 seconds. Towers reach 10 units too.
class SeaFight : TestSea, public TestBattle {
public:
    // Stage switches the module to PVE rules, under which attackers make for the main target and
    // defenders patrol.
    enum class Kind { AgainstPlayers, Stage };

    explicit SeaFight(Kind kind = Kind::AgainstPlayers, const char* sea = TestSea::Open) : TestSea(sea) {
        TableManager::LoadBattleParameters(tables, {{"FullRudderTime", "2"},
                                                    {"FormulaDamage_2", "1"},
                                                    {"FormulaAccuracyRate_2", "1"},
                                                    {"SubmarineBaseDetect", "6"},
                                                    {"SubmarineAppearAgainTime", "1"},
                                                    {"SubmarineSneakAgainTime", "2"},
                                                    {"RoundaboutPathTakeHigh_1", "12"},
                                                    {"RoundaboutPathTakeHigh_3", "0.1"},
                                                    {"DestroyerMultiAttackRange", "8"},
                                                    {"DestroyerMultiAttackToUnitCount_1", "2"},
                                                    {"PVEAttackRangeRate", "1"},
                                                    {"PVEWarnRangeRate", "1"},
                                                    {"PVESearchRangeRate", "1"},
                                                    {"GateAmmoResult_Base", "-1"}});
        // A ship's id is its type. Destroyers fire only abeam.
        tables.Load<TableManager::ShipSettings>(
            "ShipID|Type|SteerAngle|BodySize|Cooldown|SearchRange|WarnRange|AttackRange|StartAngleRight|"
            "AttackAngleRight|StartAngleLeft|AttackAngleLeft",
            {"1|1|30|1|5000|30|20|10|0|0|0|0", "2|2|30|1|5000|30|20|10|60|60|240|60",
             "4|4|30|1|5000|30|20|10|0|360|0|0"});
        // Ship parts name this row through SubWeaponIndex and towers through WeaponIndex, so both
        // fire the same weapon.
        tables.Load<TableManager::WeaponIndexSettings>("WeaponIndexID|BulletSpeed|BulletCount", {"1|100|1"});
        tables.Load<TableManager::PartBaseSettings>("PartID|Type|SubShipType|SubWeaponIndex", {"1|1|21|1"});
        tables.Load<TableManager::TowerSettings>("TowerID|AttackRange|Cooldown|WeaponIndex|TowerSize",
                                                 {"1|10|5000|1|1"});
        module.SetIsPVE(kind == Kind::Stage);
        module.SettingFactory().IsPVE = false;  // ships keep the values above
        // The mesh belongs to the sea, which is the first base: it is built before TestBattle and
        // destroyed after it, so the module is disposed of while its mesh still exists.
        module.SetNAVMeshID(id);
        module.SetShipAvoidanceMethod(FieldQuery::CAMethod::RecastNavigation);
        module.Context().switches.NO_DAMAGE_FLAG = true;
    }

    using TestBattle::Step;
    using TestSea::IsWater;

    // Only describes the ship; Launch puts it on the field, so a test can still change its team,
    // stealth or detection in between. Yaw is in degrees about the vertical axis, 0 looking along
    // +z and 180 along -z.
    Handle<ShipInfo> ShipAt(UnitType type, CampType camp, const Vector3& position, float yaw = 0) {
        const Handle<ShipInfo> info = FleetInfo(camp);
        info->UnitType = type;
        info->TableId = int(info->eShipType());
        info->TeamId = 1;
        info->PlacementPosition = position;
        info->PlacementRotation = {0, yaw, 0};
        info->UseWeaponId = 1;
        info->PartModule = BattlePartInfo::Allocate(UnitType::Worker);
        info->PartModule->AddPart(1, 1);
        // At 10 frames a second this makes 0.2 units a frame, so 5 units take about 25 frames.
        info->ShipBattleAbility->BattleSpeed = 2;
        return info;
    }
    BaseShip& Launch(const Handle<ShipInfo>& info) { return *_held.emplace_back(Create(info))->AsShip(); }
    BaseShip& Attacker(UnitType type, const Vector3& position, float yaw = 0) {
        return Launch(ShipAt(type, CampType::Attacker, position, yaw));
    }
    /// A ship without a will of its own.
    BaseShip& Hulk(const Vector3& position, UnitType type = UnitType::Battleship, CampType camp = CampType::Defender) {
        BaseShip& ship = Launch(ShipAt(type, camp, position));
        ship.shipAI()->State().SetValue(AI::ShipAIState::MassOnPoint);
        return ship;
    }
    Handle<BaseBuildingInfo> BuildingAt(UnitType type, const Vector3& position) {
        const Handle<BaseBuildingInfo> info = Info(CampType::Defender, type);
        info->TableId = 1;
        info->PlacementPosition = position;
        info->BuildingBattleAbility.emplace();
        return info;
    }
    IUnit& Build(const Handle<BaseBuildingInfo>& info) { return *_held.emplace_back(Create(info)); }
    ITargetableUnit& Building(UnitType type, const Vector3& position) {
        return *Build(BuildingAt(type, position)).AsTarget();
    }

    /// Answers the frames that it took; fails after a minute.
    int StepUntil(const std::function<bool()>& isDone) {
        // Answers 0 if the condition holds already and 600 after a failure, which does not stop
        // the test. The condition is asked before each step and once more at the end, so it must
        // not change anything.
        int frames = 0;
        for (; !isDone() && frames < 600; ++frames) Step();
        EXPECT_TRUE(isDone()) << "it never came to that";
        return frames;
    }

private:
    // Members are destroyed before bases, so these handles are released before TestBattle disposes
    // of the module and expects no live objects.
    std::vector<Handle<IUnit>> _held;
};

/// Notes whom a unit fires at, and the states that its mind enters.
class ShotCounter final : public IVisibleUnit {
public:
    // The counter must go before its unit, because the destructor still calls it; declaring the
    // counter after the fight ensures that. What happened before its construction is not in its
    // lists.
    explicit ShotCounter(IUnit& unit) : _unit(&unit) { unit.SetVisibleUnit(this); }
    ~ShotCounter() { _unit->SetVisibleUnit(nullptr); }

    std::vector<const IUnit*> firedAt;
    std::string states;

private:
    IUnit* Unit() const override { return _unit; }
    void SetUnit(IUnit*) override {}
    void OnUnitCreate() override {}
    void OnUnitDestroy(bool) override {}
    void OnPositionChanged(const Vector3&) override {}
    void OnRotationChanged(const Quaternion&) override {}
    void OnLogicEvent(LogicEventType type, const LogicEventParameter& parameter) override {
        if (type == LogicEventType::Attack) firedAt.push_back(std::get<BaseUnit*>(parameter));
        if (type == LogicEventType::AiStateChanged)
            states += std::string(std::get<AI::IFSMState*>(parameter)->Name()) + " ";
    }

    IUnit* _unit;
};

}  // namespace GameLogic
