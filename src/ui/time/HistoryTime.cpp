/*
 * Turns a server time into a text about its age and rewrites that text when the age in minutes
 * changes.
 */
#include "ui/time/HistoryTime.h"

#include <algorithm>

#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "services/localisation/LocalizationManager.h"
#include "services/time/TimeManager.h"

ENGINE_COMPONENT(HistoryTime);

std::string HistoryTimeText(const Core::DateTime& serverTime) {
    using Localization::LocalizationManager;
    // The age is taken on the server's clock and counted back from this one, so a difference
    // between the clocks does not distort it. At 14:00 here, an age of 3 hours gives 11:00 as
    // shown, and shown + age is 14:00 again.
    const Core::DateTime now = Core::DateTime::UtcNow();
    // What bears no time is as old as the calendar.
    const Core::TimeSpan age =
        std::min(Utility::Time::TimeManager::Instance()->ServerDateTime() - serverTime, now - Core::DateTime());
    const Core::DateTime shown = (now - age).ToLocalTime();
    return ORVUtility::DateTimeToHistoryMessageString(shown, LocalizationManager::GetTextValue("{UI_mail_Time2}"),
                                                      LocalizationManager::GetTextValue("{UI_mail_Time1}"),
                                                      shown + age);
}

void HistoryTime::Show(const Engine::Component& text, const Core::DateTime& serverTime) {
    HOTFIX_STATIC(HistoryTime, Show, text, serverTime);
    // A second call for the same object finds the component of the first and only changes its
    // time.
    auto& shown = text.GetObject().GetOrAdd<HistoryTime>();
    shown._time = serverTime;
    shown.Write();
}

void HistoryTime::OnFrame() {
    HOTFIX(OnFrame);
    if (Age() != _shownAge) Write();
}

std::int64_t HistoryTime::Age() const {
    HOTFIX(Age);
    const auto* const time = Utility::Time::TimeManager::Instance();
    // Without a time manager the age seems unchanged, which keeps OnFrame from calling Write.
    return time ? std::int64_t((time->ServerDateTime() - _time).TotalSeconds() / 60) : _shownAge;
}

void HistoryTime::Write() {
    HOTFIX(Write);
    _shownAge = Age();
    if (auto* const text = Get<Engine::TextGraphic>()) text->SetText(HistoryTimeText(_time));
}
