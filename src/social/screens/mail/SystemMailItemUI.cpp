/*
 * Fills one line of the mail box from a mail group and hands clicks back to whoever filled it.
 * Init stores two callbacks and sets the title and the mark; the click handlers then pass on the
 * group that the line holds, and leave the opening and ticking to the callbacks.
 */
#include "social/screens/mail/SystemMailItemUI.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/AsWritten.h"
#include "engine/script/Hotfix.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Mail.h"
#include "services/localisation/LanguageSwitcher.h"
#include "social/mail/MailGroupInfo.h"

ENGINE_COMPONENT(SystemMailItemUI);

void SystemMailItemUI::Init(const Group& group, bool isTicked, ContentCallback onClickContent,
                            ToggleCallback onSelectToggle) {
    HOTFIX(Init, group, isTicked, onClickContent, onSelectToggle);
    // Both callbacks must be given, since the click handlers call them without a condition.
    _onClickContent = std::move(onClickContent);
    _onSelectToggle = std::move(onSelectToggle);
    InitMail(group, isTicked, group->UnreadCount());
    if (group->MailType == EMailType::eMailType_Player)
        TitleText->SetText(Core::AsWritten(group->Name));
    else  // with parameters, since an empty key alone would leave the name of a thread that had this line
        TitleText->SetStringKey(group->GetLastTitle(NeedSubsystem<PlayerSystem>().PlayerName().Value()), {});
    // Set both on and off, because a line that is used again would otherwise keep the mark of
    // another group.
    CollectObj->SetActive(group->Collect());
}

void SystemMailItemUI::OnClickContent() {
    HOTFIX(OnClickContent);
    _onClickContent(_mailGroupInfo);
}

void SystemMailItemUI::OnClickToggle(bool isTicked) {
    HOTFIX(OnClickToggle, isTicked);
    _onSelectToggle(_mailGroupInfo, isTicked);
}
