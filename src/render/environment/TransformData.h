#pragma once

#include "engine/template/Field.h"

/// Where a scene object stands, and its layer.
struct TransformData : Engine::Record {
    TransformData() = default;
    explicit TransformData(const Engine::Transform& placement) { SaveTrans(placement); }

    Engine::Field<Engine::Vector3> WorldPos{this, "WorldPos"};
    Engine::Field<Engine::Quaternion> WorldRot{this, "WorldRot"};
    Engine::Field<Engine::Vector3> Scale{this, "Scale", Engine::Vector3::One()};  ///< local
    Engine::Field<int> Layer{this, "Layer"};

    void SaveTrans(const Engine::Transform& placement);
    /// The children keep their layers.
    void SetUpTrans(Engine::Transform& placement) const;
};
