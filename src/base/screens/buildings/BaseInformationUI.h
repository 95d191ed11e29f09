/*
 * Declares a window whose text fields are written by two private refresh steps, both run by
 * RefreshText. The showing and hiding overrides bracket the time in which changes are listened to.
 */
#pragma once

#include "ui/windows/UIRootHandler.h"

class AmountText;
namespace Engine {
class Text;
}

/// The port at a glance: its forces, its defence and what it yields.
class BaseInformationUI : public Utility::UI::UIRootHandler {
public:
    /// What a missing subsystem would tell stays as it is.
    void RefreshText();
    void OnClickDetail();

    void OnShow() override;
    void OnHide() override;

private:
    void RefreshForces();
    void RefreshResources();

    Engine::Field<AmountText> CaptainCountText{this, "CaptainCountText"};
    Engine::Field<AmountText> ShipCountText{this, "ShipCountText"};
    Engine::Field<AmountText> FleetSizeText{this, "FleetSizeText"};
    // A plain text, like the two below, because it shows a pair of numbers and not a single
    // amount.
    Engine::Field<Engine::Text> TroopCountText{this, "TroopCountText"};
    Engine::Field<Engine::Text> GateHPText{this, "GateHPText"};
    Engine::Field<Engine::Text> GateAmmoText{this, "GateAmmoText"};
    Engine::Field<AmountText> WorkCountText{this, "WorkCountText"};
    Engine::Field<AmountText> FoodAddText{this, "FoodAddText"}, FoodMaxText{this, "FoodMaxText"};
    Engine::Field<AmountText> MetalAddText{this, "MetalAddText"}, MetalMaxText{this, "MetalMaxText"};
    Engine::Field<AmountText> OilAddText{this, "OilAddText"}, OilMaxText{this, "OilMaxText"};
    Engine::Field<AmountText> UraniumAddText{this, "UraniumAddText"}, UraniumMaxText{this, "UraniumMaxText"};

    // Handles of the player value listeners only, filled in OnShow and emptied in OnHide; the ship
    // event is registered separately and is not among them.
    std::vector<Counted<EventListener>> _valueListeners;
};
