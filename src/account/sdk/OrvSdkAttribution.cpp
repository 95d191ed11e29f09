/*
 * Decides when an event goes to the attribution service, by means of flags and dates in the stored
 * settings. A once-only event leaves a flag under its own key, while a login is measured against
 * stored dates to detect a sign-up, a return on the second day and the first launch of a day. Keys
 * for one account contain its OrvId, so without an id those events are not sent.
 */
#include "account/sdk/AppEvent.h"
#include "account/sdk/OrvSdkCross.h"
#include "engine/device/StoredSettings.h"
#include "engine/script/Hotfix.h"

// When the facade tells the attribution service of what.
namespace OrvSdk {
namespace {

Engine::StoredSettings& Settings() {
    return Engine::Service<Engine::StoredSettings>();
}

/// The same on every device, so that a change of the device's region keeps what is stored.
constexpr const char* DatePattern = "yyyy-MM-dd HH:mm:ss";

void StoreNow(const std::string& key) {
    Settings().Set(key, Core::DateTime::Now().ToString(DatePattern));
}

/// The hours since the midnight that began the stored day; nothing when no date is stored.
std::optional<double> HoursSinceStoredDay(const std::string& key) {
    const auto stored = Core::DateTime::Parse(Settings().Text(key));
    if (!stored) return {};
    // Counting from midnight makes the calendar day decide: stored at 22:00 and read at 01:00 the
    // next day gives 25 hours, not 3.
    return (Core::DateTime::Now() - stored->Date()).TotalHours();
}

}  // namespace

// True only when this call sent the event. With trackingUser the flag is kept per account: SIGN_UP
// for id 42 uses the key "afb@SIGN_UP_42".
bool OrvSdkCross::SendAppsFlyerEventWhenNeverSent(const std::string& eventName, bool trackingUser,
                                                  const std::optional<EventParameters>& details) {
    HOTFIX(SendAppsFlyerEventWhenNeverSent, eventName, trackingUser, details);
    std::string key = "afb@" + eventName;
    if (trackingUser) {
        const std::string orvId = OrvId();
        if (orvId.empty()) return false;
        key += "_" + orvId;
    }
    if (Settings().Integer(key) != 0) return false;
    SendAppsFlyerEvent(eventName, details);
    // Set after the send, so an exception there leaves the event to be tried again.
    Settings().Set(key, 1);
    return true;
}

bool OrvSdkCross::SendAFBUnlockEventWhenNeverSent(const std::string& eventName, bool trackingUser,
                                                  const std::optional<EventParameters>& details) {
    HOTFIX(SendAFBUnlockEventWhenNeverSent, eventName, trackingUser, details);
    if (!SendAppsFlyerEventWhenNeverSent(eventName, trackingUser, details)) return false;
    Facebook::AppEvent::LogUnlockAchievementEvent(eventName);
    return true;
}

void OrvSdkCross::SendAppsFlyerLoginEvent() {
    HOTFIX(SendAppsFlyerLoginEvent);
    const std::string orvId = OrvId();
    if (orvId.empty()) return;

    const std::string signUpKey = "SignUpTime" + orvId;
    if (Settings().Text(signUpKey).empty()) {
        StoreNow(signUpKey);
        if (SendAppsFlyerEventWhenNeverSent("SIGN_UP", true))
            Facebook::AppEvent::LogCompleteRegistrationEvent(Core::EnumText(CurrentSession().loginType));
    }
    // From 24 up to 48 hours is the calendar day after the sign-up. The flag keeps several logins
    // on that day to one event.
    if (const auto hours = HoursSinceStoredDay(signUpKey); hours && *hours >= 24 && *hours < 48)
        SendAppsFlyerEventWhenNeverSent("DAY2_RETENTION", true);

    const std::string launchKey = "DailyLaunch" + orvId;
    // Under 24 hours is still the stored day, which has had its launch event. Without a stored
    // date the event is sent.
    if (const auto hours = HoursSinceStoredDay(launchKey); hours && *hours < 24) return;
    StoreNow(launchKey);
    SendAppsFlyerEvent("ORV_LAUNCH");
}

}  // namespace OrvSdk
