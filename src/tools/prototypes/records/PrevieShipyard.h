#pragma once

#include "engine/template/Field.h"

/// What a preview of the shipyard shows, as authors store it with the scene. A field with an underscore holds what was
/// applied last of the one without.
class PrevieShipyard : public Engine::Component {
public:
    enum class ShipType { ac, bt, ds, sub };

    Engine::Field<Engine::Transform> Root{this, "Root", Engine::Unset::StaysEmpty};
    Engine::Field<int> rttResolution{this, "rttResolution", 2048};
    Engine::Field<ShipType> _shipType{this, "_shipType"}, shipType{this, "shipType"};
    Engine::Field<int> _ship_Level{this, "_ship_Level", 1}, Ship_Level{this, "Ship_Level", 1};
    // Of the four groups of parts.
    Engine::Field<int> _A_Level{this, "_A_Level", 1}, A_Level{this, "A_Level", 1};
    Engine::Field<int> _E_Level{this, "_E_Level", 1}, E_Level{this, "E_Level", 1};
    Engine::Field<int> _O_Level{this, "_O_Level", 1}, O_Level{this, "O_Level", 1};
    Engine::Field<int> _W_Level{this, "_W_Level", 1}, W_Level{this, "W_Level", 1};
    Engine::Field<std::string> shipTemplateName{this, "shipTemplateName"};
    Engine::Field<Engine::SceneObject> shipGO{this, "shipGO", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Transform> propsRoot{this, "propsRoot", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::SceneObject> props_A_GO{this, "props_A_GO", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::SceneObject> props_E_GO{this, "props_E_GO", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::SceneObject> props_O_GO{this, "props_O_GO", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::SceneObject> props_W_GO{this, "props_W_GO", Engine::Unset::StaysEmpty};
};
