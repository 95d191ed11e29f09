/*
 * Declares the view of an activity with phases as a whole, which draws all its parts from one
 * shared record. The owner calls Set for a new record and Refresh when the same one may have
 * changed; the buttons are tied to their handlers where the fields are declared.
 */
#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "engine/ui/Button.h"
#include "events/component/BaseComponent.h"

class ActivityInfoBind;
class ActivityRankResponseEvent;
class Countdown;
class DynamicHintPopup;
class FiniteStateChanger;
class LanguageSwitcher;
namespace Engine {
class Text;
}  // namespace Engine

/// The whole of an activity with phases: which of them runs, and the player's score and place.
class NestedMainActivityView : public BaseComponent {
public:
    // Listeners live from here to OnDisableFromBase. A view that was disabled has missed events
    // and needs a Refresh.
    void OnEnabled() override;

    // Shares ownership of the record and redraws at once. A null record leaves the texts as they
    // were.
    void Set(std::shared_ptr<ActivityInfoBind> info);
    void Refresh();

    void OnRankClicked();
    void OnRankRewardClicked();
    void OnShowActivityInfo();

protected:
    void OnDisableFromBase() override;

private:
    void RefreshTitle();
    /// While the activity runs, the server is asked.
    void RefreshRank();
    void RefreshScore(const ActivityInfoBind& info);
    void RefreshCountdown(const ActivityInfoBind& info);
    void OnAskRankResponse(const ActivityRankResponseEvent& event);

    Engine::Field<LanguageSwitcher> title{this, "title"};
    Engine::Field<Engine::Text> totalScore{this, "totalScore"};
    Engine::Field<Engine::Text> rank{this, "rank"};
    Engine::Field<FiniteStateChanger> stateChanger{this, "stateChanger"};
    Engine::Field<Countdown> countdown{this, "countdown"};
    Engine::Field<DynamicHintPopup> dynamicHintPopup{this, "dynamicHintPopup"};
    Engine::Field<Engine::Button> showRank{this, "showRank", &NestedMainActivityView::OnRankClicked};
    Engine::Field<Engine::Button> showRankRewards{this, "showRankRewards",
                                                  &NestedMainActivityView::OnRankRewardClicked};
    Engine::Field<Engine::Button> showActivityInfo{this, "showActivityInfo",
                                                   &NestedMainActivityView::OnShowActivityInfo};

    // Null until the first Set, and until then Refresh and the clicks do nothing.
    std::shared_ptr<ActivityInfoBind> _infoBind;
};
