#pragma once

#include "events/component/BaseComponent.h"

/// Stands beside the Animator of the TroopFocusUI, whose closing animation ends with a call to it.
class TroopFocusUIAnimator : public BaseComponent {
public:
    void HideDirectly();
};
