#include "tools/simulator/editor/SimulateEditorShipUI.h"

#include <algorithm>

#include "engine/ui/Dropdown.h"
#include "tools/simulator/editor/NumberField.h"
#include "ui/switches/SceneObjectExtensionMethods.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorShipUI);

namespace {

template <class Widget>
Widget* WidgetOn(const Engine::Field<Engine::SceneObject>& object) {
    return object ? object->Get<Widget>() : nullptr;
}

}  // namespace

void SimulateEditorShipUI::Init(int fleet, std::span<const std::string> nameList, std::span<const int> idList,
                                bool showFleetCount, ShipChanged onUpdateShip) {
    NameList = nameList;
    IDList = idList;
    _onUpdateShip = std::move(onUpdateShip);
    Initialize({this, [this](bool select) {
                    _select = select;
                    Report();
                }});
    if (ShipIndexText) ShipIndexText->SetText(std::to_string(fleet));
    if (auto* const ships = WidgetOn<Engine::Dropdown>(ShipNameObj)) {
        ships->ClearOptions();
        ships->AddOptions(NameList);
        ships->onValueChanged.Clear();
        ships->onValueChanged.Add(this, [this](int option) {
            _shipID = IDList[std::size_t(option)];
            Report();
        });
    }
    const auto follow = [this](Engine::InputField* field, int SimulateEditorShipUI::*value) {
        if (!field) return;
        FollowNumber(*field, this, [this, value](int number) {
            this->*value = number;
            Report();
        });
    };
    follow(WidgetOn<Engine::InputField>(ShipCountObj), &SimulateEditorShipUI::_shipCount);
    follow(FleetCountInput, &SimulateEditorShipUI::_fleetCount);
    ShowFleetCount(showFleetCount);
}

void SimulateEditorShipUI::Report() {
    if (_onUpdateShip) _onUpdateShip(_shipID, _shipCount, _fleetCount, _select);
}

void SimulateEditorShipUI::ShowFleetCount(bool show) {
    if (FleetCountInput) SceneObjectExtensionMethods::SetActiveSafe(&FleetCountInput->GetObject(), show);
}

void SimulateEditorShipUI::UpdateShip(int shipID, int count, int fleetCount, bool showFleetCount) {
    _shipID = shipID;
    _shipCount = count;
    _fleetCount = fleetCount;
    ShowShip();
    if (auto* const text = WidgetOn<Engine::Text>(ShipCountObj)) text->SetText(std::to_string(count));
    if (auto* const field = WidgetOn<Engine::InputField>(ShipCountObj)) field->SetText(std::to_string(count));
    ShowFleetCount(showFleetCount);
    if (FleetCountInput && showFleetCount) FleetCountInput->SetText(std::to_string(fleetCount));
}

void SimulateEditorShipUI::ShowShip() {
    const auto place = std::ranges::find(IDList, _shipID) - IDList.begin();
    const bool isKnown = place < std::ranges::ssize(IDList);
    // A saved set-up may have ships that designers cannot choose. They stay, and are shown by their ids.
    const std::string name = isKnown ? NameList[std::size_t(place)] : std::to_string(_shipID);
    if (auto* const text = WidgetOn<Engine::Text>(ShipNameObj)) text->SetText(name);
    auto* const ships = WidgetOn<Engine::Dropdown>(ShipNameObj);
    if (!ships) return;
    if (isKnown) return ships->SetValue(int(place));
    auto listeners = ships->onValueChanged.ExchangeReceivers();
    ships->SetValue(0);
    ships->onValueChanged.ExchangeReceivers(std::move(listeners));
    if (ships->captionText) ships->captionText->SetText(name);
}

}  // namespace SimulateEditor
