#pragma once

#include <memory>

#include "core/types/EnumNames.h"
#include "engine/ui/Button.h"

class ActivityInfoBind;
class FiniteStateChanger;
class TraceEmission;

/// The chest for the player's place in one phase of an activity. The kit's part of this name shows it.
class ActivityRankRewardView : public Engine::Component {
public:
    NESTED_NAMED_ENUM(RewardState, NotFinish = 0, NoReward = 1, HasReward = 2, Awarded = 3);

    void Set(std::shared_ptr<ActivityInfoBind> info);
    /// 0 for none.
    void UpdateRank(int rank);
    void RefreshView();
    /// Claims the reward; its icons fly at once. Without one, a hint tells why.
    void OnClicked();

private:
    RewardState StateNow() const;

    Engine::Field<FiniteStateChanger> _stateChanger{this, "_stateChanger"};
    Engine::Field<Engine::Button> _button{this, "_button", &ActivityRankRewardView::OnClicked};
    Engine::Field<Engine::Transform> _traceDest{this, "_traceDest"};  ///< where the icons fly to
    Engine::Field<TraceEmission> _traceEmission{this, "_traceEmission"};

    std::shared_ptr<ActivityInfoBind> _info;
    int _rank = 0;
    RewardState _state = RewardState::NotFinish;
};
