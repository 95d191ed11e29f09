/*
 * Looks up the waters and views of the global environment by kind, and switches between waters.
 * GlobalEnvironment asks EnvRTT for the views that a quality setting lists and hands them to
 * EnvOcean, which opens one water with them. Slots in the lists may be null and are skipped.
 */
#include "render/environment/EnvironmentParts.h"

#include "engine/device/Device.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "render/environment/EnvQualitySceneSettingData.h"
#include "render/ocean/BaseOceanRTTManager.h"
#include "render/ocean/BaseRTT.h"

ENGINE_COMPONENT(EnvLight);
ENGINE_COMPONENT(EnvOcean);
ENGINE_COMPONENT(EnvRTT);

BaseOceanRTTManager* EnvOcean::GetOcean(WaterType waterType) const {
    HOTFIX(GetOcean, waterType);
    for (BaseOceanRTTManager* const ocean : oceanList)
        if (ocean && ocean->GetOceanType() == waterType) return ocean;
    return nullptr;
}

BaseOceanRTTManager* EnvOcean::OpenOcean(const EnvQualitySceneSettingData& sceneSetting,
                                         const std::vector<BaseRTT*>& rttList) {
    HOTFIX(OpenOcean, sceneSetting, rttList);
    // Levels count in tens here: a device at 25 is weak, one at 30 is not.
    constexpr int ShaderModel3 = 30;
    const bool isWeakDevice = Engine::Service<Engine::Device>().facts.shaderLevel < ShaderModel3;
    BaseOceanRTTManager* chosen = nullptr;
    for (BaseOceanRTTManager* const ocean : oceanList) {
        if (!ocean) continue;
        // On a weak device this water wins over the one the setting asks for, even if that was
        // already chosen earlier in the list.
        if (isWeakDevice && ocean->GetOceanType() == WaterType::GLES2Water) {
            chosen = ocean;
            break;
        }
        if (ocean->GetOceanType() == sceneSetting.UseWater)
            chosen = ocean;
        else
            ocean->CloseOcean();
    }
    // Opening waits for the end of the loop, when the choice is final.
    if (chosen) chosen->OpenOcean(sceneSetting, rttList);
    return chosen;
}

void EnvOcean::CloseOcean() {
    HOTFIX(CloseOcean);
    for (BaseOceanRTTManager* const ocean : oceanList)
        if (ocean) ocean->CloseOcean();
}

BaseRTT* EnvRTT::GetRtt(RTTType rttType) const {
    HOTFIX(GetRtt, rttType);
    for (BaseRTT* const view : _envRTTList)
        if (view && view->GetRttType() == rttType) return view;
    return nullptr;
}

std::vector<BaseRTT*> EnvRTT::GetRttList(const std::vector<RTTType>& types) const {
    HOTFIX(GetRttList, types);
    std::vector<BaseRTT*> views;
    // Nulls are kept so that positions match: three types with the second missing give view, null,
    // view.
    for (const RTTType type : types) views.push_back(GetRtt(type));
    return views;
}
