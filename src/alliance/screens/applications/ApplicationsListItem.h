#pragma once

#include <memory>

#include "engine/object/Component.h"
#include "engine/ui/Button.h"
#include "protocol/messages/Forward.h"

class LanguageSwitcher;
class PlayerPortraitIconUI;

namespace Engine {
class Text;
}

/// A player who wants to join, with the two answers to him. It is filled only while it can be seen.
class ApplicationsListItem : public Engine::Component {
public:
    void SetData(const std::shared_ptr<const Wire::VerifyPlayerData>& data);
    void OnClickPermit() { Decide(true); }
    void OnClickDeny() { Decide(false); }

    void OnEnabled() override;

private:
    void UpdateView();
    void Decide(bool isAccepted);

    Engine::Field<PlayerPortraitIconUI> portrait{this, "portrait", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Text> nameText{this, "nameText"};
    Engine::Field<Engine::Text> powerText{this, "powerText"};
    Engine::Field<Engine::Text> killText{this, "killText"};
    Engine::Field<LanguageSwitcher> languageText{this, "languageText"};
    Engine::Field<Engine::Button> permitButton{this, "permitButton", &ApplicationsListItem::OnClickPermit};
    Engine::Field<Engine::Button> denyButton{this, "denyButton", &ApplicationsListItem::OnClickDeny};

    std::shared_ptr<const Wire::VerifyPlayerData> _data;
    bool _isInit = false;  ///< the view shows the data
};
