#pragma once

#include "engine/template/Field.h"

/// Shows one of several looks: the objects that belong to a state are on, all others off.
class SceneObjectSwitch : public Engine::Component {
public:
    struct SwitchData : Engine::Record {
        Engine::Field<Engine::SceneObject> Go{this, "Go", Engine::Unset::StaysEmpty};
        Engine::Field<int> State{this, "State"};
    };

    Engine::Field<int> State{this, "State"};  ///< the last one that was asked for
    /// An object may stand here for several states. Its entries then follow each other, or the last one switches it
    /// off.
    Engine::FieldList<SwitchData> SwitchList{this, "SwitchList"};

    /// Answers whether there is such a state.
    bool Switch(int state);
    void SwitchWithNoReturn(int state);
};
