#pragma once

#include "ships/screens/shipyard/ShownShipsView.h"
#include "ui/binding/InvokeEvents.h"

class KeyboardSlider;

/// Asks how many of the shown ships are to be dismissed. It stays hidden until data shows it.
class ShipDissmissView : public ShownShipsView {
public:
    void Refresh(const std::shared_ptr<ShipSetInfo>& ship) override;
    /// Closes it, also when none was chosen.
    void DismissShip();

    void OnEnabled() override;

private:
    Engine::Field<KeyboardSlider> _keyboardSlider{this, "_keyboardSlider"};
    StringInvokeEvent _onCaption{this, "_onCaption"};  ///< with the key of the ships' name
};
