// The records of what stands on the map. Events and formulas far below name them, so their headers stay light.

#include <algorithm>
#include <limits>

#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/WorldMap.h"
#include "tables/base/PowerTowerSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/world/AliensSettings.h"
#include "tables/world/ResourceTileSettings.h"
#include "tables/world/WeaponSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "world/map/BuildingStates.h"
#include "world/map/SyncFields.h"
#include "world/map/TileInfo.h"

using Sync::Take;
using Sync::TakeTime;
using TableManager::WorldBuildingLevelSettings;
using TableManager::WorldBuildingSettings;
using Utility::Time::WireTimeStart;

namespace {

// A null list leaves the effects as they are, while a list that is present replaces them all, even
// with none.
void TakeEffects(const std::shared_ptr<Wire::WeaponEffectList>& list, std::vector<WeaponEffectClientInfo>& into) {
    if (list) into = WeaponEffectClientInfo::Sorted(list.get());
}

// Pins a 64-bit figure to the range of int instead of letting it wrap, so 3,000,000,000 becomes
// 2,147,483,647.
int Saturated(std::int64_t value) {
    return int(std::clamp<std::int64_t>(value, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}

// Adds in 64 bits, so that several large figures cannot overflow before the caller saturates the
// sum. Without miners the sum is 0.
template <class Figure>
std::int64_t SumOver(const std::vector<std::shared_ptr<Wire::MinerInfo>>& miners, Figure Wire::MinerInfo::*figure) {
    std::int64_t sum = 0;
    for (const auto& miner : miners) sum += int((*miner).*figure);
    return sum;
}

// A flag whose alliance id was not specified counts as no flag, so that a null pointer alone tells
// that there is no alliance.
std::shared_ptr<const Wire::GuildFlag> FlagIfAny(const std::shared_ptr<Wire::GuildFlag>& flag) {
    return flag && flag->packGuildId.Specified() ? flag : nullptr;
}

}  // namespace

// The ends of a troop's way.

AreaObjInfo::AreaObjInfo(const Wire::AreaObjectInfo& info) : AreaObjID(info.id) {
    Update(info);
}

// Takes the place only. The id is not touched here, so whoever creates the record without a notice
// has to set it.
void AreaObjInfo::Update(const Wire::AreaObjectInfo& info) {
    HOTFIX(Update, info);
    Take(info.x, PosX);
    Take(info.y, PosY);
    Take(info.xOffset, OffsetX);
    Take(info.yOffset, OffsetY);
}

// Weapons' effects.

WeaponEffectClientInfo::WeaponEffectClientInfo(const Wire::WeaponEffectInfo& info) {
    Update(info);
}

// Builds the list by insertion, in the order that SorFunc gives. A null list gives an empty
// result.
std::vector<WeaponEffectClientInfo> WeaponEffectClientInfo::Sorted(const Wire::WeaponEffectList* list) {
    std::vector<WeaponEffectClientInfo> effects;
    if (!list) return effects;
    // One by one, since effects that neither help nor harm make the comparison no strict order.
    for (const auto& item : list->items) {
        const WeaponEffectClientInfo effect(*item);
        // Starts behind the last effect and moves forward while the new one must come earlier;
        // equals keep the order of the message. With remaining times of 30, 10 and 20 and the same
        // kind, 20 passes 10, stops at 30, and the result is 30, 20, 10.
        auto place = effects.end();
        while (place != effects.begin() && SorFunc(effect, *std::prev(place)) < 0) --place;
        effects.insert(place, effect);
    }
    return effects;
}

void WeaponEffectClientInfo::Update(const Wire::WeaponEffectInfo& info) {
    HOTFIX(Update, info);
    if (Take(info.effectId, _weaponEffectId)) _effectSetting = TableManager::WeaponEffectSettings::Get(_weaponEffectId);
    TakeTime(info.endTimeOffset, _endTime);
    Take(info.value, _value);
    // The end time may have changed in a frame whose value is already cached, and RemainingTime
    // would then return the old one until the next frame.
    UpdateRemainingTime();
}

// Works the time out at most once per frame after an update, so the many comparisons of a sort
// read the same cached number.
std::int64_t WeaponEffectClientInfo::RemainingTime() const {
    HOTFIX(RemainingTime);
    if (_updateFrameCount != Sync::FrameCount()) UpdateRemainingTime();
    return _remainingTime;
}

void WeaponEffectClientInfo::UpdateRemainingTime() const {
    _updateFrameCount = Sync::FrameCount();
    _remainingTime = std::max<std::int64_t>(Sync::SecondsUntil(_endTime), 0);
}

// A negative result puts the first effect earlier. An effect without a table row has kind 0 and is
// compared by time alone. This is why the order can run in a circle: a helping effect with 10
// seconds precedes a harming one with 30, that one precedes a neutral one with 20, and the neutral
// one precedes the helping one.
int WeaponEffectClientInfo::SorFunc(const WeaponEffectClientInfo& first, const WeaponEffectClientInfo& second) {
    HOTFIX_STATIC(WeaponEffectClientInfo, SorFunc, first, second);
    constexpr int Helps = 1, Harms = 2;
    const int one = first._effectSetting ? first._effectSetting->BuffType : 0;
    const int other = second._effectSetting ? second._effectSetting->BuffType : 0;
    if (one == Helps && other == Harms) return -1;
    if (one == Harms && other == Helps) return 1;
    // The longer time comes first: 30 against 10 gives 0 - 1 = -1.
    return (first.RemainingTime() < second.RemainingTime()) - (first.RemainingTime() > second.RemainingTime());
}

// Capitals.

CapitalTileInfo::CapitalTileInfo(const Notice& info) : DueTime(WireTimeStart), PlayerLevel(info.playerLevel) {
    Update(info);
    // Update decodes only when the notice brings the number, so without it the four slots are made
    // here from the default state.
    if (!info.powerTowerState.Specified()) DecodePowerTowers();
}

CapitalTileInfo::CapitalTileInfo(std::uint64_t areaObjId, int level, std::string name, std::string guildName, int state)
    : AreaObjId(areaObjId),
      Level(level),
      Name(std::move(name)),
      GuildId(-1),
      GuildName(std::move(guildName)),
      State(EPlayerCapitalState(state)),
      DueTime(std::numeric_limits<std::int32_t>::max()),
      PowerTowerState(1),
      GateState(EGateState::eFull) {
    // Has to follow the setting of Level, by which the level row is chosen.
    LookUpRows();
}

void CapitalTileInfo::Update(const Notice& info) {
    HOTFIX(Update, info);
    Take(info.areaObjId, AreaObjId);
    Take(info.level, Level);
    Take(info.playerName, Name);
    Take(info.packGuildId, GuildId);
    Take(info.guildName, GuildName);
    Take(info.state, State);
    TakeTime(info.dueTimeOffset, DueTime);
    if (Take(info.powerTowerState, PowerTowerState)) DecodePowerTowers();
    Take(info.gateState, GateState);
    Take(info.playerId, PlayerId);
    // Runs after Level is taken and without asking whether it came, so the level row fits the
    // current level after each notice.
    LookUpRows();
    TakeEffects(info.weaponEffects, WeaponEffects);
}

// Stays at 0 once the due time has passed.
std::int64_t CapitalTileInfo::StateRestTime() const {
    HOTFIX(StateRestTime);
    return std::max<std::int64_t>(Sync::SecondsUntil(DueTime), 0);
}

// The state packs one tower id into every three decimal digits, the lowest slot first. 12003 gives
// id 3, then 12, then 0 twice, so the first two slots get rows and the last two are null. Digits
// above the twelfth are ignored.
void CapitalTileInfo::DecodePowerTowers() {
    constexpr int Slots = 4, Digits = 1000;
    PowerTowers.resize(Slots);
    std::int64_t rest = PowerTowerState;
    for (auto& tower : PowerTowers) {
        // The exchange hands out the old number and leaves it shortened by three digits for the
        // next slot.
        const int id = int(std::exchange(rest, rest / Digits) % Digits);
        tower = id >= 1 ? TableManager::PowerTowerSettings::Get(id) : nullptr;
    }
}

// Without a row for the building there is no id to look a level up with, so both pointers end as
// null.
void CapitalTileInfo::LookUpRows() {
    BuildingSetting = WorldBuildingSettings::CapitalSetting();
    BuildingLevelSetting = BuildingSetting
                               ? WorldBuildingLevelSettings::GetByIdAndLevel(BuildingSetting->WorldBuildingID, Level)
                               : nullptr;
}

// Resource tiles.

ResourceTileInfo::ResourceTileInfo(const Notice& info)
    : Miners(info.miners), GuildInfos(info.guildAreaInfoes), _restoreTimeStartTime(WireTimeStart) {
    // The initializers have already taken both lists whatever their counts say, since Update
    // replaces a list only when its count is specified.
    Update(info);
}

ResourceTileInfo::ResourceTileInfo(std::uint64_t areaObjId, int resourceTileId, int startRestAmount, bool isSupper,
                                   const std::string& playerName, std::string guildName)
    : AreaObjId(areaObjId),
      ResourceTileId(resourceTileId),
      StartRestAmount(startRestAmount),
      GuildName(std::move(guildName)),
      IsSupper(isSupper),
      Miners{std::make_shared<Wire::MinerInfo>()},
      _restoreTimeStartTime(WireTimeStart) {
    // The single miner exists to carry the name, which Miner() then finds as it would in a record
    // built from a notice.
    Miners.front()->name = playerName;
    LookUpRows();
}

void ResourceTileInfo::Update(const Notice& info) {
    HOTFIX(Update, info);
    Take(info.areaObjId, AreaObjId);
    // Comes before the tile id, because LookUpRows picks the table by this flag.
    if (info.isSuper.Specified()) IsSupper = info.isSuper == 1;
    if (Take(info.tileId, ResourceTileId)) LookUpRows();
    Take(info.amount, StartRestAmount);
    // The count decides, not the list: a specified count with an empty list removes the miners,
    // while an unspecified one keeps those already held.
    if (info.minerCount.Specified()) Miners = info.miners;
    Take(info.guildName, GuildName);
    Take(info.guildPackId, GuildId);
    Take(info.taxRate, TaxRate);
    TakeTime(info.restoreStartTimeOffset, _restoreTimeStartTime);
    Take(info.restoreDuration, _resorteTimeDuration);
    if (info.guildAreaCount.Specified()) GuildInfos = info.guildAreaInfoes;
    TakeEffects(info.weaponEffects, WeaponEffects);
    // Forced, because new miners may arrive in a frame that is already marked as done, and their
    // figures would stay unset until the next one.
    UpdatePerFrameData(true);
}

// At most one of the two rows is set, so Setting() can pick by the same flag.
void ResourceTileInfo::LookUpRows() {
    RssTileSetting = IsSupper ? nullptr : TableManager::ResourceTileSettings::Get(ResourceTileId);
    SupperRssTileSetting = IsSupper ? TableManager::SuperResourceTileSettings::Get(ResourceTileId) : nullptr;
}

// Fills in the derived figures of each miner once per frame, or at once when forced. The results
// are written into the shared miner objects, so copies of this record that hold the same miners
// see them too.
void ResourceTileInfo::UpdatePerFrameData(bool force) const {
    HOTFIX(UpdatePerFrameData, force);
    // The exchange marks this frame as done and compares the earlier mark with it in one step,
    // also when the call is forced.
    if (std::exchange(_cachedFrameCount, Sync::FrameCount()) == Sync::FrameCount() && !force) return;
    for (const auto& miner : Miners) {
        // A start offset of 0 marks a miner who is not gathering; he keeps only what he had
        // gathered before. With speed 3, a longest duration of 100, 50 gathered earlier and 40
        // seconds elapsed, the rest time is 60, the new amount 120 and the current amount 170.
        const bool isGathering = miner->startTimeOffset != 0;
        const std::int64_t elapsed =
            isGathering ? Core::Truncate(Sync::SecondsSince(WireTimeStart + miner->startTimeOffset)) : 0;
        miner->RestTime = isGathering ? Saturated(miner->maxDuration - elapsed) : 0;
        miner->GatherAmount = Saturated(elapsed * miner->speed);
        miner->CurrentGatherAmount = Saturated(std::int64_t(miner->gathered_amount) + miner->GatherAmount);
    }
}

const TableManager::ResourceFieldSetting* ResourceTileInfo::Setting() const {
    if (IsSupper) return SupperRssTileSetting;
    return RssTileSetting;
}

// Lends the first miner, or null when there is none. The pointer is good only while some list
// still holds that miner.
const Wire::MinerInfo* ResourceTileInfo::Miner() const {
    HOTFIX(Miner);
    return Miners.empty() ? nullptr : Miners.front().get();
}

int ResourceTileInfo::TotalSpeed() const {
    HOTFIX(TotalSpeed);
    return Saturated(SumOver(Miners, &Wire::MinerInfo::speed));
}

int ResourceTileInfo::MaxGatherAmount() const {
    HOTFIX(MaxGatherAmount);
    return Saturated(SumOver(Miners, &Wire::MinerInfo::max_amount));
}

// Subtracts what the miners gathered since their start, without their earlier amounts. A start of
// 1000 with 120 and 300 gathered leaves 580; the result never drops below 0.
int ResourceTileInfo::CurrentRestAmount() const {
    HOTFIX(CurrentRestAmount);
    if (Miners.empty()) return StartRestAmount;
    UpdatePerFrameData(false);
    return std::max(Saturated(StartRestAmount - SumOver(Miners, &Wire::MinerInfo::GatherAmount)), 0);
}

// Includes the earlier amounts, unlike CurrentRestAmount, and stops at the sum of the limits: 170
// gathered with a limit of 150 gives 150.
int ResourceTileInfo::CurrentGatherAmount() const {
    HOTFIX(CurrentGatherAmount);
    UpdatePerFrameData(false);
    const int gathered = Saturated(SumOver(Miners, &Wire::MinerInfo::CurrentGatherAmount));
    return gathered < 0 ? 0 : std::min(gathered, MaxGatherAmount());
}

// A fraction from 0 to 1 for positive limits; a limit of 0 gives 0 instead of a division by it.
float ResourceTileInfo::CurrentGatherPercentage() const {
    HOTFIX(CurrentGatherPercentage);
    const int most = MaxGatherAmount();
    return most == 0 ? 0 : float(CurrentGatherAmount()) / float(most);
}

// The tile is busy as long as its slowest miner. Without miners the answer is the largest int
// rather than 0, which callers have to expect; negative times of overdue miners count as 0.
int ResourceTileInfo::RestTime() const {
    HOTFIX(RestTime);
    int longest = Miners.empty() ? std::numeric_limits<int>::max() : 0;
    for (const auto& miner : Miners) longest = std::max(longest, miner->RestTime);
    return longest;
}

// WireTimeStart, which both constructors set, stands for no restoring.
bool ResourceTileInfo::IsRestoring() const {
    HOTFIX(IsRestoring);
    return _restoreTimeStartTime != WireTimeStart;
}

// A duration of 60 that began 45 seconds ago leaves 15; an elapsed one leaves 0.
int ResourceTileInfo::RestRestoringTime() const {
    HOTFIX(RestRestoringTime);
    return std::max(Core::Truncate(_resorteTimeDuration - Sync::SecondsSince(_restoreTimeStartTime)), 0);
}

// Alliance buildings.

GuildBuildingTileInfo::GuildBuildingTileInfo(const Notice& info)
    : StateStartTime(WireTimeStart), _completeTime(WireTimeStart) {
    // These fields come first, since SetBuildingId reads the space type and the level, and the
    // state in turn needs the row that SetBuildingId finds.
    TakePlainFields(info);
    if (!info.spaceType.Specified()) LookUpSpaceRows();
    SetBuildingId(info.buildingId);
    State = BuildingStateOf(info.state, BuildingSetting);
}

GuildBuildingTileInfo::GuildBuildingTileInfo(std::uint64_t areaObjId, int buildingId, int level, std::string guildName,
                                             int hp)
    : AreaObjId(areaObjId),
      BuildingId(buildingId),
      GuildName(std::move(guildName)),
      Hp(hp),
      Level(level),
      State(GuildBuildingState::Idle),
      BuildingSetting(WorldBuildingSettings::Get(buildingId)),
      BuildingLevelSetting(WorldBuildingLevelSettings::GetByIdAndLevel(buildingId, level)) {}

// Applies what the notice specifies and keeps the rows in step with the id and level. The order
// matters as in the constructor.
void GuildBuildingTileInfo::Update(const Notice& info) {
    HOTFIX(Update, info);
    TakePlainFields(info);
    if (info.buildingId.Specified()) {
        SetBuildingId(info.buildingId);
        // Id 0 leaves just the reserved space, which belongs to nobody, so an alliance taken a
        // moment ago from the same notice is dropped again.
        if (info.buildingId == 0) {
            GuildId = 0;
            GuildName.clear();
        }
    } else if (info.level.Specified()) {
        // A new level alone needs only another level row; with an id, SetBuildingId has already
        // looked it up.
        BuildingLevelSetting = WorldBuildingLevelSettings::GetByIdAndLevel(BuildingId, Level);
    }
    if (info.state.Specified()) State = BuildingStateOf(info.state, BuildingSetting);
}

void GuildBuildingTileInfo::TakePlainFields(const Notice& info) {
    Take(info.areaObjId, AreaObjId);
    Take(info.level, Level);
    Take(info.guildName, GuildName);
    Take(info.restHp, Hp);
    Take(info.packGuildId, GuildId);
    Take(info.isActive, IsActive);
    Take(info.stateDuration, StateDuration);
    TakeTime(info.stateStartTimeOffset, StateStartTime);
    Take(info.reinforceSize, ReinforcingAmount);
    Take(info.hpSpeed, Speed);
    if (Take(info.spaceType, _spaceType)) LookUpSpaceRows();
    TakeTime(info.completeOffsetTime, _completeTime);
    TakeEffects(info.weaponEffects, WeaponEffects);
    // The start time may have changed, so the next PassedTime must compute anew even within the
    // same frame.
    _caculateFrameCount.reset();
}

void GuildBuildingTileInfo::LookUpSpaceRows() {
    const int id = GetBuildingIdBySpaceType(_spaceType);
    SpaceSetting = WorldBuildingSettings::Get(id);
    SpaceLevelSetting = WorldBuildingLevelSettings::GetByIdAndLevel(id, 1);
}

// Id 0 is replaced by the building that stands for the kind of space, at level 1. A space of no
// listed kind thus ends as 200001.
void GuildBuildingTileInfo::SetBuildingId(int buildingId) {
    BuildingId = buildingId != 0 ? buildingId : GetBuildingIdBySpaceType(_spaceType);
    if (buildingId == 0) Level = 1;
    BuildingSetting = WorldBuildingSettings::Get(BuildingId);
    BuildingLevelSetting = WorldBuildingLevelSettings::GetByIdAndLevel(BuildingId, Level);
}

int GuildBuildingTileInfo::GetBuildingIdBySpaceType(int spaceType) {
    HOTFIX_STATIC(GuildBuildingTileInfo, GetBuildingIdBySpaceType, spaceType);
    switch (EAreaSpaceType(spaceType)) {
        case EAreaSpaceType::eSTRATEGIC_BASE_MEDIUM_METAL_RESERVED:
            return 200002;
        case EAreaSpaceType::eSTRATEGIC_BASE_MEDIUM_SNOW_RESERVED:
            return 200003;
        case EAreaSpaceType::eSTRATEGIC_BASE_LARGE_GRASS_RESERVED:
            return 200004;
        case EAreaSpaceType::eSTRATEGIC_BASE_LARGE_METAL_RESERVED:
            return 200005;
        case EAreaSpaceType::eSTRATEGIC_BASE_LARGE_SNOW_RESERVED:
            return 200006;
        default:
            return 200001;
    }
}

std::int64_t GuildBuildingTileInfo::PassedTime() const {
    HOTFIX(PassedTime);
    if (State == GuildBuildingState::Idle) return -1;
    // An empty mark after a reset equals no frame count and so forces the computation.
    if (std::exchange(_caculateFrameCount, Sync::FrameCount()) != Sync::FrameCount())
        _cachedPassedTime = Core::RoundHalfToEven<std::int64_t>(Sync::SecondsSince(StateStartTime));
    return _cachedPassedTime;
}

// -1 means that no state is running, while 0 means that its time is up. A duration of 600 with 45
// passed leaves 555.
int GuildBuildingTileInfo::RestTime() const {
    HOTFIX(RestTime);
    return State == GuildBuildingState::Idle ? -1 : std::max(Saturated(StateDuration - PassedTime()), 0);
}

// Hp is the figure at the start of the state. It holds as it stands only while idle; in the other
// unbroken states it is projected over the passed time with Speed.
int GuildBuildingTileInfo::RestHp() const {
    HOTFIX(RestHp);
    if (State == GuildBuildingState::Broken) return 0;
    if (State == GuildBuildingState::Idle) return Hp;
    return HitPointsAfter(PassedTime(), Hp, Speed, BuildingSetting);
}

// A fraction of the row's hit points, not a number out of a hundred; 0 without a row or when the
// row has none.
float GuildBuildingTileInfo::RestHpPercentage() const {
    HOTFIX(RestHpPercentage);
    return BuildingSetting && BuildingSetting->HP != 0 ? float(RestHp()) / float(BuildingSetting->HP) : 0;
}

// Other states give a default DateTime, so callers should check the state before showing it.
Core::DateTime GuildBuildingTileInfo::CompleteTime() const {
    HOTFIX(CompleteTime);
    const bool isComplete = State == GuildBuildingState::Idle || State == GuildBuildingState::Protected;
    return isComplete ? Sync::LocalTime(_completeTime) : Core::DateTime();
}

bool GuildBuildingTileInfo::IsStrategicBase() const {
    HOTFIX(IsStrategicBase);
    return BuildingSetting && EWorldBuildingType(BuildingSetting->Type) == EWorldBuildingType::eSTRATEGIC;
}

// Projects over the whole duration of the state, not over what is left of it. With 1000 points and
// a speed of -5, 300 seconds end at -500 and break it, while 100 seconds leave 500.
bool GuildBuildingTileInfo::WillBurnToBreak() const {
    HOTFIX(WillBurnToBreak);
    return State == GuildBuildingState::Burning && float(Hp) + Speed * float(StateDuration) <= 0;
}

// Aliens.

AlienTileInfo::AlienTileInfo(const Notice& info) : FinishTime(WireTimeStart), StateAnimTime(WireTimeStart) {
    Update(info);
}

// The finish time is taken here as a point in time, not as an offset like the one in a notice.
AlienTileInfo::AlienTileInfo(std::uint64_t areaObjId, int alienId, int restHp, int finishTime)
    : AreaObjId(areaObjId),
      AlienId(alienId),
      RestHp(restHp),
      FinishTime(finishTime),
      Setting(TableManager::AliensSettings::Get(alienId)) {}

void AlienTileInfo::Update(const Notice& info) {
    HOTFIX(Update, info);
    Take(info.areaObjId, AreaObjId);
    if (Take(info.alienId, AlienId)) Setting = TableManager::AliensSettings::Get(AlienId);
    Take(info.restHp, RestHp);
    TakeTime(info.finishTimeOffset, FinishTime);
    Take(info.alienState, State);
    TakeTime(info.alienAnimationSec, StateAnimTime);
    // Replaced by each notice without asking, so units from an earlier one do not survive.
    Units = info.combatUnit;
}

// Turns negative after the end; RestTime is the same figure held at 0.
std::int64_t AlienTileInfo::TimeToEnd() const {
    HOTFIX(TimeToEnd);
    return Sync::SecondsUntil(FinishTime);
}

std::int64_t AlienTileInfo::RestTime() const {
    HOTFIX(RestTime);
    return std::max<std::int64_t>(TimeToEnd(), 0);
}

// Keeps the time between 0 and the table's limit. With a limit of 10, a rest of 25 shows 10, 4
// shows 4 and -3 shows 0.
std::int64_t AlienTileInfo::RemainDisplayTime() const {
    HOTFIX(RemainDisplayTime);
    const std::int64_t rest = Sync::SecondsUntil(StateAnimTime);
    const std::int64_t longest = TableManager::ParameterSettings::SingleSetting().CruiseBattleTime;
    return rest > longest ? longest : std::max<std::int64_t>(rest, 0);
}

// Battles.

WorldMapBattleInfo::WorldMapBattleInfo(const Wire::MSG_GS2CL_AREA_OBJECT_SYNC_BATTLE_NOTIFY& info)
    : AreaObjId(info.areaObjId),
      CombatUnit(info.combatUnit),
      AttackerName(info.attackerName),
      DefenderName(info.defenderName),
      AttackerFlag(FlagIfAny(info.attackerFlag)),
      DefenderFlag(FlagIfAny(info.defenderFlag)) {}
