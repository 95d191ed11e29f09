#pragma once

#include <utility>

#include "engine/maths/Geometry.h"
#include "engine/template/Field.h"

/// One end of the zoom: how the camera stands on its rig.
struct CameraConfigData : Engine::Record {
    Engine::Field<Engine::Vector3> position{this, "position"};
    Engine::Field<Engine::Vector3> rotation{this, "rotation"};  ///< in degrees
};

/// How the battle's camera looks at a battlefield of one kind.
struct CameraMode : Engine::Record {
    Engine::Field<std::string> name{this, "name"};
    Engine::Field<float> fieldOfView{this, "fieldOfView", 65};
    Engine::Field<float> rootHeight{this, "rootHeight", 8};
    Engine::Field<float> cameraRatio{this, "cameraRatio", 4};    ///< the zoom at the start and after a reset
    Engine::Field<float> cameraHeight{this, "cameraHeight", 4};  ///< above the rig
    Engine::Field<Engine::Vector3> eularRotation{this, "eularRotation", {50, 32, 0}};
    /// Where the rig may be.
    Engine::Field<Engine::Bounds> positionBound{this, "positionBound", Engine::Bounds{{}, {40, 10, 40}}};
    /// The near end of the zoom and the far one.
    Engine::FieldList<CameraConfigData> camTransRange{this, "camTransRange"};

    CameraMode() {
        for (const auto& [height, tilt] : {std::pair(-2.5f, 22.0f), {4.0f, 50.0f}}) {
            CameraConfigData& end = *camTransRange.Add();
            end.position = {0, height, 0};
            end.rotation = {tilt, 32, 0};
        }
    }
};
