#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "protocol/messages/Records.h"

namespace Subsystems {
class SubsystemBase;
}

/// What chat and mail have in common.
namespace SocialUtility {

/// The sender of what the game itself writes.
constexpr std::uint64_t SystemSenderId = 1000;

/// The sender's, without its frame: of a chat line, a mail or a message of a thread.
std::shared_ptr<Wire::PlayerPhoto> PortraitIn(const auto& record) {
    auto photo = std::make_shared<Wire::PlayerPhoto>();
    photo->nHeadId = record.nHeadId;
    photo->strUrl = record.strUrl;
    photo->level = record.nHeadLevel;
    photo->vipLevel = record.nHeadVipLevel;
    return photo;
}

// Of the player whom the subsystem serves: false, 0 and empty outside an alliance.
bool IsInGuild(Subsystems::SubsystemBase& subsystem);
std::int32_t GuildIdOf(Subsystems::SubsystemBase& subsystem);
std::string GuildShortNameOf(Subsystems::SubsystemBase& subsystem);

}  // namespace SocialUtility
