#pragma once

#include "ui/dialogs/SelectCountUI.h"

class UITextHandler;

/// Asks for a count of ships of one kind.
class FleetShipCountUI : public SelectCountUI {
public:
    void Init(int shipID, int shipCount, int maxCount, Engine::Callback<void(int)> onConfirm);

private:
    Engine::Field<UITextHandler> ShipName{this, "ShipName"};
};
