/*
 * Works out whether a seven-day quest is unfinished, finished or already rewarded. The constructor
 * does this once, and rows call UpdateState again when things may have changed. Without a quest
 * row the constructor only logs, and the state stays UnFinish.
 */
#include "events_and_quests/screens/quests/SevenDayListItemInfo.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "events_and_quests/activities/SevenDaysInfo.h"
#include "tables/player/QuestSettings.h"

SevenDayListItemInfo::SevenDayListItemInfo(const TableManager::SevenDaysEvenSetting& setting)
    : Setting(setting), QuestSetting(TableManager::QuestSettings::Get(setting.QuestID)) {
    if (QuestSetting)
        UpdateState();
    else
        Debug::LogErrorFormat("QuestSettings doesn't contains questID:{0}", setting.QuestID);
}

void SevenDayListItemInfo::UpdateState() {
    HOTFIX(UpdateState);
    // Reset on each update, so no old count survives; a received reward skips CheckCondition and
    // leaves -1.
    _progress = -1;
    const auto* const activities = GetSubsystem<ActivitySystem>();
    if (activities && activities->SevenDaysInfo() && activities->SevenDaysInfo()->IsEventRewardReceived(Setting.ID))
        _state = ItemState::Received;
    else
        _state = QuestSetting && QuestSetting->CheckCondition(_progress) ? ItemState::Finish : ItemState::UnFinish;
}
