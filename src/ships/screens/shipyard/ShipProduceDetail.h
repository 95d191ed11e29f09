#pragma once

#include "ships/screens/shipyard/ShownShipsView.h"

class UITextHandler;

/// Shows the figures of the ships that are to be built, and how many the player has.
class ShipProduceDetail : public ShownShipsView {
public:
    void Refresh(const std::shared_ptr<ShipSetInfo>& ship) override;

private:
    Engine::Field<UITextHandler> _amount{this, "_amount"};
    Engine::FieldList<UITextHandler> _attrText{this, "_attrText", 6};  ///< in the order of ShipFigures
};
