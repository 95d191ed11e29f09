/*
 * Carries out the steps that act on the game behind the windows: changing the scene, uncovering
 * it, moving its camera and loading a prefab. In the scene change, Execute repeats Try, and Try
 * waits for one of two flags that the scene manager's callbacks set. The other steps act directly
 * and then wait for the seconds in their row or for the load.
 */
#include "tutorial/perform/SceneSteps.h"

#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/web/WebViewManager.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Template.h"
#include "engine/view/Camera.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "resources/loading/LoadManager.h"
#include "tables/player/TutorialSettings.h"
#include "ui/windows/UIManager.h"

using Utility::Scene::SceneBundle;
using Utility::Scene::SceneType;

namespace Utility::Newbie {

Engine::Routine PerformChangeScene::Execute() {
    HOTFIX_ROUTINE(Execute);
    constexpr int Tries = 4;
    constexpr double Pause = 1;  // seconds
    const SceneType target{setting().MainValue};
    Debug::LogFormat("轉場至[{0}]", target);
    // Makes at most four tries with three pauses of a second between them; the waits inside Try
    // come on top.
    for (int tries = 0; tries < Tries; ++tries) {
        if (tries > 0) co_await Engine::Seconds(Pause);
        co_await Try(target);
        // OnCloseLoadingView sets this flag as well as a successful finish, so the step can end
        // before OnFinish arrives.
        if (_isChanging) co_return;
    }
    // PerformController::Play catches this and breaks the lesson off, along with those that are
    // queued.
    throw std::runtime_error("The scene " + Core::EnumText(target) + " cannot be reached");
}

Engine::Routine PerformChangeScene::Try(SceneType target) {
    SceneManager& scenes = *SceneManager::Instance();
    while (scenes.IsChangingScene()) co_await Engine::NextFrame();
    // Cleared after the wait for a change already under way, so that the result of an earlier try
    // does not count for this one.
    _isChanging = _hasFailed = false;
    _listener.OnTransitionCloseBefore = {this, &PerformChangeScene::OnCloseLoadingView};
    // A failure has to be recorded too, or the wait below would not end when the change fails.
    _listener.OnFinish = {this, [this](bool isSuccess, auto&&...) { (isSuccess ? _isChanging : _hasFailed) = true; }};
    scenes.AddSceneChangeListener(_listener);
    // When LoadScene returns false there is nothing to wait for, and Execute goes on to its next
    // try.
    if (scenes.LoadScene(target))
        while (!_isChanging && !_hasFailed) co_await Engine::NextFrame();
    scenes.RemoveSceneChangeListener(_listener);
}

void PerformChangeScene::OnCloseLoadingView(SceneType from, SceneType to, const SceneBundle& bundle) {
    HOTFIX(OnCloseLoadingView, from, to, bundle);
    _isChanging = true;
}

Engine::Routine PerformRevealBuilding::Execute() {
    HOTFIX_ROUTINE(Execute);
    // The camera stays off until Release, so later steps of the same group also execute without
    // it.
    if (Engine::Camera* const camera = UIManager::Instance()->UICamera()) camera->SetEnabled(false);
    if (WebViewManager& webView = *WebViewManager::Instance(); webView.IsOpening()) webView.CloseURL();
    co_await Engine::Seconds(setting().MainValue);
}

Engine::Routine PerformRevealBuilding::Release() {
    HOTFIX_ROUTINE(Release);
    if (Engine::Camera* const camera = UIManager::Instance()->UICamera()) camera->SetEnabled(true);
}

Engine::Routine PerformCameraSpotLight::Execute() {
    HOTFIX_ROUTINE(Execute);
    EventSystem::Instance().SendEvent(MoveToStageSpotLight::Alloc(MoveToStageSpotLight::MoveType(setting().MainValue)));
    co_await Engine::Seconds(setting().SubValue);
}

Engine::Routine PerformLoadResource::Execute() {
    HOTFIX_ROUTINE(Execute);
    const auto request = LoadManager::Instance()->LoadResource<Engine::Template>(
        Core::Format("Assets/PublicAssets/Prefabs/Newbie/{0}.prefab", setting().Content));
    co_await request;
    // A failed load is just logged, and the lesson goes on with its next step.
    if (const std::shared_ptr<Engine::Template> loaded = request->LoadedAsset())
        loaded->Instantiate();
    else
        Debug::LogErrorFormat("{0} does not load", request->Path(), LogTagEx::Newbie);
}

}  // namespace Utility::Newbie
