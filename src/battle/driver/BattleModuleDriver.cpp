/*
 * Carries a pooled driver through one battle after another: setup, stepping by frame or by round,
 * and teardown. InitBattleModule first ends whatever battle went before, then connects the module
 * to the driver's listeners, factories and log. EndBattle undoes what belongs to one battle, while
 * Dispose also drops the battlefield and the host's callbacks before it gives the driver back.
 * Changes of the time limit or the frame rate pass one check that the clock can still reach the
 * end.
 */
#include "battle/driver/BattleModuleDriver.h"

#include <cmath>
#include <stdexcept>

#include "battle/units/factories/UnitFactory.h"
#include "battle/units/records/UnitEvents.h"
#include "battle/units/settings/SettingFactory.h"
#include "battle/units/settings/ShipInfo.h"
#include "core/log/Debug.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"

namespace GameLogic {

namespace {

/// The clock is a float to which each frame adds its length. It stands still once that is rounded away.
void RequireReachableLimit(int limit, int extension, int fps) {
    // Added in 64 bits, because the sum of two ints could overflow.
    const float end = float(std::int64_t(limit) + extension);
    // Half the gap to the next smaller float is the most that rounding can swallow. At 1048576
    // seconds the gap is 0.0625 and the half 0.03125, so 30 frames a second (0.0333) pass and 60
    // (0.0167) throw.
    const float roundedAway = (end - std::nextafter(end, 0.0f)) / 2;
    if (1.0f / float(fps) <= roundedAway)
        throw std::invalid_argument(
            Core::Format("A battle of {0} frames a second never reaches the time limit {1}", fps, limit));
}

}  // namespace

BattleModuleDriver::BattleModuleDriver() {
    // ForgetBattle sets the counter back, so the indices of each battle begin at 0 again.
    _battleModule.s_Index = [this] { return GetNextIndex(); };
    _battleModule.CheckFillAmountAction = [this](auto&&... values) { CheckDefenderFillAmount(values...); };
}

BattleModuleDriver::~BattleModuleDriver() = default;

Lent<BattleModuleDriver> BattleModuleDriver::Allocate() {
    return Lent<BattleModuleDriver>(RefCountedObject::Allocate().Detach());
}

bool BattleModuleDriver::InitBattleModule(int waveTime, int timeLimit, int fps, int aiThinkFrames, int chapter,
                                          int unit) {
    // Lets a used mesh go before the new battlefield is loaded, rather than after it.
    EndBattle();
    InitFormationAndNavData(chapter, unit);
    return InitBattleModule(waveTime, timeLimit, fps, aiThinkFrames);
}

bool BattleModuleDriver::InitBattleModule(int waveTime, int timeLimit, int fps, int aiThinkFrames) {
    EndBattle();
    SetShipConstants(false);
    // Throws before the module is set up and while _isInitialized is still false, so
    // RequireInitialized keeps refusing after a rejected limit.
    RequireReachableLimit(timeLimit, 0, fps);
    _battleModule.Init(timeLimit, fps, aiThinkFrames, waveTime);

    BattleEvent::EventSystem& bus = _battleModule.EventSystem();
    // All three listeners are registered under this driver, which lets EndBattle remove them
    // without touching those of the host.
    bus.RegisterListenerWithObject<RequestNextDefenderUnit>([this](auto& event) { CreateNextDefenderPool(event); },
                                                            this);
    bus.RegisterListenerWithObject<IssueUseSkill>([this](auto& event) { OnIssueUseSkill(event); }, this);
    bus.RegisterListenerWithObject<IssueKillUnit>(&OnIssueKillUnit, this);

    // Both factories are made at the first battle and kept for later ones. The Create functions
    // are virtual, so a call from the constructor would miss the overrides of a derived driver.
    if (!_settingFactory) _settingFactory = CreateSettingFactory();
    if (!_unitFactory) _unitFactory = CreateUnitFactory();
    _battleModule.SetSettingFactory(_settingFactory.get());
    _battleModule.SetUnitFactory(_unitFactory.get());
    _battleModule.SetShipAvoidanceMethod(FieldQuery::CAMethod::RecastNavigation);
    InitEvent({});
    _battleTime = Core::DateTime::Now();
    _isInitialized = true;
    return true;
}

void BattleModuleDriver::RequireInitialized() const {
    if (!_isInitialized) throw std::logic_error("InitBattleModule must come first");
}

void BattleModuleDriver::InitEvent(BattleModule::OnFinished onFinish) {
    _battleModule.OnFinish.push_back([this](BattleResult result) { DoBattleFinish(result); });
    if (onFinish) _battleModule.OnFinish.push_back(std::move(onFinish));
    // A log handler that is already set stays in place, and OnLogEvent is then not connected.
    if (!_battleModule.onLogEvent)
        _battleModule.onLogEvent = [this](int frame, auto log) { OnLogEvent(frame, std::move(log)); };
}

std::unique_ptr<ISettingFactory> BattleModuleDriver::CreateSettingFactory() {
    return std::make_unique<ServerSettingFactory>();
}

std::unique_ptr<IUnitFactory> BattleModuleDriver::CreateUnitFactory() {
    return std::make_unique<ServerUnitFactory>(_battleModule);
}

void BattleModuleDriver::SetShipConstants(bool isPVE) {
    const auto& constants = TableManager::BattleParameterSettings::SingleSetting();
    // Only the durable parameter depends on the kind of battle; the other four are the same for
    // both.
    _battleModule.Context().shipConstants = {
        .DurableParameter = isPVE ? constants.PVEFormulaDamageResult_MaxHP : constants.FormulaDamageResult_MaxHP,
        .DamageResultToBT_1 = constants.DamageResultToBT_1,
        .DamageResultToBT_2 = constants.DamageResultToBT_2,
        .LBDamageResultToBT_1 = constants.LBDamageResultToBT_1,
        .LBDamageResultToBT_2 = constants.LBDamageResultToBT_2};
}

void BattleModuleDriver::Dispose() {
    EndBattle();
    // EndBattle releases only a mesh that a battle was loaded on; this also lets go of one that
    // was prepared but not used.
    ReleaseNAVMesh();
    _staticData = nullptr;
    // What the host has set must not reach the next one.
    _frameWatcher = nullptr;
    // The driver's own listeners went with EndBattle; this removes the host's as well.
    _battleModule.EventSystem().UnregisterEverybody();
    _battleModule.SetClientBeforeUpdate(nullptr);
    _battleModule.onLogEvent = nullptr;
    _battleModule.Configuration.reset();
    // From here on another thread may have the driver.
    Release();
}

void BattleModuleDriver::EndBattle() {
    // Comes before the module's Dispose, so that no event raised during it can reach the driver's
    // handlers.
    _battleModule.EventSystem().UnregisterAll(this);
    _battleModule.Dispose();
    // Agents and obstacles leave traces in a mesh, so no second battle is fought on one.
    if (_isNAVMeshUsed) ReleaseNAVMesh();
    // The records may be used again from here on, so whoever wants the log must read it before the
    // battle ends.
    ReleaseLogEvent();
    ForgetBattle();
}

void BattleModuleDriver::ForgetBattle() {
    // Assigns a fresh base part, which returns each value to its initializer, such as 1000 for
    // _unitsSerialId. This includes the battle's name, so a name set before InitBattleModule is
    // lost. A value added to BattleDriverValues is covered at once, but a new container must join
    // the list below.
    static_cast<BattleDriverValues&>(*this) = {};
    _useBattleInfo = {};
    _defenderArmyBind = _attackerArmyBind = nullptr;
    mainTargetInfo = nullptr;
    const auto clear = [](auto&... containers) { (containers.clear(), ...); };
    clear(nextDefenderPool, nextDefenderMapping, _unitInfo, _unitSettingBundles, _usedInfoIds, _serialIdxToShipInfo,
          _indexToIUnitMappint, _attackerInfo, _defenderInfo, _reinforceInfo, _runtimeInfo, _remainDefenderFleet,
          _seperateIdToOriId, _dicSkillUseTime, _inputRecords, _inputDatas, _allLogs, _modifyPlayerDatas, _cachedUnits,
          _tempUseInfo, _needCreateFleet, _defenderPoolChangedUnits, _cachedRemainUnits, _tempUseBaseUnitList);
}

BattleUpdateResult BattleModuleDriver::OnBattleUpdate(float timeElapsed) {
    return _battleModule.OnUpdate(timeElapsed);
}

BattleUpdateResult BattleModuleDriver::UpdateOneFrame() {
    _battleModule.UpdateOneFrame();
    return _battleModule.UpdateResult();
}

BattleUpdateResult BattleModuleDriver::UpdateToNextRound() {
    const std::lock_guard guard(_self_lock);
    // Unlike OnBattleUpdate and UpdateOneFrame, the two functions that run on by themselves pass
    // BeforeReplayedFrame, which feeds in the recorded input.
    return _battleModule.UpdateToNextRound([this] { BeforeReplayedFrame(); });
}

BattleUpdateResult BattleModuleDriver::UpdateToFinish() {
    const std::lock_guard guard(_self_lock);
    return _battleModule.UpdateToFinish([this] { BeforeReplayedFrame(); });
}

void BattleModuleDriver::BeforeReplayedFrame() {
    if (_frameWatcher) _frameWatcher();
    HandleUserInput();
}

void BattleModuleDriver::SetClientBeforeUpdate(BattleModule::BeforeUpdate callback) {
    _battleModule.SetClientBeforeUpdate(std::move(callback));
}

void BattleModuleDriver::ResetFPS(int fps, int aiThinkFrames) {
    // The pending extension counts too, since it moves the end further out. The check comes first,
    // so a refused rate leaves the old one in force.
    RequireReachableLimit(_battleModule.TimeLimit, _battleModule.PendingExtension(), fps);
    _battleModule.ResetFPS(fps, aiThinkFrames);
    LogInfo("cooldownDelay", _battleModule.cooldownDelay());
}

void BattleModuleDriver::SetTimeLimit(int limit) {
    // Checked against the current frame rate before the limit is changed; a refused limit alters
    // nothing.
    RequireReachableLimit(limit, _battleModule.PendingExtension(), _battleModule.Fps());
    _battleModule.TimeLimit = limit;
}

void BattleModuleDriver::SetBattleTimeLimit(int limit) {
    SetTimeLimit(limit);
    LogInfo("SetBattleTimeLimit", limit);
}

void BattleModuleDriver::SetTacticsPoint(int tacticsPoint) {
    _battleModule.SetTacticsPoint(tacticsPoint);
    _battleModule.SetTacticsPointBonus(TableManager::BattleParameterSettings::SingleSetting().PVEAddActionPoint);
    LogInfo("SetTacticsPoint", tacticsPoint);
}

bool BattleModuleDriver::CalculateForce(std::int64_t& attackerHP, std::int64_t& defenderHP, std::int64_t& attackerMaxHP,
                                        std::int64_t& defenderMaxHP) {
    return _battleModule.CalculateForce(attackerHP, defenderHP, attackerMaxHP, defenderMaxHP);
}

std::span<const Handle<ITargetableUnit>> BattleModuleDriver::QueryUnits(UnitType type) {
    const auto units = _battleModule.GetUnitsByType(type);
    // The span points into this cache and holds only until the next call. CheckPointInsideUnit
    // reads the same cache, so the type asked for last decides what it tests.
    _cachedUnits.assign(units.begin(), units.end());
    return _cachedUnits;
}

void BattleModuleDriver::GetAllUnits(UnitList& units) {
    using enum UnitType;
    units.clear();
    // The handles of each type are copied out before the next query overwrites the cache, which
    // holds the submarines afterwards.
    for (const UnitType type : {TargetableBuilding, AttackableBuilding, BattleBuilding, MainTarget, WallUnit,
                                AircraftCarrier, Battleship, Destroyer, Submarine})
        for (const Handle<ITargetableUnit>& unit : QueryUnits(type)) units.push_back(unit);
}

void BattleModuleDriver::GetAllUnitPairs(std::vector<UnitPair>& pairs) const {
    pairs.insert(pairs.end(), _unitSettingBundles.begin(), _unitSettingBundles.end());
}

}  // namespace GameLogic
