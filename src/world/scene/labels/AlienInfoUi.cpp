/*
 * Fades the health and the remaining time of an alien's label in and out by turns. The turn lives
 * in one state shared through Engine::Service, which each label advances and reads in OnFrame, so
 * they change together. A round runs HpIn, HpOut, TimeIn, TimeOut, about 11 seconds in all. A
 * label with keepHp set leaves the round and shows its health steadily.
 */
#include "world/scene/labels/AlienInfoUi.h"

#include <algorithm>
#include <cmath>

#include "core/state/FiniteState.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Slider.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/numbers/AmountText.h"
#include "ui/time/TimeText.h"

ENGINE_COMPONENT(AlienInfoUi);

namespace {

/// What all labels show.
struct AlienLabelPhase {
    Utility::FiniteState<AlienInfoUi::DisplayState> state{AlienInfoUi::DisplayState::HpIn};
};

// Leaves the colour alone when the alpha is already right, so a steady label does not set it every
// frame.
void SetAlpha(Engine::Graphic& text, float alpha) {
    Engine::Color color = text.GetColor();
    if (std::abs(color.a - alpha) <= 0.0001f) return;
    color.a = alpha;
    text.SetColor(color);
}

}  // namespace

void AlienInfoUi::OnCreated() {
    HOTFIX(OnCreated);
    persentageText->SetFormat(AmountText::TextFormat::Percentage);
}

void AlienInfoUi::OnFrame() {
    HOTFIX(OnFrame);
    constexpr double ShownSeconds = 5, FadeOutSeconds = 0.5;
    auto& health = *persentageText->Get<Engine::Graphic>();
    auto& time = *timeText->Get<Engine::Graphic>();
    // Returns before the shared state is ticked, so this label neither follows nor moves the
    // common turn.
    if (keepHp) {
        health.SetEnabled(true);
        time.SetEnabled(false);
        return SetAlpha(health, 1);
    }

    auto& phase = Engine::Service<AlienLabelPhase>().state;
    const DisplayState state = phase.Tick();
    const double elapsed = phase.Elapsed();
    const bool isTime = state == DisplayState::TimeIn || state == DisplayState::TimeOut;
    Engine::Graphic& shown = isTime ? time : health;
    health.SetEnabled(!isTime);
    time.SetEnabled(isTime);
    if (state == DisplayState::TimeIn || state == DisplayState::HpIn) {
        // One that is there already does not fade in again.
        if (shown.GetColor().a < 1) SetAlpha(shown, float(std::min(elapsed, 1.0)));
        if (elapsed > ShownSeconds) phase.Transit(isTime ? DisplayState::TimeOut : DisplayState::HpOut);
    } else {
        // Falls from 1 to 0 in half a second: after 0.25 seconds it is 1 - 0.25 / 0.5 = 0.5. The
        // lower bound catches a late frame.
        SetAlpha(shown, float(std::max(1 - elapsed / FadeOutSeconds, 0.0)));
        if (elapsed > FadeOutSeconds) phase.Transit(isTime ? DisplayState::HpIn : DisplayState::TimeIn);
    }
}
