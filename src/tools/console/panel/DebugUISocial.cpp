/*
 * Tries out the games service and the SDK's agreements from a debug page. `OnEnabled` fills the
 * dropdown with entries made of id and key, and `GetAchieventId` takes the key back out of the
 * chosen entry for the two progress calls. The sign-in state is read anew each frame, so it needs
 * no event.
 */
#include "tools/console/panel/DebugUISocial.h"

#include "account/sdk/OrvSdkCross.h"
#include "account/sdk/OrvSdkJson.h"
#include "account/social/SocialCenter.h"
#include "app/CommonNames.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/template/Operations.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "tables/player/HelpSettings.h"
#include "tools/console/panel/SignInState.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(DebugUISocial);
ENGINE_OPERATION(DebugUISocial, SignIn);
ENGINE_OPERATION(DebugUISocial, SignOut);
ENGINE_OPERATION(DebugUISocial, ReportProgress);
ENGINE_OPERATION(DebugUISocial, IncAchievement);
ENGINE_OPERATION(DebugUISocial, ShowAchievementUI);

using OrvSdk::OrvSdkCross;
using Utility::SocialCenter::SocialCenter;

void DebugUISocial::OnEnabled() {
    // The page can be enabled repeatedly, and without this the entries would pile up.
    achievementIds->ClearOptions();
    for (const TableManager::GooglePlayGlorySetting& achievement : TableManager::GooglePlayGlorySettings::GetAll())
        achievementIds->AddOption(Core::Format("{0}:{1}", achievement.ID, achievement.GloryKey));
}

void DebugUISocial::OnFrame() {
    socialState->SetText(SignInState(SocialCenter::Instance()->IsAuthenicated()));
}

std::string DebugUISocial::GetAchieventId() const {
    const auto& options = achievementIds->Options();
    // As an unsigned number a negative choice becomes very large, so the one check below catches
    // it as well as an empty list.
    const auto chosen = std::size_t(achievementIds->Value());
    if (chosen >= options.Size()) return {};
    const std::string& option = options[chosen]->text;
    // From "3:abc" this takes "abc". Without a colon `find` gives `npos`, adding 1 wraps to 0, and
    // the whole text is returned.
    return option.substr(option.find(':') + 1);
}

void DebugUISocial::SignIn() {
    SocialCenter::Instance()->SignIn();
}

void DebugUISocial::SignOut() {
    SocialCenter::Instance()->SignOut();
}

void DebugUISocial::ReportProgress() {
    const std::string id = GetAchieventId();
    if (!id.empty()) SocialCenter::Instance()->ReportProgress(id, achievementProgress->Value());
}

void DebugUISocial::IncAchievement() {
    const std::string id = GetAchieventId();
    // The slider's fraction is dropped here, so 2.9 counts as 2 steps.
    if (!id.empty()) SocialCenter::Instance()->IncAchievement(id, int(achievementProgress->Value()));
}

void DebugUISocial::ShowAchievementUI() {
    SocialCenter::Instance()->ShowAchievementUI();
}

void DebugUISocial::ShowRating() {
    UIManager::Instance()->ShowSeqence(UIName::RatingUI);
}

void DebugUISocial::PrintAssignedAgreements() {
    GetRuntime().GetLog().Write(Engine::LogLevel::Info, OrvSdk::ToJson(OrvSdkCross::Instance()->AssignedAgreements()));
}

void DebugUISocial::ReloadAssigenedAgreements() {
    OrvSdkCross::Instance()->LoadAssignedAgreements();
}
