/*
 * Shows and dismisses the loading mask around a scene change and leaves the transition view to the
 * PatchManager. Opening and closing put the same question to HasMask, so both must be given the
 * same pair of scenes.
 */
#include "app/SceneUiHandler.h"

#include "resources/patch/PatchManager.h"

using Utility::LoadingMaskManager;
using Utility::Resource::PatchManager;

namespace {

bool HasMask(Utility::Scene::SceneType from, Utility::Scene::SceneType to) {
    using enum Utility::Scene::SceneType;
    // InitialScene to LoginScene gives false, while InitialScene to any other later scene gives
    // true.
    return to != InitialScene && !(from == InitialScene && to == LoginScene);
}

}  // namespace

void GameApp::SceneUiHandler::OnOpenLoadingMask(SceneType from, SceneType to, const SceneBundle&) {
    if (!HasMask(from, to)) return;
    // A request left over from an earlier change is given back before the new one replaces it.
    _request.Dismiss();
    _request = LoadingMaskManager::Instance()->Show("ChangeSceneUiHandler");
}

void GameApp::SceneUiHandler::OnCloseLoadingMask(SceneType from, SceneType to, const SceneBundle&) {
    if (HasMask(from, to)) _request.Dismiss();
}

Engine::Routine GameApp::SceneUiHandler::OpenTransitionProcess(SceneType from, SceneType to, SceneBundle bundle) {
    co_await PatchManager::Instance()->ShowPatchView(from, to, std::move(bundle));
}

Engine::Routine GameApp::SceneUiHandler::CloseTransitionProcess(SceneType from, SceneType to, SceneBundle bundle) {
    // Runs on the application, whose object survives scene loads, so the closing is not tied to a
    // scene's own object.
    const Engine::RoutineHandle process =
        GameApp::Instance()->StartRoutine(PatchManager::Instance()->HidePatchView(from, to, std::move(bundle)));
    co_await process;
}
