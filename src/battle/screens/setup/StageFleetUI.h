#pragma once

#include <memory>

#include "tables/ships/ShipTypes.h"
#include "ui/windows/UIRootHandler.h"
#include "world/screens/fleets/IMaxFleetProvider.h"

class FleetCaptainAbilityItemUI;
class FleetEditCaptainUI;
class LanguageSwitcher;
struct StageFleetSave;
namespace TableManager {
class PVEStageSetting;
}

/// Opens the window below.
struct StageFleetUIData : Engine::Data {
    int stageId = 0;
    std::shared_ptr<const StageFleetSave> save;  ///< the choice so far
    Engine::Callback<void(const std::shared_ptr<StageFleetSave>&)> onCompleted;
};

/// Chooses the captains for a stage, and says what they make of each type of ship. The choice counts once it is
/// confirmed; the device keeps it.
class StageFleetUI : public Utility::UI::UIRootHandler, public IMaxFleetProvider {
public:
    void OnShow() override;
    void OnHide() override;
    void OnReloaded() override { RefreshAutoCaptain(); }
    int GetMaxFleetSize() const override;

    /// Fills the slots with the strongest captains, or empties them.
    void AutoSelectCaptain();
    /// Asks before all captains stay behind.
    void OnConfirmFleet();
    /// Drops the choice.
    void Return();

private:
    void ShowCaptains();
    bool HasCaptains() const;
    void TakeFleet();
    void RefreshAutoCaptain();
    void UpdateShipForce(FleetCaptainAbilityItemUI& view, EShipType type);

    Engine::Field<FleetEditCaptainUI> _fleetEditCaptainUI{this, "_fleetEditCaptainUI"};
    Engine::Field<LanguageSwitcher> _autoCaptainText{this, "_autoCaptainText"};
    /// For battleships, destroyers, submarines and carriers.
    Engine::FieldList<FleetCaptainAbilityItemUI> _shipTypeForce{this, "_shipTypeForce"};

    std::shared_ptr<StageFleetSave> _fleetSave;  ///< a copy to work on
    const TableManager::PVEStageSetting* _stageSetting = nullptr;
    Engine::Callback<void(const std::shared_ptr<StageFleetSave>&)> _onCompleted;
};
