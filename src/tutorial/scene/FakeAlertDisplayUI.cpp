/*
 * Turns a lesson's number into a named state of the alert window, and closes the window for a
 * number outside the table.
 */
#include "tutorial/scene/FakeAlertDisplayUI.h"

#include <array>

#include "engine/script/Hotfix.h"
#include "ui/switches/FiniteStateChanger.h"

ENGINE_COMPONENT(FakeAlertDisplayUI);

void FakeAlertDisplayUI::InvokeByPerform(int subValue) {
    HOTFIX(InvokeByPerform, subValue);
    constexpr std::array states{"Green", "Yellow", "Red"};
    if (subValue < 0 || subValue >= std::ssize(states)) return DestroyUI();
    _stateChanger->Change(states[std::size_t(subValue)]);
}
