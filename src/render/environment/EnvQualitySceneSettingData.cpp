/*
 * Carries settings between live ocean objects and data assets: the SaveEnv methods read them out,
 * SetUpEnv and SetupEnv write them back. Each pair has to cover the same fields, or a saved value
 * would never be applied.
 */
#include "render/environment/EnvQualitySceneSettingData.h"

#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"
#include "render/ocean/BaseOceanRTTManager.h"
#include "render/ocean/BaseRTT.h"

ENGINE_ASSET(EnvQualitySceneSettingData);

void EnvCameraData::SaveEnv(RTTType rttType, const Engine::Camera& camera) {
    HOTFIX(SaveEnv, rttType, camera);
    // The camera doesn't know its view type, so the caller supplies it; GetEnvCamera later
    // searches by it.
    CameraRttType = rttType;
    _cameraClearFlags = camera.clearMode.Get();
    _cullingMask = camera.cullingMask.Get();
    _filedOfView = camera.fieldOfView.Get();
}

void EnvCameraData::SetUpEnv(BaseRTT& rtt) const {
    HOTFIX(SetUpEnv, rtt);
    auto* const camera = rtt.Get<Engine::Camera>();
    if (!camera) return;
    camera->clearMode = _cameraClearFlags.Get();
    camera->cullingMask = _cullingMask.Get();
    camera->fieldOfView = _filedOfView.Get();
}

void EnvOceanSettingData::SaveEnv(const BaseOceanRTTManager& ocean) {
    HOTFIX(SaveEnv, ocean);
    TransData->SaveTrans(ocean.GetTransform());
    ClipPlaneOffset = ocean._clipPlaneOffset.Get();
    MaxOceanDepth = ocean._maxOceanDepth.Get();
    OceanHeight = ocean._oceanHeight.Get();
}

void EnvOceanSettingData::SetupEnv(BaseOceanRTTManager& ocean) const {
    HOTFIX(SetupEnv, ocean);
    TransData->SetUpTrans(ocean.GetTransform());
    ocean._clipPlaneOffset = ClipPlaneOffset.Get();
    ocean._maxOceanDepth = MaxOceanDepth.Get();
    ocean._oceanHeight = OceanHeight.Get();
}

const EnvCameraData* EnvQualitySceneSettingData::GetEnvCamera(RTTType rttType) const {
    HOTFIX(GetEnvCamera, rttType);
    // The result is still owned by the list, so it is valid only while an entry there, or another
    // owner, keeps it alive.
    for (const auto& camera : *EnvCameraList)
        if (camera && camera->CameraRttType == rttType) return camera.get();
    return nullptr;
}

void EnvQualitySceneSettingData::Copy(const EnvQualitySceneSettingData& other) {
    HOTFIX(Copy, other);
    // Object references are kept as they are, and SharedList copies only its pointer. Adding a
    // view to the copy's EnableRTTList therefore adds it to the original too, whereas
    // SharedList::Write gives one side a new list.
    Engine::CopyRecord(*this, other, [](Engine::Object* same) { return same; });
}
