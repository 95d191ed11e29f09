/*
 * Keeps a row template together with the rows made from it, which SetData fills from a troop's
 * ships.
 */
#pragma once

#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "ui/lists/RecordRows.h"

class TroopListItem;
struct BattleTroopInfo;

/// The ships of a troop.
class TroopListGroup : public Engine::Component {
public:
    void SetData(const BattleTroopInfo& troopInfo);

private:
    Engine::Field<TroopListItem> ShipItem{this, "ShipItem"};
    RecordRows _listItem;
};
