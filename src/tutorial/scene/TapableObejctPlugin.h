#pragma once

#include "tutorial/hooks/FocusPluginBase.h"

/// Something in the scene that a lesson points at, and that a control can have tapped.
class TapableObejctPlugin : public FocusPluginBase {
public:
    /// For controls: ends the effect that marked it, and taps it.
    void OnPointerClick();

private:
    Engine::Field<int> _effectId{this, "_effectId"};  ///< a key of the effect manager
};
