#pragma once

#include <memory>

#include "engine/render/Material.h"
#include "engine/template/Field.h"

/// Rocks a ship on the water: it lifts and tilts by a noise that drifts over the sea, and keeps its place and heading.
class PerlinMovement : public Engine::Component {
public:
    Engine::Field<float> _moveRange{this, "_moveRange"};  ///< how far it rises at most
    Engine::Field<std::shared_ptr<Engine::Material>> _targetOceanMaterial{this, "_targetOceanMaterial"};
    Engine::Field<float> _rotationRatio{this, "_rotationRatio", 7};  ///< degrees from one side to the other
    Engine::Field<float> _angle{this, "_angle"};

    /// It tilts about the direction in which this material's waves run. Only before the first frame.
    void SetOceanMaterial(std::shared_ptr<Engine::Material> material) { _targetOceanMaterial = std::move(material); }
    /// The heading, in degrees.
    float angle() const { return _angle; }
    void SetAngle(float degrees) { _angle = degrees; }

    void OnStart() override;
    void OnFrame() override;

private:
    Engine::Vector3 _startPosition;
    Engine::Vector3 _waveDirection = Engine::Vector3::Right();
};
