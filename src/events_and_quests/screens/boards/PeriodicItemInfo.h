#pragma once

#include <memory>

class PeriodicQuest;
namespace TableManager {
class QuestSetting;
}

/// A quest in the list of a periodic activity.
class PeriodicItemInfo {
public:
    /// The tables must have the quest.
    PeriodicItemInfo(int activityId, std::shared_ptr<PeriodicQuest> quest);

    int ActivityId;
    std::shared_ptr<PeriodicQuest> Quest;  ///< the activity's own

    const TableManager::QuestSetting& Setting() const { return *_setting; }
    bool IsFinish() const;

private:
    const TableManager::QuestSetting* _setting;
};
