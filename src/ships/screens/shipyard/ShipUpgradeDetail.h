#pragma once

#include "ships/screens/shipyard/ShownShipsView.h"

class UITextHandler;

/// Shows the figures of the ships that are to be upgraded, and what they gain.
class ShipUpgradeDetail : public ShownShipsView {
public:
    void Refresh(const std::shared_ptr<ShipSetInfo>& ship) override;

private:
    Engine::Field<UITextHandler> _nextLevel{this, "_nextLevel"};
    Engine::Field<UITextHandler> _amount{this, "_amount"};
    // In the order of ShipFigures.
    Engine::FieldList<UITextHandler> _nowValues{this, "_nowValues", 6};
    Engine::FieldList<UITextHandler> _nextValues{this, "_nextValues", 6};
};
