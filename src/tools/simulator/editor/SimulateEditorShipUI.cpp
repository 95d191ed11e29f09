/*
 * Keeps one row's ship, count, fleet count and selection in step with whichever widgets the row
 * has. A change made in a widget is stored in a member first, and then Report passes all four
 * values on together. UpdateShip goes the other way and writes given values into the widgets. Init
 * must come first, as it supplies the name and id lists.
 */
#include "tools/simulator/editor/SimulateEditorShipUI.h"

#include "engine/ui/Dropdown.h"
#include "tools/simulator/editor/NumberField.h"
#include "ui/switches/SceneObjectExtensionMethods.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorShipUI);

namespace {

template <class Widget>
Widget* WidgetOn(const Engine::Field<Engine::SceneObject>& object) {
    // Null both for an unset object and for one without such a widget, so callers need a single
    // check.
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
    if (auto* const ships = WidgetOn<Engine::Dropdown>(ShipNameObj))
        _ships.Offer(*ships, this, NameList, [this](int option) {
            // The option is a place in NameList, so IDList must have the same order and at least
            // the same length.
            _shipID = IDList[std::size_t(option)];
            Report();
        });
    // The pointer to member lets one lambda serve both number fields. A missing field is skipped,
    // and its member keeps the value it had.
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
    // All three are stored before any widget is touched, since ShowShip reads _shipID. The
    // selection is left as it is.
    _shipID = shipID;
    _shipCount = count;
    _fleetCount = fleetCount;
    ShowShip();
    // The object may carry a text, an input field or both, so each is tried by itself.
    if (auto* const text = WidgetOn<Engine::Text>(ShipCountObj)) text->SetText(std::to_string(count));
    if (auto* const field = WidgetOn<Engine::InputField>(ShipCountObj)) field->SetText(std::to_string(count));
    ShowFleetCount(showFleetCount);
    if (FleetCountInput && showFleetCount) FleetCountInput->SetText(std::to_string(fleetCount));
}

void SimulateEditorShipUI::ShowShip() {
    const std::string name = NameOf(NameList, IDList, _shipID);
    if (auto* const text = WidgetOn<Engine::Text>(ShipNameObj)) text->SetText(name);
    _ships.Show(PlaceOf(IDList, _shipID), name);
}

}  // namespace SimulateEditor
