#include "tables/base/ConditionSettings.h"

#include "tables/base/BuildingSettings.h"
#include "tables/base/BuildingSpaceSettings.h"
#include "tables/growth/TechSettings.h"
#include "tables/items/CapitalBuffSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/player/QuestSettings.h"
#include "tables/player/TutorialSettings.h"
#include "tables/ships/CaptainSettings.h"
#include "tables/ships/ShipSettings.h"
#include "tables/world/StageSettings.h"

namespace TableManager {

ConditionSettings::ConditionSettings()
    : Table("Condition.bytes",
            {{"ConditionID", &Row::ConditionID},
             {"Type", &Row::Type},
             {"Value1", &Row::Value1, [](const Row& row) { return ConditionMayName(row.Type, row.Value1); }},
             {"Value2", &Row::Value2}}) {}

bool ConditionMayName(int type, int value1) {
    switch (type) {
        case 2:    // a building's level
        case 56:   // a number of buildings
        case 102:  // a building below a level
            return BuildingSettings::Has(value1);
        case 3:  // a research's level
            return TechSettings::Has(value1);
        case 10:  // the level of the building on a space
            return BuildingCitySettings::Has(value1);
        case 12:  // a cleared stage
            return PVEStageSettings::Has(value1);
        case 68:    // built ships
        case 1064:  // sunk ships
        case 2068:  // ships built at once
            return ShipSettings::Has(value1);
        case 131:  // a used bonus
        case 201:  // no such bonus now
            return CapitalBuffTypeSettings::Has(value1);
        case 304:  // a finished quest
        case 310:  // a quest's reward
            return QuestSettings::Has(value1);
        case 309:  // a finished chapter of the tutorial
        case 333:  // a chapter that can begin
            return NewbieSettings::Has(value1);
        case 320:  // held items
            return ItemSettings::Has(value1);
        case 321:  // an owned captain
            return CaptainSettings::Has(value1);
        case 331:  // a duel
            return PVPStageSettings::Has(value1);
        default:
            return true;
    }
}

void ConditionSettings::OnReload() {
    _groups.Rebuild(
        GetAll(), [](const Row& row) { return OwnerOf(row.ConditionID); },
        [](const Row& row) { return row.Type != 0; });
}

DetectSettings::DetectSettings()
    : Table("Detect.bytes", {{"DetectID", &Row::DetectID},
                             {"AtkLevel", &Row::AtkLevel},
                             {"AtkType", &Row::AtkType},
                             {"DefLevel", &Row::DefLevel},
                             {"DefType", &Row::DefType},
                             {"Count", &Row::Count},
                             {"Text", &Row::Text}}) {}

}  // namespace TableManager
