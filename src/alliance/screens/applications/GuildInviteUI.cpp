#include "alliance/screens/applications/GuildInviteUI.h"

#include "ui/hints/HintManager.h"

ENGINE_COMPONENT(GuildInviteUI);

void GuildInviteUI::Init(std::shared_ptr<MailData>, const Wire::InviteGuildData&, Engine::Callback<void()>) {
    // There is no view of it yet.
    HintManager::PushHintMessage("MainUI_NoWindow");
}
