/*
 * Writes the owned count and the ship's figures into texts; a ship without settings leaves the old
 * texts standing.
 */
#include "ships/screens/shipyard/ShipProduceDetail.h"

#include "core/text/ORVUtility.h"
#include "ships/ShipSetInfo.h"
#include "ships/screens/shipyard/ShipFigures.h"
#include "tables/ships/ShipSettings.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(ShipProduceDetail);

void ShipProduceDetail::Refresh(const std::shared_ptr<ShipSetInfo>& ship) {
    const auto* const setting = TableManager::ShipSettings::Get(ship->ShipId);
    if (!setting) return;
    _amount->SetText(ORVUtility::ConvertIntToStringWithCommas(ship->Count()));
    const ShipFigures figures = FiguresOf(*setting);
    // Figure i goes to text i, so _attrText needs at least as many entries as ShipFigures.
    for (std::size_t i = 0; i < figures.size(); ++i)
        _attrText[i]->SetText(ORVUtility::ConvertIntToStringWithCommas(figures[i]));
}
