#pragma once

#include <vector>

#include "base/scene/ambience/folk/FolkTypes.h"
#include "engine/template/Field.h"

/// A set of nodes for the walkers. It serves its own areas from its creation to its end; the FolkScheduleController may
/// lend it to others for the time of a job.
class FolkRegister : public Engine::Component {
public:
    Engine::FieldList<FolkArea> _area{this, "_area"};
    Engine::Field<Engine::SceneObject> _targetRoot{this, "_targetRoot", Engine::Unset::StaysEmpty};  ///< for an editor
    /// A template that lists none means all below it.
    Engine::FieldList<WindingNode> _nodes{this, "_nodes"};

    Folk::WalkNodes Nodes() const;
    /// Lists all nodes below it, active or not.
    void GetAllNodes();

    void OnCreated() override;
    void OnDestroyed() override;
};
