#pragma once

#include "engine/object/Data.h"
#include "engine/object/Tracked.h"

class TileInfo;

/// With this the list of the war weapons' effects on a tile is opened.
struct WorldMapWeaponBuffUiInitData : Engine::Data {
    explicit WorldMapWeaponBuffUiInitData(Engine::Ref<TileInfo> tile) : tileInfo(std::move(tile)) {}

    Engine::Ref<TileInfo> tileInfo;
};
