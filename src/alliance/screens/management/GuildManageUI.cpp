/*
 * Hosts the management panel and listens for the answer to a request to leave while the window is
 * shown. The answer becomes a hint where a text exists for it, and then the windows are closed.
 */
#include "alliance/screens/management/GuildManageUI.h"

#include "alliance/GuildAnswerEvents.h"
#include "alliance/screens/management/GuildManagePanel.h"
#include "app/CommonNames.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "ui/hints/HintManager.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(GuildManageUI);

namespace {

/// Null without one.
const char* AnswerToLeaving(EGuildResultLeave result) {
    switch (result) {
        using enum EGuildResultLeave;
        case eGRL_Success:
            return "UI_Guild_GuildManagerUI_2";
        case eGRL_NotJoinGuild:
            return "UI_Guild_GuildManagerUI_3";
        case eGRL_TroopActive:
            return "UI_Guild_GuildManagerUI_4";
        case eGRL_HasMember:
            return "UI_Guild_GuildManagerUI_5";
        // Any other result gives no hint, but the windows still close.
        default:
            return nullptr;
    }
}

}  // namespace

void GuildManageUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    // Comes before the panel's turn, since that may destroy the window and must stay the last
    // step.
    RegisterListener(&GuildManageUI::OnRecvLeaveGuildEvent);
    ManagerPanel->OnShow();  // may close the window
}

void GuildManageUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    UnregisterAllEvent();
}

void GuildManageUI::OnRecvLeaveGuildEvent(const LevelGuildResponseEvent& event) {
    HOTFIX(OnRecvLeaveGuildEvent, event);
    // The hint is pushed first, then the windows go. This holds for a refusal such as
    // eGRL_HasMember as well as for success.
    if (const char* const hint = AnswerToLeaving(event.LevelResult)) HintManager::PushHintMessage(hint);
    CloseAllWindows();
}

void GuildManageUI::CloseAllWindows() {
    HOTFIX(CloseAllWindows);
    UIManager::Instance()->DestroyAllBacktrack();
}
