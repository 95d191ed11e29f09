/*
 * Declares a list row for one periodic quest, which holds the quest it was last given and listens
 * for reward responses while enabled.
 */
#pragma once

#include <optional>

#include "engine/ui/Button.h"
#include "events/component/BaseComponent.h"
#include "events_and_quests/screens/boards/PeriodicItemInfo.h"
#include "ui/images/LatestSprite.h"

class PVERewardGroup;
class PeriodicQuestRewardResponse;
class TraceEmission;
namespace Engine {
class Image;
class Text;
}  // namespace Engine

/// A quest of a periodic activity. Its reward is claimed here.
class PeriodicListItem : public BaseComponent {
public:
    void SetItem(const PeriodicItemInfo& itemInfo);
    void OnClickReceive();

    void OnCreated() override;
    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;

private:
    // Needs _itemInfo, which it dereferences unchecked.
    void SetButtonState();
    // Likewise needs _itemInfo, from which it takes the reward.
    void ShowRewardEffect();
    // Called for the rewards of other rows too, and ignores them.
    void OnReward(const PeriodicQuestRewardResponse& event);

    Engine::Field<Engine::Image> QuestIcon{this, "QuestIcon"};
    Engine::Field<Engine::Text> QuestName{this, "QuestName"};
    Engine::Field<Engine::Text> ProgressText{this, "ProgressText"};
    Engine::Field<PVERewardGroup> RewardGroup{this, "RewardGroup"};
    Engine::Field<TraceEmission> TraceEffect{this, "TraceEffect"};  ///< its end is where rewards are kept
    // The click sends the request for the reward; the button changes only with the response.
    Engine::Field<Engine::Button> ReceiveButton{this, "ReceiveButton", &PeriodicListItem::OnClickReceive};
    Engine::Field<Engine::SceneObject> ButtonEffect{this, "ButtonEffect"};
    Engine::Field<Engine::SceneObject> ReceivedText{this, "ReceivedText"};

    // Empty until the first SetItem, which is why the click and reward handlers test it.
    std::optional<PeriodicItemInfo> _itemInfo;
    // When its value is true, the name carries the quest's id.
    std::shared_ptr<CommonUtility::EventSystem::PropertyListener<bool>> _listener;
    LatestSprite _icon;
};
