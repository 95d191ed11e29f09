#pragma once

#include "engine/template/Field.h"

/// Turns controls that stand on the world map towards the camera and keeps their size on the screen.
class FacingPanel : public Engine::Component {
public:
    Engine::Field<float> distance{this, "distance",
                                  20};  ///< of the camera, at which the scale of the template is right

    void OnCreated() override;
    void OnLateFrame() override;

private:
    Engine::Vector3 _scale;
};
