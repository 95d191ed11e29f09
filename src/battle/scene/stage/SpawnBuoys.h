#pragma once

#include "events/component/BaseComponent.h"

/// The buoys around the water where the player may put his fleets. They go once he has sent the last.
class SpawnBuoys : public BaseComponent {
public:
    void OnEnabled() override;
};
