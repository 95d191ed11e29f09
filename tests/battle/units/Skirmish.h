/*
 * Gives the unit tests a ready battle: a small sea, one set of table rows, and helpers that build
 * ships, buildings and casts with round numbers. The constructor loads the tables before it builds
 * the sea and hands that to the module, and the destructor goes the opposite way. Helpers come in
 * pairs: one prepares an info that a test may still change, the other creates the unit from it at
 * once. Lookout takes the place of a unit's view and collects its events, which shows when a unit
 * reports something and not merely that its state changed.
 */
#pragma once

#include <string>
#include <vector>

#include "battle/TestBattle.h"
#include "battle/driver/armies/BattlePartInfo.h"
#include "battle/navigation/NAVMeshSystem.h"
#include "battle/navigation/SeaChart.h"
#include "battle/units/base/Weapon.h"
#include "battle/units/settings/EventInfo.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/base/TowerSettings.h"
#include "tables/ships/BattleEffectSettings.h"
#include "tables/ships/PartSettings.h"
#include "tables/ships/ShipGroupSettings.h"
#include "tables/ships/SkillSettings.h"
#include "tables/world/WeaponSettings.h"

namespace GameLogic {

/// Notes what a unit tells its view, but for the states of minds.
class Lookout final : public IVisibleUnit {
public:
    // Takes the place of the unit's view, and the destructor clears it again, so that the unit is
    // not left with a dangling pointer. The handle keeps the unit alive until then.
    explicit Lookout(IUnit& unit) : _unit(&unit) { unit.SetVisibleUnit(this); }
    ~Lookout() { _unit->SetVisibleUnit(nullptr); }

    // Empties the list, so each call returns only what came since the last one.
    std::vector<LogicEventType> Take() { return std::exchange(_events, {}); }

    IUnit* Unit() const override { return _unit.Get(); }
    void SetUnit(IUnit*) override {}
    void OnUnitCreate() override {}
    void OnUnitDestroy(bool) override {}
    void OnPositionChanged(const Vector3&) override {}
    void OnRotationChanged(const Quaternion&) override {}
    void OnLogicEvent(LogicEventType type, const LogicEventParameter& parameter) override {
        // Changes of a mind's state carry the state as parameter and are told apart by that.
        if (!std::holds_alternative<AI::IFSMState*>(parameter)) _events.push_back(type);
    }

private:
    Handle<IUnit> _unit;
    std::vector<LogicEventType> _events;
};

/// A battle on a sea of 80 by 80 with an island from (20, 20) to (40, 40), a row for each kind of unit, and minds that
/// rest until Think(). No shot misses, and each does its Attack + 1; a skill does its Value1 + 1.
class Skirmish : public TestBattle {
public:
    // Ships, weapons and towers.
    static constexpr int Sub = 101, Escort = 201, Carrier = 301, Dreadnought = 401, Tug = 501;
    // The numbers are the ids in the rows below. Weapons and towers both start at 1, which does no
    // harm because each kind has its own table.
    static constexpr int Gun = 1, Planes = 2, Rockets = 3, Dud = 4;
    static constexpr int Turret = 1, Fort = 2, Depot = 3, Wall = 4, Generator = 5, Keep = 6, Magazine = 7;

    explicit Skirmish(TableManager::ConstantValues constants = {}) {
        using namespace TableManager;
        // Inserting into a map keeps the entries that are already there, so constants passed in by
        // a test win over these.
        constants.insert({{"FormulaDamage_1", "1"},
                          {"FormulaDamage_2", "1"},
                          {"FormulaAccuracyRate_2", "1"},
                          {"MinFormulaAccuracyRate", "1"},
                          {"MaxFormulaAccuracyRate", "1"},
                          {"FullRudderTime", "3"},
                          {"PvESkillVsShipDamage_1", "1"},
                          {"PvESkillVsBuildingDamage_1", "1"},
                          {"PvESkillVsBuildingDamage_2", "2"},
                          {"PvESkillVsBuildingDamage_3", "3"}});
        LoadBattleParameters(tables, constants);
        // The hundreds of an id repeat its type, which Fleet() relies on. Cooldowns are in
        // thousandths of a second. Only the carrier has an apron away from its centre: at (0, 0,
        // -20) it lies at (1.5, 0, -22.25).
        tables.Load<ShipSettings>(
            "ShipID|Type|Cooldown|SteerAngle|BodySize|SearchRange|WarnRange|AttackRange|AttackAngleHead|ApronX|ApronZ",
            {"101|1|2000|30|1|60|60|20|360|0|0", "201|2|2000|30|1|60|60|20|360|0|0",
             "301|3|2000|30|1|60|60|20|360|1.5|-2.25", "401|4|2000|30|1|60|60|20|360|0|0",
             "501|5|2000|30|1|60|60|20|360|0|0"});
        tables.Load<ShipResourcesSettings>(
            "ShipResourcesID|Path", {"10001|sub", "10002|dreadnought", "10003|escort", "10004|carrier", "10005|tug"});
        // Speeds decide how many frames a test must step: a shell covers 10 units in 0.5 seconds,
        // while a plane flies at 20 and its bomb at 10.
        tables.Load<WeaponIndexSettings>(
            "WeaponIndexID|BulletSpeed|DelayFireTime|BulletCount|BattleSpeed|WeaponResources|PlaneResources",
            {"1|20|0|1|0|1|0", "2|10|500|1|20|2|3", "3|40|1500|4|0|9001|0", "4|0|0|1|0|1|0", "90020|20|0|1|0|1|0"});
        tables.Load<WeaponResourcesSettings>("WeaponResourcesID|Path", {"1|shell", "2|bomb", "3|plane", "9001|rocket"});
        tables.Load<TowerSettings>(
            "TowerID|Type|Cooldown|AttackRange|WeaponIndex|TowerSize|DeadEvent|EventValue|Count|ResourceLink",
            {"1|1|2500|20|1|0|0|0|1|1", "2|13|1999|20|1|2|3|50|1|1", "3|12|0|5|0|2|1|7.9|1|1", "4|99|0|0|0|0|0|0|1|1",
             "5|12|0|0|0|0|3|50.9|1|1", "6|16|0|0|0|3|0|0|1|1", "7|14|0|0|0|0|2|3001.9|1|1"});
        tables.Load<BuildingResourcesSettings>("ID|Path", {"1|tower"});

        // Four squares of 20 in each direction, centred on the origin, so the sea reaches from -40
        // to 40. The first row is the one with the highest z, which puts its last square, the
        // island, at 20 to 40 on both axes. The mesh must exist before the module is given its id.
        EXPECT_TRUE(
            NAVMeshSystem::BuildNAVMesh(SeaId, SeaChart::FromPicture("square 20\n...#\n....\n....\n....\n").ToBytes()));
        module.SetNAVMeshID(SeaId);
        module.SetShipAvoidanceMethod(FieldQuery::CAMethod::RecastNavigation);
        // Think() writes through this optional, so it has to hold a value from the start.
        module.Configuration = BattleModule::ModuleConfiguration{};
        // The battle goes on, whoever sinks.
        module.notJoinDefenderHP = 1;
    }
    ~Skirmish() {
        // The units go first, since their agents still move on the mesh that is removed next.
        // Handles held by a fixture are gone by then, because its members are destroyed before
        // this base.
        module.Dispose();
        NAVMeshSystem::RemoveNAVMeshData(SeaId);
    }

