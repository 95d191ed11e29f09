/*
 * Brings up the tutorial's sea while the loading asks for its progress. InitProcess steps through
 * the states: None leads to Loading, which starts Prepare, and Prepare sets Finish once the sea
 * has been shown or has failed. From then on InitProcess reports 1 and OnFrame steps the way out.
 * The camera and the environment are shared, so this scene switches them on for itself and off
 * again when it goes.
 */
#include "tutorial/scene/NewbieSceneEntry.h"

#include "core/log/Debug.h"
#include "engine/loop/Log.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "render/environment/GlobalEnvironment.h"
#include "world/scene/entry/WorldMapCameraController.h"
#include "world/scene/entry/WorldSceneSharedResourceManager.h"
#include "world/scene/marches/MarchManager.h"
#include "world/scene/placing/WorldMapUiController.h"

ENGINE_COMPONENT(NewbieSceneEntry);

void NewbieSceneEntry::OnAwake() {
    HOTFIX(OnAwake);
    _sharedRes = WorldSceneSharedResourceManager::Instance();
}

float NewbieSceneEntry::InitProcess(SceneType from, SceneType to, const SceneBundle& bundle) {
    HOTFIX(InitProcess, from, to, bundle);
    using enum NewbieSceneInitState;
    switch (_state.Tick()) {
        case None:
            _state.Transit(Loading);
            return 0;
        case Loading:
            // Loading is ticked again and again until Prepare is done, so the task is started only
            // on entering the state.
            if (_state.Entering()) StartTask(Prepare());
            return 0;
        case Finish:
            return 1;
    }
    return 0;
}

/// The lessons go on without a sea, and the loading screen would stay for ever.
Engine::Routine NewbieSceneEntry::Prepare() {
    try {
        co_await ShowSea();
    } catch (const std::exception&) {
        CommonUtility::Debug::LogError(Engine::ExceptionText());
    }
    // Stands after the catch, so that success and failure both lead to Finish.
    _state.Transit(NewbieSceneInitState::Finish);
}

Engine::Routine NewbieSceneEntry::ShowSea() {
    HOTFIX_ROUTINE(ShowSea);
    // Has to be awaited first, because the camera controller is read from these resources right
    // after it.
    co_await _sharedRes->InitializeForNewbie();
    WorldMapCameraController* const camera = _sharedRes->worldMapCameraController;
    // A missing camera doesn't stop the rest: the environment and the labels are still set up.
    if (camera) {
        camera->cameraTranslateTransform->GetObject().SetActive(true);
        camera->MoveTargetPositionToScreenCenter(_viewTarget->Position());
    }
    if (GlobalEnvironment::IsInitialized()) GlobalEnvironment::Instance()->SetActive(true);
    if (camera) {
        camera->ConnectToPostRenderManager();
        _marchManager->CameraController = camera;
    }
    co_await _worldUiController->Initialize();
    co_await Engine::NextFixedFrame();
}

void NewbieSceneEntry::OnFrame() {
    HOTFIX(OnFrame);
    if (_state.Current() == NewbieSceneInitState::Finish) _wayOut.Step();
}

void NewbieSceneEntry::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    SceneEntry::OnDestroyFromBase();
    // Checked again here, as the scene can go before ShowSea has got this far.
    if (_sharedRes && _sharedRes->worldMapCameraController)
        _sharedRes->worldMapCameraController->cameraTranslateTransform->GetObject().SetActive(false);
    if (GlobalEnvironment::IsInitialized()) GlobalEnvironment::Instance()->SetActive(false);
}
