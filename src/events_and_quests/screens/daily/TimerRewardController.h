#pragma once

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class OnAddTimerRewardRoot;

/// Makes the labels of timer rewards, on the canvas that it stands on.
class TimerRewardController : public BaseComponent {
public:
    void OnCreated() override;

private:
    void OnAddRoot(const OnAddTimerRewardRoot& event);

    Engine::Field<Engine::Transform> canvasTrans{this, "canvasTrans"};
};
