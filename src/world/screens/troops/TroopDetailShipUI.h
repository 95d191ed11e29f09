#pragma once

#include "engine/template/Field.h"
#include "protocol/messages/Forward.h"

class SpriteSwitcher;
class UITextHandler;

/// Ships of one kind in a troop.
class TroopDetailShipUI : public Engine::Component {
public:
    /// For an id that the table lacks, picture and level stay as they are.
    void Init(const Wire::ShipInfo& ships);

private:
    Engine::Field<SpriteSwitcher> IconSwitcher{this, "IconSwitcher"};  ///< by the ship's type, from 0
    Engine::Field<UITextHandler> LevelText{this, "LevelText"};
    Engine::Field<UITextHandler> AmountText{this, "AmountText"};
};
