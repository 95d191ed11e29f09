/*
 * Turns what the player does into Facebook app events and hands them to OrvSdkCross. A Log method
 * names the event, picks the stored parameter map of its kind and lists the parameters of this
 * call; Send then fills the gaps from that map, stores the result back and sends it. The maps live
 * in one shared AppEvent, so InitializeAppEvent must run before the first event.
 */
#include "account/sdk/AppEvent.h"

#include "account/sdk/OrvSdkCross.h"
#include "engine/script/Hotfix.h"

namespace OrvSdk::Facebook {
namespace {

struct SharedInstance {
    std::unique_ptr<AppEvent> instance;
};

}  // namespace

// A second call replaces the instance. The remembered parameters go with the old one, and pointers
// obtained earlier from Instance dangle.
void AppEvent::InitializeAppEvent() {
    HOTFIX_STATIC(AppEvent, InitializeAppEvent);
    Engine::Service<SharedInstance>().instance = std::make_unique<AppEvent>();
}

AppEvent* AppEvent::Instance() {
    HOTFIX_STATIC(AppEvent, Instance);
    return Engine::Service<SharedInstance>().instance.get();
}

void AppEvent::LogUnlockAchievementEvent(const std::string& description) {
    HOTFIX_STATIC(AppEvent, LogUnlockAchievementEvent, description);
    Send(AppEventName::UnlockedAchievement, &AppEvent::_eventlockAchivement,
         {{AppEventParameterName::Description, description}});
}

void AppEvent::LogAchieveLevelEvent(const std::string& level) {
    HOTFIX_STATIC(AppEvent, LogAchieveLevelEvent, level);
    Send(AppEventName::AchievedLevel, &AppEvent::_eventArchiveLevel, {{AppEventParameterName::Level, level}});
}

void AppEvent::LogCompleteRegistrationEvent(const std::string& registrationMethod) {
    HOTFIX_STATIC(AppEvent, LogCompleteRegistrationEvent, registrationMethod);
    Send(AppEventName::CompletedRegistration, &AppEvent::_eventCompleteRegistration,
         {{AppEventParameterName::RegistrationMethod, registrationMethod}});
}

void AppEvent::LogCompleteTutorialEvent(const std::string& contentData, const std::string& contentId, bool success) {
    HOTFIX_STATIC(AppEvent, LogCompleteTutorialEvent, contentData, contentId, success);
    // EventParameters holds ints and strings but no bool, so success travels as 1 or 0.
    Send(AppEventName::CompletedTutorial, &AppEvent::_eventCompleteTutorial,
         {{AppEventParameterName::Content, contentData},
          {AppEventParameterName::ContentID, contentId},
          {AppEventParameterName::Success, success ? 1 : 0}});
}

void AppEvent::LogRateEvent(const std::string& contentType, const std::string& contentData,
                            const std::string& contentId, int maxRatingValue, double ratingGiven) {
    HOTFIX_STATIC(AppEvent, LogRateEvent, contentType, contentData, contentId, maxRatingValue, ratingGiven);
    // The rating goes as the value of the event and not as a parameter, so it is not remembered
    // for the next one.
    Send(AppEventName::Rated, &AppEvent::_eventRate,
         {{AppEventParameterName::ContentType, contentType},
          {AppEventParameterName::Content, contentData},
          {AppEventParameterName::ContentID, contentId},
          {AppEventParameterName::MaxRatingValue, maxRatingValue}},
         ratingGiven);
}

void AppEvent::LogSpendCreditsEvent(const std::string& contentData, const std::string& contentId,
                                    const std::string& contentType, double totalValue) {
    HOTFIX_STATIC(AppEvent, LogSpendCreditsEvent, contentData, contentId, contentType, totalValue);
    EventParameters parameters{{AppEventParameterName::ContentID, contentId},
                               {AppEventParameterName::ContentType, contentType}};
    if (!contentData.empty()) parameters[AppEventParameterName::Content] = contentData;
    Send(AppEventName::SpentCredits, &AppEvent::_eventSpendCredit, std::move(parameters), totalValue);
}

void AppEvent::Send(const char* eventName, EventParameters AppEvent::*kind, EventParameters parameters,
                    std::optional<double> value) {
    AppEvent* const instance = Instance();
    // Events logged before initialization are dropped, not queued.
    if (!instance) return;
    OrvSdkCross& sdk = *OrvSdkCross::Instance();
    // Set before the merge, so that the current account wins over a remembered one. An empty id is
    // not written.
    if (std::string orvId = sdk.OrvId(); !orvId.empty()) parameters[AppEventParameterName::OrvID] = std::move(orvId);
    EventParameters& all = instance->*kind;
    // merge moves over just the keys that this call lacks. With a stored level "4" and ORVID "a",
    // a call with level "5" gives level "5" and ORVID "a".
    parameters.merge(all);
    all = std::move(parameters);
    if (value)
        sdk.SendFacebookEvent(eventName, float(*value), all);  // the service counts in single precision
    else
        sdk.SendFacebookEvent(eventName, all);
}

}  // namespace OrvSdk::Facebook
