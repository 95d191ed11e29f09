#pragma once

#include "engine/template/Field.h"

class AmountText;
class CaptainIconUI;
class ShipInfoView;
class Troop;

/// The ships and captains of one of the player's troops. It lies hidden until it is asked for.
class FocusTroopDetail : public Engine::Component {
public:
    void RefreshView(const Troop& troop);
    int TroopID() const { return _troopID; }

private:
    Engine::Field<AmountText> _amountText{this, "_amountText"};
    Engine::FieldList<ShipInfoView> _listShips{this, "_listShips"};
    Engine::FieldList<CaptainIconUI> _listCaptains{this, "_listCaptains"};

    int _troopID = 0;
};
