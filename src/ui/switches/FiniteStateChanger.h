#pragma once

#include "engine/template/Field.h"

/// Shows one of several looks by its name: the objects of that state are on, those of the others alone are off.
class FiniteStateChanger : public Engine::Component {
public:
    /// Throws std::invalid_argument, and changes nothing, when there is no such state.
    void Change(const std::string& name);

private:
    struct FiniteStateInfo : Engine::Record {
        Engine::Field<std::string> state{this, "state"};
        Engine::FieldList<Engine::SceneObject> sceneObjects{this, "sceneObjects"};
    };

    Engine::Field<std::string> _state{this, "_state"};  ///< the last one that was asked for
    Engine::FieldList<FiniteStateInfo> _infos{this, "_infos"};
};
