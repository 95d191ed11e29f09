/*
 * Binds the columns of the ship table and answers what a ship row leads to: its manufacture rows,
 * the conditions that still block producing or upgrading it, its pictures and a fleet made of it.
 * Both condition methods use UnmetCondition, which looks a manufacture row up by its id, while the
 * methods that return a related row use the RowReference members. Upgrading relies on a rule
 * between rows: the next level of a ship has the next ShipID.
 */
#include "tables/ships/ShipSettings.h"

#include "core/types/Format.h"
#include "protocol/messages/Records.h"
#include "tables/GameSources.h"
#include "tables/NamedValue.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/ships/ShipTypes.h"

namespace TableManager {

namespace {

// The placeholder stands for the id that has no row, and the text names the spreadsheet in which
// to look for it.
constexpr std::string_view MissingManufacture = "ManufactureSetting id: {0}, not exist in ManufactureSetting.xlsx";
constexpr std::string_view MissingIcon = "IconResources id: {0}, not exist in IconResources.xlsx";

/// The ConditionID of the first condition of a manufacture row that does not hold, or 0.
int UnmetCondition(int manufactureId, Subsystems::ISystemManager* usedSystem) {
    const ManufactureSetting* manufacture = ManufactureSettings::Get(manufactureId);
    // A missing manufacture row counts as having no conditions, so the result is 0 just as when
    // all of them hold. Callers cannot tell the two cases apart.
    const ManufactureConditionSetting* unmet =
        manufacture ? FirstUnmet(manufacture->GetConditionList(), usedSystem) : nullptr;
    return unmet ? unmet->ConditionID : 0;
}

// Returns a copy of the path, and turns a missing icon into an empty string so that IconPath and
// Icon2Path need no null check.
std::string PathOf(const IconResourcesSetting* icon) {
    return icon ? icon->Path : std::string();
}

}  // namespace

// The two Requirement columns both refer to Manufacture rows and the two IconResources columns
// both to IconResources rows. Type has to be an EShipType value, which GetLevelType relies on when
// it casts the number.
ShipSettings::ShipSettings()
    : Table("Ship.bytes", {{"ShipID", &Row::ShipID},
                           {"Name", &Row::Name, TextKey},
                           {"Type", &Row::Type, IsNamed<EShipType>},
                           {"Level", &Row::Level},
                           {"MaxHP", &Row::MaxHP},
                           {"Attack", &Row::Attack},
                           {"Defense", &Row::Defense},
                           {"SteerAngle", &Row::SteerAngle},
                           {"Speed", &Row::Speed},
                           {"BodySize", &Row::BodySize},
                           {"Requirement1", &Row::Requirement1, ManufactureSettings::Has},
                           {"Requirement2", &Row::Requirement2, ManufactureSettings::Has},
                           {"IconResources", &Row::IconResources, IconResourcesSettings::Has},
                           {"ShipBasicInfo", &Row::ShipBasicInfo, TextKey},
                           {"StartAngleRight", &Row::StartAngleRight},
                           {"AttackAngleRight", &Row::AttackAngleRight},
                           {"StartAngleLeft", &Row::StartAngleLeft},
                           {"AttackAngleLeft", &Row::AttackAngleLeft},
                           {"StartAngleHead", &Row::StartAngleHead},
                           {"AttackAngleHead", &Row::AttackAngleHead},
                           {"Cooldown", &Row::Cooldown},
                           {"SearchRange", &Row::SearchRange},
                           {"WarnRange", &Row::WarnRange},
                           {"AttackRange", &Row::AttackRange},
                           {"Detect", &Row::Detect},
                           {"Antidetect", &Row::Antidetect},
                           {"ReaimRange", &Row::ReaimRange},
                           {"Accuracy", &Row::Accuracy},
                           {"Dodge", &Row::Dodge},
                           {"CriticalRate", &Row::CriticalRate},
                           {"DamageReduceRate", &Row::DamageReduceRate},
                           {"BattleSuperSpeed", &Row::BattleSuperSpeed},
                           {"Capacity", &Row::Capacity},
                           {"SuppressRateSUB", &Row::SuppressRateSUB},
                           {"SuppressRateDS", &Row::SuppressRateDS},
                           {"SuppressRateAC", &Row::SuppressRateAC},
                           {"SuppressRateBT", &Row::SuppressRateBT},
                           {"IconResources2", &Row::IconResources2, IconResourcesSettings::Has},
                           {"Resources", &Row::Resources},
                           {"AttributeScore1", &Row::AttributeScore1},
                           {"AttributeScore2", &Row::AttributeScore2},
                           {"AttributeScore3", &Row::AttributeScore3},
                           {"AttributeScore4", &Row::AttributeScore4},
                           {"AttributeScore5", &Row::AttributeScore5},
                           {"AttributeScore6", &Row::AttributeScore6},
                           {"ShipTypeInfo", &Row::ShipTypeInfo, TextKey},
                           {"ApronX", &Row::ApronX},
                           {"ApronZ", &Row::ApronZ},
                           {"LogName", &Row::LogName}}) {}

int ShipSetting::GetProduceCondition(Subsystems::ISystemManager* usedSystem) const {
    return UnmetCondition(Requirement1, usedSystem);
}

bool ShipSetting::TryGetUpgradeCondition(int& conditionId, Subsystems::ISystemManager* usedSystem) const {
    // Set before the early return, so that the caller also finds 0 when there is no next level.
    conditionId = 0;
    // Ids are Type × 100 + Level, so adding 1 stays within the type: 203 leads to 204, while 205,
    // the highest level, leads to 206, which has no row. A sixth level would be picked up without
    // a change here.
    const ShipSetting* next = ShipSettings::Get(ShipID + 1);
    if (!next) return false;
    // The condition comes from the next level's row, not from this one, because Requirement2
    // describes the step up to the level of its own row. True together with 0 means that the
    // upgrade exists and no condition was found to block it.
    conditionId = UnmetCondition(next->Requirement2, usedSystem);
    return true;
}

std::string ShipSetting::GetLevelType() const {
    // Doubled braces print as one, so the inner {1} is replaced and the outer pair stays in the
    // text. Level 3 and type 2 give "Lv.3 {EDestroyer}".
    return Core::Format("{0} {{{1}}}", LevelString(Level), Core::EnumText(EShipType(Type)));
}

// Each id column has a RowReference member of its own, and the id, the member and the message
// passed here must belong together.
const ManufactureSetting* ShipSetting::RequirementSetting1() const {
    return _requirementSettins1.Find(ManufactureSettings::Get, Requirement1, MissingManufacture);
}

const ManufactureSetting* ShipSetting::RequirementSetting2() const {
    return _requirementSettins2.Find(ManufactureSettings::Get, Requirement2, MissingManufacture);
}

const IconResourcesSetting* ShipSetting::IconResourcesSetting() const {
    return _iconResourcesSetting.Find(IconResourcesSettings::Get, IconResources, MissingIcon);
}

// Uses the ship-type icon's id and its own member, but shares the message with the first picture,
// so the log tells them apart by the id alone.
const IconResourcesSetting* ShipSetting::IconResourcesSetting2() const {
    return _iconResourcesSetting2.Find(IconResourcesSettings::Get, IconResources2, MissingIcon);
}

std::string ShipSetting::IconPath() const {
    return PathOf(IconResourcesSetting());
}

std::string ShipSetting::Icon2Path() const {
    return PathOf(IconResourcesSetting2());
}

// Builds a new record from the row's values, so later changes to the fleet leave the table as it
// is.
std::shared_ptr<Wire::Fleet> ShipSetting::ToFleet(int size) const {
    auto fleet = std::make_shared<Wire::Fleet>();
    fleet->shipId = ShipID;
    fleet->attack = Attack;
    fleet->defense = Defense;
    // The values are those of one ship and are not multiplied by the size: ten ships with a MaxHP
    // of 200 give an hp of 200 and a fleetSize of 10.
    fleet->hp = MaxHP;
    fleet->battleSpeed = Speed;
    fleet->dodge = Dodge;
    fleet->accuracy = Accuracy;
    fleet->damageReduceRate = DamageReduceRate;
    fleet->detect = Detect;
    fleet->criticalDamageRate = CriticalRate;
    fleet->antidetect = Antidetect;
    fleet->fleetSize = size;
    // Both sizes start out equal, as no ship of a new fleet has been lost.
    fleet->originalFleetSize = size;
    return fleet;
}

}  // namespace TableManager
