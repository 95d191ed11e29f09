#pragma once

#include "engine/template/Event.h"

class AreaController;

/// The marker over an area that can be unlocked: tells the controller of taps, and of the end of its last animation.
class UnlockAreaAnimObj : public Engine::Component {
public:
    Engine::Field<AreaController> controller{this, "controller", Engine::Unset::StaysEmpty};
    Engine::Field<int> areaId{this, "areaId"};
    Engine::Event<> _onAnimEnd{this, "_onAnimEnd"};  ///< after the controller has heard

    /// Each call adds a handler for taps.
    void SetAreaId(int id);
    void OnAnimEnd();
};
