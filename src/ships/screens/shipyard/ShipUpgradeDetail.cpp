/*
 * Fills the upgrade panel with the number of ships, the next level, six current figures and the
 * gain of each. Nothing is kept between calls, so each refresh reads both table rows anew.
 */
#include "ships/screens/shipyard/ShipUpgradeDetail.h"

#include "core/text/ORVUtility.h"
#include "ships/ShipSetInfo.h"
#include "ships/screens/shipyard/ShipFigures.h"
#include "tables/ships/ShipSettings.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(ShipUpgradeDetail);

void ShipUpgradeDetail::Refresh(const std::shared_ptr<ShipSetInfo>& ship) {
    const auto* const now = TableManager::ShipSettings::Get(ship->ShipId);
    // The next level is the id after this one, as 102 after 101. If either row is missing, all
    // texts stay as they were.
    const auto* const next = TableManager::ShipSettings::Get(ship->ShipId + 1);
    if (!now || !next) return;
    _amount->SetText(ORVUtility::ConvertIntToStringWithCommas(ship->Count()));
    _nextLevel->SetText(std::to_string(next->Level));
    const ShipFigures figures = FiguresOf(*now), gains = GainsOf(*now, *next);
    // Each field list holds six texts, so ShipFigures must not have more entries than that.
    for (std::size_t i = 0; i < figures.size(); ++i) {
        _nowValues[i]->SetText(ORVUtility::ConvertIntToStringWithCommas(figures[i]));
        _nextValues[i]->SetText("+ " + ORVUtility::ConvertIntToStringWithCommas(gains[i]));
    }
}
