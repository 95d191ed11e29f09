/*
 * Declares the view of a whole scout report, which is driven by a single call to Init. The fields
 * fall into a head, the sections for ports and the reinforcements, and most sections pair a
 * visibility event with the fields it governs. Some lists grow from a template line through a
 * RecordRows, others have a fixed number of fields.
 */
#pragma once

#include <string>
#include <vector>

#include "protocol/messages/Forward.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/lists/RecordRows.h"

// Forward declarations are enough for the fields below; the source file includes the full types it
// calls.
class LanguageSwitcher;
class LocationTextUI;
class PlayerPortraitIconUI;
class ScoutCaptainIconUI;
class ScoutMailText;
class ScoutMailTroopUI;
class SpriteSwitcher;
namespace Engine {
class Text;
}

/// What the player's scouts saw at a port, a resource field or an alliance's building; the kit's part is `ScoutReport`.
/// The report brings its numbers as texts, and hides what the scouts did not make out.
class ScoutMailUI : public Engine::Component {
public:
    // May be given a report on any of the three kinds of place. The kind is read from the ids in
    // the report, so the caller need not know it.
    void Init(const Wire::ScoutReport& report);

private:
    // Used as the divisor that splits a cell's index into type and level. Changing it moves every
    // cell of ShipAmountTexts and must go with the layout.
    static constexpr int MaxShipLevel = 5;
    // ShowValue hands this straight to the switcher, so the power image has to stay at index 4.
    static constexpr int PowerIcon = 4;  ///< after those of the four resources

    // The head, by the kind of place.
    void ShowResourceTile(const Wire::ScoutReport& report);
    void ShowWorldBuilding(const Wire::ScoutReport& report);
    void ShowCity(const Wire::ScoutReport& report);
    // An empty text hides the count.
    void ShowTroopCount(const std::string& count);
    // An empty text hides the line.
    void ShowBurnTime(const std::string& time);
    // A negative icon hides the image but not the value.
    void ShowValue(const std::string& value, int icon);

    // The sections. All but the last are about ports only.
    void ShowSections(const Wire::ScoutReport& report, bool isCity);
    // Expects a report with a gate; ShowSections checks this before the call.
    void ShowCaptains(const Wire::ScoutReport& report);
    void ShowShips(const Wire::ScoutReport& report);
    void InitGateTowerList(const Wire::ScoutReport& report);
    void InitBuffList(const Wire::ScoutReport& report);
    // Works on the fixed lines of PowerTowerText and so needs no RecordRows.
    void InitPowerTowerList(const Wire::ScoutReport& report);
    void InitShelterList(const Wire::ScoutReport& report);
    void InitMaintenanceList(const Wire::ScoutReport& report);
    void InitBuildingList(const Wire::ScoutReport& report);
    // Called by each head method with its own title and count label, so this part is filled before
    // ShowSections runs.
    void InitReinforceList(const std::string& title, const std::string& countKey, const Wire::ScoutReport& report);
    /// One line with a name and a value stands for an empty list.
    static void ShowShipList(RecordRows& rows, ScoutMailText& row,
                             const std::vector<std::shared_ptr<Wire::FleetReport>>& ships, const std::string& emptyName,
                             const std::string& emptyValue);

    Engine::Field<PlayerPortraitIconUI> PlayerIcon{this, "PlayerIcon"};
    Engine::Field<Engine::Text> NameText{this, "NameText"};
    BoolInvokeEvent PlayerCountVisible{this, "PlayerCountVisible"};
    Engine::Field<Engine::Text> PlayerCountText{this, "PlayerCountText"};
    // Images 0 to 3 follow the order of the report's resource amounts.
    Engine::Field<SpriteSwitcher> ValueIconSwitcher{this, "ValueIconSwitcher"};
    Engine::Field<LanguageSwitcher> ValueText{this, "ValueText"};
    Engine::Field<LocationTextUI> CoordinateText{this, "CoordinateText"};
    Engine::Field<LanguageSwitcher> BurnTimeText{this, "BurnTimeText"};

    BoolInvokeEvent ResourceVisiable{this, "ResourceVisiable"};
    // One field for each resource, in the order of the report's amounts.
    Engine::FieldList<LanguageSwitcher> ResourceTexts{this, "ResourceTexts"};
    BoolInvokeEvent CaptainVisiable{this, "CaptainVisiable"};
    // Exactly one of this and CaptainObj is active once the captains have been shown.
    Engine::Field<Engine::SceneObject> NoCaptainObj{this, "NoCaptainObj"};
    Engine::Field<Engine::SceneObject> CaptainObj{this, "CaptainObj"};
    Engine::FieldList<ScoutCaptainIconUI> CaptainIcons{this, "CaptainIcons"};
    BoolInvokeEvent ShipVisiable{this, "ShipVisiable"};
    /// Four types of ships, each from level 1 to 5.
    Engine::FieldList<LanguageSwitcher> ShipAmountTexts{this, "ShipAmountTexts"};
    BoolInvokeEvent GateVisiable{this, "GateVisiable"};
    Engine::Field<ScoutMailText> GateBurnText{this, "GateBurnText"};
    Engine::Field<ScoutMailText> GateHPText{this, "GateHPText"};
    Engine::Field<ScoutMailText> GateAmmoText{this, "GateAmmoText"};
    // Template for the rows of _gateTowerList, as the single line fields of the later lists are
    // for theirs.
    Engine::Field<ScoutMailText> GateTowerText{this, "GateTowerText"};
    BoolInvokeEvent BuffVisiable{this, "BuffVisiable"};
    Engine::Field<ScoutMailText> BuffText{this, "BuffText"};
    BoolInvokeEvent PowerTowerVisiable{this, "PowerTowerVisiable"};
    Engine::FieldList<ScoutMailText> PowerTowerText{this, "PowerTowerText"};
    BoolInvokeEvent ShelterVisiable{this, "ShelterVisiable"};
    Engine::Field<ScoutMailText> ShelterText{this, "ShelterText"};
    BoolInvokeEvent MaintenanceVisiable{this, "MaintenanceVisiable"};
    Engine::Field<ScoutMailText> MaintenanceText{this, "MaintenanceText"};
    BoolInvokeEvent BuildingVisiable{this, "BuildingVisiable"};
    Engine::Field<ScoutMailText> BuildingText{this, "BuildingText"};

    Engine::Field<LanguageSwitcher> ReinforceTitleText{this, "ReinforceTitleText"};
    Engine::Field<ScoutMailText> ReinforceText{this, "ReinforceText"};
    Engine::Field<ScoutMailTroopUI> ReinforceTroop{this, "ReinforceTroop"};
    BoolInvokeEvent MoreInfoVisiable{this, "MoreInfoVisiable"};

    // Each of these goes with one template field, such as _shelterList with ShelterText and
    // _reinforceList with ReinforceTroop. A new list needs its own, since the rows of a section
    // are kept here.
    RecordRows _gateTowerList, _buffList, _shelterList, _maintenanceList, _buildingList, _reinforceList;
};
