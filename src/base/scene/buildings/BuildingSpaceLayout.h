#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "engine/template/Template.h"

/// Fills the controller beside it: a space for each row of the table of spaces, at the plan's "Slot_space<id>".
class BuildingSpaceLayout : public Engine::Component {
public:
    Engine::Field<Engine::Transform> plan{this, "plan"};
    Engine::Field<std::shared_ptr<Engine::Template>> space{this, "space"};

    void OnCreated() override;
};
