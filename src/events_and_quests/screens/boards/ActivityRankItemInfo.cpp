/*
 * Builds ranking entries from three sources: a score in the alliance, an entry of the server's
 * board, and the player's own result. The board entry carries its names with it; the other two
 * take them from the guild and player systems.
 */
#include "events_and_quests/screens/boards/ActivityRankItemInfo.h"

#include "alliance/model/DetailGuildInfo.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"

bool ActivityRankItemInfo::Set(const Wire::MemberScore& member) {
    HOTFIX(Set, member);
    const auto& alliances = NeedSubsystem<GuildSystem>();
    const auto found = alliances.GetMemberInfo(member.playerId);
    // Tested before anything is written, so a failed call leaves the entry as it was. On success
    // Rank is still untouched, and the caller numbers the entries after sorting.
    if (!found || !alliances.GuildInfo()) {
        Debug::LogFormat("Can't found player inf GuildMember playerId:{0}", member.playerId.Value());
        return false;
    }
    PlayerId = member.playerId;
    PlayerName = found->playerName;
    GuildName = alliances.GuildInfo()->ShortName;
    Score = member.score;
    return true;
}

void ActivityRankItemInfo::Set(const BoardEntry& entry, int rank) {
    HOTFIX(Set, entry, rank);
    PlayerId = entry.playerId;
    PlayerName = entry.playerName;
    GuildName = entry.guildShortName;
    Score = entry.score;
    Rank = rank;
}

// Only the rank and the score come from outside; the identity is read from the local systems.
void ActivityRankItemInfo::SetSelf(int rank, int score) {
    HOTFIX(SetSelf, rank, score);
    const auto& player = NeedSubsystem<PlayerSystem>();
    const auto* const alliance = NeedSubsystem<GuildSystem>().GuildInfo();
    PlayerId = player.PlayerId().Value();
    PlayerName = player.PlayerName().Value();
    GuildName = alliance ? alliance->ShortName : "";
    Score = score;
    Rank = rank;
}
