#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/object/Data.h"
#include "events_and_quests/activities/ActivityTypes.h"
#include "events_and_quests/activities/ActiviyScoreInfo.h"
#include "protocol/messages/Store.h"

/// Of an activity in this phase of the server's; nothing for one that is closed.
std::optional<ActivityStatus> ShownStatusOf(int activityId, Wire::EClientActivityStatus status);

/// One row of the lists of activities. The windows of an activity are opened with it.
class ActivityListInfo : public Engine::Data {
public:
    /// The row of the news.
    ActivityListInfo() = default;
    ActivityListInfo(int id, int type, int score, std::vector<int> levelList, Wire::EClientActivityStatus status);
    /// For what is no activity of the server's.
    ActivityListInfo(int score, std::vector<int> levelList, ActivityStatus status);

    ActivityItemType ItemType = ActivityItemType::News;
    int Type = 0;  ///< an EActivityType
    int Id = 0;
    std::string Name;  ///< a text key
    int IconResourceId = 0;
    std::int64_t EndStatusTime = 0;  ///< as in messages
    bool IsParentActivity = false;

    ActivityStatus Status() const { return _status; }
    /// Null in the row of the news.
    const std::shared_ptr<ActiviyScoreInfo>& ScoreInfo() const { return _scoreInfo; }
    /// Closing leaves it as it is.
    void UpdateStatus(Wire::EClientActivityStatus status);
    void UpdateStatus(ActivityStatus status) { _status = status; }

private:
    ActivityStatus _status{};
    std::shared_ptr<ActiviyScoreInfo> _scoreInfo;
};

/// A group of the ways to earn an activity's points.
class ActivitySourceInfo {
public:
    int GroupID = 0;
    std::string DetailText;

    /// Unless this very record is in the group.
    void Add(std::shared_ptr<Wire::ClientScoreSource> source);
    auto begin() const { return _typeInfos.begin(); }
    auto end() const { return _typeInfos.end(); }

private:
    std::vector<std::shared_ptr<Wire::ClientScoreSource>> _typeInfos;
};
