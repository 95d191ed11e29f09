/*
 * Turns the current tutorial chapter and its condition into one of three state names and hands
 * that to the state changer. Creation and both space events lead to Refresh, which works the state
 * out anew and keeps no copy of it.
 */
#include "tutorial/NewbieQuestGuidanceItem.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/BuildingEvents.h"
#include "tables/GameSources.h"
#include "tables/base/ConditionSettings.h"
#include "tables/player/TutorialSettings.h"
#include "tutorial/NewbieSystem.h"
#include "ui/switches/FiniteStateChanger.h"

ENGINE_COMPONENT(NewbieQuestGuidanceItem);

void NewbieQuestGuidanceItem::OnCreated() {
    HOTFIX(OnCreated);
    RegisterListener<OnReceiveSpaceInfo>(&NewbieQuestGuidanceItem::Refresh);
    RegisterListener<OnSpaceInfoChanged>(&NewbieQuestGuidanceItem::Refresh);
    Refresh();
}

void NewbieQuestGuidanceItem::Refresh() {
    HOTFIX(Refresh);
    _stateChanger->Change(CurrentState());
}

std::string NewbieQuestGuidanceItem::CurrentState() {
    HOTFIX_STATIC(NewbieQuestGuidanceItem, CurrentState);
    const auto* const tutorial = GetSubsystem<NewbieSystem>();
    const auto* const chapter =
        tutorial ? TableManager::NewbieSettings::Get(tutorial->NewbieQuests().CurrentChapterId()) : nullptr;
    // Both a missing tutorial system and a chapter id without a row in the table end here.
    if (!chapter) return "NoQuests";
    const auto* const condition = TableManager::ConditionSettings::Get(chapter->ConditionID);
    // A chapter whose condition has no row counts as open.
    const bool isOpen =
        !condition || TableManager::CheckCondition(condition->Type, condition->Value1, condition->Value2);
    return isOpen ? "Unlock" : "Lock";
}
