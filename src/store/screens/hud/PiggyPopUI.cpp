/*
 * Drives a panel through slide in, stay and slide out. OnShow starts FadeIn; when the slide ends,
 * OnSlidIn counts the gold up and starts the stay, which OnFrame runs down before FadeOut slides
 * back and destroys the window. New gold goes through FadeIn again and so prolongs the stay. A
 * lesson sets _isPaused, and then OnTeachEnd may have to do the closing.
 */
#include "store/screens/hud/PiggyPopUI.h"

#include <algorithm>
#include <cmath>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/Format.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/RectTransform.h"
#include "services/localisation/LanguageSwitcher.h"
#include "store/PiggyPopUiInitData.h"
#include "store/StoreGroup.h"
#include "store/StoreSystem.h"
#include "store/StoreSystemEvents.h"
#include "tutorial/NewbieManager.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(PiggyPopUI);

namespace {

// In seconds.
constexpr float SlideTime = 0.5f;
constexpr double CountTime = 0.8;
constexpr double CountStep = 0.1;

// Used up by frames and not by the clock: 2 / 0.03 gives 67 frames, about 1.1 seconds at 60 frames
// a second and 2.2 at 30.
constexpr float StayTime = 2;
constexpr float StayStep = 0.03f;  // of each frame

std::shared_ptr<PiggyInfo> PiggyBank() {
    const auto* const store = GetSubsystem<StoreSystem>();
    return store ? store->StoreGroupInfo->PiggyInfo : nullptr;
}

}  // namespace

void PiggyPopUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    // Read only once, while the panel is still where the template put it. The visible place lies
    // one panel height lower on the axis: 120 with a height of 120 gives 0.
    if (!_collapsePos) _collapsePos = PopItem->AnchoredPosition().y;
    _extendPos = *_collapsePos - PopItem->Height();
    PopItem->GetObject().SetActive(true);
    const auto* const data = dynamic_cast<const PiggyPopUiInitData*>(InitData().get());
    const auto piggy = PiggyBank();
    const int now = piggy ? int(piggy->Piggy->buffer) : 0;
    // Without data both ends are the present amount, so the panel shows it without a change.
    const int prev = data ? data->prev : now;
    AccumulateGold->SetText(Core::Format("{0:#,0}", prev));
    FadeIn(prev, data ? data->cur : now);
    RegisterListener(&PiggyPopUI::OnAccumulated);
}

void PiggyPopUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    UnregisterAllEvent();
    // The slides stop before the position is put back, or a running one could move the panel
    // again.
    for (Engine::Tween* const slide : {&_popUpTween, &_popDownTween}) slide->Stop();
    _flipRoutine.Stop();
    PopItem->SetAnchoredPosition({PopItem->AnchoredPosition().x, *_collapsePos});
    _popDownTime = 0;
    _isPaused = false;
}

void PiggyPopUI::OnFrame() {
    HOTFIX(OnFrame);
    if (_popDownTime <= 0) return;
    _popDownTime -= StayStep;
    // The time passes zero once, so FadeOut starts once; if a lesson holds the panel at that
    // moment, OnTeachEnd does it.
    if (_popDownTime <= 0 && !_isPaused) FadeOut();
}

void PiggyPopUI::FadeIn(int prev, int cur) {
    HOTFIX(FadeIn, prev, cur);
    if (_popUpTween.IsRunning()) {
        _popDownTime = StayTime;
        return;
    }
    _popDownTween.Stop();
    _popDownTime = 0;  // begins anew once it is out
    _popUpTween = Engine::MoveAnchoredTo(*PopItem, {PopItem->AnchoredPosition().x, _extendPos}, SlideTime);
    _popUpTween.OnEnd(this, [this, prev, cur] { OnSlidIn(prev, cur); });
    const auto piggy = PiggyBank();
    EffectItem->SetActive(piggy && piggy->IsBufferFull());
}

void PiggyPopUI::OnSlidIn(int prev, int cur) {
    AccumulateGold->SetText(Core::Format("{0:#,0}", prev));
    if (cur >= prev) {
        _flipRoutine.Stop();
        _flipRoutine = StartTask(CountUp(prev, cur));
    }
    _popDownTime = StayTime;
}

Engine::Routine PiggyPopUI::CountUp(int prev, int cur) {
    // The share follows the time passed, not the number of steps. From 1000 to 2000, 0.2 seconds
    // in, it is 1 - 0.6 / 0.8 = 0.25 and the text says 1,250.
    const double end = GetRuntime().Time().fixedNow + CountTime;
    while (GetRuntime().Time().fixedNow < end) {
        const double rate = std::clamp(1 - (end - GetRuntime().Time().fixedNow) / CountTime, 0.0, 1.0);
        AccumulateGold->SetText(Core::Format("{0:#,0}", std::int64_t(std::lerp(double(prev), double(cur), rate))));
        co_await Engine::RealSeconds(CountStep);
    }
    // The loop can end before the share reaches 1, so the exact amount is written last.
    AccumulateGold->SetText(Core::Format("{0:#,0}", cur));
}

void PiggyPopUI::FadeOut() {
    HOTFIX(FadeOut);
    _popDownTween = Engine::MoveAnchoredTo(*PopItem, {PopItem->AnchoredPosition().x, *_collapsePos}, SlideTime);
    _popDownTween.OnEnd(this, [] { UIManager::Instance()->DestroyUI(UIName::PiggyPopUI); });
}

// Closes only if the stay ran out during the lesson. During the slide in the time is also 0, hence
// the check of the tween; otherwise OnFrame closes it later.
void PiggyPopUI::OnTeachEnd() {
    // The panel may have waited for nothing else.
    if (std::exchange(_isPaused, false) && _popDownTime <= 0 && !_popUpTween.IsRunning()) FadeOut();
}

void PiggyPopUI::OnAccumulated(const PiggyAccumulateGoldEvent& event) {
    HOTFIX(OnAccumulated, event);
    if (NewbieManager::Instance()->CheckNewbieTeach(NewbieSourceType::OnPiggyAccumulateGold, 0, 0,
                                                    {this, &PiggyPopUI::OnTeachEnd}))
        _isPaused = true;
    FadeIn(event.Prev, event.Current);
}
