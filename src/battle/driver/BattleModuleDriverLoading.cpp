/*
 * Loads a battle from an army message and, in all but one of the loaders, creates its units.
 * ConvertToInfo turns the message into _useBattleInfo, from which the InitBattleInfo that takes a
 * BattleInfoResponse sets up the battle module, the armies and the buildings; CreateBattleUnit
 * follows last. _initStep rises along the way, and the loaders return Loaded on success or, after
 * a standard exception, the last step reached.
 */
#include "battle/driver/BattleModuleDriver.h"
#include "battle/driver/armies/RequireFinite.h"
#include "battle/units/base/ISettingFactory.h"
#include "core/log/Debug.h"
#include "engine/loop/Log.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Battles.h"

namespace GameLogic {

namespace {

constexpr int StageTimeLimit = 600;

/// What fleets and towers have in common.
void TakeCombatValues(auto& bind, const auto& record) {
    // Used for fleets and towers alike, so a field named here must exist in both binds and both
    // messages. The text given to RequireFinite names the field.
    bind.Attack = record.attack;
    bind.Accuracy = record.accuracy;
    bind.Critical = record.critical;
    bind.DamageAddRate = RequireFinite(record.damageAddRate, "damageAddRate");
    bind.CriticalDamageRate = RequireFinite(record.criticalDamageRate, "criticalDamageRate");
    bind.PenetrationRate = RequireFinite(record.penetrationRate, "penetrationRate");
    bind.Defense = record.defense;
    bind.Durable = record.hp;
    bind.Dodge = record.dodge;
    bind.DamageReduceRate = RequireFinite(record.damageReduceRate, "damageReduceRate");
    bind.AntiCritical = record.antiCritical;
    bind.Detect = RequireFinite(record.detect, "detect");
}

void ConvertArmies(const std::vector<std::shared_ptr<Wire::Army>>& armies,
                   std::vector<BattleInfoResponse::Army>& binds) {
    // Armies that convert to null are left out, so a place in binds need not match the place in
    // the message.
    for (const auto& army : armies)
        if (auto bind = BattleModuleDriver::ConvertOneArmy(*army)) binds.push_back(std::move(bind));
}

}  // namespace

// The map goes in before LoadAndCreateUnits, whose setup calls RequireBattlefield.
int BattleModuleDriver::InitBattleInfo(std::string_view allArmys, std::string_view mapInfo, std::string_view navMesh) {
    const std::lock_guard guard(_self_lock);
    try {
        ConvertFirstInput(*DecodeFirstInput(allArmys));
        InitFormationAndNavData(mapInfo, navMesh);
        return LoadAndCreateUnits();
    } catch (const std::exception&) {
        return ReportFailedLoad("InitBattleInfo");
    }
}

// Calls an overload that takes _self_lock again, so the lock must let one thread enter twice. That
// overload reports its own failures; the catch here is for those of decoding.
int BattleModuleDriver::InitBattleInfo(std::string_view allArmys) {
    const std::lock_guard guard(_self_lock);
    try {
        return InitBattleInfo(*DecodeFirstInput(allArmys));
    } catch (const std::exception&) {
        return ReportFailedLoad("InitBattleInfo");
    }
}

int BattleModuleDriver::InitBattleInfo(const Wire::AllArmy& allArmys) {
    const std::lock_guard guard(_self_lock);
    try {
        ConvertFirstInput(allArmys);
        return LoadAndCreateUnits();
    } catch (const std::exception&) {
        return ReportFailedLoad("InitBattleInfo");
    }
}

// Leaves out CreateBattleUnit, so the step goes from 7 straight to Loaded without passing 8.
int BattleModuleDriver::InitBattleInfoWithoutCreateUnit(std::string_view allArmys, std::string_view mapInfo,
                                                        std::string_view navMesh) {
    try {
        ConvertFirstInput(*DecodeFirstInput(allArmys));
        InitFormationAndNavData(mapInfo, navMesh);
        InitBattleInfo(_useBattleInfo);
        return _initStep = Loaded;
    } catch (const std::exception&) {
        return ReportFailedLoad("InitBattleInfoWithoutCreateUnit");
    }
}

std::shared_ptr<Wire::AllArmy> BattleModuleDriver::DecodeFirstInput(std::string_view allArmys) {
    // Starts the count afresh, so a message that cannot be decoded reports 1 and not the step of
    // an earlier load.
    _initStep = 1;
    return Protocol::Decode<Wire::AllArmy>(allArmys);
}

// Passing true makes this the first conversion, which also takes the defender's own army and the
// garrison.
void BattleModuleDriver::ConvertFirstInput(const Wire::AllArmy& allArmys) {
    ConvertToInfo(allArmys, _useBattleInfo, true);
    _initStep = 3;
}

int BattleModuleDriver::LoadAndCreateUnits() {
    InitBattleInfo(_useBattleInfo);
    // Set before the call, so 8 means that the setup was finished and creating the units failed.
    _initStep = 8;
    CreateBattleUnit();
    return _initStep = Loaded;
}

// Has to be called from inside a catch block, since ExceptionText is given no exception. If
// SetBuildingData throws, for example, the result is 6, the step set just before it.
int BattleModuleDriver::ReportFailedLoad(std::string_view operation) const {
    CommonUtility::Debug::LogErrorFormat("[ERROR] {0} Stop At Step {1}", operation, _initStep);
    CommonUtility::Debug::LogError(Engine::ExceptionText());
    return _initStep;
}

// Also writes to its argument: a PvE battle replaces totalElapseTime in the response.
void BattleModuleDriver::InitBattleInfo(BattleInfoResponse& response) {
    _battleId = response.n64BattleId;
    _initStep = 5;
    // Both checks come before the first change to _battleModule, though _battleId and the step
    // have been set by then.
    RequireInitialized();
    RequireBattlefield();

    const bool isPVE = _staticData->isPve;
    // HandlePVPBattle sets this only if the defender brings the rate, so without the reset the
    // value of an earlier battle would stay.
    _battleModule.ability_1090 = 0;
    _battleModule.SetRandomSeed(response.nRandomSeed);
    _battleModule.MaxRound = response.elapsedRounds;
    // Before the new time limit: the one that the battle began with decides whether it can be extended.
    _battleModule.SetIsPVE(isPVE);
    _settingFactory->IsPVE = isPVE;
    SetShipConstants(isPVE);
    _battleModule.SetBattleID(response.n64BattleId);
    _battleModule.SetNAVMeshID(_navMeshID);

    // A PvP battle gets its minimum army count here, whereas in PvE SpawnFleet sets it with the
    // last launch. Clear must come first, or it would wipe the new condition.
    _battleModule.resultCondition.Clear();
    if (isPVE)
        response.totalElapseTime = StageTimeLimit;
    else
        _battleModule.resultCondition.SetMinArmyCount(0);
    // Zero leaves the time limit as it is. In PvE the value is never zero here.
    if (response.totalElapseTime != 0) SetTimeLimit(response.totalElapseTime);
    if (isPVE) _battleModule.SetPatrolPath(_staticData->staticPatrolPath);
    _battleModule.SetSupportPoint(_staticData->campSupportPoints);

    SetArmyData(response);
    _initStep = 6;
    SetBuildingData(response, isPVE);
    _initStep = 7;
    HandleUnitData();

    LogInfo("cooldownDelay", _battleModule.cooldownDelay());
    LogInfo("BattleID", _battleId);
    LogInfo("RandomSeed", response.nRandomSeed);
    _battleTime = Core::DateTime::Now();
}

void BattleModuleDriver::ConvertToInfo(const Wire::AllArmy& s, BattleInfoResponse& d, bool isFirst) {
    // Zero in the id, the seed or the time means that the value already held stays, while the
    // round is always taken over. A later message with seed 0 and round 3 changes just the round.
    if (s.n64BattleId != 0) d.n64BattleId = s.n64BattleId;
    if (s.nRandomSeed != 0) d.nRandomSeed = s.nRandomSeed;
    d.elapsedRounds = s.nRound;
    if (s.elapsedTime != 0) d.totalElapseTime = s.elapsedTime;
    if (s.maxDefenderFleetCount.Specified()) _maxDefenderFleetCount = s.maxDefenderFleetCount;

    _initStep = 2;
    d.allBuildings.clear();
    d.attacker.clear();
    d.reinforce.clear();
    d.runtimeInvolve.clear();

    ConvertArmies(s.attacker, d.attacker);
    // A later conversion keeps the defender from the first one, but the reinforcements were
    // cleared above and are not filled again.
    if (isFirst) {
        if (s.maxFleetSize.Specified()) _maxDefenderFleetSize = s.maxFleetSize;
        if (s.army) d.defender = ConvertDefenderArmy(*s.army);
        ConvertArmies(s.garrison, d.reinforce);
    }
    ConvertArmies(s.defender, d.runtimeInvolve);
    // The flag is raised even if the message has no towers, so only the first call can bring them
    // in.
    if (!std::exchange(_initBuildingDone, true) && s.tower) ConvertTowers(*s.tower, d);
}

void BattleModuleDriver::ConvertTowers(const Wire::AllTower& towers, BattleInfoResponse& d) {
    // One ammunition count serves for all towers; the original and the current amount start out
    // equal.
    _battleModule.oriAmmoCount = _nowAmmoCount = towers.ammoCount;
    for (const auto& tower : towers.towers) {
        auto bind = BuildingBind::AllocateSelf();
        TakeCombatValues(*bind, *tower);
        bind->tableId = tower->towerId;
        bind->serialIdx = tower->id;
        bind->ammoCount = towers.ammoCount;
        d.allBuildings.push_back(std::move(bind));
    }
}

// Gives null for player id 0, which callers must check. Fleets keep the order of the message,
// because SpawnFleet addresses them by position.
BattleInfoResponse::Army BattleModuleDriver::ConvertOneArmy(const Wire::Army& eachArmy) {
    BattleInfoResponse::Army army = ConvertArmyWithoutFleets(eachArmy);
    if (army)
        for (const auto& fleet : eachArmy.fleets) army->Fleets.push_back(ConvertFleet(*fleet, *army));
    return army;
}

BattleInfoResponse::Army BattleModuleDriver::ConvertArmyWithoutFleets(const Wire::Army& eachArmy) {
    if (eachArmy.u64PlayerId == 0) return nullptr;
    // Comes after the test of the player id, so an army without a player gives null whatever its
    // camp, and only one with a player can throw here.
    if (eachArmy.campType != CampType::Attacker && eachArmy.campType != CampType::Defender)
        throw std::invalid_argument(Core::Format("There is no camp {0}", eachArmy.campType.Value()));

    auto army = ArmyBind::AllocateSelf();
    army->CampType = eachArmy.campType;
    army->playerName = eachArmy.playerName;
    army->u64PlayerId = eachArmy.u64PlayerId;
    for (const auto& rate : eachArmy.suppressRate)
        army->suppressRate.push_back(
            SuppressRateBind::AllocateSelf(rate->battleSuppressId, RequireFinite(rate->value, "suppressRate")));
    for (const auto& unit : eachArmy.armyEquipmentUnits) {
        auto equipment = ArmyEquipmentUnitBind::AllocateSelf();
        equipment->shipType = unit->shipType;
        // The two lists run in parallel: entry i of equipQuality belongs to entry i of
        // equipmentList.
        for (const auto& part : unit->equipmentLists) {
            equipment->equipmentList.push_back(part->id);
            equipment->equipQuality.push_back(part->quality);
        }
        army->ArmyEquipmentUnits.push_back(std::move(equipment));
    }
    return army;
}

BattleModuleDriver::FleetHandle BattleModuleDriver::ConvertFleet(const Wire::Fleet& fleet, const ArmyBind& army) {
    auto bind = FleetBind::AllocateSelf();
    TakeCombatValues(*bind, fleet);
    bind->BattleSpeed = RequireFinite(fleet.battleSpeed, "battleSpeed");
    bind->Antidetect = RequireFinite(fleet.antidetect, "antidetect");
    // Each fleet takes the rates from its army, so ConvertArmyWithoutFleets must have filled them
    // before the first fleet is converted.
    bind->suppressRate = army.suppressRate;
    bind->serialIdx = fleet.id;
    bind->shipId = fleet.shipId;
    bind->fleetSize = fleet.fleetSize;
    bind->oriFleetSize = fleet.originalFleetSize;
    bind->shipPower = fleet.shipPower;
    return bind;
}

}  // namespace GameLogic
