#pragma once

#include <optional>
#include <string>

#include "account/sdk/EventParameters.h"

namespace OrvSdk::Facebook {

struct AppEventName {
    static constexpr const char* UnlockedAchievement = "fb_mobile_achievement_unlocked";
    static constexpr const char* AchievedLevel = "fb_mobile_level_achieved";
    static constexpr const char* CompletedRegistration = "fb_mobile_complete_registration";
    static constexpr const char* CompletedTutorial = "fb_mobile_tutorial_completion";
    static constexpr const char* Rated = "fb_mobile_rate";
    static constexpr const char* SpentCredits = "fb_mobile_spent_credits";
};

struct AppEventParameterName {
    static constexpr const char* Description = "fb_description";
    static constexpr const char* Level = "fb_level";
    static constexpr const char* RegistrationMethod = "fb_registration_method";
    static constexpr const char* Content = "fb_content";
    static constexpr const char* ContentID = "fb_content_id";
    static constexpr const char* ContentType = "fb_content_type";
    static constexpr const char* Success = "fb_success";
    static constexpr const char* MaxRatingValue = "fb_max_rating_value";
    static constexpr const char* OrvID = "ORVID";
};

/// What gold was spent on.
struct SpendingCreditType {
    static constexpr const char* Time = "time";
    static constexpr const char* Product = "product";
};

/// Reports what the player does to Facebook. Nothing is reported before InitializeAppEvent.
///
/// A parameter that a call leaves out keeps its value from the last event of the same kind.
class AppEvent {
public:
    static void InitializeAppEvent();
    /// Null before.
    static AppEvent* Instance();

    static void LogUnlockAchievementEvent(const std::string& description);
    static void LogAchieveLevelEvent(const std::string& level);
    static void LogCompleteRegistrationEvent(const std::string& registrationMethod);
    static void LogCompleteTutorialEvent(const std::string& contentData, const std::string& contentId, bool success);
    static void LogRateEvent(const std::string& contentType, const std::string& contentData,
                             const std::string& contentId, int maxRatingValue, double ratingGiven);
    /// `contentType` is a SpendingCreditType. An empty `contentData` is left out.
    static void LogSpendCreditsEvent(const std::string& contentData, const std::string& contentId,
                                     const std::string& contentType, double totalValue);

private:
    /// Adds the account and what the last event of this kind had besides.
    static void Send(const char* eventName, EventParameters AppEvent::*kind, EventParameters parameters,
                     std::optional<double> value = {});

    EventParameters _eventlockAchivement;
    EventParameters _eventArchiveLevel;
    EventParameters _eventCompleteRegistration;
    EventParameters _eventCompleteTutorial;
    EventParameters _eventRate;
    EventParameters _eventSpendCredit;
};

}  // namespace OrvSdk::Facebook
