#pragma once

#include <memory>
#include <vector>

#include "engine/object/Tracked.h"
#include "engine/ui/Button.h"
#include "ui/windows/UIRootHandler.h"

class BuildingSpace;
class LanguageSwitcher;
class NotifyShipDueScheduleEvent;
class ProductProcessBar;
class ShelterListContentFiller;
class ShipSetInfo;
class ShipSystem;
namespace Engine {
class Button;
}

/// The window of the shelter. The player hides idle ships there for some hours; while any are hidden, it shows how long
/// they stay and calls them back. It opens with the shelter's BuildingSpace, or with nothing.
class ShelterUI : public Utility::UI::UIRootHandler {
public:
    void OnBackClick();

    void OnCreated() override;
    void OnShow() override;
    void OnHide() override;
    void OnReloaded() override { RefreshUI(); }

private:
    void RefreshUI();
    /// The idle ships with the hidden ones, a stack for each kind.
    static std::vector<std::shared_ptr<ShipSetInfo>> GetShipData(const ShipSystem& ships);
    void RefreshProcessBar();
    void OnDueSchedule(const NotifyShipDueScheduleEvent& event);
    /// A request has succeeded: back to the port, with a hint.
    void Leave(const char* hint);
    void OnCancelClick();
    void OnSortClick();

    Engine::Field<Engine::SceneObject> MainUILayout{this, "MainUILayout"};
    Engine::Field<ShelterListContentFiller> ContentFiller{this, "ContentFiller"};
    Engine::Field<Engine::SceneObject> ProcessUILayout{this, "ProcessUILayout"};
    Engine::Field<LanguageSwitcher> AllShipCountText{this, "AllShipCountText"};
    Engine::Field<LanguageSwitcher> MaxShelterCount{this, "MaxShelterCount"};
    Engine::Field<::ProductProcessBar> ProductProcessBar{this, "ProductProcessBar"};
    Engine::Field<Engine::Button> CancelButton{this, "CancelButton", &ShelterUI::OnCancelClick};
    Engine::Field<Engine::Button> SortButton{this, "SortButton", &ShelterUI::OnSortClick};
    /// Keeps the player from the rows while ships are hidden.
    Engine::Field<Engine::SceneObject> Mask{this, "Mask"};

    Engine::Ref<BuildingSpace> _buildingSpace;
};
