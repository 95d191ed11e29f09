#pragma once

#include <memory>

#include "engine/ui/Button.h"
#include "events/component/BaseComponent.h"
#include "ui/binding/InvokeEvents.h"

class EmojiText;
class LanguageSwitcher;
class MailGroupInfo;
namespace Engine {
class Text;
}  // namespace Engine

/// A line about a group of mails: what it is, the first line of its newest text and how old that is. It can be ticked.
class BaseMailItemUI : public BaseComponent {
public:
    using Group = std::shared_ptr<MailGroupInfo>;

    void InitMail(const Group& group, bool isTicked, int unreadCount);
    void InitContent();
    void SetToggle(bool isTicked);
    /// Shows or hides the button for the tick, which is then empty. While code shows it, the line itself does not open.
    void ShowToggle(bool show, bool force);

    void OnClickMail();
    void OnToggleClick();

protected:
    virtual void OnClickContent() {}
    virtual void OnClickToggle([[maybe_unused]] bool isTicked) {}

    Engine::Field<LanguageSwitcher> TitleText{this, "TitleText"};

    Group _mailGroupInfo;

private:
    Engine::Field<Engine::Button> SelectButton{this, "SelectButton", &BaseMailItemUI::OnToggleClick};
    Engine::Field<Engine::SceneObject> SelectImage{this, "SelectImage"};
    Engine::Field<EmojiText> ContentText{this, "ContentText"};
    Engine::Field<Engine::Text> ReceiveTimeText{this, "ReceiveTimeText"};
    BoolInvokeEvent ShowUnreadEvent{this, "ShowUnreadEvent"};

    bool _showToggle = false;
    bool _select = false;
};
