/*
 * Takes the player's orders during a battle, applies them to the running simulation and keeps a
 * record of those it accepts. Live orders enter through UserInput; in a replay InitUserInput loads
 * the record and HandleUserInput passes it, frame by frame, to the same UserInput, so both go
 * through one set of checks. A fleet can be spawned only after SetSpawnUnits has supplied an army
 * and SetSpawnUnitCount a positive count. CacheBattleUserInput turns the record back into the
 * message that InitUserInput reads.
 */
#include <algorithm>

#include "battle/driver/BattleModuleDriver.h"
#include "battle/driver/armies/RequireFinite.h"
#include "battle/formulas/Wrapping.h"
#include "battle/units/settings/ShipInfo.h"
#include "battle/units/ships/BaseShip.h"
#include "core/log/Debug.h"
#include "engine/loop/Log.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Battles.h"
#include "tables/ships/SkillSettings.h"

// A live battle and the replay of its record take the same decisions in the same frames.

namespace GameLogic {

using CommonUtility::Debug;

namespace {

// Limits the index of a fleet, not the number of launches, which _spawnTime counts. Of an army
// with six fleets only indices 0 to 3 can be sent.
constexpr int MostSpawnableFleets = 4;
constexpr int SlotOfThePlayer = 1;

}  // namespace

// The number is the launches still left: SpawnFleet lowers it on success, and
// GetPlayerRemainingUnitCount adds it to the ships afloat.
void BattleModuleDriver::SetSpawnUnitCount(int fleetCount) {
    LogInfo("Set Spawn Unit Count: ", fleetCount);
    _spawnTime = fleetCount;
}

// Failures in decoding or converting end in the error log, so the caller is not told; the overload
// for the decoded message throws instead.
void BattleModuleDriver::SetSpawnUnits(std::string_view allArmys) {
    try {
        SetSpawnUnits(*Protocol::Decode<Wire::AllArmy>(allArmys));
    } catch (const std::exception&) {
        Debug::LogError(Engine::ExceptionText());
    }
}

// Replaces the army that SpawnFleet draws from. ConvertOneArmy gives null for player id 0; the
// earlier army is then gone too, and SpawnFleet refuses each index.
void BattleModuleDriver::SetSpawnUnits(const Wire::AllArmy& allArmy) {
    RequireInitialized();
    if (!allArmy.army) throw std::invalid_argument("錯誤的Army資訊: Null");
    if (allArmy.army->fleets.empty()) throw std::invalid_argument("錯誤的Army資訊: Fleets數量 = 0");
    _attackerArmyBind = ConvertOneArmy(*allArmy.army);
    if (!_attackerArmyBind) return;

    // The factory gets to know every ship that may come. Each uses up a unit id, here as on the server.
    for (const FleetHandle& fleet : _attackerArmyBind->Fleets) {
        // The skipped fleet stays in the army, so the indices given to SpawnFleet still count it.
        if (fleet->shipId == 0) continue;
        // Carries just the ship id and the original size, enough to make a setting. The ship made
        // from it is neither registered nor added to the field here.
        const FleetHandle sample = FleetBind::AllocateSelf();
        sample->shipId = fleet->shipId;
        sample->oriFleetSize = fleet->oriFleetSize;
        const Handle<ShipInfo> info = CreateShipInfo(*_attackerArmyBind, *sample, SlotOfThePlayer, true);
        CreateSetting(*info);
        LogInfo("Load Player Ship: ", info->TableId);
    }
}

void BattleModuleDriver::InitUserInput(std::string_view inputDatas) {
    InitUserInput(*Protocol::Decode<Wire::AllUserInputData>(inputDatas));
}

// Entries are gathered in a local list first, so one that throws midway leaves the time limit and
// _inputDatas as they were. A second call appends to the first.
void BattleModuleDriver::InitUserInput(const Wire::AllUserInputData& inputDatas) {
    std::vector<RecordedInput> inputs;
    for (const auto& entry : inputDatas.userInputData) {
        RecordedInput& input =
            inputs.emplace_back(RecordedInput{entry->frame, entry->type.As<UserInputType>(), entry->index});
        if (const auto& point = entry->triggerPoint) {
            input.x = RequireFinite(point->x, "triggerPoint.x");
            input.z = RequireFinite(point->z, "triggerPoint.z");
        }
        if (entry->targetUnitId.Specified()) input.targetUnitId = entry->targetUnitId.Value();
    }
    SetBattleTimeLimit(inputDatas.battleTime);
    _inputDatas.insert(_inputDatas.end(), inputs.begin(), inputs.end());
    LogInfo("Init User Input: ", inputs.size());
}

/// An entry whose frame has passed holds all later ones back.
void BattleModuleDriver::HandleUserInput() {
    // _nextInput survives between calls, so entries must be in rising order of frame. With frames
    // 10, 10 and 25, the call at frame 10 passes on two entries, of which UserInput refuses the
    // second, and the third waits for frame 25.
    for (; _nextInput < _inputDatas.size(); ++_nextInput) {
        const RecordedInput& recorded = _inputDatas[_nextInput];
        if (recorded.frame != _battleModule.ElapsedFrames()) return;
        UserInputData input{recorded.type, recorded.index, {recorded.x, 0.0f, recorded.z}};
        if (recorded.targetUnitId) {
            // An id that is no longer known is logged, and the order goes ahead without a target.
            if (const auto unit = _indexToIUnitMappint.find(*recorded.targetUnitId); unit != _indexToIUnitMappint.end())
                input.targetUnit = unit->second.Get();
            else
                Debug::LogErrorFormat("Unit Index not Fount {0}", *recorded.targetUnitId);
        }
        const std::lock_guard guard(_inputLock);
        UserInput(input);
    }
}

// Returns whether the order was accepted. Refused orders leave no entry in the record, so a replay
// does not meet them.
bool BattleModuleDriver::UserInput(const UserInputData& input) {
    const int frame = _battleModule.ElapsedFrames();
    // At most one order gets past this check per frame: after one in frame 40, the next can come
    // in frame 41.
    if (_lastInputFrame >= frame) {
        Debug::LogError("Same Frame Input Reject");
        return false;
    }
    // Set before the order is examined, so one that fails for lack of points or a bad position
    // still uses up its frame.
    _lastInputFrame = frame;
    Vector3 point = input.triggerPoint;
    // The record keeps x and z alone and a replay passes a height of 0, so a live order has to act
    // on the same flattened point.
    point.SetY(0);
    if (_battleModule.IsLogging())
        LogInfo(Core::Format("UserInputData frame::{0} type::", frame),
                Core::Format("{0},skill::{1},position::{2}", input.type, input.index, point));

    IUnit* spawned = nullptr;
    if (input.type == UserInputType::CreateUnit) {
        spawned = SpawnFleet(input.index, point);
        if (!spawned) return false;
    } else if (input.type != UserInputType::UseSkill || !CastPlayerSkill(input.index, point, input.targetUnit)) {
        return false;
    }

    // Runs before the order is recorded. For a skill the argument is null, since no unit was
    // spawned.
    if (input.onSuccess) input.onSuccess(spawned);
    RecordedInput& recorded =
        _inputRecords.emplace_back(RecordedInput{frame, input.type, input.index, point.x(), point.z()});
    // A pointer means nothing in another run, so the target is kept as its unit id, which
    // HandleUserInput looks up again.
    if (input.targetUnit && input.targetUnit->UnitInfo()) recorded.targetUnitId = input.targetUnit->UnitInfo()->Id;
    return true;
}

// An id without a row in the table counts as accepted at no cost, so UserInput still records the
// order.
bool BattleModuleDriver::CastPlayerSkill(int skillId, const Vector3& point, IUnit* target) {
    const TableManager::SkillSetting* const skill = TableManager::SkillSettings::Get(skillId);
    if (!skill) {
        Debug::LogWarningFormat("SkillSettings.Get(input.index) NULL {0}", skillId);
        return true;
    }
    // The price grows with each earlier use. With Cost 20 and AddCost 10, the first use takes 20
    // points, the second 30 and the third 40.
    const int cost = WrappingSum(skill->Cost, WrappingProduct(_dicSkillUseTime[skillId], skill->AddCost));
    if (TacticsPoint() < cost) {
        LogInfo("Input Error", "Tactics Point not enough");
        return false;
    }
    // UseSkill runs with the points already taken and the use count not yet raised.
    _battleModule.SetTacticsPoint(TacticsPoint() - cost);
    UseSkill(*skill, point, target);
    ++_dicSkillUseTime[skillId];
    return true;
}

// Each refusal returns null before anything is changed, so it costs no launch.
IUnit* BattleModuleDriver::SpawnFleet(int index, const Vector3& point) {
    const bool isFleet = _attackerArmyBind && index >= 0 && index < std::ssize(_attackerArmyBind->Fleets);
    if (!isFleet || index >= MostSpawnableFleets || _spawnTime <= 0) {
        LogInfo("Input Error", "Empty spawn unit index");
        return nullptr;
    }
    const Region* const region = FindSpawnRegion(point);
    if (!region) {
        LogInfo("Input Error", "Invaild spawn point");
        Debug::LogWarningFormat(" if (!facingAngle.HasValue) Invaild Spawn point {0}", point);
        return nullptr;
    }

    const ArmyBind& army = *_attackerArmyBind;
    const Handle<ShipInfo> info = CreateShipInfo(army, *army.Fleets[std::size_t(index)], SlotOfThePlayer, true);
    // Each launch draws a new number, so two launches of the same fleet differ in SerialIdx.
    info->SerialIdx = _seperateUseIdx++;
    JoinTeam(*info, army.u64PlayerId);
    info->PlacementPosition = point;
    info->PlacementRotation = region->FacingAngle;
    RegisterShip(info);
    IUnit& unit = AddUnit(info, CreateSetting(*info));

    // Only a player who has no fleet left to send can lose by having none afloat.
    if (--_spawnTime == 0) _battleModule.resultCondition.SetMinArmyCount(0);
    if (_battleModule.IsLogging())
        LogInfo(Core::Format("CreateUnit frame::{0}", _battleModule.ElapsedFrames()),
                Core::Format("ActiveID:{0},ActiveType:{1}", info->Id, info->UnitType));
    return &unit;
}

std::vector<std::shared_ptr<Wire::UserInputData>> BattleModuleDriver::InputRecord() const {
    std::vector<std::shared_ptr<Wire::UserInputData>> entries;
    for (const RecordedInput& input : _inputRecords) {
        Wire::UserInputData& entry = *entries.emplace_back(std::make_shared<Wire::UserInputData>());
        entry.frame = input.frame;
        entry.type = Wire::UserInputData::UserInputType(input.type);
        entry.index = input.index;
        entry.triggerPoint = std::make_shared<Wire::UserInputData::Vector3>();
        entry.triggerPoint->x = input.x;
        entry.triggerPoint->y = 0;
        entry.triggerPoint->z = input.z;
        if (input.targetUnitId) entry.targetUnitId = *input.targetUnitId;
    }
    return entries;
}

// The time limit travels with the orders because InitUserInput sets it again for the replay.
std::shared_ptr<Wire::AllUserInputData> BattleModuleDriver::CacheBattleUserInput() const {
    auto all = std::make_shared<Wire::AllUserInputData>();
    all->battleTime = GetBattleTimeLimit();
    all->userInputData = InputRecord();
    return all;
}

// Where regions overlap, the first in the list wins and so decides which way the fleet faces. The
// result points into _staticData and must not outlive it.
const Region* BattleModuleDriver::FindSpawnRegion(const Vector3& point) const {
    if (!_staticData) return nullptr;
    for (const Region& region : _staticData->staticSpawnRegion)
        if (region.IsInRegion(point)) return &region;
    return nullptr;
}

// Tests the distance to ships only; other units are passed over. With a collision range of 5 and a
// range of 3, a point 7.9 away is inside and one exactly 8 away is not.
bool BattleModuleDriver::CheckPointInsideUnit(const Vector3& point, float range) const {
    return std::ranges::any_of(_cachedUnits, [&](const Handle<ITargetableUnit>& unit) {
        const BaseShip* const ship = unit->AsShip();
        return ship && Vector3::Distance(ship->unitPosition(), point) < ship->CollisionRange() + range;
    });
}

}  // namespace GameLogic
