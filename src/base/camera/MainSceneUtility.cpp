/*
 * Turns a wish to see a building, tower or area into a camera event. A building id is first
 * resolved to a space, and on failure the player gets a hint or the log an error. Requests for
 * spaces and towers then go through SendInHomePort, which either sends the event at once or hands
 * it to the scene change. Requests for areas go straight to the event bus.
 */
#include "base/camera/MainSceneUtility.h"

#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/camera/CameraMoveEvents.h"
#include "base/model/BuildingSystem.h"
#include "core/log/Debug.h"
#include "events/bus/EventSystem.h"
#include "events_and_quests/conditions/ConditionCheck.h"
#include "events_and_quests/conditions/ConditionTypes.h"
#include "tables/base/BuildingSettings.h"
#include "tables/base/BuildingSpaceSettings.h"
#include "tables/base/ConditionSettings.h"
#include "ui/hints/HintManager.h"

namespace {

// Event needs a BundleKey, because outside the home port the event is stored in the scene bundle
// under that key.
template <class Event>
void SendInHomePort(Utility::MemoryManagement::Counted<Event> event) {
    using Utility::Scene::SceneType;
    SceneManager& scenes = *SceneManager::Instance();
    if (scenes.CurrentSceneType() == SceneType::MainScene) return EventSystem::Instance().SendEvent(std::move(event));
    scenes.LoadScene(SceneType::MainScene,
                     Utility::Scene::MakeSceneBundle({{Event::BundleKey, Engine::MakeData(std::move(event))}}));
}

// Picks the hint by the type of the condition that failed. A type without a case of its own still
// gives the player a general hint, and is logged with its ids.
void ExplainUnreachableBuilding(int buildingId, const TableManager::ConditionSetting& unmet) {
    switch (EConditionType(unmet.Type)) {
        case EConditionType::eBegin_Newbie_Chapter:
            return HintManager::PushHintMessage(HintType::Newbie, "{MainUI_unlockbuilding3}", {unmet.Value1});
        case EConditionType::eFinish_Chapter:
            return HintManager::PushHintMessage("{MainUI_Unlock02}", {unmet.Value1});
        case EConditionType::eBuilding_Level:
            return MainSceneUtility::HintBuildingLevel(unmet);
        default:
            HintManager::PushHintMessage("{MainUI_NoBuilding}", {unmet.Value1});
            Debug::LogErrorFormat(
                "condition failed, but not handle this conditionId: {0}, buildingId: {1} FailType:{2}",
                unmet.ConditionID, buildingId, EConditionType(unmet.Type));
    }
}

}  // namespace

MainSceneUtility::Space MainSceneUtility::MoveCameraToBuildingSpaceByBuildingId(int buildingId, bool focus,
                                                                                bool smoothly,
                                                                                std::optional<UIName> window) {
    // Without the building subsystem nothing is sent and no hint appears.
    const auto* const buildings = GetSubsystem<BuildingSystem>();
    if (!buildings) return nullptr;
    // A building that already stands wins, so the conditions and locks below matter only for one
    // the player does not have yet.
    if (const Space highest = buildings->GetMaxBuildingLevelSapce(buildingId))
        return MoveCameraToBuildingSpaceBySpaceId(highest->SpaceId, focus, smoothly, window);

    int spaceId = 0;
    // Fills spaceId on success. A failure means the tables offer no space for this building, which
    // is logged for designers and not shown to the player.
    if (!TableManager::AvailableBuildingSettings::GetMinAvailableSpaceId(buildingId, spaceId)) {
        Debug::LogErrorFormat("not found available space id, buildingId: {0}", buildingId, LogTag::Designer);
        return nullptr;
    }
    const auto* const row = TableManager::BuildingCitySettings::Get(spaceId);
    const TableManager::ConditionSetting* unmet = nullptr;
    // A failed check leaves the condition at fault in unmet, which the hint then reads. Conditions
    // come before the area lock, so if both stand in the way the player hears about the condition.
    // A space without a row skips this check.
    if (row && !ConditionCheck::CheckConditions(row->ConditionSettins(), unmet))
        ExplainUnreachableBuilding(buildingId, *unmet);
    else if (!buildings->IsSpaceUnlocked(spaceId))
        HintManager::PushHintMessage("{MainUI_UnlockNewAreaInfo}");
    else
        return MoveCameraToBuildingSpaceBySpaceId(spaceId, focus, smoothly, window);
    return nullptr;
}

MainSceneUtility::Space MainSceneUtility::MoveCameraToBuildingSpaceBySpaceId(int spaceId, bool focus, bool smoothly,
                                                                             std::optional<UIName> window) {
    const auto* const buildings = GetSubsystem<BuildingSystem>();
    if (!buildings) return nullptr;
    const Space space = buildings->GetSpaceInfo(spaceId);
    // The event carries only the id, so it is sent whatever the lookup above found; the space is
    // just the answer for the caller.
    SendInHomePort(MoveCameraToBuildingSpaceEvent::Allocate(spaceId, focus, smoothly, window));
    return space;
}

void MainSceneUtility::MoveCameraToCityWallTowerPosition(int index, bool smoothly, bool focus) {
    SendInHomePort(MoveToCityWallTowerEvent::Allocate(index, smoothly, focus));
}

void MainSceneUtility::MoveCameraToAreaByAreaID(int areaId) {
    // This event has no BundleKey and so cannot travel with a scene change. The move is always
    // smooth.
    EventSystem::Instance().SendEvent(MoveCameraToAreaEvent::Allocate(areaId, true));
}

void MainSceneUtility::HintBuildingLevel(const TableManager::ConditionSetting& condition) {
    const auto* const building = TableManager::BuildingSettings::Get(condition.Value1);
    if (!building) return Debug::LogErrorFormat("condition {0} names no building", condition.ConditionID);
    // Value1 is the building's id and Value2 the level: with 5 and 3, the hint gets the name of
    // building 5 and the number 3.
    HintManager::PushHintMessage("{MainUI_UnlockBuilding}", {building->Name, condition.Value2});
}
