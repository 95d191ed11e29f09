/*
 * Ties the columns of the activity table, and of the two tables on ways to earn points, to their
 * row fields. Some columns carry a test that their value exists in another table: a source type
 * must name a known source group, and names and descriptions are text keys.
 */
#include "tables/player/ActivitySettings.h"

#include "tables/base/ConditionSettings.h"
#include "tables/base/ResourcePathSettings.h"

namespace TableManager {

// Parameters has a test of its own because only some rows hold a reference there. A row of Type 1
// with Parameters 5, 12 passes if activity 12 exists in this same table; another Type, or fewer
// than two parameters, makes Parent() 0 and passes at once.
ActivitySettings::ActivitySettings()
    : Table("Activity.bytes",
            {{"ActivityID", &Row::ActivityID},
             {"GroupID", &Row::GroupID},
             {"Type", &Row::Type},
             {"Parameters", &Row::Parameters, [](const Row& row) { return row.Parent() == 0 || Has(row.Parent()); }},
             {"Condition", &Row::Condition, ConditionSettings::HasGroup},
             {"Name", &Row::Name, TextKey},
             {"Info", &Row::Info, TextKey},
             {"IconResources", &Row::IconResources, IconResourcesSettings::Has},
             {"NoticeTime", &Row::NoticeTime},
             {"NoticeInfo", &Row::NoticeInfo, TextKey},
             {"PrepareTime", &Row::PrepareTime},
             {"IntervalTime", &Row::IntervalTime},
             {"BufferTime", &Row::BufferTime},
             {"RewardLevel", &Row::RewardLevel},
             {"ManualGetLevelReward", &Row::ManualGetLevelReward},
             {"Reward", &Row::Reward},
             {"ActivitySource", &Row::ActivitySource},
             {"ActivityRanking", &Row::ActivityRanking},
             {"ManualGetRankingReward", &Row::ManualGetRankingReward}}) {}

ActivitySourceGroupSettings::ActivitySourceGroupSettings()
    : Table("ActivitySourceGroup.bytes", {{"ActivitySourceGroupID", &Row::ActivitySourceGroupID},
                                          {"IconResources", &Row::IconResources, IconResourcesSettings::Has},
                                          {"Name", &Row::Name, TextKey}}) {}

ActivitySourceTypeSettings::ActivitySourceTypeSettings()
    : Table("ActivitySourceType.bytes",
            {{"ActivitySourceType", &Row::ActivitySourceType},
             {"ActivitySourceGroup", &Row::ActivitySourceGroup, ActivitySourceGroupSettings::Has},
             {"Info", &Row::Info, TextKey}}) {}

}  // namespace TableManager
