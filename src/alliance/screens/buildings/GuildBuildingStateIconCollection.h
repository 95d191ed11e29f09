#pragma once

#include <memory>

#include "engine/render/Texture.h"
#include "engine/template/Field.h"
#include "world/map/GuildBuildingTileInfo.h"

/// The marks of the states of an alliance's buildings; a settings asset.
class GuildBuildingStateIconCollection : public Engine::Asset, public Engine::FieldOwner {
public:
    struct StateIcon : Engine::Record {
        Engine::Field<GuildBuildingState> state{this, "state"};
        Engine::Field<std::shared_ptr<Engine::Sprite>> sprite{this, "sprite"};
        Engine::Field<Engine::Color> color{this, "color"};
    };
    Engine::FieldList<StateIcon> icons{this, "icons"};

    /// The first of this state, or null.
    const StateIcon* GetStateIcon(GuildBuildingState state) const;
};
