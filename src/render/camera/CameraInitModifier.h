#pragma once

#include "engine/template/Field.h"

/// Places the main camera once, in its first frame, and makes touches work. For scenes that start on their own.
class CameraInitModifier : public Engine::Component {
public:
    Engine::Field<Engine::Vector3> _startPosition{this, "_startPosition"};  ///< local
    // In the world, in degrees.
    Engine::Field<float> _yawAngle{this, "_yawAngle"};
    Engine::Field<float> _pitchAngle{this, "_pitchAngle"};
    Engine::Field<float> _rollAngle{this, "_rollAngle"};

    void OnStart() override;
};
