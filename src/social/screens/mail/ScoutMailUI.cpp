#include "social/screens/mail/ScoutMailUI.h"

#include <algorithm>
#include <array>

#include "app/CommonNames.h"
#include "captains/screens/captain/ScoutCaptainIconUI.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "protocol/messages/Mail.h"
#include "protocol/messages/Records.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "social/mail/MailExtraData.h"
#include "social/screens/mail/ScoutMailText.h"
#include "social/screens/mail/ScoutMailTroopUI.h"
#include "social/screens/reports/ReportedPlayer.h"
#include "tables/base/BuildingSettings.h"
#include "tables/base/PowerTowerSettings.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/base/TowerSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tables/items/AttributeTypeSettings.h"
#include "tables/ships/ShipTypes.h"
#include "tables/world/ResourceTileSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/images/SpriteSwitcher.h"
#include "ui/text/LocationTextUI.h"
#include "views/players/PlayerPortraitIconUI.h"

using ORVUtility::NameWithGuildName;

ENGINE_COMPONENT(ScoutMailUI);

namespace {

constexpr std::array ShipTypeArray{EShipType::EBattleShip, EShipType::EDestroyer, EShipType::ESubmarine,
                                   EShipType::EAircraftCarrier};
constexpr std::array ResourceKeys{"{Building_SuperResourceTile_2}", "{Building_SuperResourceTile_3}",
                                  "{Building_SuperResourceTile_4}", "{Building_SuperResourceTile_5}"};

/// "300 / 500", or what the report has of it.
std::string HitPointsIn(const Wire::ScoutReport& report) {
    const auto& amounts = report.fortressHP;
    // An empty list gives an empty text, one entry is shown alone, and {"300", "500"} becomes
    // "300/500". Entries after the second are ignored.
    if (amounts.empty()) return {};
    return amounts.size() == 1 ? amounts[0] : amounts[0] + "/" + amounts[1];
}

std::string PathOf(const TableManager::IconResourcesSetting* icon) {
    return icon ? icon->Path : std::string();
}

}  // namespace

void ScoutMailUI::Init(const Wire::ScoutReport& report) {
    HOTFIX(Init, report);
    // A port is recognised by having neither id. If both ids were set, the resource field would
    // win, because it is tested before the building.
    const bool isCity = report.resourceTileID == 0 && report.worldBuildingId == 0;
    if (isCity)
        ShowCity(report);
    else if (report.resourceTileID != 0)
        ShowResourceTile(report);
    else
        ShowWorldBuilding(report);
    // Runs for every kind of place, since the sections must also be switched off for fields and
    // buildings.
    ShowSections(report, isCity);
    MoreInfoVisiable.Raise(true);
}

// The head.

void ScoutMailUI::ShowResourceTile(const Wire::ScoutReport& report) {
    HOTFIX(ShowResourceTile, report);
    const auto* const tile = MailExtraData::FindResourceTile(report.resourceTileID, report.isSuper);
    if (!tile) Debug::LogErrorFormat("a scout report tells of the unknown field {0}", int(report.resourceTileID));
    // An unknown field has an empty icon path and, further down, an area of 1, so the rest of the
    // report can still be read.
    PlayerIcon->ShowOtherIcon(PathOf(tile ? tile->IconResourcesSetting() : nullptr));
    const auto translate = [](const std::string& key) { return LocalizationManager::GetTextValue(key); };
    NameText->SetText(NameWithGuildName(
        report.guildName, MailExtraData::ResourceTileText(report.resourceTileID, report.isSuper, translate)));
    const int most = TableManager::ParameterSettings::SingleSetting().MaxSuperResourceTileGatherCount;
    // Only super fields show a count, as armies present against the most allowed: two armies with
    // a limit of 5 give "2/5". Other fields pass an empty text, which hides the count.
    ShowTroopCount(report.isSuper ? std::to_string(report.reinforcement.size()) + "/" + std::to_string(most) : "");

    const auto& amounts = report.resourceAmount;
    // The first amount that is neither empty nor "0" is taken as what the field holds. Its
    // position picks both the name and the icon, so {"0", "", "1200", "0"} gives position 2, the
    // key "{Building_SuperResourceTile_4}" followed by " 1200", and icon 2. The order of
    // ResourceKeys must therefore match the order of the report's amounts and of the switcher's
    // images.
    const auto held = std::ranges::find_if(amounts, [](const auto& text) { return !text.empty() && text != "0"; });
    const auto resource = std::size_t(held - amounts.begin());
    if (held == amounts.end())
        ShowValue("", -1);
    else
        ShowValue((resource < ResourceKeys.size() ? ResourceKeys[resource] : "") + (" " + *held), int(resource));
    ShowBurnTime("");
    CoordinateText->Init(report.playerPosition, tile ? tile->Area : 1);
    InitReinforceList("{UI_Mail_Detect_13}", "{UI_Mail_Detect_15}", report);
}

