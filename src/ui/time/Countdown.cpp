/*
 * Counts down to a moment on the server's clock. SetEndTime stores the end and the callback and
 * enables the component while time is left; each frame then refreshes the text until the end is
 * reached, which disables the component and calls back. Derived classes replace only RefreshText
 * and write through ShowOn.
 */
#include "ui/time/Countdown.h"

#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LocalizationManager.h"
#include "services/time/TimeManager.h"
#include "services/time/WireDate.h"

using Utility::Time::TimeManager;

ENGINE_COMPONENT(Countdown);
ENGINE_COMPONENT(BuffCountdown);
ENGINE_COMPONENT(MeshCountdown);

namespace {

/// Gives a text the size that it needs. The height depends on the width.
template <class Text>
void Fit(Engine::RectTransform& rect, const Text& text) {
    rect.SetSize(Engine::Axis::Horizontal, text.PreferredWidth());
    rect.SetSize(Engine::Axis::Vertical, text.PreferredHeight());
}

}  // namespace

void Countdown::SetEndTime(std::int64_t time, EndFunc endFunc) {
    HOTFIX(SetEndTime, time, endFunc);
    SetEndTime(Utility::Time::ServerTimeOf(time), std::move(endFunc));
}

void Countdown::SetEndTime(const Core::DateTime& time, EndFunc endFunc) {
    HOTFIX(SetEndTime, time, endFunc);
    const auto* const manager = TimeManager::Instance();
    const Core::DateTime now = manager ? manager->ServerDateTime() : Core::DateTime::UtcNow();
    const bool isOver = time <= now;
    const bool isFirst = _endTime == Core::DateTime();
    // An end that is over calls back below, so it must leave nothing behind that OnFrame could
    // call again.
    _endFunc = isOver ? EndFunc() : endFunc;
    SetEnabled(!isOver);
    // What is left of the time before would belong to something else.
    if (!isOver || !isFirst) {
        // A later end that is over already is stored as now, which brings the text to zero. If it
        // is the first one, the text is not touched.
        _endTime = std::max(time, now);
        RefreshText();
    }
    // Comes last because the callback may set a new end, which the lines above would overwrite.
    if (isOver) endFunc();
}

bool Countdown::IsOver() const {
    HOTFIX(IsOver);
    const auto* const time = TimeManager::Instance();
    return time && _endTime <= time->ServerDateTime();
}

void Countdown::OnFrame() {
    HOTFIX(OnFrame);
    if (IsOver()) {
        // Stands before the callback, since a SetEndTime in there may enable the component again.
        SetEnabled(false);
        // It may set the next end.
        std::exchange(_endFunc, {})();
    }
    RefreshText();
}

// Needs a time manager; RefreshText and ShowOn check for it before they call.
std::int64_t Countdown::RemainingSeconds() const {
    HOTFIX(RemainingSeconds);
    const Core::TimeSpan left = _endTime - TimeManager::Instance()->ServerDateTime();
    // Fractions are dropped, so 59.9 seconds count as 59 and the last second shows as 0.
    return std::max<std::int64_t>(0, left.Count() / Core::TimeSpan::TicksPerSecond);
}

void Countdown::RefreshText() {
    HOTFIX(RefreshText);
    if (!TimeManager::Instance() || !targetText) return;
    const std::int64_t seconds = RemainingSeconds();
    // Text and size change only with the whole second, not with each frame.
    if (seconds == _lastUpdateTime) return;
    _lastUpdateTime = seconds;
    ORVUtility::SecondsToRemainingTimeString(seconds, targetText);
    if (Engine::RectTransform* const rect = targetText->MakeHandle().RectTransform()) Fit(*rect, *targetText);
}

void Countdown::ShowOn(Engine::SdfText* text, std::string_view linesAbove) const {
    HOTFIX(ShowOn, text, linesAbove);
    if (!text || !TimeManager::Instance()) return;
    text->SetText(std::string(linesAbove) + ORVUtility::SecondsToRemainingTimeString(RemainingSeconds()));
    Fit(text->GetRect(), *text);
}

void BuffCountdown::RefreshText() {
    HOTFIX(RefreshText);
    ShowOn(Text, Localization::LocalizationManager::GetTextValue(prefixText.Get()) + "\n");
}

void MeshCountdown::RefreshText() {
    HOTFIX(RefreshText);
    ShowOn(Text, {});
}
