/*
 * Formats a number of seconds as formate demands and writes it through a wrapper around the
 * graphic on the same object.
 */
#include "ui/time/TimeText.h"

#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "services/time/TimeManager.h"
#include "ui/time/HistoryTime.h"

using Utility::Time::TimeManager;

ENGINE_COMPONENT(TimeText);

void TimeText::SetSeconds(std::int64_t sec) {
    HOTFIX(SetSeconds, sec);
    // A change of formate alone does not get past this line. The cache starts at a large negative
    // number, so a first 0 is still written.
    if (sec == _cachedSeconds) return;
    // SetSeconds may come before OnStart, so the wrapper is made or renewed here too.
    InitTextWrapper();
    // Shown throws for an unknown format. As the cache is set only afterwards, the same number is
    // tried again next time.
    const std::string text = Shown(sec);
    _cachedSeconds = sec;
    textWrapper->SetText(text);
}

std::string TimeText::Shown(std::int64_t sec) const {
    HOTFIX(Shown, sec);
    if (sec < 0) return "---";
    switch (formate) {
        case TimeFormate::D_H_M_S:
        case TimeFormate::hCmCs:
            return ORVUtility::SecondsToRemainingTimeString(sec);
        case TimeFormate::m_w_d_h_m:
            return HistoryTimeText(TimeManager::ToDateTime(sec));
        case TimeFormate::YsMsD:
            return ORVUtility::DateTimeToDateString(TimeManager::ToDateTime(sec));
        case TimeFormate::DorH_M_S:
            return ORVUtility::TimeSpanToScheduleRemainingTimeString(sec);
    }
    throw std::out_of_range("There is no time format " + std::to_string(int(formate.Get())));
}

void TimeText::InitTextWrapper() {
    HOTFIX(InitTextWrapper);
    targetText = Get<Engine::Graphic>();
    if (textWrapper)
        textWrapper->UpdateHandle(targetText);
    else
        textWrapper = Utility::UI::TextElementWrapper::Allocate(targetText);
}