void ScoutMailUI::ShowWorldBuilding(const Wire::ScoutReport& report) {
    HOTFIX(ShowWorldBuilding, report);
    const auto* const building = TableManager::WorldBuildingSettings::Get(report.worldBuildingId);
    // The icon belongs to the level and the area to the building, so the two are looked up apart.
    // An unknown level costs only the icon and is not logged.
    const auto* const level =
        TableManager::WorldBuildingLevelSettings::GetByIdAndLevel(report.worldBuildingId, report.worldBuildingLevel);
    if (!building)
        Debug::LogErrorFormat("a scout report tells of the unknown building {0}", int(report.worldBuildingId));
    PlayerIcon->ShowOtherIcon(PathOf(level ? level->IconResourcesSetting() : nullptr));
    NameText->SetText(NameWithGuildName(
        report.guildName, LocalizationManager::GetTextValue(MailExtraData::WorldBuildingName(report.worldBuildingId))));
    ShowTroopCount(std::to_string(report.reinforcement.size()));
    // HitPointsIn would give an empty text here, and the label would then stand alone, so the
    // empty case is caught first.
    ShowValue(report.fortressHP.empty() ? "" : "{UI_Mail_Detect_14} " + HitPointsIn(report), -1);
    // The label makes this text non-empty, so the burn line is visible for buildings, while the
    // other two heads pass an empty text to hide it.
    ShowBurnTime("{UI_Report_Burning} " + std::string(report.burningOffsetTime));
    CoordinateText->Init(report.playerPosition, building ? building->Area : 1);
    InitReinforceList("{UI_Mail_Detect_13}", "{UI_Mail_Detect_16}", report);
}

void ScoutMailUI::ShowCity(const Wire::ScoutReport& report) {
    HOTFIX(ShowCity, report);
    ShowReportedPhoto(report.playerPhoto, *PlayerIcon);
    NameText->SetText(NameWithGuildName(report.guildName, report.playerName));
    ShowTroopCount("");
    ShowValue(ORVUtility::ConvertIntToStringWithCommas(report.playerPower.Value()), PowerIcon);
    ShowBurnTime("");
    // Ports have no table entry to look up here, so they all share the capital size.
    CoordinateText->Init(report.playerPosition, TableManager::WorldBuildingSettings::CapitalSize());
    InitReinforceList("{UI_Mail_Detect_7}", "{UI_Embassy_Sum}", report);
}

void ScoutMailUI::ShowTroopCount(const std::string& count) {
    HOTFIX(ShowTroopCount, count);
    // An empty text means that there is no count, and the event hides it. "0" is a count and stays
    // visible.
    PlayerCountVisible.Raise(!count.empty());
    PlayerCountText->SetText(count);
}

void ScoutMailUI::ShowBurnTime(const std::string& time) {
    HOTFIX(ShowBurnTime, time);
    BurnTimeText->GetObject().SetActive(!time.empty());
    BurnTimeText->SetStringKey(time);
}

void ScoutMailUI::ShowValue(const std::string& value, int icon) {
    HOTFIX(ShowValue, value, icon);
    ValueText->SetStringKey(value);
    // A negative icon hides the switcher and leaves its image alone. Zero is a real image here,
    // the first resource, unlike in ScoutMailText, where 0 means no icon.
    ValueIconSwitcher->GetObject().SetActive(icon >= 0);
    if (icon >= 0) ValueIconSwitcher->Switch(icon);
}

// The sections.

