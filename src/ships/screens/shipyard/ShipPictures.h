#pragma once

#include "ui/images/PictureEvents.h"

namespace TableManager {
class ShipSetting;
}

/// Hands a ship's pictures to a view as they arrive. Those of a ship that the view has left are dropped.
class ShipPictures {
public:
    void Load(const Engine::Tracked& view, const TableManager::ShipSetting& ship, SpriteInvokeEvent& shipPicture,
              SpriteInvokeEvent& typePicture);

private:
    int _shipId = 0;
};
