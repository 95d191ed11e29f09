/*
 * Keeps a war weapon's cool-down as an absolute time and works out from it, together with the
 * player's talents, whether the weapon can be used. Offsets from the wire pass through UpdateTime,
 * so _availableTime stays in Unix seconds. Unlocked stores no result but asks the other systems on
 * each call, so a newly learnt talent counts without an update here.
 */
#include "world/weapons/WarWeaponClientInfo.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/WorldMap.h"
#include "research/talents/TalentSystem.h"
#include "tables/RowGroups.h"
#include "tables/growth/TalentSettings.h"
#include "tables/world/WeaponSettings.h"
#include "world/map/SyncFields.h"
#include "world/weapons/WorldWeaponSystem.h"

WarWeaponClientInfo::WarWeaponClientInfo(const TableManager::WarWeaponSetting& setting)
    : Id(setting.WarWeaponID), Setting(&setting) {}

WarWeaponClientInfo::WarWeaponClientInfo(const Wire::WarWeaponInfo& info) {
    Update(info);
}

void WarWeaponClientInfo::Update(const Wire::WarWeaponInfo& info) {
    HOTFIX(Update, info);
    if (info.weaponId.Specified()) {
        Id = info.weaponId;
        // Setting is looked up together with Id, so a message without an id leaves both as they
        // were.
        Setting = TableManager::WarWeaponSettings::Get(Id);
    }
    if (info.availableTimeOffset.Specified()) UpdateTime(info.availableTimeOffset);
}

void WarWeaponClientInfo::ResetTime() {
    HOTFIX(ResetTime);
    UpdateTime(0);
}

void WarWeaponClientInfo::UpdateTime(std::int32_t nextAvailableTimeOffset) {
    HOTFIX(UpdateTime, nextAvailableTimeOffset);
    _availableTime = Utility::Time::WireTimeStart + nextAvailableTimeOffset;
}

std::int64_t WarWeaponClientInfo::RemainingTime() const {
    HOTFIX(RemainingTime);
    // A time 30 seconds past gives -30, which becomes 0; CanUseNow relies on this when it compares
    // with 0.
    return std::max<std::int64_t>(Sync::SecondsUntil(_availableTime), 0);
}

bool WarWeaponClientInfo::Unlocked() const {
    HOTFIX(Unlocked);
    using Subsystems::SystemManagerExtension;
    const Subsystems::ISystemManager* const systems = manager ? manager : SystemManagerExtension::ProcessWideManager();
    const auto* const weapons = SystemManagerExtension::GetSubsystem<WorldWeaponSystem>(systems);
    // This comes before the talents, so debug mode unlocks even a weapon whose Setting is null.
    if (weapons && weapons->IsDebugMode()) return true;
    const auto* const talents = SystemManagerExtension::GetSubsystem<TalentSystem>(systems);
    const auto* const learnt =
        talents && Setting ? talents->GetNowTalentLevel(TableManager::OwnerOf(Setting->TalentLevelID)) : nullptr;
    // A talent at level 0 does not unlock, nor does a missing one.
    return learnt && learnt->Level > 0;
}

bool WarWeaponClientInfo::CanUseNow() const {
    HOTFIX(CanUseNow);
    return Unlocked() && RemainingTime() == 0;
}