void ScoutMailUI::ShowSections(const Wire::ScoutReport& report, bool isCity) {
    HOTFIX(ShowSections, report, isCity);
    // Every condition includes isCity, because the levels are only looked at for ports. Each
    // section's event is raised with false as well, so that nothing stays visible from a report
    // shown earlier.
    const bool hasGate = isCity && report.gateLevel > 0;
    const bool hasPowerTowers = isCity && report.powerTowerAllLock == 0;
    const bool hasShelter = isCity && report.shelterLevel > 0;
    const bool hasMaintenance = isCity && report.maintenancePlantLevel > 0;

    ResourceVisiable.Raise(isCity);
    // Runs over the text fields, not the amounts. Fields beyond the report's amounts are emptied,
    // and amounts beyond the fields are ignored.
    for (std::size_t i = 0; isCity && i < ResourceTexts.Size(); ++i)
        ResourceTexts[i]->SetStringKey(i < report.resourceAmount.size() ? report.resourceAmount[i] : "");
    // The captains are those at the gate, so their section depends on the gate's level. A gate
    // without captains still shows the section, with NoCaptainObj in it.
    CaptainVisiable.Raise(hasGate);
    if (hasGate) ShowCaptains(report);
    ShipVisiable.Raise(isCity);
    if (isCity) ShowShips(report);
    GateBurnText->InitValue(report.burningOffsetTime);
    GateHPText->InitValue(HitPointsIn(report));
    GateVisiable.Raise(hasGate);
    if (hasGate) {
        GateAmmoText->InitValue(report.ammoCount);
        InitGateTowerList(report);
    }
    BuffVisiable.Raise(isCity);
    if (isCity) InitBuffList(report);
    PowerTowerVisiable.Raise(hasPowerTowers);
    if (hasPowerTowers) InitPowerTowerList(report);
    ShelterVisiable.Raise(hasShelter);
    if (hasShelter) InitShelterList(report);
    MaintenanceVisiable.Raise(hasMaintenance);
    if (hasMaintenance) InitMaintenanceList(report);
    BuildingVisiable.Raise(isCity);
    if (isCity) InitBuildingList(report);
}

void ScoutMailUI::ShowCaptains(const Wire::ScoutReport& report) {
    HOTFIX(ShowCaptains, report);
    const auto& captains = report.gateCaptain;
    NoCaptainObj->SetActive(captains.empty());
    CaptainObj->SetActive(!captains.empty());
    // The icons are a fixed set. Those past the last captain are hidden, and captains past the
    // last icon are not shown.
    for (std::size_t i = 0; i < CaptainIcons.Size(); ++i) {
        ScoutCaptainIconUI& icon = *CaptainIcons[i];
        icon.GetObject().SetActive(i < captains.size());
        if (i < captains.size())
            icon.Refresh(captains[i]->id, captains[i]->level, captains[i]->quality, false,
                         CaptainIconUI::IconType::Head);
    }
}

void ScoutMailUI::ShowShips(const Wire::ScoutReport& report) {
    HOTFIX(ShowShips, report);
    // Four types with five levels make at most 20 cells. The smaller number is used, so neither
    // the fields nor ShipTypeArray are read past their end.
    const std::size_t cells = std::min(ShipAmountTexts.Size(), ShipTypeArray.size() * MaxShipLevel);
    for (std::size_t i = 0; i < cells; ++i) {
        // The cells run through all levels of one type before the next type. Cell 7 gives 7 / 5 =
        // 1, the destroyer, and 7 % 5 + 1 = level 3, so the id is 100 times the destroyer's enum
        // value plus 3. The ids in the ship table and the order of the text fields have to follow
        // this pattern.
        const int shipId = 100 * int(ShipTypeArray[i / MaxShipLevel]) + int(i % MaxShipLevel) + 1;
        // Written first, so that a cell keeps "0" when there is no defender or the fleet lacks
        // this ship.
        ShipAmountTexts[i]->SetText("0");
        if (!report.defender) continue;
        const auto& fleet = report.defender->fleet;
        const auto found = std::ranges::find_if(fleet, [shipId](const auto& ships) { return ships->id == shipId; });
        if (found != fleet.end()) ShipAmountTexts[i]->SetStringKey((*found)->size);
    }
}

void ScoutMailUI::InitGateTowerList(const Wire::ScoutReport& report) {
    HOTFIX(InitGateTowerList, report);
    if (report.tower.empty() && report.displayTowerReport > 0)
        _gateTowerList.Add(*GateTowerText, [](ScoutMailText& row) { row.InitKey("{UI_Mail_Detect_11}", ""); });
    _gateTowerList.Show(*GateTowerText, report.tower, [](ScoutMailText& row, const auto& tower) {
        const auto* const setting = TableManager::TowerSettings::Get(tower->id);
        // Each tower has a line of its own, so the number is a fixed "1". The tower's type serves
        // as the icon.
        row.InitKey(setting ? setting->Name : ScoutMailText::Unknown, "1", tower->type);
    });
}

