#pragma once

#include "events/component/BaseComponent.h"
#include "ships/screens/shipyard/ShipPictures.h"
#include "ui/binding/InvokeEvents.h"

class ShipSetInfo;

/// Tells data the usual about some ships of one kind.
class ShipInfoView : public BaseComponent {
public:
    /// Nothing changes for an id that the table lacks.
    void RefreshView(int shipId, int count);
    virtual void RefreshView(const ShipSetInfo& ship);

private:
    StringInvokeEvent _name{this, "_name"};  ///< a text key
    StringInvokeEvent _level{this, "_level"};
    StringInvokeEvent _amount{this, "_amount"};
    SpriteInvokeEvent _shipIcon{this, "_shipIcon"};
    SpriteInvokeEvent _shipType{this, "_shipType"};

    ShipPictures _pictures;
};
