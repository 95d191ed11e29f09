/*
 * Builds a quest's title in two passes: the translated name goes through GetConditionName, and
 * that result is translated again. A name without a translation is returned unchanged.
 */
#include "events_and_quests/screens/quests/QuestTexts.h"

#include "app/CommonNames.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/player/QuestSettings.h"

std::string QuestTitle(const TableManager::QuestSetting& quest) {
    std::string translated;
    if (!LocalizationManager::GetTextValue(quest.Name, translated)) return quest.Name;
    return LocalizationManager::GetTextValue(quest.GetConditionName(translated));
}
