#pragma once

#include "engine/template/Field.h"

/// Marks a widget that reacts to being held. The screens that know long touches look for it under the finger and call
/// back while it is active.
class LongTouchEvent : public Engine::Component {
public:
    Engine::Field<bool> Active{this, "Active"};

    Engine::Callback<void()> OnEvent;     ///< it is held
    Engine::Callback<void()> OnFingerUp;  ///< the finger that held it is lifted
};
