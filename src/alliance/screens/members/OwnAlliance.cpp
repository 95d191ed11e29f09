/*
 * Answers questions about the player's own alliance from GuildSystem, and compares ranks by level.
 * Each call asks the subsystems anew, so nothing here goes stale when the player joins or leaves.
 */
#include "alliance/screens/members/OwnAlliance.h"

#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "player/system/PlayerSystem.h"

const DetailGuildInfo* OwnAlliance::Info() {
    const auto* const guilds = GetSubsystem<GuildSystem>();
    return guilds ? guilds->GuildInfo() : nullptr;
}

bool OwnAlliance::Is(int guildId) {
    const DetailGuildInfo* const own = Info();
    return own && own->GuildId == guildId;
}

const GuildMemberInfo& OwnAlliance::Members() {
    // Static, because the function returns a reference that must outlive the call.
    static const GuildMemberInfo nobody;
    const DetailGuildInfo* const own = Info();
    return own ? own->MembersInfo() : nobody;
}

bool OwnAlliance::IsAboveLevel(int level) {
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!GetSubsystem<GuildSystem>()) {
        Debug::LogError("GuildSystem doesn't ready!");
        return false;
    }
    if (!player) {
        Debug::LogError("playerSystem doesn't ready!");
        return false;
    }
    // Strictly higher: at level 4 the player is above level 3, but not above another 4 or himself.
    return level < Members().GetLevel(player->PlayerId().Value());
}

bool OwnAlliance::IsAbove(std::uint64_t memberId) {
    return IsAboveLevel(Members().GetLevel(memberId));
}
