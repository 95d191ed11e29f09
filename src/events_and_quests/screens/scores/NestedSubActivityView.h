#pragma once

#include <memory>
#include <vector>

#include "engine/template/Field.h"
#include "engine/ui/Button.h"
#include "events/component/BaseComponent.h"
#include "events_and_quests/activities/ActivityTypes.h"

class ActivityInfoBind;
class ActivityRankRewardView;
class ActivityReceivedChangeEvent;
class ActivityStatusChangeEvent;
class CofferInfo;
class Countdown;
class FiniteStateChanger;
class LanguageSwitcher;
class LevelCofferPanel;
class StorageItemBind;
class TraceEmission;
namespace Engine {
class Text;
}  // namespace Engine

/// One phase of an activity with the player's place and the chests of its levels.
class NestedSubActivityView : public BaseComponent {
public:
    void OnCreated() override;
    void OnEnabled() override;

    void Set(int index, std::shared_ptr<ActivityInfoBind> info);
    /// Of the phase that is shown, from 0.
    int Index() const { return _index; }
    /// Once per frame: some phases end without a notice.
    void DoUpdate();

    void OnRankClicked();
    void OnRankRewardClicked();
    /// Claims it. The icons fly at once.
    void OnCofferViewClicked(CofferInfo& coffer);

protected:
    void OnDisableFromBase() override;

private:
    void RefreshCaption();
    void RefreshRank();
    void RefreshActivityStatus();
    void OnReceivedStateChanged(const ActivityReceivedChangeEvent& event);
    void OnStateChanged(const ActivityStatusChangeEvent& event);
    void OnAllSysteManagerReady();

    Engine::Field<LanguageSwitcher> caption{this, "caption"};
    Engine::Field<Engine::Text> rank{this, "rank"};
    Engine::Field<Countdown> remainingTime{this, "remainingTime"};
    Engine::Field<FiniteStateChanger> stateChanger{this, "stateChanger"};
    Engine::Field<ActivityRankRewardView> rankRewardView{this, "rankRewardView"};
    Engine::Field<LevelCofferPanel> cofferPanel{this, "cofferPanel"};
    Engine::Field<Engine::Transform> traceDest{this, "traceDest"};  ///< where the icons of rewards fly to
    Engine::Field<TraceEmission> traceEmission{this, "traceEmission"};
    Engine::Field<Engine::Button> showRank{this, "showRank", &NestedSubActivityView::OnRankClicked};
    Engine::Field<Engine::Button> showRankRewards{this, "showRankRewards", &NestedSubActivityView::OnRankRewardClicked};

    int _index = 0;
    std::shared_ptr<ActivityInfoBind> _info;
    ActivityStatus _status{};  ///< last seen
    std::vector<std::shared_ptr<StorageItemBind>> _rewards;
};
