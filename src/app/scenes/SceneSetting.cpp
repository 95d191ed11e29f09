/*
 * Picks out the subsystems that a scene switches on or off, in the order of its list.
 */
#include "app/scenes/SceneSetting.h"

#include "engine/template/AssetFields.h"

namespace Utility::Scene {

ENGINE_ASSET(SceneSetting);

std::vector<SubsystemType> SceneInfo::Subsystems(bool areActive, const SceneInfo* unlike) const {
    std::vector<SubsystemType> subsystems;
    for (const auto& info : subsystemInfos) {
        // With another scene given, a subsystem that it omits or lists the same way is dropped.
        if (info->isActive != areActive || (unlike && !unlike->Lists(info->typeName, !areActive))) continue;
        // A name that matches no SubsystemType is passed over without a message.
        if (const auto type = Core::EnumFromName<SubsystemType>(info->typeName.Get())) subsystems.push_back(*type);
    }
    return subsystems;
}

bool SceneInfo::Lists(const std::string& typeName, bool isActive) const {
    for (const auto& info : subsystemInfos)
        if (info->typeName.Get() == typeName && info->isActive == isActive) return true;
    return false;
}

}  // namespace Utility::Scene
