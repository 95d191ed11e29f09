#include "social/screens/chat/MailGroupInviteUI.h"

#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "ui/hints/HintManager.h"
#include "ui/windows/UIManager.h"

void MailGroupInviteUI::Open(const MailGroupInviteInitData& data) {
    const auto* const guilds = GetSubsystem<GuildSystem>();
    if (!guilds || !guilds->IsJoinGuild()) return HintManager::PushHintMessage("{Message_100112}");
    Utility::UI::UIManager::Instance()->Show(UIName::MailGroupInviteUI,
                                             std::make_shared<MailGroupInviteInitData>(data));
}
