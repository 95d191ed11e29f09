#pragma once

#include <memory>
#include <string>

#include "protocol/messages/Forward.h"

class MailData;

/// A record that has just come, and where it belongs. It is the player's own when its sender bears his name or,
/// since he may have changed that, his id.
struct MailInfo {
    MailInfo(const std::string& playerName, const Wire::MailContent& mail, std::uint64_t playerId = 0);
    MailInfo(const std::string& playerName, const Wire::PlayerChatContent& chat, std::uint64_t playerId = 0);

    /// Of its thread: a number, or the other player's name. Empty without a thread.
    std::string GroupID;
    std::shared_ptr<MailData> Data;
};
