#pragma once

#include <memory>
#include <vector>

#include "protocol/messages/Forward.h"
#include "ui/lists/RecordRows.h"

class ActivityListInfo;
class ActivityRewardsListItem;
class ActivityScoreListItem;
class LanguageSwitcher;
class PVERewardGroup;
namespace Engine {
class Text;
}

/// One row of an activity's rewards: a level, or some of what it gives.
struct ActivityRewardListItemInfo {
    int Score = 0;
    bool IsReceive = false;  ///< the player has reached the level
    int Level = 0;           ///< from 1
    std::vector<std::shared_ptr<Wire::ItemInfo>> ItemInfos;
};

/// The levels of an activity with their rewards.
class ActivityRewardListContentFiller : public Engine::Component {
public:
    static constexpr std::size_t ItemsInRow = 5;

    /// Without the server's record of the activity everything stays as it was.
    void Set(const ActivityListInfo& info);

private:
    bool PrepareListData(const ActivityListInfo& info);

    Engine::Field<ActivityScoreListItem> ScoreItem{this, "ScoreItem"};
    Engine::Field<ActivityRewardsListItem> RewardListItem{this, "RewardListItem"};
    Engine::Field<::ListScrollRect> ListScrollRect{this, "ListScrollRect"};

    RecordRows _listData{ListScrollRect};
    int _activityId = 0;  ///< whose rewards are shown
};

class ActivityScoreListItem : public Engine::Component {
public:
    void Set(const ActivityRewardListItemInfo& info);

private:
    Engine::Field<Engine::Text> Order{this, "Order"};
    Engine::Field<LanguageSwitcher> ScoreText{this, "ScoreText"};
    Engine::Field<Engine::SceneObject> ReceiveIcon{this, "ReceiveIcon"};
};

class ActivityRewardsListItem : public Engine::Component {
public:
    void Set(const ActivityRewardListItemInfo& info);

private:
    Engine::Field<PVERewardGroup> RewarGroup{this, "RewarGroup"};
};
