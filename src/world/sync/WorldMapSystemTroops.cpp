// The marches in view, and what each means to the player.

#include "alliance/system/GuildSystem.h"
#include "engine/script/Hotfix.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/WorldMap.h"
#include "world/fleets/FleetSystem.h"
#include "world/sync/WorldMapSystem.h"

namespace {

/// The first of the player's troops that is bound for this object has got there.
bool IsEngagedAt(const FleetSystem* fleets, std::uint64_t areaObjId) {
    // Troops without an end point are passed over. The first one bound for the object settles the
    // answer either way.
    if (!fleets) return false;
    for (const auto& [id, troop] : fleets->TroopGroupInst().TroopDict)
        if (troop->EndPos && troop->EndPos->AreaObjID == areaObjId)
            return troop->Status == ETroopStatus::eARRIVED || troop->Status == ETroopStatus::eBATTLE;
    return false;
}

}  // namespace

void WorldMapSystem::OnTroop(const March::Notice& notice) {
    HOTFIX(OnTroop, notice);
    // Without an open view the notice is dropped and no stamp is used up.
    if (!_lastSendPosition) return;
    ApplyTroop(notice, _updateCount++);
}

void WorldMapSystem::ApplyTroop(const March::Notice& notice, std::int64_t stamp) {
    HOTFIX(ApplyTroop, notice, stamp);
    auto march = _marches.TryGetMarch(notice.areaObjId);
    if (march)
        march->RefreshMarch(notice);
    else
        march = std::make_shared<March>(notice, March::MarchRelation::Unknown, stamp);
    // The old relation serves as the fallback, so a new march starts from Unknown.
    march->SetRelation(JudgeRelation(notice, march->TroopType, march->Relation));
    march->SetUpdateTime(stamp);
    const auto last = std::make_shared<March::Notice>(notice);
    // A notice may leave out the alliance. The last known one is carried over, because
    // JudgeMarchesAgain has only LastNotice to go by.
    if (march->LastNotice && !last->guildPackId.Specified()) last->guildPackId = march->LastNotice->guildPackId;
    march->LastNotice = last;
    _marches.UpdateMarch(std::move(march));
}

void WorldMapSystem::JudgeMarchesAgain() {
    HOTFIX(JudgeMarchesAgain);
    using enum March::MarchRelation;
    for (const auto& [id, march] : _marches.MarchDict()) {
        const auto before = march->Relation;
        // Guild must not serve as its own fallback, or marches of an alliance the player has left
        // would keep it. Self and Enemy are passed on as they are.
        march->SetRelation(JudgeRelation(*march->LastNotice, march->TroopType, before == Guild ? Unknown : before));
        if (march->Relation != before) _marches.UpdateMarch(march);
    }
}

// Self comes first, then the troop's alliance, then what it is heading for. An earlier finding is
// not overruled by a later one.
March::MarchRelation WorldMapSystem::JudgeRelation(const March::Notice& troop, ETroopType type,
                                                   March::MarchRelation before) {
    HOTFIX(JudgeRelation, troop, type, before);
    using enum March::MarchRelation;
    const auto* const player = GetOtherSystem<PlayerSystem>();
    // Once a march is Self it stays so. Otherwise the name on its first sub-troop decides.
    if (before == Self ||
        (player && !troop.subTroops.empty() && troop.subTroops.front()->playerName == player->PlayerName().Value()))
        return Self;

    std::optional<March::MarchRelation> found;  // the first finding decides
    const auto find = [&](bool holds, March::MarchRelation finding) {
        if (holds && !found) found = finding;
    };
    const auto* const alliances = GetOtherSystem<GuildSystem>();
    const DetailGuildInfo* const own = alliances ? alliances->GuildInfo() : nullptr;
    const auto isOwn = [own](const auto& guildId) { return own && guildId.Specified() && guildId == own->GuildId; };
    const bool attacks = March::IsAttackType(type, true);

    find(isOwn(troop.guildPackId), Guild);
    if (const auto pact = own && troop.guildPackId.Specified() ? own->GetRelation(troop.guildPackId) : nullptr) {
        // A hostile alliance's troop that does not attack is not settled here and goes on to the
        // checks of its target.
        find(pact->relationType == EGuildRelation::eHostile && attacks, Enemy);
        find(pact->relationType == EGuildRelation::eAlliance, Other);
    }
    // On the way back, the object the troop was sent to is its start point.
    const auto& target = troop.status == ETroopStatus::eRETURNING ? troop.startPoint : troop.destination;
    // Gatherers are checked too, unless they belong to the player's alliance.
    if (target && (attacks || (type == ETroopType::eGATHER_RESOURCE && found != Guild))) {
        find(isOwn(target->guildId), Enemy);
        find(!isOwn(troop.guildPackId) && IsEngagedAt(GetOtherSystem<FleetSystem>(), target->id), Enemy);
    }
    if (target && attacks) {
        const bool hasTile = target->x.Specified() && target->y.Specified();
        // The point carries only x and y, so the kingdom in view completes the position.
        find(player && hasTile &&
                 player->PlayerPosition().Value() == WorldMapPosition(CurrentKingdom(), target->x, target->y),
             Enemy);
        find(own && target->id.Specified() && own->MembersInfo().GetMemberInfoByAreaObjID(target->id), Enemy);
    }
    // Without a finding the earlier relation stands: Enemy remains Enemy, while Unknown becomes
    // Other, so callers never receive Unknown.
    const March::MarchRelation relation = found.value_or(before);
    return relation == Unknown ? Other : relation;
}
