#include "tools/standin/rules/world/Target.h"

#include "tools/standin/Rules.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/world/Buffs.h"
#include "tools/standin/rules/world/Troops.h"
#include "world/buffs/CapitalBuffSystem.h"

namespace Standin {

std::optional<Target> Target::Find(Server& server, std::uint64_t id) {
    const Kingdom& kingdom = Kingdom::Of(server);
    const auto place = kingdom.PlaceOf(id);
    if (!place) return std::nullopt;
    return Target{.server = &server,
                  .id = id,
                  .place = *place,
                  .capital = kingdom.Find<MapCapital>(id),
                  .field = kingdom.Find<MapField>(id),
                  .alien = kingdom.Find<MapAlien>(id),
                  .building = kingdom.Find<MapBuilding>(id)};
}

std::optional<Target> Target::CapitalOf(Player& player) {
    const MapCapital* const capital = Kingdom::Of(player).CapitalOf(player);
    return capital ? Find(player.GetServer(), capital->areaObjId) : std::nullopt;
}

EBattleTargetType Target::Kind() const {
    using enum EBattleTargetType;
    if (field) return field->isSuper == 1 ? eSuperResourceTile : eResourceTile;
    return capital ? eCapital : building ? eGuildBuilding : eAliens;
}

Player* Target::Holder() const {
    if (!field || field->miners.empty()) return Kingdom::Of(*server).OwnerOf(id);
    const auto miners = StationedAt(*server, id);
    return miners.empty() ? nullptr : miners.front().owner;
}

int Target::AllianceId() const {
    if (building) return building->packGuildId;
    Player* const holder = Holder();
    return holder ? AllianceIdOf(*holder) : 0;
}

bool Target::IsOnSideOf(Player& player) const {
    return Holder() == &player || (AllianceIdOf(player) != 0 && AllianceIdOf(player) == AllianceId());
}

bool Target::IsShielded() const {
    return capital && HasBuff(*Holder(), CapitalBuffType::Shield);
}

EErrorCode Target::CheckEnemyOf(Player& player) const {
    Player* const holder = Holder();
    if (!holder && !building) return EErrorCode::eEC_Troop_TargetIsUnattackable;
    if (holder == &player) return EErrorCode::eEC_Troop_TargetIsMine;
    if (IsOnSideOf(player)) return EErrorCode::eEC_Troop_TargetIsSameGuild;
    return IsShielded() ? EErrorCode::eEC_Capital_CapitalIsInShield : EErrorCode::eEC_Success;
}

std::shared_ptr<Wire::AreaObjectInfo> Target::Point() const {
    auto point = std::make_shared<Wire::AreaObjectInfo>();
    point->id = id;
    point->x = place.x;
    point->y = place.y;
    point->xOffset = point->yOffset = float(place.size - 1) / 2;
    point->guildId = AllianceId();
    return point;
}

std::string ShortNameOfAlliance(Server& server, int allianceId) {
    const Alliance* const alliance = FindAlliance(server, allianceId);
    return alliance ? alliance->ShortName() : "";
}

}  // namespace Standin
