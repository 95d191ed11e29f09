#pragma once

#include "app/GameApp.h"
#include "app/scenes/ChangeScene.h"
#include "ui/loading/LoadingMaskManager.h"

/// Covers scene changes with the loading mask, or with the loading view where the target scene asks for it. The first
/// change and the ways back to the initial scene go without the mask.
class GameApp::SceneUiHandler : public Utility::Scene::IChangeSceneUiHandler {
public:
    using SceneType = Utility::Scene::SceneType;
    using SceneBundle = Utility::Scene::SceneBundle;

    void OnOpenLoadingMask(SceneType from, SceneType to, const SceneBundle& bundle) override;
    void OnCloseLoadingMask(SceneType from, SceneType to, const SceneBundle& bundle) override;
    Engine::Routine OpenTransitionProcess(SceneType from, SceneType to, SceneBundle bundle) override;
    Engine::Routine CloseTransitionProcess(SceneType from, SceneType to, SceneBundle bundle) override;

private:
    Utility::LoadingMaskManager::Request _request;
};
