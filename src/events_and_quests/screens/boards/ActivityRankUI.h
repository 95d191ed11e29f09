/*
 * Declares a window that lives between OnShow and OnHide: the listeners and the timer exist only
 * in that span, and one set of data serves it throughout.
 */
#pragma once

#include <memory>
#include <vector>

#include "events_and_quests/screens/boards/ActivityRankItemInfo.h"
#include "ui/windows/UIRootHandler.h"

class ActivityMemberRankResponseEvent;
class ActivityPlayerRankListContentFiller;
class ActivityRankResponseEvent;
class ActivityStatusChangeEvent;
class ActivityStatusView;
struct ActivityRankInitData;

/// Who has earned most in an activity: all players, or the members of the own alliance. Opened with an
/// ActivityRankInitData.
class ActivityRankUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    void OnHide() override;
    void OnReloaded() override;

private:
    void UpdateActivityStatus();
    void RequestRankInfo();
    void Register();
    // One of the two answer handlers is registered per showing, by the type of ranking.
    void OnRecvRankResponse(const ActivityRankResponseEvent& event);
    void OnRecvMemberRankResponse(const ActivityMemberRankResponseEvent& event);
    void OnRecvUpdateStatus(const ActivityStatusChangeEvent& event);

    Engine::Field<ActivityPlayerRankListContentFiller> ContentFiller{this, "ContentFiller"};
    Engine::Field<::ActivityStatusView> ActivityStatusView{this, "ActivityStatusView"};

    // Null if the window was opened with the wrong data. The Info in it is replaced when the
    // activity system holds a newer record.
    std::shared_ptr<ActivityRankInitData> _rankInfo;
    // 0 while no timer runs.
    std::int32_t _scheduleId = 0;
};
