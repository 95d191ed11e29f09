#pragma once

#include "core/types/EnumNames.h"
#include "events/component/BaseComponent.h"
#include "ui/binding/InvokeEvents.h"

class FiniteStateChanger;
class ItemInfoBindView;

/// What the next timer reward is, and when it can be taken.
class TimerRewardLabel : public BaseComponent {
public:
    NESTED_NAMED_ENUM(TimerRewardState, None = 0, Wait = 1, Ready = 2);

    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;

    /// For a canvas that takes presses; in the port they go on to the object below.
    void OnClicked();

private:
    void RefreshRewardView();
    void RefreshRewardState();

    Engine::Field<Engine::SceneObject> rootGo{this, "rootGo"};
    Engine::Field<ItemInfoBindView> itemView{this, "itemView"};
    Engine::Field<FiniteStateChanger> stateChanger{this, "stateChanger"};
    StringInvokeEvent onRemainingTimeUpdated{this, "onRemainingTimeUpdated"};
    Engine::Field<Engine::SceneObject> changeEffectGo{this, "changeEffectGo"};

    TimerRewardState _rewardState = TimerRewardState::None;
};
