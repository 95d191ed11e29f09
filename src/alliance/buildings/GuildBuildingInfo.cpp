/*
 * Keeps one alliance building in step with the server's packets and works out its present time and
 * hit points from the start of its state. Update merges a packet and then looks up the table rows
 * for the resulting kind and level. RestTime and RestHp build on PassedTime, so they share one
 * clock reading per frame, and nothing counts down in the record itself.
 */
#include "alliance/buildings/GuildBuildingInfo.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/WorldMap.h"
#include "tables/world/WorldBuildingSettings.h"
#include "world/map/BuildingStates.h"
#include "world/map/SyncFields.h"

using TableManager::WorldBuildingLevelSettings;
using TableManager::WorldBuildingSettings;
using Utility::Time::WireTimeStart;

GuildBuildingInfo::GuildBuildingInfo(int buildingId) : BuildingId(buildingId), Level(1), IsActive(true) {
    LookUpRows();
}

GuildBuildingInfo::GuildBuildingInfo(const Wire::GuildBuildingPacket& info) : StateStartTime(WireTimeStart) {
    Update(info);
}

void GuildBuildingInfo::Update(const Wire::GuildBuildingPacket& info) {
    HOTFIX(Update, info);
    const int buildingId = info.buildingId.Specified() ? info.buildingId.Value() : BuildingId;
    // The row and the state are checked before the first field is written, which keeps the record
    // whole when a packet is rejected.
    const auto* const row = WorldBuildingSettings::Get(buildingId);
    if (!row) throw std::out_of_range("There is no alliance building " + std::to_string(buildingId));
    if (info.state != EWorldBuildingState::eNONE) State = BuildingStateOf(info.state, row);

    BuildingId = buildingId;
    Sync::Take(info.constructId, Id);
    Sync::Take(info.areaObjectId, AreaObjectId);
    Sync::Take(info.level, Level);
    Sync::Take(info.hpSpeed, Speed);
    // Forced after the packet's level is taken and before LookUpRows, which picks the level row by
    // Level.
    if (EWorldBuildingType(row->Type) == EWorldBuildingType::eSTRATEGIC) Level = 1;
    LookUpRows();
    Sync::Take(info.durability, Hp);
    Sync::Take(info.stateDuration, StateDuration);
    Sync::TakeTime(info.stateStartTimeOffset, StateStartTime);
    Sync::Take(info.isActive, IsActive);
    Sync::Take(info.kingdomId, Position.k);
    Sync::Take(info.positionX, Position.x);
    Sync::Take(info.positionY, Position.y);
}

void GuildBuildingInfo::UpdateToSpace(int buldingId) {
    HOTFIX(UpdateToSpace, buldingId);
    BuildingId = buldingId;
    Level = 1;
    Hp = StateDuration = 0;
    StateStartTime = WireTimeStart;
    State = GuildBuildingState::Idle;
    LookUpRows();
}

void GuildBuildingInfo::LookUpRows() {
    Setting = WorldBuildingSettings::Get(BuildingId);
    LevelSetting = Setting ? WorldBuildingLevelSettings::GetByIdAndLevel(BuildingId, Level) : nullptr;
}

std::int64_t GuildBuildingInfo::PassedTime() const {
    HOTFIX(PassedTime);
    if (State == GuildBuildingState::Idle) return -1;
    // An idle building has returned above and leaves the frame's reading unused. Halves go to the
    // even second: 2.5 gives 2 and 3.5 gives 4.
    if (const auto frame = Sync::FrameCount(); std::exchange(_caculateFrameCount, frame) != frame)
        _cachedPassedTime = Core::RoundHalfToEven<std::int64_t>(Sync::SecondsSince(StateStartTime));
    return _cachedPassedTime;
}

int GuildBuildingInfo::RestTime() const {
    HOTFIX(RestTime);
    // A state of 60 seconds has 15 left after 45, and 0, not -10, after 70.
    return State == GuildBuildingState::Idle ? -1 : std::max(std::int32_t(StateDuration - PassedTime()), 0);
}

int GuildBuildingInfo::RestHp() const {
    HOTFIX(RestHp);
    if (State == GuildBuildingState::Broken) return 0;
    // Idle takes Hp as it is, since PassedTime gives -1 there, which is no length of time.
    return State == GuildBuildingState::Idle ? Hp : HitPointsAfter(PassedTime(), Hp, Speed, Setting);
}

float GuildBuildingInfo::RestHpPercentage() const {
    HOTFIX(RestHpPercentage);
    return Setting && Setting->HP != 0 ? float(RestHp()) / float(Setting->HP) : 0;
}

bool GuildBuildingInfo::WillBurnToBreak() const {
    HOTFIX(WillBurnToBreak);
    // With 500 points and a speed of -2, 250 seconds end at exactly 0 and count as broken; 200
    // seconds leave 100 points.
    return State == GuildBuildingState::Burning && float(Hp) + Speed * float(StateDuration) <= 0;
}

bool GuildBuildingInfo::IsFacility() const {
    HOTFIX(IsFacility);
    return Setting && Setting->IsFacility();
}

bool GuildBuildingInfo::IsTower() const {
    HOTFIX(IsTower);
    return Setting && Setting->IsTower();
}
