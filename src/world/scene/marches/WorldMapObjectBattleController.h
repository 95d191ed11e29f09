#pragma once

#include "engine/template/Field.h"
#include "world/map/WorldMapBattleInfo.h"

class WorldMapObject;

/// Shows the battle on a tile: ships around it and, while the place is in sight, a bar with what is left of both sides.
/// It is not built yet, and shows none.
class WorldMapObjectBattleController : public Engine::Component {
public:
    Engine::Field<WorldMapObject> worldMapObject{this, "worldMapObject"};

    /// A battle without fleets is over.
    void HandleBattleInfo(const WorldMapBattleInfo&) {}
    void Clear() {}
    void DoBecameVisible() {}
    void DoBecameInvisible() {}
};
