#pragma once

#include <vector>

#include "engine/template/Field.h"

/// The places for power towers on the model of a city on the world map. Those that the model does not set are its
/// children "N", "W", "S" and "E", or those of its "LODModel".
class PowerTowerPositionOnTemplate : public Engine::Component {
public:
    /// North, west, east, south. A place that the model lacks is empty.
    const std::vector<Engine::Ref<Engine::SceneObject>>& Positions();

    void OnCreated() override;

private:
    static constexpr auto Optional = Engine::Unset::StaysEmpty;
    Engine::Field<Engine::SceneObject> north{this, "north", Optional};
    Engine::Field<Engine::SceneObject> west{this, "west", Optional};
    Engine::Field<Engine::SceneObject> south{this, "south", Optional};
    Engine::Field<Engine::SceneObject> east{this, "east", Optional};

    std::vector<Engine::Ref<Engine::SceneObject>> _positions;
};
