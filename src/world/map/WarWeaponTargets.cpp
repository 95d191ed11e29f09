// What a war weapon may be fired at.

#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/WorldMap.h"
#include "tables/world/WeaponSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "world/map/TileInfo.h"

namespace {

/// The numbers of the tables.
enum class WeaponTarget { City = 1, Field, OtherField, Building, Wonder };
// The table's Relationship is cast to this and compared, so the order of the names matters: Own is
// 1 and Others is 2.
enum class WeaponSide { Nobody, Own, Others };

// An alliance without a recorded relation counts as neutral and so as Others. Relations outside
// the span from neutral to hostile give Nobody, which matches no weapon.
WeaponSide SideOfAlliance(const DetailGuildInfo& own, int guildId) {
    if (guildId == own.GuildId) return WeaponSide::Own;
    const auto relation = own.GetRelation(guildId);
    const auto type = relation ? relation->relationType.As<EGuildRelation>() : EGuildRelation::eNeutral;
    return type >= EGuildRelation::eNeutral && type <= EGuildRelation::eHostile ? WeaponSide::Others
                                                                                : WeaponSide::Nobody;
}

// City and field targets match no building here, so the caller's loop goes on to the next entry.
bool IsBuildingTarget(const TableManager::WorldBuildingSetting* row, WeaponTarget target) {
    if (!row) return false;
    const auto type = EWorldBuildingType(row->Type);
    if (target == WeaponTarget::Wonder) return type == EWorldBuildingType::eWONDER;
    return target == WeaponTarget::Building &&
           (row->IsTower() || row->IsFacility() || type == EWorldBuildingType::eBASIC);
}

}  // namespace

// Goes through the weapon's targets in table order. The first that fits what stands on the tile
// decides at once by its side, and later entries are not asked. A player without an alliance is
// told from others by name.
bool TableManager::WarWeaponSetting::IsTargetable(const TileInfo& tileInfo) const {
    HOTFIX(IsTargetable, tileInfo);
    const auto* const alliances = GetSubsystem<GuildSystem>();
    const DetailGuildInfo* const own = alliances ? alliances->GuildInfo() : nullptr;
    const auto side = WeaponSide(Relationship);
    // Refusing all else here keeps a Nobody from SideOfAlliance from ever comparing equal.
    if (side != WeaponSide::Own && side != WeaponSide::Others) return false;
    const auto sideOfPlayer = [](const std::string& name) {
        const auto* const player = GetSubsystem<PlayerSystem>();
        return player && player->PlayerName().Value() == name ? WeaponSide::Own : WeaponSide::Others;
    };
    for (const int entry : Target) {
        const auto target = WeaponTarget(entry);
        if (target == WeaponTarget::City && tileInfo.HasCapital()) {
            const CapitalTileInfo city = tileInfo.CapitalTileInfo();
            return side == (own ? SideOfAlliance(*own, city.GuildId) : sideOfPlayer(city.Name));
        }
        if ((target == WeaponTarget::Field || target == WeaponTarget::OtherField) && tileInfo.HasResourceTile()) {
            const ResourceTileInfo field = tileInfo.ResourceTileInfo();
            // A field that nobody mines has no side and cannot be a target.
            if (!field.Miner()) return false;
            if (own) return side == SideOfAlliance(*own, field.GuildId);
            // Without an alliance, a super field counts as others' whoever mines it; an ordinary
            // one goes by its first miner's name.
            return (side == WeaponSide::Others && field.IsSupper) || side == sideOfPlayer(field.Miner()->name);
        }
        if (!tileInfo.HasGuildBuilding()) continue;
        // Without an alliance of one's own, each building belongs to others.
        if (const GuildBuildingTileInfo building = tileInfo.GuildBuildingTileInfo();
            IsBuildingTarget(building.BuildingSetting, target))
            return side == (own ? SideOfAlliance(*own, building.GuildId) : WeaponSide::Others);
    }
    return false;
}
