#include "ui/time/HistoryTime.h"

#include <algorithm>

#include "core/text/ORVUtility.h"
#include "services/localisation/LocalizationManager.h"
#include "services/time/TimeManager.h"

std::string HistoryTimeText(const Core::DateTime& serverTime) {
    using Localization::LocalizationManager;
    const Core::DateTime now = Core::DateTime::UtcNow();
    // What bears no time is as old as the calendar.
    const Core::TimeSpan age =
        std::min(Utility::Time::TimeManager::Instance()->ServerDateTime() - serverTime, now - Core::DateTime());
    const Core::DateTime shown = (now - age).ToLocalTime();
    return ORVUtility::DateTimeToHistoryMessageString(shown, LocalizationManager::GetTextValue("{UI_mail_Time2}"),
                                                      LocalizationManager::GetTextValue("{UI_mail_Time1}"),
                                                      shown + age);
}
