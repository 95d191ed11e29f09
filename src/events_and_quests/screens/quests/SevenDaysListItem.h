#pragma once

#include <memory>

#include "engine/ui/Button.h"
#include "events/component/BaseComponent.h"
#include "events_and_quests/screens/quests/SevenDayListItemInfo.h"
#include "ui/images/LatestSprite.h"

class AmountText;
class LanguageSwitcher;
class PVERewardGroup;
class SevenDaysRefreshEventEvent;
class TraceEmission;

namespace Engine {
class Image;
class Text;
}  // namespace Engine

/// A quest of the seven-day event. Its reward is claimed here, at once for gold.
class SevenDaysListItem : public BaseComponent {
public:
    /// Shows whether the quest has been done since.
    void UpdateState();
    void SetItem(const std::shared_ptr<SevenDayListItemInfo>& itemInfo);
    void OnClickReceive();
    void OnClickInstantFinish();

    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;

private:
    void SetButtonState(SevenDayListItemInfo::ItemState state);
    void ShowRewardEffect();
    void OnRefresh(const SevenDaysRefreshEventEvent& event);
    /// Unless it has been done since he was asked.
    void FinishForGold(SevenDayListItemInfo& quest, int price);

    Engine::Field<Engine::Image> QuestIcon{this, "QuestIcon"};
    Engine::Field<Engine::Text> QuestName{this, "QuestName"};
    Engine::Field<Engine::Text> ProgressText{this, "ProgressText"};
    Engine::Field<LanguageSwitcher> ScoreText{this, "ScoreText"};
    Engine::Field<PVERewardGroup> RewardGroup{this, "RewardGroup"};
    Engine::Field<TraceEmission> TraceEffect{this, "TraceEffect"};  ///< its end is where rewards are kept
    Engine::Field<Engine::Button> ReceiveButton{this, "ReceiveButton", &SevenDaysListItem::OnClickReceive};
    Engine::Field<Engine::Button> GotoButton{this, "GotoButton", Engine::Unset::StaysEmpty};  ///< always hidden
    Engine::Field<Engine::Button> InstantFinishButton{this, "InstantFinishButton",
                                                      &SevenDaysListItem::OnClickInstantFinish};
    Engine::Field<AmountText> InstantFinishText{this, "InstantFinishText"};

    std::shared_ptr<SevenDayListItemInfo> _itemInfo;
    LatestSprite _icon;
};
