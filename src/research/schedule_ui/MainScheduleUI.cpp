/*
 * Showing a schedule takes the same path as a refresh, which only logs a warning.
 */
#include "research/schedule_ui/MainScheduleUI.h"

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/object/ComponentClass.h"

ENGINE_COMPONENT(MainScheduleUI);

void MainScheduleUI::ShowSchedule(int, bool) {
    Refresh();
}

void MainScheduleUI::Refresh() {
    Debug::LogWarning("The schedule bar is not built");
}
