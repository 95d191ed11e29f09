#pragma once

#include "render/environment/PlacedTemplate.h"

/// Has its objects made below it over several frames, from its start on.
class StaticObjectRecorder : public Engine::Component {
public:
    Engine::Field<int> InstantiatePerFrame{this, "InstantiatePerFrame", 1};
    Engine::Field<int> priority{this, "priority"};
    Engine::FieldList<PlacedTemplate> Objects{this, "Objects"};

    /// Withdraws them, unless their making has begun.
    void StopInstantiate();

    void OnStart() override;

private:
    std::shared_ptr<InstantiateSetting> setting;
};
