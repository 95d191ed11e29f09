#pragma once

#include <memory>
#include <optional>

#include "engine/maths/Vector.h"
#include "ships/ShipSet.h"
#include "ui/windows/UIRootHandler.h"
#include "world/fleets/FleetInitData.h"
#include "world/fleets/FleetSystem.h"

class Captain;
class EditFleetEvent;
class FleetCaptainIcon;
class FleetEditCaptainUI;
class FleetEditShipUI;
class FleetShipIcon;
class FleetShipSelectSettingResultEvent;
class FleetShipSelectSettingUI;
class FleetTeamButtonUI;
class LanguageSwitcher;
class TroopMaxUnionArmySizeEvent;
class UITextHandler;
namespace Engine {
class Button;
}

/// Puts a fleet together and sends it, or stores it for later. It opens with one of the FleetInitData, which say what
/// for. Each showing begins with a new fleet and leaves nothing behind.
class FleetUI : public Utility::UI::UIRootHandler {
public:
    using SortSetting = FleetSystem::SortSetting;
    using UIType = Utility::UI::FleetInitData::UIType;

    void OnShow() override;
    void OnHide() override;
    void OnReloaded() override;
    void OnFrame() override;

    /// Leaves an editor, or the window.
    void OnClickBack();
    void OnClickCaptain();
    void OnClickShip();
    /// Fills the slots, or empties them when there is anything in them.
    void OnClickCaptainSetting();
    void OnClickShipSetting();
    void OnClickClearCaptain();
    void OnClickClearShip();
    /// Asks which ships come first.
    void OnClickSelectSetting();
    void OnConfirmFleet();

private:
    static constexpr int NoPreset = -1;

    /// Null when the window was opened for something else.
    template <class Order>
    const Order* OpenedFor() const {
        return Engine::DataAs<Order>(_order);
    }
    void TakeInitData();
    /// In place of the editors.
    void ShowMainPage();
    void HideMainPage(const char* title);

    // The stored fleets.
    void InitFleetButtons();
    std::shared_ptr<Fleet> Preset(int fleetID) const;
    /// There is none, or the fleet differs from it.
    bool IsPresetChanged() const;
    void SelectFleet(int fleetID);
    void OnClickFleetID(int fleetID);
    void SetSelectFleetID(int selectID);
    /// Takes what is free of this fleet. Stacks close up.
    void SetFleetAndCheck(const Fleet& fleet);

    // The page.
    void RefreshFleet();
    /// Ships that are gone leave the fleet, but never a stored one.
    void OnShipsChanged();
    void SetFleetInformation(int shipCount, int capacity);
    void SwitchMainButton(bool enable, bool includeVFX);
    void OnRecvFleetEvent(const EditFleetEvent& event);
    int GetMaxFleetSize();
    bool IsAnyCaptain() const;
    bool IsAnyShip() const;
    std::shared_ptr<Captain> GetCaptain(int id) const;
    bool IsCaptainUsing(int id) const;
    /// The ships from which the fleet is made. Stored ones may name ships that are at sea.
    const ::ShipSet& CurShipSet();

    // The way there.
    void SetWalkDuration();
    void SetWalkArrival();
    /// Nothing without ships that move.
    std::optional<int> GetDuration() const;
    static Engine::Vector2 GetPlayerPosition();

    // FleetUIFilling.cpp
    void OnCaptainChange();
    void ShipSortSetting();
    bool ClearShip();
    void SetShipSelectSetting(SortSetting setting);
    void OnRecvShipSettingEvent(const FleetShipSelectSettingResultEvent& event);

    // FleetUISending.cpp
    void SavePreset();
    void CreateRally();
    void CreateTroop();
    /// Calls back unless the window closes before.
    void WaitSeconds(float seconds, void (FleetUI::*onEnd)());
    void OnJoinRallyWaited();
    void OnRecvCreateTroopFinishedEvent();
    void OnRecvTroopMaxUnionArmySizeEvent(const TroopMaxUnionArmySizeEvent& event);
    void OnJoinRallyEnd();
    void CloseAll();

