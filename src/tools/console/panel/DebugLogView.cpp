/*
 * Shows the newest entries of the `DebugConsole` service as coloured rows, and passes saving on to
 * the same service. Opening the window fills the rows at once; from then on `OnFrame` brings them
 * up to date about once a second while the window is visible. The popup is switched apart from the
 * window, so callers set both.
 */
#include "tools/console/panel/DebugLogView.h"

#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/template/Operations.h"
#include "engine/ui/Text.h"
#include "tools/robots/panel/DebugConsole.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(DebugLogView);
ENGINE_OPERATION(DebugLogView, ShowLogWindow);
ENGINE_OPERATION(DebugLogView, ShowPopup);
ENGINE_OPERATION(DebugLogView, SaveLog);

namespace {

void ShowLogLine(Engine::Text& row, const DebugConsole::Entry& entry) {
    constexpr Engine::Color plain{0.92f, 0.95f, 0.97f, 1}, warning{0.9f, 0.76f, 0.48f, 1}, error{1, 0.49f, 0.43f, 1};
    const auto& [level, text] = entry;
    row.SetText(text);
    row.SetColor(level == Engine::LogLevel::Info ? plain : level == Engine::LogLevel::Warning ? warning : error);
}

}  // namespace

bool DebugLogView::IsLogWindowVisible() const {
    return logWindow->IsActiveSelf();
}

void DebugLogView::ShowLogWindow(bool isVisible) {
    logWindow->SetActive(isVisible);
    if (isVisible) _lines.Show(*lineTemplate, GetRuntime().Service<DebugConsole>().Latest(MostLines), &ShowLogLine);
}

void DebugLogView::ShowPopup(bool isVisible) {
    popup->SetActive(isVisible);
}

void DebugLogView::SaveLog() {
    GetRuntime().Service<DebugConsole>().SaveLog();
}

void DebugLogView::OnFrame() {
    _age += GetRuntime().Time().realDelta;
    if (_age < 1) return;
    // Counted while hidden too, so the first update after opening can come in less than a second.
    _age = 0;
    if (IsLogWindowVisible())
        _lines.Update(*lineTemplate, GetRuntime().Service<DebugConsole>().Latest(MostLines), &ShowLogLine);
}
