/*
 * Shows a group of mails as a line with a preview, the time and a tick. InitMail stores the group
 * and fills the line; clicks go to OnClickContent or OnClickToggle, which derived classes
 * override.
 */
#include "social/screens/mail/BaseMailItemUI.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "player/system/PlayerSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "social/mail/MailGroupInfo.h"
#include "social/screens/chat/EmojiText.h"
#include "ui/time/HistoryTime.h"

using Localization::LocalizationManager;

ENGINE_COMPONENT(BaseMailItemUI);

void BaseMailItemUI::InitMail(const Group& group, bool isTicked, int unreadCount) {
    HOTFIX(InitMail, group, isTicked, unreadCount);
    // Stored first, because InitContent reads the group from the member.
    _mailGroupInfo = group;
    SetToggle(isTicked);
    InitContent();
    HistoryTime::Show(*ReceiveTimeText, group->LastTime());
    ShowUnreadEvent.Raise(unreadCount > 0);
}

void BaseMailItemUI::InitContent() {
    HOTFIX(InitContent);
    const std::string player = NeedSubsystem<PlayerSystem>().PlayerName().Value();
    const std::string message = _mailGroupInfo->GetLastMessage(player);
    if (message.empty()) return ContentText->SetText("");
    // Only the first line is shown: "Hello\nthere" gives "Hello". Without a break the whole text
    // stays.
    const std::string line = message.substr(0, message.find_first_of("\r\n"));
    // What a player wrote is shown as a message with emoji. Other text is a localisation key and
    // is translated below with its parameters.
    if (_mailGroupInfo->LastMail()->IsWritten()) return ContentText->ShowMessage(line);
    std::vector<std::string> parameters;
    _mailGroupInfo->GetLastParamList(
        player, [](const std::string& key) { return LocalizationManager::GetTextValue(key); }, parameters);
    const std::string text = LocalizationManager::GetTextValue(line, parameters);
    // Translations write their line breaks out.
    ContentText->SetText(text.substr(0, text.find("\\n")));
}

void BaseMailItemUI::SetToggle(bool isTicked) {
    HOTFIX(SetToggle, isTicked);
    _select = isTicked;
    SelectImage->SetActive(isTicked);
}

void BaseMailItemUI::ShowToggle(bool show, bool force) {
    HOTFIX(ShowToggle, show, force);
    // The flag starts as false, so a first call that hides the button takes effect only with
    // `force`.
    if (show == _showToggle && !force) return;
    _showToggle = show;
    SelectButton->GetObject().SetActive(show);
    // Clears the tick whether the button is shown or hidden, so a tick from InitMail has to be set
    // after this call.
    SetToggle(false);
}

void BaseMailItemUI::OnClickMail() {
    HOTFIX(OnClickMail);
    if (!_showToggle) OnClickContent();
}

void BaseMailItemUI::OnToggleClick() {
    HOTFIX(OnToggleClick);
    SetToggle(!_select);
    // Gets the state after the flip. SetToggle alone does not report, so ticks set by code stay
    // silent.
    OnClickToggle(_select);
}
