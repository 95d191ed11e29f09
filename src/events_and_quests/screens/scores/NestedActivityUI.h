#pragma once

#include <memory>
#include <vector>

#include "ui/lists/RecordRows.h"
#include "ui/windows/UIRootHandler.h"

class ActivityInfoBind;
class ActivityReceivedChangeEvent;
class ActivityStatusChangeEvent;
class NestedActivityTab;
class NestedMainActivityView;
class NestedSubActivityView;

/// An activity whose phases are activities of their own, one after another. Opened with the ActivityListInfo of the
/// whole; without data it comes back as it was. It claims the reward for the player's place by itself.
class NestedActivityUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    void OnHide() override;
    void OnFrame() override;

    /// Selects the phase that runs, or else the first.
    void RefreshTabs();
    void CheckRankReward();
    void SwitchActivity(const std::shared_ptr<ActivityInfoBind>& activity);

private:
    /// False when the activity has none.
    bool LoadChildren();
    void ShowTabs();
    void RefreshHints();
    void ShowRankReward();
    void OnStateChanged(const ActivityStatusChangeEvent& event);
    void OnReceivedStateChanged(const ActivityReceivedChangeEvent& event);
    void OnAllSysteManagerReady();

    Engine::Field<NestedActivityTab> tab{this, "tab"};
    Engine::Field<NestedMainActivityView> mainActivityView{this, "mainActivityView"};
    Engine::Field<NestedSubActivityView> subActivityView{this, "subActivityView"};

    std::shared_ptr<ActivityInfoBind> _parentActivity;
    std::vector<std::shared_ptr<ActivityInfoBind>> _childrenActivities;
    RecordRows _allTabs;
    bool _isClaiming = false;  ///< the reward for the player's place
};
