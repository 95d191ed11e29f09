/*
 * One alpha value drives all the names: a drag sets it to 1, and the release starts a routine that
 * waits and then lowers it to 0. Each change goes through the overlap test before it reaches the
 * plates. Window and cutscene events switch the whole canvas on top of this, so a name needs both
 * the canvas and an alpha above 0 to be seen. Plates come from a queue of free ones, and a new one
 * is cloned from the template when that queue has none.
 */
#include "base/scene/entry/MainSceneUiController.h"

#include "app/CommonNames.h"
#include "base/scene/buildings/BuildingSpace.h"
#include "base/scene/buildings/BuildingSpaceController.h"
#include "base/scene/buildings/ScenePin.h"
#include "engine/input/Fingers.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Image.h"
#include "events/catalogue/CutsceneEvents.h"
#include "events/catalogue/WindowEvents.h"
#include "render/devtools/DemoSwitches.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(MainSceneUiController);

void MainSceneUiController::OnEnabled() {
    auto& fingers = Engine::Service<Engine::Fingers>();
    fingers.onHeld.Add(this, &MainSceneUiController::OnFingerSet);
    fingers.onUp.Add(this, &MainSceneUiController::OnFingerUp);
    // The alpha starts at 1, so after the first enabling the names stay for the delay and then
    // fade without any touch.
    FadeOutNameText(false);
    RegisterListener<Utility::UI::OnUIVisibleChangeEvent>(&MainSceneUiController::OnUIVisibleChange);
    RegisterListener(&MainSceneUiController::OnCutsceneShow);
}

void MainSceneUiController::OnDisableFromBase() {
    auto& fingers = Engine::Service<Engine::Fingers>();
    fingers.onHeld.RemoveOwnedBy(this);
    fingers.onUp.RemoveOwnedBy(this);
    UnregisterAllEvent();
}

Engine::Routine MainSceneUiController::Initialize() {
    _isCutsceneShown = false;  // one may have ended while the port was hidden
    ScenePin::ShowWithWindows(*nameCanvas);
    nameCanvas->SetEnabled(true);
    // Before this has finished, a request for a plate returns null unless a free one is queued, as
    // there is nothing to clone.
    co_await nameTemplate->UntilLoaded();
}

// The pool.

BuildingNameView* MainSceneUiController::CreateBuildingNameView(const Engine::Transform& anchor) {
    BuildingNameView* view = nullptr;
    // The pop follows each look, also the one that finds a plate, so the plate taken leaves the
    // queue. Entries that have become null are dropped on the way: from null, A, B the loop takes
    // A and leaves B.
    for (; !view && !_nameViewQueue.empty(); _nameViewQueue.pop_front()) view = _nameViewQueue.front();
    if (!view) {
        const auto original = nameTemplate->IsLoaded() ? nameTemplate->GetData() : nullptr;
        if (!original) return nullptr;
        view = original->GetObject().Clone(&viewRoot->GetObject()).Get<BuildingNameView>();
        // Done once for each clone; a plate from the queue already has its name root.
        view->ChangeNameRoot(*nameRoot);
    }
    view->GetObject().SetActive(true);
    view->SetPosition(anchor.Position());
    return view;
}

void MainSceneUiController::RecycelBuildingNameView(BuildingNameView& view) {
    // A plate may be handed back only once: the queue does not look for duplicates, and a second
    // entry would lend the same plate to two anchors.
    _nameViewQueue.emplace_back(view);
    view.GetObject().SetActive(false);
}

// Fading.

void MainSceneUiController::FadeOutNameText(bool now) {
    // Two fades at once would both write the alpha, so the old one ends first; this also starts
    // the delay afresh.
    _hideCanvusRoutine.Stop();
    _hideCanvusRoutine = StartRoutine(DoFadeOut(now));
}

