#include "startup/LoginWithoutSdk.h"

#include "account/login/LoginUI.h"
#include "app/loading/PatchView.h"
#include "app/scenes/SceneManager.h"
#include "engine/device/StoredSettings.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Scene.h"
#include "ui/windows/UIManager.h"

Engine::Routine OpenLoginForm(Engine::Runtime& runtime) {
    const Engine::Scenes& scenes = runtime.GetScenes();
    const auto isShown = [&scenes] {
        return scenes.FindFirst<LoginUI>() && UIManager::Instance()->IsShow(UIName::LoginUI);
    };
    co_await Engine::Until(isShown);
    const Engine::Ref<PatchView> splash = scenes.FindFirst<PatchView>();
    if (!splash) co_return;
    // The login screen hears of the tap at once, since on a slow machine its half second is over before the scene has
    // loaded. Until then the splash goes on covering it.
    splash->OnLoginUIClick();
    scenes.FindFirst<LoginUI>()->OnFrame();
    splash->GetObject().SetActive(true);
    co_await Engine::Until([] { return !Utility::Scene::SceneManager::Instance()->IsChangingScene(); });
    if (splash) splash->OnLoginUIClick();
}

Engine::Routine LogInAsBefore(Engine::Runtime& runtime) {
    auto& stored = runtime.Service<Engine::StoredSettings>();
    if (stored.Text(LoginUI::AccountKey).empty()) stored.Set(LoginUI::AccountKey, "1");
    co_await OpenLoginForm(runtime);
    co_await Engine::Seconds(1);
    if (auto* const window = runtime.GetScenes().FindFirst<LoginUI>()) window->OnLoginButtonClicked();
}
