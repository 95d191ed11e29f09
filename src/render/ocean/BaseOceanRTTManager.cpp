/*
 * Opens and closes one sea and, while it is open, drives its views. Opening stores the material,
 * releases the views held so far, attaches the new ones and registers with the PostRenderManager.
 * The views in rtts can be shared with other oceans, so one counts as held only while its
 * RTTInterface is this object. destMaterial has to be set before a view is attached, since
 * attaching calls back into SetUpRtt, which reads it.
 */
#include "render/ocean/BaseOceanRTTManager.h"

#include "core/log/Debug.h"
#include "engine/render/Graphics.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Collider.h"
#include "render/environment/EnvQualitySceneSettingData.h"
#include "render/environment/QdrShaderDefine.h"
#include "render/ocean/BaseRTT.h"
#include "render/post/PostRenderManager.h"

ENGINE_COMPONENT(BaseOceanRTTManager);

void BaseOceanRTTManager::OpenOcean(const EnvQualitySceneSettingData& setting, const std::vector<BaseRTT*>& rttList) {
    HOTFIX(OpenOcean, setting, rttList);
    GetObject().SetActive(true);
    destMaterial = setting.OceanMaterial;
    SetupOceanMaterial(destMaterial);
    // Has to come before rtts is replaced, because it walks the old list. A view that is in both
    // lists gives its texture back here and borrows one again when it is attached below.
    DetachViews();
    rtts.assign(rttList.begin(), rttList.end());
    for (BaseRTT* const view : rttList) {
        if (!view) {
            CommonUtility::Debug::LogErrorFormat("A view of the ocean {0} is missing", GetObject().Name());
            continue;
        }
        // Runs SetUpRtt before it returns, so the view is shown and bound by the time SetUpEnv
        // gets it.
        view->SetRTTManager(this);
        if (const EnvCameraData* const camera = setting.GetEnvCamera(view->GetRttType())) camera->SetUpEnv(*view);
    }
    if (const auto& placement = setting.OceanSetting.Get()) placement->SetupEnv(*this);
    if (PostRenderManager* const manager = PostRenderManager::Instance()) {
        // The relay would list it once more for each opening.
        manager->RemoveCameraEventHandlerInterface(*this);
        manager->AddCameraEventHandlerInterface(*this);
        manager->AddRTTManager(*this);
    }
    OpenOceanTempleMethod(setting, rttList);
}

void BaseOceanRTTManager::CloseOcean() {
    HOTFIX(CloseOcean);
    DetachViews();
    GetObject().SetActive(false);
    if (PostRenderManager* const manager = PostRenderManager::Instance()) {
        manager->RemoveCameraEventHandlerInterface(*this);
        manager->RemoveRTTManager(*this);
    }
}

void BaseOceanRTTManager::DetachViews() {
    HOTFIX(DetachViews);
    for (BaseRTT* const view : rtts) {
        // The oceans share their views, and another one may have taken this one since.
        if (!view || view->RTTInterface() != this) continue;
        // The entry stays in rtts and the view keeps its manager, so a second close comes through
        // here again and finds no bindings left to clear.
        view->DestroyRTT();
        view->GetObject().SetActive(false);
    }
}

void BaseOceanRTTManager::SetUpRtt(BaseRTT& view) {
    HOTFIX(SetUpRtt, view);
    view.GetObject().SetActive(true);
    view.SetRTT(destMaterial);
}

void BaseOceanRTTManager::CameraPreCull() {
    HOTFIX(CameraPreCull);
    for (BaseRTT* const view : rtts)
        if (view) view->RenderRT();
}

void BaseOceanRTTManager::OnFrame() {
    HOTFIX(OnFrame);
    Engine::ShaderValues& globals = Engine::Service<Engine::Graphics>().values;
    ProcessExtedGlobalShaderSetting(globals);
    // The default depth of 0.5 gives 2 here.
    globals.Set(QdrShaderDefine::F__ReciprocalDepthLimit, GetReciprocalDepthLimit());
}

Engine::Color BaseOceanRTTManager::GetDeepWaterColor() const {
    HOTFIX(GetDeepWaterColor);
    const Engine::NameId name = QdrShaderDefine::C_DeepWaterColor;
    return destMaterial && destMaterial->Has(name) ? destMaterial->GetColor(name) : Engine::Color::Black();
}

Engine::Collider* BaseOceanRTTManager::GetCollider() const {
    HOTFIX(GetCollider);
    return Get<Engine::Collider>();
}
