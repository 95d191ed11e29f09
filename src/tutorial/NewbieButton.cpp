/*
 * Offers the selection to NewbieManager first; ButtonScale gets it only if no lesson started and
 * _alwaysInvoke is false.
 */
#include "tutorial/NewbieButton.h"

#include "engine/script/Hotfix.h"
#include "tutorial/NewbieManager.h"

ENGINE_COMPONENT(NewbieButton);

void NewbieButton::OnSelect() {
    HOTFIX(OnSelect);
    const bool hasStarted = NewbieManager::Instance()->CheckNewbieTeach(NewbieSourceType::ClickEvent, _mainValue);
    if (!hasStarted && !_alwaysInvoke) ButtonScale::OnSelect();
}
