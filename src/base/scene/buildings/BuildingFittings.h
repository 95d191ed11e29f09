#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "engine/template/Template.h"

/// Completes the bare model of a building: a box around it that takes taps, and what rises from its "Slot_smoke" and
/// "Slot_steam" objects while the state object beside it is idle.
class BuildingFittings : public Engine::Component {
public:
    Engine::Field<std::shared_ptr<Engine::Template>> smoke{this, "smoke"}, steam{this, "steam"};

    void OnCreated() override;

private:
    void FitTapRange();
};
