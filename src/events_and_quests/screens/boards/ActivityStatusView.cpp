/*
 * Shows an activity's phase with a countdown, and moves from running to finished by itself. Set
 * draws a phase and remembers it; OnFrame watches the countdown and calls Set again when the time
 * is up.
 */
#include "events_and_quests/screens/boards/ActivityStatusView.h"

#include "core/text/ORVUtility.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Store.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/time/Countdown.h"

using Wire::EClientActivityStatus;

ENGINE_COMPONENT(ActivityStatusView);

void ActivityStatusView::Set(EClientActivityStatus status, int endTime) {
    HOTFIX(Set, status, endTime);
    _status = status;
    const bool isRunning = status == EClientActivityStatus::eEXECUTION;
    // Preparation and running both have an end to count to; in other phases the countdown is
    // hidden and endTime is ignored.
    const bool isCounting = isRunning || status == EClientActivityStatus::ePREPARATION;
    TimeStatus->SetStringKey(isRunning    ? "{UI_Event_TimeLeft}"
                             : isCounting ? "{UI_Event_Ready}"
                                          : "{UI_Event_Finish2}");
    RemainTime->GetObject().SetActive(isCounting);
    if (isCounting) RemainTime->SetEndTime(endTime);
    RefreshFrequency->GetObject().SetActive(isRunning);
    constexpr int MostDays = 7;
    if (isRunning)
        RefreshFrequency->SetStringKey("{UI_Event_UpdatedTime}",
                                       {ORVUtility::SecondsToShortTimeString(RefreshTime, MostDays)});
}

// Set stores the new phase in _status, so the change happens once and not on each following frame.
// The 0 is never shown, as the finished phase hides the countdown.
void ActivityStatusView::OnFrame() {
    HOTFIX(OnFrame);
    // A countdown to an end that had passed was never begun.
    if (_status == EClientActivityStatus::eEXECUTION && (RemainTime->IsOver() || !RemainTime->IsEnabled()))
        Set(EClientActivityStatus::eFINALIZATION, 0);
}
