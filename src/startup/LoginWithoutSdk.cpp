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
    // At once: the login screen's half second may be over before its scene has finished loading.
    const auto isShown = [&scenes] {
        return scenes.FindFirst<LoginUI>() && UIManager::Instance()->IsShow(UIName::LoginUI);
    };
    co_await Engine::Until(isShown);
    if (auto* const splash = scenes.FindFirst<PatchView>()) splash->OnLoginUIClick();
}

Engine::Routine LogInAsBefore(Engine::Runtime& runtime) {
    auto& stored = runtime.Service<Engine::StoredSettings>();
    if (stored.Text(LoginUI::AccountKey).empty()) stored.Set(LoginUI::AccountKey, "1");
    co_await OpenLoginForm(runtime);
    co_await Engine::Until([] { return !Utility::Scene::SceneManager::Instance()->IsChangingScene(); });
    co_await Engine::Seconds(1);
    if (auto* const window = runtime.GetScenes().FindFirst<LoginUI>()) window->OnLoginButtonClicked();
}
