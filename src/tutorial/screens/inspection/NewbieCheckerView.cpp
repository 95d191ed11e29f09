/*
 * Looks up the typed lesson id with GetTeachInfo and passes its three texts on as string keys,
 * because they still contain untranslated keys.
 */
#include "tutorial/screens/inspection/NewbieCheckerView.h"

#include "app/tables/TableEvents.h"
#include "core/text/ParseInteger.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"

ENGINE_COMPONENT(NewbieCheckerView);

void NewbieCheckerView::OnStart() {
    HOTFIX(OnStart);
    teachIdInput->onEndEdit.Add(this, &NewbieCheckerView::OnTeachIdChanged);
    CommonUtility::EventSystem::EventSystem::Instance().SendEvent(InitLanguageEvent::Allocate());
}

void NewbieCheckerView::OnTeachIdChanged(std::string text) {
    HOTFIX(OnTeachIdChanged, text);
    const auto teachId = Core::ParseInteger<int>(text);
    // Text that is no integer puts "1" in the field, and this call ends without a lookup.
    if (!teachId) return teachIdInput->SetText("1");
    std::string trigger, condition, perform;
    GetTeachInfo(*teachId, trigger, condition, perform);
    triggerView->SetStringKey(trigger);
    conditionView->SetStringKey(condition);
    performView->SetStringKey(perform);
}
