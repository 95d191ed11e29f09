#pragma once

#include <array>
#include <cstdint>
#include <memory>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ui/binding/InvokeEvents.h"

class CommonToggleView;
class FleetCaptainIcon;
class FleetEditCaptainUI;
namespace Utility::UI {
class UIRootHandler;
}

/// Chooses the captains at the gate and whom the defence attacks first. It stands beside the window's root, whose
/// events call it.
class CityWallDefenceSettingUI : public BaseComponent {
public:
    enum class CityWallSettingType { CaptainSetting = 0, ShipPrioritySetting = 1 };

    void OnShow();
    void OnHide();
    /// Closes the editor of the captains, or else the window.
    void OnBack();
    /// Opens that editor.
    void OnEditClick();

private:
    using Slots = std::array<int, 5>;

    void RefreshDefenceSetting();
    void RefreshCaptainSetting();
    void OnRecvFleetEvent();
    void RefreshShipPrioritySetting();
    /// Changes that follow each other within a second go out together.
    void WaitSendPriorityChange();
    /// What still waits.
    void SendPriorityChange();

    Engine::Field<Utility::UI::UIRootHandler> root{this, "root"};
    Engine::Field<CommonToggleView> pageToggle{this, "pageToggle"};  ///< by CityWallSettingType
    Engine::Field<FleetEditCaptainUI> captainUI{this, "captainUI"};
    Engine::FieldList<FleetCaptainIcon> captains{this, "captains"};      ///< one for each slot
    StringInvokeEvent pendingCountDisplay{this, "pendingCountDisplay"};  ///< how many captains are not at the gate
    Engine::Field<CommonToggleView> toggleAr{this, "toggleAr"};
    Engine::Field<CommonToggleView> toggleBt{this, "toggleBt"};
    Engine::Field<CommonToggleView> toggleDs{this, "toggleDs"};
    Engine::Field<CommonToggleView> toggleSub{this, "toggleSub"};
    Engine::Field<CommonToggleView> togglePower{this, "togglePower"};

    CityWallSettingType _nowSelectType = CityWallSettingType::CaptainSetting;
    std::shared_ptr<Slots> _cachedCaptainIdx = std::make_shared<Slots>();
    Slots _editedSlots{};                       ///< as the editor opened with them
    bool _isEditing = false;                    ///< until the editor has told its end
    std::int32_t _waitSendPriorityChange = -1;  ///< the timer; -1 for none
};
