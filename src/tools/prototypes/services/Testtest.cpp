#include "tools/prototypes/services/Testtest.h"

#include "account/screens/notifications/NotificationUI.h"
#include "app/GameApp.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/loop/Runtime.h"
#include "engine/object/SceneObject.h"
#include "engine/object/Transform.h"
#include "player/system/PlayerSystem.h"
#include "tools/prototypes/services/LoadingTests.h"

ENGINE_COMPONENT(Testtest);

void Testtest::OnStart() {
    if (GameApp::IsInitialized()) return ShowGift();
    GetTransform().SetParent(nullptr);
    GetObject().SurviveSceneLoads();
    LoadManagerTest::GoToLogin();
    StartRoutine(ShowInTheGame());
}

Engine::Routine Testtest::ShowInTheGame() {
    co_await Engine::Until([] {
        const auto* const player = GetSubsystem<PlayerSystem>();  // one who is logged in
        return player && player->IsReady() && !Utility::Scene::SceneManager::Instance()->IsChangingScene();
    });
    ShowGift();
}

void Testtest::ShowGift() {
    const auto logs = [this](const char* text) {
        return NotificationUI::Action(this,
                                      [this, text] { GetRuntime().GetLog().Write(Engine::LogLevel::Info, text); });
    };
    NotificationUI::ShowSpecialGift("Title", "Upper text", "Lower text", logs("123"), logs("456"));
}
