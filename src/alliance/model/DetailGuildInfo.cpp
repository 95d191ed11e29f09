/*
 * Merges server records into the player's view of an alliance and answers questions about rights
 * and relations. Rights take two steps: the member list gives a player's position id, and the
 * position table kept in that list gives the rights.
 */
#include "alliance/model/DetailGuildInfo.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "player/filter/ForbiddenKeyHandler.h"
#include "player/system/PlayerSystem.h"
#include "protocol/codec/TakeIfPresent.h"
#include "protocol/messages/Alliance.h"

void DetailGuildInfo::Load(const Wire::GuildData& data) {
    HOTFIX(Load, data);
    // The nested record goes to the overload inherited from GuildInfo, which fills the general
    // fields.
    if (data.baseGuildData) Load(*data.baseGuildData);
    TakeIfPresent(Rank, data.rank);
    // Filtered before it is stored, so readers of Bulletin get the processed text.
    if (data.bulletin.Specified()) Bulletin = ForbiddenKeyHandler::ProcessIllegalWord(data.bulletin);
    TakeIfPresent(GuildPoint, data.guildPoint);
    TakeIfPresent(GuildDiagram, data.diagram);
}

void DetailGuildInfo::Load(const Wire::MSG_GS2CL_GUILD_VARIATION_DATA_RESPONSE& response) {
    HOTFIX(Load, response);
    TakeIfPresent(Power, response.totalPower);
    TakeIfPresent(Kill, response.totalKilled);
    for (const auto& member : response.member) _memberInfo.UpdateMemberInfo(*member);
}

bool DetailGuildInfo::CheckAuthority(std::uint64_t playerId, EGuildAuthority authrity) const {
    HOTFIX(CheckAuthority, playerId, authrity);
    const auto member = _memberInfo.GetMemberInfo(playerId);
    if (!member) {
        // An unknown member is refused, just like a known one whose position is missing below.
        Debug::LogWarningFormat("CheckAuthority Fail, Can't find Member:{0}", playerId);
        return false;
    }
    const auto position = _memberInfo.GuildAuthority.GetAuthorityInfo(member->positionId);
    if (!position)
        Debug::LogWarningFormat("CheckAuthority Fail, Can't find AuthorityInfo:{0}", member->positionId.Value());
    return position && position->IsPermission(authrity);
}

GuildAuthority::Position DetailGuildInfo::GetSelfAuthority(const Subsystems::ISystemManager* manager) const {
    HOTFIX(GetSelfAuthority, manager);
    // Without a manager the lookup falls back to the unqualified GetSubsystem.
    const auto* const player = manager ? Subsystems::SystemManagerExtension::GetSubsystem<PlayerSystem>(manager)
                                       : GetSubsystem<PlayerSystem>();
    // This lookup takes a player id, whereas the one in CheckAuthority takes a position id.
    return player ? _memberInfo.GetAuthorityInfo(player->PlayerId().Value()) : nullptr;
}

GuilRelation::Relation DetailGuildInfo::GetRelation(int guildId) const {
    HOTFIX(GetRelation, guildId);
    return _guildRelation.GetRelation(guildId);
}
