#pragma once

#include <memory>
#include <string>

#include "engine/maths/Geometry.h"
#include "world/scene/labels/CampFlagColorConfig.h"
#include "world/scene/tiles/WorldMapTileKind.h"

namespace TableManager {
class WorldBuildingLevelSetting;
}

/// Shows what may belong to somebody. The colours of its label and its model tell what he is to the player.
class OwnedTileKind : public WorldMapTileKind {
public:
    /// Those of labels are the interface's.
    Engine::Field<std::shared_ptr<CampFlagColorConfig>> modelColors{this, "modelColors"};

protected:
    /// Nobody by default.
    struct Owner {
        bool isPlayer = false;
        int guildId = 0;
    };
    /// Nothing when a label is to keep the colour that it has.
    std::optional<Engine::Color> LabelColor(const Owner& owner) const;
    /// Does nothing without a model.
    void PaintModel(const Engine::SceneObject* model, const Owner& owner) const;

    /// Empty, with an error, when the tables name no model.
    static std::string ModelPath(const TableManager::WorldBuildingLevelSetting* level);
    /// Where it stands, and not with it: the effect outlasts it. Its entry in the tile object's player names no target.
    void PlayOnPlace(const std::string& effectId, std::optional<float> scale = {}) const;
};
