/*
 * Loads two pictures of a ship and raises each when it arrives, unless another ship was asked for
 * meanwhile.
 */
#include "ships/screens/shipyard/ShipPictures.h"

#include "tables/ships/ShipSettings.h"
#include "ui/images/ImageLoader.h"

void ShipPictures::Load(const Engine::Tracked& view, const TableManager::ShipSetting& ship,
                        SpriteInvokeEvent& shipPicture, SpriteInvokeEvent& typePicture) {
    // Set before loading, because the callbacks compare their own id with it.
    _shipId = ship.ShipID;
    const auto show = [this, &view, shipId = ship.ShipID](SpriteInvokeEvent& picture) {
        return ImageLoader::SpriteCallback(&view, [this, shipId, &picture](std::shared_ptr<Engine::Sprite> sprite) {
            if (shipId == _shipId) picture.Raise(std::move(sprite));
        });
    };
    ImageLoader::Load(ship.IconPath(), show(shipPicture));
    ImageLoader::Load(ship.Icon2Path(), show(typePicture));
}