    static constexpr auto Optional = Engine::Unset::StaysEmpty;

    Engine::Field<LanguageSwitcher> TitleText{this, "TitleText"};
    Engine::FieldList<FleetTeamButtonUI> FleetTeamIDUIs{this, "FleetTeamIDUIs"};  ///< for the ids from 1 on
    Engine::Field<Engine::SceneObject> PresetObj{this, "PresetObj"};              ///< holds them
    Engine::FieldList<FleetCaptainIcon> CaptainIcons{this, "CaptainIcons"};
    Engine::FieldList<FleetShipIcon> ShipIcons{this, "ShipIcons"};
    Engine::Field<LanguageSwitcher> FleetInfoTitle{this, "FleetInfoTitle"};
    /// The ships, the load or the size of the rally, and the largest stack.
    Engine::FieldList<UITextHandler> FleetInfoValues{this, "FleetInfoValues"};
    Engine::Field<UITextHandler> FleetInfoMaxValue{this, "FleetInfoMaxValue"};
    Engine::Field<LanguageSwitcher> CaptainButtonText{this, "CaptainButtonText"};
    Engine::Field<LanguageSwitcher> ShipButtonText{this, "ShipButtonText"};
    Engine::Field<LanguageSwitcher> ShipSelectSettingText{this, "ShipSelectSettingText"};
    Engine::Field<Engine::SceneObject> ShipSortSelectSettingButton{this, "ShipSortSelectSettingButton"};
    Engine::Field<Engine::Button> ConfirmButton{this, "ConfirmButton", Optional};
    Engine::Field<LanguageSwitcher> ConfirmText{this, "ConfirmText"};
    Engine::Field<Engine::SceneObject> ConfirmVFX{this, "ConfirmVFX"};
    Engine::Field<Engine::SceneObject> ConfirmClickVFX{this, "ConfirmClickVFX"};
    Engine::Field<Engine::SceneObject> WalkObj{this, "WalkObj"};  ///< holds the next two
    Engine::Field<UITextHandler> WalkTimeText{this, "WalkTimeText"};
    Engine::Field<LanguageSwitcher> ArrivalTimeText{this, "ArrivalTimeText"};
    Engine::Field<Engine::SceneObject> MainObj{this, "MainObj"};
    Engine::Field<::FleetEditCaptainUI> FleetEditCaptainUI{this, "FleetEditCaptainUI"};
    Engine::Field<::FleetEditShipUI> FleetEditShipUI{this, "FleetEditShipUI"};
    Engine::Field<::FleetShipSelectSettingUI> FleetShipSelectSettingUI{this, "FleetShipSelectSettingUI"};

    Engine::DataPtr _order;  ///< kept, since a second one may come while the window is open
    UIType _type = UIType::PreEdit;
    std::shared_ptr<Fleet> _fleet;
    int _fleetID = 0;          ///< the stored fleet that is edited
    int _selectID = NoPreset;  ///< the stored fleet whose button is selected
    int _maxFleetSize = 0;     ///< of a stack
    int _limitShipSize = 0;    ///< of the fleet, or FleetSystem::NoShipLimit
    SortSetting _shipSortSetting = SortSetting::PowerHigh;
    int _duration = 0;           ///< of the way, in seconds
    float _timer = 0;            ///< seconds since the time of arrival was shown
    std::int32_t _waitKey = -1;  ///< of WaitSeconds
    // Of an order that was sent.
    std::shared_ptr<Wire::TroopMemberInfo> _rallyFleet;  ///< as it was confirmed, until it is sent
    bool _waiting = false;
    bool _vfxEnd = true;
    bool _responseEnd = true;
    bool _resetUI = false;  ///< the rally has less room than was thought
    ::ShipSet _shipSet;     ///< all ships, while a stored fleet is edited
};
