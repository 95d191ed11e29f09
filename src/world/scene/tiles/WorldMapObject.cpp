#include "world/scene/tiles/WorldMapObject.h"

#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "render/effects/EffectPlayer.h"
#include "services/audio/AudioPlayerSoundEngine.h"
#include "world/map/TileInfo.h"
#include "world/scene/entry/WorldSceneEntry.h"
#include "world/scene/marches/WorldMapObjectBattleController.h"
#include "world/scene/tiles/WorldMapTileKind.h"

ENGINE_COMPONENT(WorldMapObject);

int WorldMapObject::ObjectSize() const {
    HOTFIX(ObjectSize);
    if (_tileInfo) return _tileInfo->AreaSize();
    CommonUtility::Debug::LogError("A tile object without a tile was asked for its size");
    return 1;
}

Engine::Transform* WorldMapObject::InfoPos() const {
    HOTFIX(InfoPos);
    switch (ObjectSize()) {
        case 2:
            return infoPos2X2;
        case 3:
            return infoPos3X3;
        case 4:
            return infoPos4X4;
        default:
            return infoPos1X1;
    }
}

void WorldMapObject::SetPositionData(::TileInfo& tile, bool) {
    _tileInfo = tile;
}

void WorldMapObject::ClearAll() {
    _tileInfo = nullptr;
}

Engine::Vector2 WorldMapObject::PositionInWorldMap() const {
    return _tileInfo ? Engine::Vector2{float(_tileInfo->X()), float(_tileInfo->Y())} : Engine::Vector2();
}
