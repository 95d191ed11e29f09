#pragma once

#include <map>
#include <memory>
#include <vector>

#include "engine/template/Template.h"
#include "engine/ui/Button.h"
#include "ships/screens/details/ShipPreviewStage.h"
#include "tables/ships/ShipTypes.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/windows/UIRootHandler.h"

class IShipInfoComponent;
class LanguageSwitcher;
class PartInfoDetail;
class RefreshEquipPartEvent;
class ShipAttrView;
class ShipSetInfo;
class ShipTypeToggle;
class ShipyardEquipEvent;
class TransitionController;

/// Shows the player's ships as models, in a scene that takes the home port's place, and fits parts to them. A level
/// that he cannot build yet is shown on a blueprint, with what that needs.
///
/// Opened with any data it begins with the battleships, otherwise with the ship that it showed last.
class ShipyardEquipUI : public Utility::UI::UIRootHandler {
public:
    void OnCreated() override;
    void OnShow() override;
    void OnHide() override;
    /// A part's card closes first, then the list of a slot.
    void OnEscape() override;

    void SwitchShipType(int shipType);
    void SwitchShip(EShipType shipType) { SwitchShipType(int(shipType)); }
    /// To a higher or lower one, if there is one.
    void SwitchLevel(int step);
    void GoToResearch();

private:
    void DoInitialize();
    /// Where the type's tab begins: the highest level that can be built.
    void UpdateSelectedShipLv(EShipType shipType);
    void SwitchShip(int shipId, bool skipIfSame);
    /// The idle ships, or an empty stack.
    static std::shared_ptr<ShipSetInfo> GetShipInfo(int shipId);
    void RefreshAllTabView();

    void OnClickBack();
    void OnClickDetail();
    void OnClickShare();
    void OnShipyardEquipEvent(const ShipyardEquipEvent& event);
    void OnRefreshEquip(const RefreshEquipPartEvent& event);

    Engine::FieldList<ShipTypeToggle> _allToggles{this, "_allToggles"};
    /// Between the parts and what they give.
    Engine::Field<TransitionController> _transitionController{this, "_transitionController"};
    Engine::Field<LanguageSwitcher> _titleText{this, "_titleText"};
    Engine::Field<Engine::Button> _backButton{this, "_backButton", &ShipyardEquipUI::OnClickBack};
    Engine::Field<Engine::Button> _detailButton{this, "_detailButton", &ShipyardEquipUI::OnClickDetail};
    Engine::Field<Engine::Button> _shareButton{this, "_shareButton", &ShipyardEquipUI::OnClickShare};
    Engine::Field<PartInfoDetail> _itemInfoPopUp{this, "_itemInfoPopUp"};
    Engine::Field<std::shared_ptr<Engine::Template>> _shipPreviewTemplate{this, "_shipPreviewTemplate"};
    Engine::Field<Engine::Vector3> _shipPreviewLocation{this, "_shipPreviewLocation"};
    Engine::Field<ShipAttrView> _shipAttrView{this, "_shipAttrView"};
    StringInvokeEvent _onLevelChanged{this, "_onLevelChanged"};
    StringInvokeEvent _onProducibleState{this, "_onProducibleState"};  ///< "Lock" or "Producible"
    StringInvokeEvent _lockReason{this, "_lockReason"};
    BoolInvokeEvent _lacksResearch{this, "_lacksResearch"};  ///< that is what the ship is locked by

    ShipPreviewStage _stage;
    int _shipId = 0;
    bool _isLocked = false;
    std::map<EShipType, int> _dicSelectedLevel;
    std::vector<IShipInfoComponent*> _shipInfoComponents;  ///< parts of the window
};