    void Think() { module.Configuration->useAI = true; }
    void KeepLog() { module.Context().switches.LOG_BATTLE = true; }
    /// Rows of BattleEffectID|Type|CheckType|Value1|Value2|Duration|TriggerID|Target.
    void LoadEffects(std::initializer_list<std::string_view> rows) {
        tables.Load<TableManager::BattleEffectSettings>(
            "BattleEffectID|Type|CheckType|Value1|Value2|Duration|TriggerID|Target", rows);
    }

    /// Ten ships with 10 hit points each, which sail at 2 and hit for 30.
    Handle<ShipInfo> Fleet(int ship, CampType camp, const Vector3& position = {}) {
        Handle<ShipInfo> info = FleetInfo(camp);
        info->TableId = ship;
        // Whole division turns an id into its type, as 301 / 100 = 3 for the carrier. A new ship
        // needs an id that follows this pattern.
        info->UnitType = BaseShipSetting::GetUnitTypeByShipType(ship / 100);
        info->UseWeaponId = ship == Carrier ? Planes : Gun;
        // Starts without parts; a test adds its own before the unit is created.
        info->PartModule = BattlePartInfo::Allocate(UnitType::Worker);
        info->PlacementPosition = position;
        // One less than the damage wanted, because the formula adds 1: 29 gives hits of 30.
        info->ShipBattleAbility->Attack = 29;
        info->ShipBattleAbility->BattleSpeed = 2;
        return info;
    }
    template <class Kind = BaseShip>
    Handle<Kind> Ship(int ship, CampType camp, const Vector3& position = {}) {
        // Kind must fit the id's type, as Submarine does for Sub. A test that needs other values
        // takes Fleet(), changes the info and creates the unit itself.
        return As<Kind>(Create(Fleet(ship, camp, position)));
    }

    /// A defender with 100 hit points and 5 rounds, which hits for 30.
    Handle<BaseBuildingInfo> Site(int tower, UnitType type, const Vector3& position = {}) {
        Handle<BaseBuildingInfo> info = Info(CampType::Defender, type);
        info->TableId = tower;
        info->PlacementPosition = position;
        // The ability is optional and has to be created before its attack can be set. The 29
        // becomes 30 as for ships.
        info->BuildingBattleAbility.emplace().Attack = 29;
        info->selfAmmoCount = 5;
        return info;
    }
    template <class Kind>
    Handle<Kind> Build(int tower, UnitType type, const Vector3& position = {}) {
        return As<Kind>(Create(Site(tower, type, position)));
    }

    Handle<EventInfo> Cast(int skill, const Vector3& position = {}, IUnit* followed = nullptr) {
        Handle<EventInfo> info = module.Context().Make<EventInfo>();
        // The skill's id travels in the event's index.
        info->EventIdx = skill;
        info->IsAppear = true;
        info->PlacementPosition = position;
        info->FollowTarget = Handle<IUnit>(followed);
        // Without a unit to follow, the cast stays at its position.
        info->FollowParent = followed != nullptr;
        return info;
    }

    /// The projectiles in flight, the oldest first.
    std::vector<Weapon*> Projectiles() const {
        // These are plain pointers that keep nothing alive, so a test should ask again after
        // stepping instead of holding on to them.
        std::vector<Weapon*> projectiles;
        for (IUnit* const unit : module.Container())
            if (unit->AsWeapon()) projectiles.push_back(unit->AsWeapon());
        return projectiles;
    }
    /// The lines of the log that contain this text.
    std::vector<std::string> Logged(std::string_view text) const {
        std::vector<std::string> lines;
        for (const std::string& line : log)
            if (line.find(text) != line.npos) lines.push_back(line);
        return lines;
    }
    bool IsWater(const Vector3& point) const { return NAVMeshSystem::CheckIsValidPoly(SeaId, point, 0.3f); }

private:
    // Every battle uses the same id for its sea, so two of them may not live at once: the first to
    // end would remove the mesh under the other.
    static constexpr NAVMeshSystem::SceneId SeaId = -14;
};

}  // namespace GameLogic
