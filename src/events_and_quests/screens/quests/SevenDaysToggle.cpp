/*
 * Fills one day tab and reports its selection. Set turns the index into a day and decides whether
 * the tab can be chosen and whether its alert shows; OnValueChanged hands that day to the
 * registered callback.
 */
#include "events_and_quests/screens/quests/SevenDaysToggle.h"

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "events_and_quests/activities/SevenDaysInfo.h"
#include "services/localisation/LanguageSwitcher.h"

ENGINE_COMPONENT(SevenDaysToggle);

void SevenDaysToggle::Set(const std::shared_ptr<SevenDaysInfo>& info, int index) {
    HOTFIX(Set, info, index);
    _day = index + 1;
    DayText->SetStringKey("CashFlow_10042", {_day});
    const bool isOpen = _day <= info->NowDays();
    Toggle->SetInteractable(isOpen);
    LockIcon->SetActive(!isOpen);
    const int waiting = info->GetFinishQuestCount(_day);
    AlertText->SetText(std::to_string(waiting));
    AlertGo->SetActive(waiting > 0 && isOpen && info->Status() == ActivityStatus::InProgress);
}

void SevenDaysToggle::OnValueChanged(bool isOn) {
    HOTFIX(OnValueChanged, isOn);
    // Switching off is ignored, so a change of tabs reports only the new day.
    if (isOn) _onSelected(_day);
}
