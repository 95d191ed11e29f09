#include "social/SocialUtility.h"

#include "alliance/system/GuildSystem.h"
#include "services/time/TimeManager.h"
#include "services/time/WireTime.h"

namespace SocialUtility {

namespace {

const DetailGuildInfo* GuildOf(Subsystems::SubsystemBase& subsystem) {
    auto* const guilds = subsystem.GetOtherSystem<GuildSystem>();
    return guilds && guilds->IsJoinGuild() ? &*guilds->GuildInfo() : nullptr;
}

}  // namespace

Core::DateTime LocalTimeOf(std::int32_t wireTime) {
    return Utility::Time::TimeManager::Instance()->ToLocalTime(Utility::Time::WireTimeStart + wireTime);
}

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
