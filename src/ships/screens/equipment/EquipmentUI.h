#pragma once

#include <memory>

#include "tables/ships/ShipTypes.h"
#include "ui/images/LatestSprite.h"
#include "ui/windows/UIRootHandler.h"

class EquipStatusCell;
class EquipmentSlotButton;
class PartInfoBind;
class PartSettingView;
class RemovePartEvent;
class SlotSelectedEvent;

/// Shows the look of a type of ship, and its equipment once a slot is chosen.
class EquipmentUI : public Utility::UI::UIRootHandler {
public:
    void OnCreated() override;
    void OnShow() override;

    // The toggles of the types.
    void OnBattleShipValueChange(bool isOn);
    void OnDestroyerValueChange(bool isOn);
    void OnAirCraftValueChange(bool isOn);
    void OnSubmarineValueChange(bool isOn);
    void SwitchShip(EShipType type);
    /// Opens the sheet with all figures of the ships.
    void OnClickDetailButton();

private:
    enum class EquipmentPanelType { ShipLook = 0, Equipment = 1 };

    void ShowPanel(EquipmentPanelType type);
    void SwitchEquipmentPanel(const SlotSelectedEvent& event);
    void RefreshEquipParts();
    void RefreshShip();
    void OnRemovePart(const RemovePartEvent& event);
    int FittedPower() const;
    /// Null for an empty slot.
    std::shared_ptr<PartInfoBind> PartIn(int slotIndex) const;

    Engine::Field<Engine::SceneObject> ShipLookPanel{this, "ShipLookPanel"};
    Engine::Field<Engine::SceneObject> EquipmentPanel{this, "EquipmentPanel"};
    Engine::Field<Engine::SceneObject> EquipmentTextOn{this, "EquipmentTextOn"};
    Engine::Field<Engine::SceneObject> ShipsLookTextOn{this, "ShipsLookTextOn"};
    Engine::FieldList<EquipmentSlotButton> slots{this, "slots"};
    Engine::Field<Engine::Image> shipPicture{this, "shipPicture"};
    Engine::Field<PartSettingView> chosenPart{this, "chosenPart"};
    /// The power of all fitted parts, and what is lost with the chosen one.
    Engine::Field<EquipStatusCell> partPower{this, "partPower"};

    EquipmentPanelType _currentPanelType = EquipmentPanelType::ShipLook;
    EShipType _currentUnit = EShipType::EBattleShip;
    int _currentPage = 0;  ///< the level of the ships
    LatestSprite _picture;
};
