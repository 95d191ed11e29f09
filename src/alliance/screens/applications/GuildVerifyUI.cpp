/*
 * Fills the list of applicants in three steps: showing the window empties the list and requests
 * the data, the response event arrives, and the handler then reads the applicants from
 * GuildSystem. Listening lasts from OnShow to OnHide.
 */
#include "alliance/screens/applications/GuildVerifyUI.h"

#include "alliance/screens/applications/ApplicationListContentFiller.h"
#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/GuildEvents.h"

ENGINE_COMPONENT(GuildVerifyUI);

void GuildVerifyUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    RegisterListener<ApplicationListResponseEvent>(&GuildVerifyUI::OnRecvApplicationList);
    // Emptied before the request, so that applicants of an earlier visit don't stay while the
    // answer is awaited.
    contentFiller->Clear();
    if (auto* const guilds = GetSubsystem<GuildSystem>()) guilds->RequestVerifyList();
}

void GuildVerifyUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    UnregisterAllEvent();
}

void GuildVerifyUI::OnRecvApplicationList() {
    HOTFIX(OnRecvApplicationList);
    const auto* const guilds = GetSubsystem<GuildSystem>();
    if (!guilds || !guilds->GuildInfo()) return;
    const auto applicants = guilds->GuildInfo()->ApplicationList().GetList();
    contentFiller->SetData({applicants.begin(), applicants.end()});
}
