/*
 * Moves the camera to the building space beside this component and tells the lesson which
 * transform to point at: the visible model, or else the plugin's own.
 */
#include "tutorial/screens/focus/FocusBuildingPlugin.h"

#include "base/camera/MainSceneUtility.h"
#include "base/scene/buildings/BuildingModelLoader.h"
#include "base/scene/buildings/BuildingSpace.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(FocusBuildingPlugin);

Engine::Routine FocusBuildingPlugin::Execute(const TableManager::PerformSetting& setting) {
    HOTFIX_ROUTINE(Execute, setting);
    constexpr double CameraSeconds = 0.5;
    if (const auto* const space = Get<BuildingSpace>())
        MainSceneUtility::MoveCameraToBuildingSpaceBySpaceId(space->SpaceId(), false, false, UIName::BuildingFocusUI);
    // The move itself is not awaited. The step holds for half a second of real time, even when
    // there was no BuildingSpace to move to.
    co_await Engine::RealSeconds(CameraSeconds);
}

Engine::Transform& FocusBuildingPlugin::GetTargetTransform() const {
    HOTFIX(GetTargetTransform);
    const auto* const space = Get<BuildingSpace>();
    // Stays null without a BuildingSpace, which leads to the fallback below.
    const Engine::SceneObject* const model = space ? space->buildingModelLoader->LoadedObj() : nullptr;
    // An emptied space keeps its model out of sight.
    return model && model->IsActive() ? model->GetTransform() : GetTransform();
}
