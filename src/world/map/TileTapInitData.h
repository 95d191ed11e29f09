#pragma once

#include "engine/object/Callback.h"
#include "engine/object/Data.h"

class TileInfo;

/// With this a tile's window is opened.
struct TileTapInitData : Engine::Data {
    Engine::Ref<TileInfo> tappedTileInfo;
    Engine::Callback<void()> onUiShowCallback, onUiHideCallback;
};
