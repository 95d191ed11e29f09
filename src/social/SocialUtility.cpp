/*
 * Answers questions about the alliance of the player whom a subsystem serves, by way of the guild
 * system.
 */
#include "social/SocialUtility.h"

#include "alliance/system/GuildSystem.h"

namespace SocialUtility {

namespace {

// Null without a guild system or a joined guild, so the three functions below share one check.
// They read the pointer at once and do not keep it.
const DetailGuildInfo* GuildOf(Subsystems::SubsystemBase& subsystem) {
    auto* const guilds = subsystem.GetOtherSystem<GuildSystem>();
    return guilds && guilds->IsJoinGuild() ? &*guilds->GuildInfo() : nullptr;
}

}  // namespace

bool IsInGuild(Subsystems::SubsystemBase& subsystem) {
    return GuildOf(subsystem) != nullptr;
}

std::int32_t GuildIdOf(Subsystems::SubsystemBase& subsystem) {
    const DetailGuildInfo* const guild = GuildOf(subsystem);
    return guild ? guild->GuildId : 0;
}

std::string GuildShortNameOf(Subsystems::SubsystemBase& subsystem) {
    const DetailGuildInfo* const guild = GuildOf(subsystem);
    return guild ? guild->ShortName : std::string();
}

}  // namespace SocialUtility