void ScoutMailUI::InitBuffList(const Wire::ScoutReport& report) {
    HOTFIX(InitBuffList, report);
    if (report.BattleAbility.empty())
        _buffList.Add(*BuffText, [](ScoutMailText& row) { row.InitKey("{UI_Mail_Detect_10}", ""); });
    _buffList.Show(*BuffText, report.BattleAbility, [](ScoutMailText& row, const auto& buff) {
        using TableManager::AbilitySetting;
        // A type of -1 marks an ability that stayed hidden. The whole ability text goes into the
        // name, and the value stays empty.
        row.InitKey(buff->type == -1 ? ScoutMailText::Unknown
                                     : AbilitySetting::GetAbilityValueString(buff->type, buff->value, buff->target),
                    "");
    });
}

void ScoutMailUI::InitPowerTowerList(const Wire::ScoutReport& report) {
    HOTFIX(InitPowerTowerList, report);
    // These lines are a fixed set, so each one is switched on or off by hand. With an empty list
    // the first line says that there is none and the others are hidden.
    for (std::size_t i = 0; i < PowerTowerText.Size(); ++i) {
        ScoutMailText& row = *PowerTowerText[i];
        const auto* const tower = i < report.powerTower.size() ? report.powerTower[i].get() : nullptr;
        const auto* const setting = tower ? TableManager::PowerTowerSettings::Get(tower->powerTowerId) : nullptr;
        const bool standsForNone = i == 0 && report.powerTower.empty();
        // A tower whose id is not in the table hides its line. It does not bring up the line for
        // an empty list, since that depends on the list's size alone.
        row.GetObject().SetActive(setting || standsForNone);
        if (standsForNone) row.InitKey("{UI_Mail_Detect_12}", "");
        if (!setting) continue;
        const auto* const effect = TableManager::PowerTowerEffectSettings::Get(tower->effectIndex);
        const auto* const attribute = effect ? effect->TypeSetting() : nullptr;
        row.InitKey(setting->Name,
                    attribute ? attribute->AttributeValueString(tower->effectValue) : ScoutMailText::Unknown);
    }
}

void ScoutMailUI::ShowShipList(RecordRows& rows, ScoutMailText& row,
                               const std::vector<std::shared_ptr<Wire::FleetReport>>& ships,
                               const std::string& emptyName, const std::string& emptyValue) {
    HOTFIX_STATIC(ScoutMailUI, ShowShipList, rows, row, ships, emptyName, emptyValue);
    // The lambda captures both texts by value, so it does not depend on the callers' strings, some
    // of which are temporaries made from literals.
    if (ships.empty())
        rows.Add(row, [emptyName, emptyValue](ScoutMailText& line) { line.InitKey(emptyName, emptyValue); });
    rows.Show(row, ships, [](ScoutMailText& line, const auto& stack) { ScoutMailTroopUI::ShowShips(line, *stack); });
}

void ScoutMailUI::InitShelterList(const Wire::ScoutReport& report) {
    HOTFIX(InitShelterList, report);
    // The report's info text is only used as the value of the line for an empty shelter. With
    // ships present it does not appear.
    ShowShipList(_shelterList, *ShelterText, report.shelter, "{Shelter_HideTitle2}", report.shelterInfo);
}

void ScoutMailUI::InitMaintenanceList(const Wire::ScoutReport& report) {
    HOTFIX(InitMaintenanceList, report);
    ShowShipList(_maintenanceList, *MaintenanceText, report.maintenancePlant, "{UI_MP_Damaged2}",
                 report.maintenancePlantInfo);
}

void ScoutMailUI::InitBuildingList(const Wire::ScoutReport& report) {
    HOTFIX(InitBuildingList, report);
    _buildingList.Show(*BuildingText, report.building, [](ScoutMailText& row, const auto& building) {
        const auto* const setting = TableManager::BuildingSettings::Get(building->id);
        const std::string level = LocalizationManager::LevelString(building->level);
        if (setting)
            row.InitKey(setting->Name, building->level < 1 ? ScoutMailText::Unknown : level);
        else
            row.InitText(ScoutMailText::Unknown, level);
    });
}

void ScoutMailUI::InitReinforceList(const std::string& title, const std::string& countKey,
                                    const Wire::ScoutReport& report) {
    HOTFIX(InitReinforceList, title, countKey, report);
    ReinforceTitleText->SetStringKey(title);
    // This number is the report's own text, while the count in the head is taken from the size of
    // the list. The two need not agree.
    ReinforceText->InitKey(countKey, report.reinforcementCount);
    _reinforceList.Show(*ReinforceTroop, report.reinforcement,
                        [](ScoutMailTroopUI& row, const auto& army) { row.Init(*army); });
}
