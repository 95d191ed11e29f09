/*
 * At the start, the main spots below each group's area are collected as prerequisites, and a map
 * leads from each spot's id back to its group. After that, a state change raised by
 * BuildingSpotControlManager leads through the map to one group, which is checked again. The map
 * holds indices into spotGroups, so a change to that list calls for collecting again.
 */
#include "base/scene/spots/BuildingSpotGroupControl.h"

#include "base/scene/spots/BuildingSpotControl.h"
#include "base/scene/spots/BuildingSpotControlManager.h"
#include "engine/script/Hotfix.h"

using SpotState = BuildingSpotControl::BuildingState;

ENGINE_COMPONENT(BuildingSpotGroupControl);

void BuildingSpotGroupControl::OnStart() {
    HOTFIX(OnStart);
    CollectBindingPrerequiste();
    BuildingSpotControlManager::Instance().OnBuildingStateChange.Add(this,
                                                                     &BuildingSpotGroupControl::OnBuildingStateChange);
    for (auto& group : spotGroups) {
        // The check comes first because the state chosen below depends on the flag it may set.
        UpdateGroupState(&*group);
        const SpotState state = group->unlockable ? SpotState::Empty : SpotState::Locked;
        if (group->Unlocker && group->Unlocker->CurrentState() != state)
            group->Unlocker->UpdateBuildingRenderingMode(state, true);
    }
}

void BuildingSpotGroupControl::CollectBindingPrerequiste() {
    HOTFIX(CollectBindingPrerequiste);
    // Everything is rebuilt from nothing, so a repeated call leaves no duplicates.
    checkingMap.clear();
    for (std::size_t index = 0; index < spotGroups.Size(); ++index) {
        UnlockGroup& group = *spotGroups[index];
        group.prerequisiteControls.clear();
        if (!group.buildingAreaGroup) continue;
        for (auto* const spot :
             group.buildingAreaGroup->GetAllInChildren<BuildingSpotControl>(Engine::Inactive::Include))
            if (spot->buildType == BuildingSpotControl::BuildingType::Main) {
                group.prerequisiteControls.emplace_back(spot);
                checkingMap[spot->GetId()] = index;
            }
    }
}

void BuildingSpotGroupControl::UpdateGroupState(UnlockGroup* group) {
    HOTFIX(UpdateGroupState, group);
    const auto isBuilt = [](const auto& spot) { return spot && spot->CurrentState() == SpotState::Built; };
    // A group without prerequisites passes at once, since all_of is true for an empty list. With
    // two main spots, one Built and one Empty, it stays locked until the second is Built. A spot
    // that has gone counts as not built.
    if (group->unlockable || !std::ranges::all_of(group->prerequisiteControls, isBuilt)) return;
    group->unlockable = true;
    if (group->Unlocker) group->Unlocker->ShowUI(nullptr);
}

void BuildingSpotGroupControl::OnBuildingStateChange(BuildingSpotControl& control) {
    HOTFIX(OnBuildingStateChange, control);
    // Spots that are no prerequisite are not in the map, and a change to a state other than Built
    // cannot complete a group.
    if (const auto found = checkingMap.find(control.GetId());
        found != checkingMap.end() && control.CurrentState() == SpotState::Built)
        UpdateGroupState(&*spotGroups[found->second]);
}
