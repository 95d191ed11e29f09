/*
 * Looks a ship up in the settings table, writes its six values as text and passes its scores to
 * the radar chart. The last ship id decides whether the chart is animated.
 */
#include "world/screens/fleets/GraphicShipValue.h"

#include "core/text/ORVUtility.h"
#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"
#include "ships/ShipSetInfo.h"
#include "ships/screens/shipyard/ShipyardTools.h"
#include "tables/ships/ShipSettings.h"
#include "ui/images/RadarMap.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(GraphicShipValue);

void GraphicShipValue::SetShipInfo(const ShipSetInfo& shipInfo) {
    HOTFIX(SetShipInfo, shipInfo);
    const auto* const ship = TableManager::ShipSettings::Get(shipInfo.ShipId);
    if (!ship) return;
    // Range and speed are fractions and shown as hundredths: 1.5 becomes 150.
    const std::array values{ship->Attack, Core::Truncate(ship->AttackRange * 100), ship->Defense,
                            ship->MaxHP,  Core::Truncate(ship->Speed * 100),       ship->Capacity};
    // The texts are filled only if there is exactly one for each value.
    if (_values.Size() == values.size())
        for (std::size_t i = 0; i < values.size(); ++i)
            _values[i]->SetText(ORVUtility::ConvertIntToStringWithCommas(values[i]));
    const auto scores = ShipyardTools::ChartScores(*ship);
    if (std::exchange(_lastShipId, shipInfo.ShipId) == shipInfo.ShipId)
        _radarMap->SetPropList(scores);
    else
        _radarMap->PlayAnimation(scores, 0.3f);
}
