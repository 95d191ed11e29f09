/*
 * Brings up the managers that the port's objects depend on in two stages: loading and
 * instantiation on creation, then input and the link from the area controller to the camera
 * controller on start.
 */
#include "base/scene/entry/MainScenePreview.h"

#include "app/settings/LoadConfigSaveData.h"
#include "base/scene/areas/AreaController.h"
#include "base/scene/camera/MainSceneCameraController.h"
#include "render/environment/InstantiateManager.h"
#include "resources/bundles/AssetBundleManager.h"
#include "resources/patch/PatchManager.h"
#include "services/input/InputManager.h"

ENGINE_COMPONENT(MainScenePreview);

void MainScenePreview::OnCreated() {
    using namespace Utility::Resource;
    // Without local bundles neither the patch manager nor the bundle manager is started here;
    // instantiation is set up in both cases.
    if (LoadConfigSaveData::ActiveConfigData().UseLocalAssetBundle()) {
        PatchManager::Instance()->Initialize();
        AssetBundleManager::Instance()->Initialize();
        PatchManager::Instance()->SetServerTypeReady(true);
    }
    InstantiateManager::Instance()->Initialize();
    InstantiateManager::Instance()->SetShoudInstantiateNow(true);
}

void MainScenePreview::OnStart() {
    Utility::Input::InputManager::Instance()->Initialize();
    // With no camera controller set, the area controller is handed an empty one.
    if (mainSceneAreaController) mainSceneAreaController->cameraController = camController.Get();
}
