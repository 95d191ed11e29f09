/*
 * Joins a quest with its table setting, looked up once, so that IsFinish can judge the current
 * progress without another search.
 */
#include "events_and_quests/screens/boards/PeriodicItemInfo.h"

#include "engine/script/Hotfix.h"
#include "events_and_quests/activities/PeriodicQuestList.h"
#include "tables/player/QuestSettings.h"

// The lookup reads the member Quest, because the parameter has been moved from by then. This works
// only while Quest is declared before _setting.
PeriodicItemInfo::PeriodicItemInfo(int activityId, std::shared_ptr<PeriodicQuest> quest)
    : ActivityId(activityId), Quest(std::move(quest)), _setting(TableManager::QuestSettings::Get(Quest->QuestId)) {}

bool PeriodicItemInfo::IsFinish() const {
    HOTFIX(IsFinish);
    return _setting->IsFinish(Quest->Progress);
}
