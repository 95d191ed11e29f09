/*
 * Declares the row that TroopDetailUI copies from its template for each troop; the number of slots
 * in the two lists limits how many ships and captains it can show.
 */
#pragma once

#include "engine/template/Field.h"
#include "world/screens/troops/TroopDetailUI.h"

class CaptainIconUI;
class PlayerPortraitIconUI;
class TroopDetailShipUI;
namespace Engine {
class Text;
}

/// One player's troop in a TroopDetailUI.
class TroopDetailItemUI : public Engine::Component {
public:
    void Init(const TroopDetailUI::TroopDetailInfo& info);

private:
    Engine::Field<PlayerPortraitIconUI> PlayerIcon{this, "PlayerIcon"};
    Engine::Field<Engine::Text> PlayerNameText{this, "PlayerNameText"};
    Engine::FieldList<TroopDetailShipUI> ShipUIs{this, "ShipUIs"};
    Engine::FieldList<CaptainIconUI> CaptainUIs{this, "CaptainUIs"};
};
