#pragma once

#include <memory>

#include "engine/object/Component.h"

class ActivityInfoBind;

/// The chest for the player's place in one phase of an activity. It has no look and no way to be opened yet.
class ActivityRankRewardView : public Engine::Component {
public:
    void Set(std::shared_ptr<ActivityInfoBind> info);
    /// 0 for none.
    void UpdateRank(int rank);
    void RefreshView();

private:
    std::shared_ptr<ActivityInfoBind> _info;
    int _rank = 0;
};
