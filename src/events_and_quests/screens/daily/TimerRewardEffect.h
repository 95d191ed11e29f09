#pragma once

#include <vector>

#include "events/component/BaseComponent.h"
#include "resources/loading/ObjectFieldSaveAsString.h"

class OnPlayTimerRewardEffect;

/// Lets a point of light fly from a taken timer reward to what it adds to.
class TimerRewardEffect : public BaseComponent {
public:
    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;

private:
    void OnPlay(const OnPlayTimerRewardEffect& event);
    Engine::Routine Fly(Engine::Vector3 from);

    Engine::Field<Utility::TemplateObjectField> _pointTransLoader{this, "_pointTransLoader"};
    Engine::Field<Engine::Transform> _targetTrans{this, "_targetTrans"};
    // Shares of the way that is left, for each frame.
    Engine::Field<float> _pointInitSpeed{this, "_pointInitSpeed", 0.02f};
    Engine::Field<float> _pointAccelerate{this, "_pointAccelerate", 0.02f};

    std::vector<Engine::Ref<Engine::SceneObject>> _listTrans;  ///< in flight
};
