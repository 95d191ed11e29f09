#include "ui/time/HistoryTime.h"

#include "core/text/ORVUtility.h"
#include "services/localisation/LocalizationManager.h"
#include "services/time/TimeManager.h"

std::string HistoryTimeText(const Core::DateTime& localTime) {
    using Localization::LocalizationManager;
    return ORVUtility::DateTimeToHistoryMessageString(localTime, LocalizationManager::GetTextValue("{UI_mail_Time2}"),
                                                      LocalizationManager::GetTextValue("{UI_mail_Time1}"),
                                                      Utility::Time::TimeManager::Instance()->ServerDateTimeToLocal());
}
