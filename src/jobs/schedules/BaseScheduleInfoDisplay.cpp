// What a line says of each kind of job.

#include <stdexcept>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/model/BuildingSystem.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "defences/towers/PowerTowerSystem.h"
#include "engine/script/Hotfix.h"
#include "jobs/lines/BaseScheduleInfo.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "protocol/messages/HomeBase.h"
#include "services/localisation/LocalizationManager.h"
#include "ships/ShipSystem.h"
#include "tables/RowGroups.h"
#include "tables/base/BuildingSettings.h"
#include "tables/base/PowerTowerSettings.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/growth/TechSettings.h"
#include "tables/ships/ShipSettings.h"
#include "world/fleets/FleetSystem.h"

namespace {

/// What the pointer leads to. Throws without one.
auto& Needed(const auto& pointer, const char* what) {
    // InitScheduleDisplay catches this and reports it against the job, so the describing functions
    // below can chain lookups without testing each one. The word in what ends the logged sentence.
    if (!pointer) throw std::runtime_error(Core::Format("A line of the schedule bar lacks its {0}", what));
    return *pointer;
}

int SubjectOf(const ScheduleInfoBind& job) {
    // An empty State becomes a null pointer here, so Needed throws instead of the first value
    // being read from an empty list. What that value means depends on the kind of job: a space, a
    // tech level or an amount.
    return Needed(job.State.empty() ? nullptr : job.State.data(), "state");
}

std::string Icon(const std::string& name) {
    // Icon("Item/ui_icon_Troop") gives Assets/PublicAssets/Icons/Item/ui_icon_Troop.png, so names
    // are passed with their folder but without the extension.
    return "Assets/PublicAssets/Icons/" + name + ".png";
}

void SetTexts(BaseScheduleInfo& line, std::string name, std::string status) {
    line.NameKey = std::move(name);
    line.StatusKey = std::move(status);
}

// Puts the amount behind the status when stateAmount is set, else behind the name. The separator
// behindName counts only for the name: with " x " and 12 ships the name ends in " x 12", while a
// status would end in " 12".
void SetTextsWithAmount(BaseScheduleInfo& line, std::string name, std::string status, int amount, bool stateAmount,
                        const char* behindName = " ") {
    // The texts must be in place first, because the number is appended to whatever the line holds.
    SetTexts(line, std::move(name), std::move(status));
    const std::string number = ORVUtility::ConvertIntToStringWithCommas(amount);
    if (stateAmount)
        line.StatusKey += " " + number;
    else
        line.NameKey += behindName + number;
}

void DescribeBuilding(BaseScheduleInfo& line, const ScheduleInfoBind& job, const char* status) {
    // The job's first value picks the space. A missing subsystem, an unknown space or, below, a
    // missing table row each throws with its own word, so the log tells which lookup failed.
    const auto& building =
        Needed(Needed(GetSubsystem<BuildingSystem>(), "port").GetBuildingInfo(SubjectOf(job)), "space");
    const auto& row = Needed(building.BuildingSetting, "building");
    // A row without an icon resource only costs the icon; the texts are still set.
    line.IconPath = row.IconResourceSetting() ? row.IconResourceSetting()->Path : "";
    // The level shown is one above AdditionalInfo, so a stored 4 is passed on as 5. Building and
    // demolition share this and differ only in the status.
    SetTexts(line, LocalizationManager::LevelString(building.AdditionalInfo + 1, row.Name), status);
}

void DescribeResearch(BaseScheduleInfo& line, int techLevelID) {
    // One id carries both the tech and its level, which OwnerOf and LevelOf take apart. A tech
    // without a table row is not an error here: the line keeps its level and status, with an empty
    // icon and name.
    const auto* const tech = TableManager::TechSettings::Get(TableManager::OwnerOf(techLevelID));
    line.IconPath = tech ? tech->IconResourcePath() : "";
    SetTexts(line, LocalizationManager::LevelString(TableManager::LevelOf(techLevelID), tech ? tech->Name : ""),
             "{UI_Worker_Tech}");
}

void DescribeShipyard(BaseScheduleInfo& line, const ScheduleInfoBind& job, const char* status, bool stateAmount) {
    for (const auto& work : Needed(GetSubsystem<ShipSystem>(), "ships").GetAllShipSchedule()) {
        // The shipyard's own work list is joined to the job by the schedule id. When no entry
        // matches, the loop runs out, and the line keeps its texts and icon as they were, without
        // a report.
        if (work->ScheduleId != job.UId) continue;
        const ShipSetInfo& ships = Needed(work->ShipInfo, "ships");
        const auto& row = Needed(TableManager::ShipSettings::Get(ships.ShipId), "ship");
        line.IconPath = row.IconPath();
        // Doubled braces stand for literal ones, so the type's name comes out wrapped in a single
        // pair, like the other text keys: level 3 gives "Lv 3 {...}".
        const std::string name = Core::Format("Lv {0} {{{1}}}", row.Level, Core::EnumName(EShipType(row.Type)));
        return SetTextsWithAmount(line, name, status, ships.Count(), stateAmount, " x ");
    }
}

std::string NameOfMarch(const ScheduleInfoBind& job) {
    const FleetSystem& fleets = Needed(GetSubsystem<FleetSystem>(), "fleets");
    // A march without values cannot be looked up, so it is named as an approaching rally instead
    // of going through SubjectOf, which would throw.
    if (job.State.empty()) return fleets.GetTroopContent(ETroopType::eRALLY, ETroopStatus::eAPPROACHING).StringKey;
    const auto& troops = fleets.TroopGroupInst().TroopDict;
    const auto found = troops.find(job.State.front());
    // A troop that is no longer known gives a visible text with its id, such as "NO Troop ID 7",
    // and no exception.
    if (found == troops.end()) return Core::Format("NO Troop ID {0}", job.State.front());
    return fleets.GetTroopContent(found->second->Type, found->second->Status).StringKey;
}

void DescribePowerTower(BaseScheduleInfo& line) {
    const auto& tower = Needed(Needed(GetSubsystem<PowerTowerSystem>(), "towers").ProducingPowerTower(), "tower");
    const auto& row = Needed(tower.Setting(), "tower");
    constexpr const char* IconsByType[] = {"Item/ui_icon_buff", "Item/UI_attack", "Item/UI_defence",
                                           "Item/ui_icon_Reduction"};
    // Types 1 to 3 have an icon of their own, and every other value falls back to the first entry,
    // which keeps the index inside the array. Type 2 gives Item/UI_defence, type 9 gives
    // Item/ui_icon_buff.
    line.IconPath = Icon(IconsByType[row.Type >= 1 && row.Type <= 3 ? row.Type : 0]);
    SetTexts(line, row.Name, "{MainUI_Production}");
}

void Describe(BaseScheduleInfo& line, const ScheduleInfoBind& job, bool stateAmount) {
    switch (job.Type) {
        case EScheduleType::eCity_Building_Work:
            return DescribeBuilding(line, job, "{MainUI_Building}");
        case EScheduleType::eCity_Building_Work_Remove:
            return DescribeBuilding(line, job, "{Building_Demolish}");
        case EScheduleType::eResearch:
            return DescribeResearch(line, SubjectOf(job));
        case EScheduleType::eProduce_Ship:
            return DescribeShipyard(line, job, "{MainUI_Production}", stateAmount);
        case EScheduleType::eUpgrade_Ship:
            return DescribeShipyard(line, job, "{MainUI_Upgrading}", stateAmount);
        case EScheduleType::eFix_Ship: {
            // Set before the lookup that may throw, so the line still has its icon if the ship
            // subsystem is missing.
            line.IconPath = Icon("Item/ui_icon_addship");
            const int ships = Needed(GetSubsystem<ShipSystem>(), "ships").ShipRepairingSet().GetAllTypeShipCount();
            return SetTextsWithAmount(line, "{UI_Worker_Repair}", "{UI_Worker_Repair}", ships, stateAmount);
        }
        case EScheduleType::eHide_Army:
            line.IconPath = Icon("Item/ui_icon_HideSoldier");
            // For this kind the first value of State is used as the amount itself, not as an id.
            return SetTextsWithAmount(line, "{Shelter_HideBatton}", "{MainUI_Hiding}", SubjectOf(job), stateAmount);
        case EScheduleType::eTroop:
        case EScheduleType::eRally:
            line.IconPath = Icon("Item/ui_icon_Troop");
            // The status stays empty, since the text found for the troop's type and status already
            // fills the name.
            return SetTexts(line, NameOfMarch(job), "");
        case EScheduleType::ePowerTower_Building:
            return DescribePowerTower(line);
        case EScheduleType::eGateHp:
            line.IconPath = Icon("Captain/Skill/ui_icon_InnerCity");
            return SetTexts(line, "{UI_Gate_10010}", "{MainUI_Repair}");
        case EScheduleType::eGateAmmo:
            line.IconPath = Icon("Item/ui_icon_Ammunition");
            return SetTexts(line, "{UI_Gate_10031}", "{MainUI_Ammunition}");
        default:
            // Other kinds are no error: the line keeps its texts and icon path untouched.
            return;
    }
}

}  // namespace

std::shared_ptr<BaseScheduleInfo> BaseScheduleInfo::GetScheduleInfo(const ScheduleInfoBind& bind, bool stateAmount) {
    HOTFIX_STATIC(BaseScheduleInfo, GetScheduleInfo, bind, stateAmount);
    auto line = std::make_shared<BaseScheduleInfo>();
    line->InitScheduleDisplay(bind, stateAmount);
    return line;
}

void BaseScheduleInfo::InitScheduleDisplay(const ScheduleInfoBind& bind, bool stateAmount) {
    HOTFIX(InitScheduleDisplay, bind, stateAmount);
    IconIndex = IconType::None;
    // Nothing derived from std::exception leaves this method, so a line can be built even for a
    // job with broken data. Whatever was set before the throw stays on the line.
    try {
        Describe(*this, bind, stateAmount);
    } catch (const std::exception& failure) {
        bind.ReportOnce(failure.what());
    }
}
