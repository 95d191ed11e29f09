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
    void Init(std::shared_ptr<MailData> mail, const Wire::InviteGuildData& invitation, Engine::Callback<void()> onHide);
};
