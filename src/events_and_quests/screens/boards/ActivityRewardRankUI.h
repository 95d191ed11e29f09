#pragma once

#include <memory>

#include "protocol/messages/Forward.h"
#include "ui/windows/UIRootHandler.h"

class ActivityStatusChangeEvent;
class Countdown;
class RewardRankListContentFiller;

/// What the places in the final ranking of an activity win. Opened with the activity's Wire::ClientActivityInfo.
class ActivityRewardRankUI : public Utility::UI::UIRootHandler {
public:
    void OnCreated() override;
    void OnShow() override;

private:
    void UpdateRemainTime();
    void OnRecvUpdateStatus(const ActivityStatusChangeEvent& event);

    Engine::Field<Engine::SceneObject> TimeRoot{this, "TimeRoot"};
    Engine::Field<Countdown> RemainTime{this, "RemainTime"};
    Engine::Field<RewardRankListContentFiller> ListContentFiller{this, "ListContentFiller"};

    std::shared_ptr<Wire::ClientActivityInfo> _activityInfo;
};
