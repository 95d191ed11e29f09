#pragma once

#include <string>
#include <vector>

#include "tables/Table.h"

namespace TableManager {

/// A timed activity.
class ActivitySetting : public Tavrin::Table::TableRowParser {
public:
    int ActivityID = 0;
    int GroupID = 0;
    int Type = 0;                 ///< 1 for an activity inside another
    std::vector<int> Parameters;  ///< for such a one the second is the ActivityID of the other
    int Condition = 0;
    std::string Name;  ///< text key of the activity's name
    std::string Info;  ///< text key of the activity's description
    int IconResources = 0;
    int NoticeTime = 0;
    std::string NoticeInfo;  ///< text key of the announcement on the activity's promotion screen
    int PrepareTime = 0;
    int IntervalTime = 0;
    int BufferTime = 0;
    int RewardLevel = 0;
    int ManualGetLevelReward = 0;
    int Reward = 0;
    int ActivitySource = 0;
    int ActivityRanking = 0;
    int ManualGetRankingReward = 0;

    /// The ActivityID of the activity that encloses this one, or 0.
    int Parent() const { return Type == 1 && Parameters.size() >= 2 ? Parameters[1] : 0; }
};

class ActivitySettings : public Table<ActivitySettings, ActivitySetting> {
public:
    ActivitySettings();
};

/// A group of ways to earn points.
class ActivitySourceGroupSetting : public Tavrin::Table::TableRowParser {
public:
    int ActivitySourceGroupID = 0;
    int IconResources = 0;
    std::string Name;  ///< text key of the group's name
};

class ActivitySourceGroupSettings : public Table<ActivitySourceGroupSettings, ActivitySourceGroupSetting> {
public:
    ActivitySourceGroupSettings();
};

/// A way to earn points.
class ActivitySourceTypeSetting : public Tavrin::Table::TableRowParser {
public:
    int ActivitySourceType = 0;
    int ActivitySourceGroup = 0;  ///< ActivitySourceGroup id under which the type is shown
    std::string Info;             ///< text key of the score-source detail
};

class ActivitySourceTypeSettings : public Table<ActivitySourceTypeSettings, ActivitySourceTypeSetting> {
public:
    ActivitySourceTypeSettings();
};

}  // namespace TableManager
