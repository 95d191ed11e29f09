#pragma once

#include "events/component/BaseComponent.h"

/// Holds the time of the battlefield while it is enabled. The end of the battle switches it off.
class PVEBootstrap : public BaseComponent {
public:
    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;

private:
    float _timeScale = 1;  ///< as it was before
};
