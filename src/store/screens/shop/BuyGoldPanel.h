#pragma once

#include "engine/template/Field.h"
#include "ui/lists/RecordRows.h"

class BuyGoldItemGroup;

/// The packs of gold, the best first, in rows of as many as the template has places for.
class BuyGoldPanel : public Engine::Component {
public:
    void OnStart() override;
    void SetGoldItem();

private:
    Engine::Field<BuyGoldItemGroup> BuyItemGroup{this, "BuyItemGroup"};
    Engine::Field<bool> _isFirstBuy{this, "_isFirstBuy"};  ///< the packs of an offer take the place of the usual ones

    RecordRows _buyGoldItemGroups;
};
