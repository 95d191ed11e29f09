/*
 * Turns one rally record into the counts, limits and names that windows show. The battle mode is
 * worked out once on construction, while the other answers are read from the shared record at each
 * call and so follow changes made to it. Which side is attacked decides much: defenders on their
 * way are left out, and their limit comes from the tables or the alliance instead of the record.
 * The helpers for names and players serve both sides alike.
 */
#include "world/rallies/RallyItemInfo.h"

#include <algorithm>

#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "core/text/AsWritten.h"
#include "core/types/Format.h"
#include "core/types/Saturate.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/WorldMap.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/world/ResourceTileSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "world/rallies/RallySet.h"

namespace {

using RallySide = std::shared_ptr<Wire::RallyObjectInfo>;

bool IsDefence(const Wire::RallyInfo& rally) {
    return rally.type == EGuildBattleType::eRallyDefence || rally.type == EGuildBattleType::eTimeDefence;
}

// The rally defence is answered first, so IsDefence further down can only mean a single attack on
// the alliance. Two troops on the own side make it a "Many" mode; one or none makes it a "Single"
// one. A type that matches no test counts as a rally attack.
BattleMode ModeOf(const Wire::RallyInfo& rally) {
    if (rally.type == EGuildBattleType::eRallyDefence) return BattleMode::RallyDefense;
    const bool areMany = rally.oursideTroop.size() > 1;
    if (rally.type == EGuildBattleType::eTimeAttack) return areMany ? BattleMode::ManyAttack : BattleMode::SingleAttack;
    if (IsDefence(rally)) return areMany ? BattleMode::ManyDefense : BattleMode::SingleDefens;
    return BattleMode::RallyAttack;
}

bool Is(const RallySide& side, EBattleTargetType type) {
    return side && side->type == type;
}

/// The owner of a port counts also without a troop.
int PlayersOf(const RallySide& side, const std::vector<std::shared_ptr<Wire::PlayerTroopInfo>>& troops) {
    // With troops of A and B in the port of C the answer is 3; once C has a troop there too, C is
    // already among the counted players and it stays 3. The owner is matched by name, the troops
    // are counted by player id.
    const bool isOwnerLeftOut =
        Is(side, EBattleTargetType::eCapital) &&
        std::ranges::none_of(troops, [&](const auto& troop) { return troop->playerName == side->name; });
    return RallySet::CountPlayers(troops) + (isOwnerLeftOut ? 1 : 0);
}

std::string NameOf(const RallySide& side) {
    if (Is(side, EBattleTargetType::eCapital)) return Core::AsWritten(side->name);
    if (Is(side, EBattleTargetType::eGuildBuilding)) {
        if (const auto* const row = TableManager::WorldBuildingSettings::Get(side->worldBuildingId)) return row->Name;
        Debug::LogErrorFormat("Can't found building buildingId:{0}", side->worldBuildingId.Value());
    } else if (Is(side, EBattleTargetType::eResourceTile)) {
        if (const auto* const row = TableManager::ResourceTileSettings::Get(side->resourceTileID))
            return Core::Format("{0} ({1})", Core::AsWritten(side->name), row->LevelWithName());
        Debug::LogErrorFormat("Can't found ResourceTileSettings resourceTileID:{0}", side->resourceTileID.Value());
    } else if (Is(side, EBattleTargetType::eSuperResourceTile)) {
        if (const auto* const row = TableManager::SuperResourceTileSettings::Get(side->resourceTileID))
            return LocalizationManager::LevelString(row->Level, row->Name);
        Debug::LogErrorFormat("Can't found SuperResourceTileSettings resourceTileID:{0}", side->resourceTileID.Value());
    }
    // Reached for a missing side, for a type without a name here and after a table row was not
    // found.
    return {};
}

// Thousands are grouped: 12500 of 40000 gives "12,500/40,000", and without a limit "12,500".
std::string CountWithLimit(int count, int limit, bool isLimited) {
    return isLimited ? Core::Format("{0:#,0}/{1:#,0}", count, limit) : Core::Format("{0:#,0}", count);
}

}  // namespace

// RallyInfo is declared before BattleMode and is therefore set first. ModeOf must read the member,
// since the argument has been moved from by then. Swapping the two declarations would make it read
// an unset pointer.
RallyItemInfo::RallyItemInfo(std::shared_ptr<Wire::RallyInfo> info)
    : RallyInfo(std::move(info)), BattleMode(ModeOf(*RallyInfo)) {}

