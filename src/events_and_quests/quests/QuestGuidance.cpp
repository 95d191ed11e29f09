/*
 * Picks the quest to recommend, and turns a quest id into a jump to the matching place or window.
 * Guidance goes from the quest's row to its condition and hands Value1 to one of the GuidTo
 * methods, chosen by the condition's type. Subsystems are looked up through usedSystem, whose
 * override sits in the static _inputManager. GetOutSideQuest uses that override up, so another
 * manager has to be set again before each such call.
 */
#include "events_and_quests/quests/QuestGuidance.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/camera/MainSceneUtility.h"
#include "base/model/BuildingSystem.h"
#include "battle/stage/StageUtility.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/conditions/ConditionTypes.h"
#include "events_and_quests/quests/AchievementSystem.h"
#include "events_and_quests/quests/QuestGroup.h"
#include "research/tech/TechInitData.h"
#include "ships/ShipyardInitInfo.h"
#include "tables/base/ConditionSettings.h"
#include "tables/growth/TechSettings.h"
#include "tables/player/QuestSettings.h"
#include "tables/ships/ShipSettings.h"
#include "tutorial/NewbieSystem.h"
#include "ui/windows/UIManager.h"

using Subsystems::SystemManagerExtension;

const Subsystems::ISystemManager* QuestGuidance::usedSystem() {
    return _inputManager ? _inputManager : SystemManagerExtension::ProcessWideManager();
}

std::optional<OutsideQuestInfo> QuestGuidance::GetOutSideQuest() {
    HOTFIX_STATIC(QuestGuidance, GetOutSideQuest);
    const auto* const tutorial = SystemManagerExtension::GetSubsystem<NewbieSystem>(usedSystem());
    const auto* const government = SystemManagerExtension::GetSubsystem<AchievementSystem>(usedSystem());
    // Cleared only after both lookups, as each of them reads it through usedSystem. Clearing it
    // earlier would take the later subsystem from the process-wide manager.
    _inputManager = nullptr;
    if (const auto quest = tutorial ? tutorial->NewbieQuests().GetOutSideQuestInfo() : std::nullopt) return quest;
    // Reached when there is no tutorial system or it has no quest to offer. A missing government
    // system or quest group gives an empty result, not an error.
    return government && government->QuestGroup() ? government->QuestGroup()->GetGuidanceQuest() : std::nullopt;
}

void QuestGuidance::Guidance(int questID) {
    HOTFIX_STATIC(QuestGuidance, Guidance, questID);
    const auto* const quest = TableManager::QuestSettings::Get(questID);
    if (!quest)
        return Debug::LogError("{Can't found QuestSetting ID:" + std::to_string(questID) + ", in MainUI Guidance!}");
    const auto* const condition = quest->ConditionSetting();
    // The id in the log is worked out from the quest's row, as there is no condition to read it
    // from: a Condition of 12 is reported as 1201.
    if (!condition)
        return Debug::LogErrorFormat("QuestGuidance Fail ConditionSetting is null conditionId:{0}",
                                     quest->Condition * 100 + 1);
    // The type decides what Value1 means: the id of a building, a technology, a stage or a ship.
    switch (EConditionType(condition->Type)) {
        using enum EConditionType;
        case eBuilding_Level:
        case eSelected_Building_Level:
        case eBuilding_Count:
            return GuidToBuilding(condition->Value1);
        case eTechnology_Level:
        case eResearch_Technology:
            return GuidToTech(condition->Value1);
        case ePVE_Stage:
            return GuidToPVE(condition->Value1);
        case eProduce_Ship_once:
            return GuidToShipProduce(condition->Value1);
        // Other types are no error, so nothing is logged and the player stays where they are.
        default:
            return;
    }
}

void QuestGuidance::GuidToBuilding(int buildingID) {
    HOTFIX_STATIC(QuestGuidance, GuidToBuilding, buildingID);
    MainSceneUtility::MoveCameraToBuildingSpaceByBuildingId(buildingID, true, true, UIName::BuildingFocusUI);
}

void QuestGuidance::GuidToTech(int techId) {
    HOTFIX_STATIC(QuestGuidance, GuidToTech, techId);
    UIManager::Instance()->Show(UIName::TechUpgradeUI,
                                std::make_shared<TechUpgradeInitData>(TableManager::TechSettings::Get(techId), true));
}

void QuestGuidance::GuidToShipProduce(int shipId) {
    HOTFIX_STATIC(QuestGuidance, GuidToShipProduce, shipId);
    std::vector<BuildingSystem::Space> shipyards;
    // Without a building system the list stays empty, and the check below ends the method just as
    // it does for a port without a shipyard.
    if (const auto* const port = SystemManagerExtension::GetSubsystem<BuildingSystem>(usedSystem()))
        port->GetSpaceInfoByBuildingId(ConstantDefine::ShipyardId, shipyards, true);
    const auto* const ship = TableManager::ShipSettings::Get(shipId);
    if (shipyards.empty() || !ship) return;
    // With several shipyards the window opens for the first in the list. The ship sets only the
    // type that the window starts with.
    UIManager::Instance()->Show(
        UIName::ShipProduceUI,
        ShipyardInitInfo::Allocate(shipyards.front()->SpaceId, ShipManufactureType::Produce, EShipType(ship->Type)));
}

void QuestGuidance::GuidToPVE(int stageId) {
    HOTFIX_STATIC(QuestGuidance, GuidToPVE, stageId);
    StageUtility::SelectStage(stageId, true);
}
