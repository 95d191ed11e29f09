/*
 * Runs the activity window: OnShow requests the player's info, and its callback fills ListView if
 * the window is still visible. Reloads refresh the list directly, and closing the window stops its
 * rows. The news button opens a page whose address comes from the app's configuration.
 */
#include "events_and_quests/screens/scores/ActivityUI.h"

#include "account/sdk/OrvSdkCross.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/screens/scores/ActivityListContentFiller.h"
#include "player/system/PlayerSystem.h"
#include "ui/hints/HintManager.h"
#include "ui/windows/UISetting.h"
#include "views/help/PageLinks.h"

ENGINE_COMPONENT(ActivityUI);

void ActivityUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    auto& player = NeedSubsystem<PlayerSystem>();
    // The callback ignores both arguments, so the list is filled whatever the answer contains.
    StartRoutine(
        player.RequestPlayerInfo(player.PlayerName().Value(),
                                 {this, [this](bool, const PlayerSystem::MiniInfo&) { OnRecvPlayerInfoResult(); }}));
}

void ActivityUI::OnRecvPlayerInfoResult() {
    HOTFIX(OnRecvPlayerInfoResult);
    if (!IsVisible()) return;  // it was closed before the answer came
    Setting()->State == UIState::Backtrack ? ListView->Refresh() : ListView->Show();
}

void ActivityUI::OnReloaded() {
    ListView->Refresh();
}

void ActivityUI::OnHide() {
    HOTFIX(OnHide);
    ListView->Hide();
}

void ActivityUI::OnClickNews() {
    HOTFIX(OnClickNews);
    const std::string& address = OrvSdk::OrvSdkCross::Instance()->CurrentAppConfig().CustomConfig().PageLink.eventStr;
    if (address.empty()) return HintManager::PushHintMessage("UI_Event_NoNews");
    // The page gets the key of the player's session.
    if (!address.starts_with("https://"))
        return Debug::LogError("The page of the news is not opened, since its address is not secure");
    OpenPageLink(address);
}
