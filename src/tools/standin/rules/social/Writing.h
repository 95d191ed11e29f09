#pragma once

// What chat, mail and boards share.

#include <cstdint>
#include <string>

#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/Session.h"
#include "tools/standin/rules/player/Profile.h"

namespace Standin {

/// Success, or why the player may not write this: he is banned, or it is empty or too long.
EErrorCode CheckWriting(Player& writer, const std::string& text);
/// Whether the reader has the writer on his blacklist.
bool Ignores(Player& reader, std::uint64_t writerId);
/// Empty outside an alliance.
std::string AllianceTagOf(Player& player);

/// Of a chat line, a mail or a message of a thread.
void AddPortrait(auto& record, Player& writer) {
    const Wire::PlayerBaseAttribute& profile = ProfileOf(writer);
    record.nHeadId = profile.PhotoHeadId;
    record.nHeadFrame = profile.PhotoFrameId;
    record.nHeadLevel = profile.Level;
    record.nHeadVipLevel = profile.VipLevel;
}

}  // namespace Standin
