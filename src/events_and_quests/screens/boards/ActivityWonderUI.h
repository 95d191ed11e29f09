/*
 * Declares the window of the wonder activity, whose button fields are each bound to a click
 * handler. The handlers share two records set by TakeActivity: the list entry that opened the
 * window and the server's record of the same activity.
 */
#pragma once

#include <memory>

#include "engine/ui/Button.h"
#include "protocol/messages/Forward.h"
#include "ui/windows/UIRootHandler.h"

class ActivityListInfo;
class ActivityStatusChangeEvent;
class ActivityStatusView;
class WonderListItem;

/// The activity in which alliances build wonders. Opened with its ActivityListInfo.
class ActivityWonderUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    void OnHide() override;
    void OnReloaded() override;

private:
    /// False when the activity is unknown.
    bool TakeActivity();
    void Init();
    // Needs _serverInfo, and may replace it with a newer record of the same id.
    void UpdateActivityStatus();
    // Needs _serverInfo as well.
    void UpdateButtonState();
    void RequestWonderList();
    void OnRecvWonderList();
    void OnRecvUpdateStatus(const ActivityStatusChangeEvent& event);
    void OnClickMemberRank();
    void OnClickReward();
    void OnClickBuildWonder();
    void OnClickJoinGuild();

    // The leading :: names the class, since the field of the same name hides it inside this one.
    Engine::Field<::ActivityStatusView> ActivityStatusView{this, "ActivityStatusView"};
    Engine::FieldList<WonderListItem> WonderList{this, "WonderList"};  ///< one for each wonder of the tables
    Engine::Field<Engine::Button> MemberRankButton{this, "MemberRankButton", &ActivityWonderUI::OnClickMemberRank};
    Engine::Field<Engine::Button> RewardButton{this, "RewardButton", &ActivityWonderUI::OnClickReward};
    Engine::Field<Engine::Button> BuildWonderButton{this, "BuildWonderButton", &ActivityWonderUI::OnClickBuildWonder};
    Engine::Field<Engine::Button> JoinGuildButton{this, "JoinGuildButton", &ActivityWonderUI::OnClickJoinGuild};

    // Null when the window was opened without a usable entry.
    std::shared_ptr<ActivityListInfo> _listInfo;
    // Null while the activity is unknown.
    std::shared_ptr<Wire::ClientActivityInfo> _serverInfo;
    // Zero while nothing is scheduled.
    std::int32_t _scheduleId = 0;
};