bool RallyItemInfo::IsJoinRally(std::uint64_t Id) const {
    HOTFIX(IsJoinRally, Id);
    return (RallyInfo->ourside && RallyInfo->ourside->id == Id) ||
           std::ranges::any_of(RallyInfo->oursideTroop, [Id](const auto& troop) { return troop->u64PlayerId == Id; });
}

int RallyItemInfo::GetTroopCount() const {
    HOTFIX(GetTroopCount);
    // Summed in 64 bits and narrowed only at the end, so that large fleets cannot overflow on the
    // way. In a defence, 300 ships in place and 200 approaching give 300; in an attack the same
    // troops give 500.
    std::int64_t count = 0;
    for (const auto& one : RallyInfo->oursideTroop) {
        const auto& troop = one->troop;
        if (!troop || !troop->member || (IsDefence(*RallyInfo) && troop->status == ETroopStatus::eAPPROACHING))
            continue;
        for (const auto& ships : troop->member->fleet) count += ships->nCount;
    }
    return Core::Saturate(count);
}

int RallyItemInfo::GetMaxJoinArmyCount() const {
    HOTFIX(GetMaxJoinArmyCount);
    // For an attack the record already holds the limit. For a defence it depends on what is
    // attacked: a building has it in its table row, a port in the data of its owner, and anything
    // else gives 0.
    if (!IsDefence(*RallyInfo)) return RallyInfo->maxArmySize;
    const RallySide& side = RallyInfo->ourside;
    if (Is(side, EBattleTargetType::eGuildBuilding)) {
        const auto* const building = TableManager::WorldBuildingSettings::Get(side->worldBuildingId);
        return building ? building->ArmySize : 0;
    }
    if (!Is(side, EBattleTargetType::eCapital)) return 0;

    const auto* const guilds = GetSubsystem<GuildSystem>();
    if (!guilds || !guilds->GuildInfo()) {
        Debug::LogError("RallyItemInfo can't found GuildInfo or MembersInfo");
        return 0;
    }
    const auto member = guilds->GuildInfo()->MembersInfo().GetMemberInfo(side->name);
    if (!member) {
        Debug::LogErrorFormat("RallyItemInfo can't found GuildMemberData Name:{0}", std::string(side->name));
        return 0;
    }
    // The method is const, but the record is shared and not const, so everyone who holds it sees
    // the new limit.
    return RallyInfo->maxArmySize = member->maxGarrisonArmySize;
}

std::string RallyItemInfo::GetArmyCountWithMaxCount() const {
    HOTFIX(GetArmyCountWithMaxCount);
    // In a defence such a tile gets 0 from GetMaxJoinArmyCount anyway. The test matters for the
    // other types, where the record's own limit would be shown. A capacity of 0 leaves only the
    // count.
    const bool isAtResources = Is(RallyInfo->ourside, EBattleTargetType::eResourceTile) ||
                               Is(RallyInfo->ourside, EBattleTargetType::eSuperResourceTile);
    const int capacity = isAtResources ? 0 : GetMaxJoinArmyCount();
    return CountWithLimit(GetTroopCount(), capacity, capacity > 0);
}

std::string RallyItemInfo::GetPlayerCountAndMaxCount() const {
    HOTFIX(GetPlayerCountAndMaxCount);
    return CountWithLimit(PlayersOf(RallyInfo->ourside, RallyInfo->oursideTroop), RallyInfo->maxArmyCount,
                          RallyInfo->maxArmyCount != 0 && RallyInfo->type != EGuildBattleType::eRallyDefence);
}

std::string RallyItemInfo::GetEnemyCount() const {
    HOTFIX(GetEnemyCount);
    return std::to_string(PlayersOf(RallyInfo->enemyside, RallyInfo->enemysideTroop));
}

std::string RallyItemInfo::GetSelfTargetName() const {
    HOTFIX(GetSelfTargetName);
    return NameOf(RallyInfo->ourside);
}

std::string RallyItemInfo::GetEnemyTargetName() const {
    HOTFIX(GetEnemyTargetName);
    const RallySide& side = RallyInfo->enemyside;
    // An enemy of guild ABC becomes "[ABC]" followed by its name. If the name cannot be found, the
    // tag stands alone.
    return (side && !side->guildName.empty() ? "[" + Core::AsWritten(side->guildName) + "]" : "") + NameOf(side);
}
