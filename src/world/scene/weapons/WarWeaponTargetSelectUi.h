#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class TileInfo;
class WarWeaponClientInfo;
class WorldMapUiController;

/// Lets the player aim a war weapon at something on the map, which chooses targets while this is active. It is not
/// built yet, and never becomes active.
class WarWeaponTargetSelectUi : public BaseComponent {
public:
    Engine::Field<WorldMapUiController> uiController{this, "uiController", Engine::Unset::StaysEmpty};

    void ShowWarWeaponSetting(const std::shared_ptr<WarWeaponClientInfo>&) {}
    void Hide() {}
    /// The anchor of what the player has tapped.
    void OnTargetChosen(TileInfo&) {}
};
