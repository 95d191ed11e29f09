#pragma once

#include "battle/units/records/StageDataInfo.h"
#include "events/component/BaseComponent.h"

/// Leads the camera along the way of a stage's spotlight.
class StageSpotLightController : public BaseComponent {
public:
    void SetSpotlights(GameLogic::StageSpotLightBundle bundle);

private:
    GameLogic::StageSpotLightBundle _bundle;
};
