/*
 * Hands out the platform's social center, initializes it at its first request, and passes score
 * events from the event bus on to ReportScore. The virtual hooks leave the real work to the
 * platform's class. IsEnable and CanAskLogin only answer their callers; Instance consults neither.
 */
#include "account/social/SocialCenter.h"

#include "account/social/GoogleSocialCenter.h"
#include "app/CommonNames.h"
#include "app/settings/StaticGameSetting.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "player/system/PlayerSystemEvents.h"
#include "protocol/messages/Store.h"
#include "tutorial/NewbieSystem.h"

namespace Utility::SocialCenter {

SocialCenter* SocialCenter::Instance() {
    const Engine::Runtime* const runtime = Engine::Runtime::CurrentOrNull();
    if (!runtime || !runtime->IsRunning()) return nullptr;
    SocialCenter& center = Engine::Service<GoogleSocialCenter>();
    // The flag is set before Initialize runs, so a call of Instance from one of the hooks gets the
    // center instead of initializing it again.
    if (!std::exchange(center._isInitialized, true)) center.Initialize();
    return &center;
}

void SocialCenter::Initialize() {
    HOTFIX(Initialize);
    DebugSetting();
    OnInitialized();
    // Registered last, so that both hooks have run before a score can arrive.
    EventSystem::Instance().RegisterListenerWithObject(&SocialCenter::OnSocialScore, this);
}

bool SocialCenter::IsEnable() const {
    HOTFIX(IsEnable);
    const auto* const setting = StaticGameSetting::Instance();
    return setting && setting->DebugSetting().UseSocialCenter();
}

bool SocialCenter::CanAskLogin() const {
    HOTFIX(CanAskLogin);
    const auto* const tutorial = GetSubsystem<NewbieSystem>();
    // When the flag can't be read the answer is no, so the player is not asked.
    if (!tutorial) {
        Debug::LogError("Social center can't get newbie system");
        return false;
    }
    if (!tutorial->GetNewbieFlagState(NewbieFlag::HasAskGoogleSocial)) return true;
    Debug::Log("Social center had ask login social center before");
    return false;
}

void SocialCenter::OnSocialScore(const SocialScoreEvent& event) {
    HOTFIX(OnSocialScore, event);
    ReportScore(event.LeaderID, event.Score);
}

}  // namespace Utility::SocialCenter
