#pragma once

#include <cstdint>

class DetailGuildInfo;
class GuildMemberInfo;

/// The player's alliance as the windows about its members see it.
namespace OwnAlliance {

/// Null outside an alliance.
const DetailGuildInfo* Info();
bool Is(int guildId);
/// Nobody outside an alliance.
const GuildMemberInfo& Members();

/// Whether the player's position is of a higher level than this one. Without a subsystem that must tell, an error is
/// logged and the answer is no.
bool IsAboveLevel(int level);
bool IsAbove(std::uint64_t memberId);

}  // namespace OwnAlliance
