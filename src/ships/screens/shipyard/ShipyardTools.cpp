/*
 * Answers questions about building ships from the tables alone and keeps no state. Ship ids are
 * made of type and level, and conditions are told apart by their type.
 */
#include "ships/screens/shipyard/ShipyardTools.h"

#include "app/CommonNames.h"
#include "events_and_quests/conditions/ConditionCheck.h"
#include "events_and_quests/conditions/ConditionTypes.h"
#include "research/tech/TechInitData.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/growth/TechSettings.h"
#include "tables/ships/ShipSettings.h"
#include "ui/windows/UIManager.h"

using TableManager::ShipSettings;

int ShipyardTools::GetMaxProducibleShipId(EShipType shipType, bool atLeastLv1) {
    // Type 3 has the ids 301 to 305. The search starts at 300, which stands for no level.
    const int firstLevel = int(shipType) * 100 + 1;
    int shipId = firstLevel - 1;
    while (shipId < firstLevel + MaxShipLevel - 1) {
        const auto* const next = ShipSettings::Get(shipId + 1);
        // A condition of 0 means that nothing is missing. If 301 and 302 have 0 and 303 has not,
        // the answer is 302.
        if (!next || next->GetProduceCondition() != 0) break;
        ++shipId;
    }
    if (shipId >= firstLevel) return shipId;
    // Reached when even the first level can't be built: for type 3 that gives 301 or 0.
    return atLeastLv1 ? firstLevel : 0;
}

// Does nothing if the ship, its requirement, the list of conditions or the research can't be
// found.
void ShipyardTools::GotoResearch(int shipId) {
    const auto* const ship = ShipSettings::Get(shipId);
    const auto* const requirement = ship ? ship->RequirementSetting1() : nullptr;
    const auto conditions = requirement ? requirement->GetConditionList() : nullptr;
    const TableManager::TechSetting* research = nullptr;
    if (conditions)
        for (const auto* const condition : *conditions)
            if (condition->Type == int(EConditionType::eTechnology_Level))
                research = TableManager::TechSettings::Get(condition->Value1);
    if (research)
        UIManager::Instance()->Show(UIName::TechUpgradeUI, std::make_shared<TechUpgradeInitData>(research, true));
}

std::array<float, 6> ShipyardTools::ChartScores(const TableManager::ShipSetting& ship) {
    // The order is that of the chart's corners and not of the table's columns, so the chart's
    // labels depend on it. A score of 85 becomes 8.5.
    std::array scores{float(ship.AttributeScore6), float(ship.AttributeScore4), float(ship.AttributeScore3),
                      float(ship.AttributeScore2), float(ship.AttributeScore5), float(ship.AttributeScore1)};
    for (float& score : scores) score *= 0.1f;
    return scores;
}

bool ShipyardTools::IsResearch(int conditionId) {
    const auto* const condition = TableManager::ManufactureConditionSettings::Get(conditionId);
    // An unknown condition counts as no research.
    return condition && condition->Type == int(EConditionType::eTechnology_Level);
}

std::string ShipyardTools::RequirementText(int conditionId) {
    const auto* const condition = TableManager::ManufactureConditionSettings::Get(conditionId);
    if (!condition) return {};
    const bool isBuilding = condition->Type == int(EConditionType::eBuilding_Level);
    // Buildings get a translated sentence around the requirement, other conditions only the bare
    // placeholder. ConditionCheck then fills in the text in place.
    std::string text = isBuilding ? LocalizationManager::GetTextValue("{UI_Shipyard_ShipRequire_1}") : "{0}";
    ConditionCheck::GetRequreConditionText(text, condition->Type, condition->Value1, condition->Value2);
    return text;
}
