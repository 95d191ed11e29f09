/*
 * Declares the row for one invitable player, whose record is set by SetData and used again by the
 * invite button.
 */
#pragma once

#include <memory>

#include "engine/object/Component.h"
#include "engine/ui/Button.h"

class LanguageSwitcher;
class NoGuildPlayerInfo;
class PlayerPortraitIconUI;

namespace Engine {
class Text;
}

/// A player whom the alliance may invite.
class NoGuildPlayerListItem : public Engine::Component {
public:
    void SetData(const std::shared_ptr<const NoGuildPlayerInfo>& info);
    void OnClickInvite();

private:
    Engine::Field<PlayerPortraitIconUI> portrait{this, "portrait"};
    Engine::Field<Engine::Text> nameText{this, "nameText"};
    Engine::Field<Engine::Text> powerText{this, "powerText"};
    Engine::Field<Engine::Text> killText{this, "killText"};
    Engine::Field<LanguageSwitcher> languageText{this, "languageText"};
    // The handler is bound here, so the click needs no registration elsewhere in the class.
    Engine::Field<Engine::Button> inviteButton{this, "inviteButton", &NoGuildPlayerListItem::OnClickInvite};

    // Empty until SetData; the row shares the record but can't change it.
    std::shared_ptr<const NoGuildPlayerInfo> _info;
};
