/*
 * Declares the component that shows one alliance invitation and takes the player's answer. Init
 * receives everything from outside: the mail, the invitation's data and the callback to run at the
 * end. Accept and cancel are separate handlers, while Reply takes the answer as a flag, so both
 * answers fit one path.
 */
#pragma once

#include <memory>

#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "protocol/messages/Forward.h"

class GuildFlagMixer;
class LanguageSwitcher;
class MailData;
class PlayerPortraitIconUI;

namespace Engine {
class Text;
}

/// An alliance's invitation, as the window of system mail shows it. Any answer ends the mail.
class GuildInviteUI : public Engine::Component {
public:
    /// The action closes the mail.
    void Init(std::shared_ptr<MailData> mail, const Wire::InviteGuildData& invitation, Engine::Callback<void()> onHide);
    void OnClickAccept();
    void OnClickCancel();

private:
    void ShowLanguage(int languageId);
    void Reply(bool isAccepted);

    Engine::Field<PlayerPortraitIconUI> portrait{this, "portrait"};
    Engine::Field<GuildFlagMixer> flag{this, "flag"};
    Engine::Field<LanguageSwitcher> titleText{this, "titleText"};
    Engine::Field<Engine::Text> guildNameText{this, "guildNameText"};
    Engine::Field<Engine::Text> nameText{this, "nameText"};
    Engine::Field<Engine::Text> powerText{this, "powerText"};
    Engine::Field<Engine::Text> memberText{this, "memberText"};
    Engine::Field<LanguageSwitcher> languageText{this, "languageText"};
    Engine::Field<LanguageSwitcher> positionText{this, "positionText"};
    Engine::Field<Engine::Text> giftLevelText{this, "giftLevelText"};

    // Shared ownership keeps the mail alive while this component holds it, even if its other
    // owners let it go.
    std::shared_ptr<MailData> _mailData;
    // Zero until an invitation has supplied an id.
    int _guildID = 0;
    Engine::Callback<void()> _onHide;
};
