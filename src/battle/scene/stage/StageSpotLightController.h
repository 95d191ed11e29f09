#pragma once

#include "battle/units/records/StageDataInfo.h"
#include "events/component/BaseComponent.h"

class MoveToStageSpotLight;

/// Leads the camera along the way of a stage's spotlight, a point for each MoveToStageSpotLight.
class StageSpotLightController : public BaseComponent {
public:
    /// Begins at the first point of the way.
    void SetSpotlights(GameLogic::StageSpotLightBundle bundle);

    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;

private:
    void MoveToPoint(const MoveToStageSpotLight& event);

    GameLogic::StageSpotLightBundle _bundle;
    std::size_t _index = 0;  ///< of the next point on the way
};
