/*
 * Switches the loading view on and off around scene changes and around windows that open or close
 * behind it. The routines first wait until the view has registered itself through SetPatchView,
 * then start one of the view's own processes and wait for its end. As another cover may begin
 * during that wait, the view is hidden afterwards only if its cover count is still the same.
 */
#include "app/loading/PatchView.h"
#include "core/log/Debug.h"
#include "resources/patch/PatchManager.h"
#include "ui/windows/UIManager.h"

// The loading view and what happens behind it.

namespace Utility::Resource {

using Scene::SceneBundle;
using Scene::SceneType;

void PatchManager::Initialize() {
    if (_isInitialized) return;
    _isInitialized = true;
    if (!_patchView) UI::UIManager::Instance()->Show(UIName::PatchView, false);
}

void PatchManager::SetPatchView(PatchView& view) {
    _patchView = &view;
    view.GetObject().SetActive(false);
    view.GetObject().SurviveSceneLoads();
}

Engine::Routine PatchManager::UntilThereIsAView() {
    while (!_patchView) {
        CommonUtility::Debug::Log("waiting patch view !!!");
        co_await Engine::NextFrame();
    }
}

Engine::Routine PatchManager::ShowPatchView(SceneType from, SceneType to, SceneBundle bundle) {
    co_await UntilThereIsAView();
    _patchView->GetObject().SetActive(true);
    const Engine::RoutineHandle process =
        _patchView->StartRoutine(_patchView->StartBeginProcess(from, to, std::move(bundle)));
    co_await process;
}

Engine::Routine PatchManager::HidePatchView(SceneType from, SceneType to, SceneBundle bundle) {
    co_await UntilThereIsAView();
    const Engine::RoutineHandle process =
        _patchView->StartRoutine(_patchView->StartCloseProcess(from, to, std::move(bundle)));
    const int cover = _patchView->Covers();
    co_await process;
    // After the first change the view stays on as the splash; PatchView::OnLoginUIClick switches
    // it off later.
    const bool staysAsSplash = from == SceneType::InitialScene && to == SceneType::LoginScene;
    if (_patchView && !staysAsSplash && cover == _patchView->Covers()) HidePatchViewDirectly();
}

void PatchManager::HidePatchViewDirectly() {
    if (_patchView) _patchView->GetObject().SetActive(false);
}

Engine::Routine PatchManager::TaskPatchView(Engine::Routine routine) {
    co_await UntilThereIsAView();
    _patchView->GetObject().SetActive(true);
    const Engine::RoutineHandle process = _patchView->StartRoutine(_patchView->StartTaskProcess(std::move(routine)));
    // Read after the start, because StartTaskProcess raises the count itself before its first
    // wait. With 3 covers so far this reads 4; the earlier 3 would never match, and the view would
    // stay on.
    const int cover = _patchView->Covers();
    co_await process;
    if (_patchView && cover == _patchView->Covers()) HidePatchViewDirectly();
}

Engine::Routine PatchManager::DoPatchShow(UIName name, Engine::DataPtr initData) {
    UI::UIManager::Instance()->Show(name, std::move(initData));
    // TaskPatchView uncovers the screen when this routine ends, so the window gets a second to
    // open unseen.
    co_await Engine::Seconds(1);
}

Engine::Routine PatchManager::DoPatchHide(UIName name) {
    UI::UIManager::Instance()->DestroyUI(name);
    co_await Engine::Seconds(1);
}

void PatchManager::PatchShow(UIName name, Engine::DataPtr initData) {
    StartRoutine(TaskPatchView(DoPatchShow(name, std::move(initData))));
}

void PatchManager::PatchHide(UIName name, Engine::DataPtr) {
    StartRoutine(TaskPatchView(DoPatchHide(name)));
}

}  // namespace Utility::Resource