Engine::Routine MainSceneUiController::DoFadeOut(bool now) {
    if (!now) co_await Engine::Seconds(hideCanvusDelay);
    // A fade that was broken off may have left the alpha below 1; starting from there avoids a
    // jump. From 1, with a duration of 0.5 and 0.2 seconds elapsed, the alpha is 1 - 0.4 = 0.6.
    const float from = _nameAlpha;
    // A duration of about zero skips the loop, and with it the division, and the names vanish at
    // once.
    for (float elapsed = 0; elapsed < fadeOutDuration && fadeOutDuration >= 0.00001f;) {
        SetNameAlpha(from * (1 - elapsed / fadeOutDuration));
        co_await Engine::NextFrame();
        elapsed += GetRuntime().Time().delta;
    }
    // The loop stops before it has written a full 0, and OnFrame goes on testing overlaps until
    // the alpha is exactly that.
    SetNameAlpha(0);
    if (Engine::Service<DemoSwitches>().DemoMode) nameCanvas->SetEnabled(false);
}

void MainSceneUiController::SetNameAlpha(float alpha) {
    _nameAlpha = alpha;
    ShowNames();
}

void MainSceneUiController::ShowNames() {
    // A plate gets the alpha only if it overlaps none accepted before it, so the order of the
    // spaces decides. A rejected plate blocks nobody: if A overlaps B and B overlaps C, but A and
    // C are apart, then A and C show.
    std::vector<const BuildingNameView*> shown;
    spaceController->ForEachSpace([&](const BuildingSpace& space) {
        BuildingNameView* const view = space.NameView();
        if (!view) return;
        const bool isFree =
            std::ranges::none_of(shown, [=](const auto* other) { return other->OverlapsNameOf(*view); });
        view->SetBuildingNameAlpha(isFree ? _nameAlpha : 0);
        if (isFree) shown.push_back(view);
    });
}

void MainSceneUiController::OnFrame() {
    // Covers the frames in which the alpha stands still, such as the delay before a fade.
    if (_nameAlpha > 0) ShowNames();  // the view may glide on
}

void MainSceneUiController::OnFingerSet(const Engine::FingerPtr& finger) {
    // A finger that has moved no further than the threshold counts as a tap and brings up no
    // names.
    if (finger->StartedOverInterface() || Length(finger->MovementSinceStart()) <= showNameDistanceThreshold) return;
    SetNameAlpha(1);
    // A delay or fade left from the last release would otherwise lower the alpha during the drag.
    _hideCanvusRoutine.Stop();
}

void MainSceneUiController::OnFingerUp(const Engine::FingerPtr& finger) {
    if (!finger->StartedOverInterface()) FadeOutNameText(false);
}

// Hiding.

void MainSceneUiController::HideUi() {
    // The alpha stays where the fade had brought it, and ShowUi starts a new fade from there.
    _hideCanvusRoutine.Stop();
    nameCanvas->SetEnabled(false);
}

void MainSceneUiController::ShowUi() {
    nameCanvas->SetEnabled(!Engine::Service<DemoSwitches>().DemoMode);
    // The scaler ends up enabled either way; going through disabled makes it run its enabling
    // again.
    nameCanvasScaler->SetEnabled(false);
    nameCanvasScaler->SetEnabled(true);
    FadeOutNameText(false);
}

bool MainSceneUiController::IsBuildingWindowShown() {
    const UIManager& windows = *UIManager::Instance();
    return windows.IsShow(UIName::BuildingFocusUI) || windows.IsShow(UIName::CommonBuildingUI) ||
           windows.IsShow(UIName::CityWallRepair);
}

void MainSceneUiController::OnCutsceneShow(const CutsceneShowEvent& event) {
    // Kept in a field because later window events have to respect it too.
    _isCutsceneShown = event.doClose;
    OnUIVisibleChange();
}

void MainSceneUiController::OnUIVisibleChange() {
    // Both conditions are looked at on every event, so closing a building's window during a
    // cutscene does not bring the names back.
    _isCutsceneShown || IsBuildingWindowShown() ? HideUi() : ShowUi();
}
