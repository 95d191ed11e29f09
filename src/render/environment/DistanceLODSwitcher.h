#pragma once

#include "engine/template/Field.h"

namespace Engine {
class MeshRenderer;
}

/// Shows renderers while the main camera is within their ranges of distance from a fixed point.
class DistanceLODSwitcher : public Engine::Component {
public:
    /// Shown from LODin up to, but not at, LODout. Levels may overlap.
    struct LODLevel : Engine::Record {
        Engine::FieldList<Engine::MeshRenderer> LODObjects{this, "LODObjects"};
        Engine::Field<float> LODin{this, "LODin"};
        Engine::Field<float> LODout{this, "LODout", 100};
        bool prevAppear = false;
    };

    /// While it is set, all switchers check in every frame: the camera moves.
    static bool& isUpdateImmediately();
    void DoLOD();

    void OnStart() override;
    void OnFrame() override;

    /// Its place in the first frame is the point.
    Engine::Field<Engine::Transform> ReferenceTransform{this, "ReferenceTransform", Engine::Unset::StaysEmpty};
    Engine::Field<float> LODmultiplier{this, "LODmultiplier", 1};
    Engine::Field<float> checkRate{this, "checkRate", 1};  ///< seconds between checks
    Engine::FieldList<LODLevel> LODlevels{this, "LODlevels"};
    Engine::Field<bool> debug{this, "debug"};
    float currentDistance = 0;

private:
    void Show(LODLevel& level, bool appear);

    Engine::Vector3 worldPos;
    bool setUpOk = false;
    float currentTime = 0;
};
