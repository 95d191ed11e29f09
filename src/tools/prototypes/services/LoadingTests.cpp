#include "tools/prototypes/services/LoadingTests.h"

#include "app/GameApp.h"
#include "app/scenes/SceneManager.h"
#include "engine/template/Operations.h"
#include "resources/loading/LoadManager.h"
#include "resources/loading/LoadSceneRequest.h"

ENGINE_COMPONENT(LoadingMaskTest);
ENGINE_OPERATION(LoadingMaskTest, ShowLoadingMask);
ENGINE_OPERATION(LoadingMaskTest, Dismiss);
ENGINE_COMPONENT(LoadManagerTest);
ENGINE_OPERATION(LoadManagerTest, ChangeToLogin);
ENGINE_COMPONENT(LoadUISceneTest);
ENGINE_OPERATION(LoadUISceneTest, LoadUIScnene);

using Utility::Resource::LoadManager;

void LoadingMaskTest::ShowLoadingMask() {
    _requestList.push_back(Utility::LoadingMaskManager::Instance()->Show("aaaaaa"));
}

void LoadingMaskTest::Dismiss() {
    for (auto& request : _requestList) request.Dismiss();
}

void LoadManagerTest::GoToLogin() {
    using namespace Utility::Scene;
    SceneManager& scenes = *SceneManager::Instance();
    if (GameApp::IsInitialized())
        scenes.LoadScene(SceneType::LoginScene);
    else  // the game starts first
        scenes.LoadInitScene(MakeSceneBundle({{"BackSceneType", Engine::MakeData(SceneType::LoginScene)},
                                              {"ForInitializeGameApp", Engine::MakeData(true)}}));
}

void LoadUISceneTest::OnStart() {
    LoadManager::Instance();  // makes it
}

void LoadUISceneTest::LoadUIScnene() {
    LoadManager::Instance()->LoadScene("TestDownloadScene", Engine::LoadScene::Beside);
}
