#pragma once

#include <memory>

#include "engine/object/Callback.h"
#include "engine/object/Component.h"
#include "protocol/messages/Forward.h"

class MailData;

/// An alliance's invitation, in the mail that brought it.
class GuildInviteUI : public Engine::Component {
public:
    /// Calls back once the player has answered.
    void Init(const std::shared_ptr<MailData>& mail, const std::shared_ptr<const Wire::InviteGuildData>& data,
              Engine::Callback<void()> onHide);
};
