/*
 * Declares a component with one entry point, SetShipInfo, which spreads the data of some ships
 * over events of different types. A widget can thus take the count as text, float or integer
 * without converting it.
 */
#pragma once

#include <memory>

#include "engine/object/Component.h"
#include "ships/screens/shipyard/ShipPictures.h"

class ShipSetInfo;

/// Tells data all about some ships of one kind, each in the form that a widget takes.
class ShipInfoViewer : public Engine::Component {
public:
    using ShowShipInfoText = Engine::Event<std::string>;
    using ShowShipInfoInteger = Engine::Event<std::int32_t>;
    using ShowShipInfoFloat = Engine::Event<float>;
    using ShowShipInfoSprite = SpriteInvokeEvent;
    using ShowShipInfoLock = Engine::Event<bool>;

    void SetShipInfo(const std::shared_ptr<ShipSetInfo>& ship);

private:
    ShowShipInfoInteger _shipId{this, "_shipId"};
    // The localised text itself, unlike the _name of ShipInfoView, which carries a text key.
    ShowShipInfoText _shipName{this, "_shipName"};
    ShowShipInfoText _shipLevel{this, "_shipLevel"};
    // Grouped with commas, as in 12,500. The two events after it carry the same count as a plain
    // number.
    ShowShipInfoText _shipAmountText{this, "_shipAmountText"};
    ShowShipInfoFloat _shipAmountFloat{this, "_shipAmountFloat"};
    ShowShipInfoInteger _shipAmountInteger{this, "_shipAmountInteger"};
    ShowShipInfoSprite _shipPic{this, "_shipPic"};
    ShowShipInfoSprite _shipType{this, "_shipType"};
    ShowShipInfoLock _shipLock{this, "_shipLock"};  ///< whether it is unlocked

    // SetShipInfo hands it _shipPic and _shipType along with the table entry.
    ShipPictures _pictures;
};
