/*
 * Keeps, besides the widgets of a ship part, the part's type and the ship set last, so that
 * callers can ask for both later. ShowPartInfo and SetShipInfo are independent, and neither
 * refreshes what the other has set.
 */
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ships/IShipInfoComponent.h"
#include "tables/ships/ShipTypes.h"
#include "ui/switches/SceneObjectSwitch.h"

class PartInfoBind;

/// Shows a ship part of the player.
class CommonPartView : public Engine::Component, public IShipInfoComponent {
public:
    void ShowPartInfo(const PartInfoBind& part);
    EPartType PartType() const { return _partType; }

    void SetShipInfo(std::shared_ptr<ShipSetInfo> ship) override;
    /// The ship that was chosen last, or null.
    const std::shared_ptr<ShipSetInfo>& LastShipInfo() const { return _lastShipInfo; }

private:
    Engine::Field<EPartType> _partType{this, "_partType"};
    Engine::Field<LanguageSwitcher> _name{this, "_name"};
    Engine::Field<LanguageSwitcher> _info{this, "_info"};
    Engine::Field<Engine::Text> _level{this, "_level"};
    Engine::Field<Engine::Image> _icon{this, "_icon"};
    Engine::Field<SceneObjectSwitch> _qualitySwitcher{this, "_qualitySwitcher"};

    // Shared with the caller, so later changes to that ship show through here.
    std::shared_ptr<ShipSetInfo> _lastShipInfo;
};
