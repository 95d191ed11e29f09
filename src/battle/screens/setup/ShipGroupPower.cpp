/*
 * Reckons the power of a table's ship group by building a ship view from its ship, amount and
 * parts.
 */
#include "battle/screens/setup/ShipGroupPower.h"

#include "protocol/messages/Records.h"
#include "ships/FullShipViewInfo.h"
#include "ships/parts/PartInfoBind.h"
#include "tables/ships/ShipGroupSettings.h"

int GetShipGroupPower(const TableManager::ShipGroupSetting& group) {
    FullShipViewInfo::Parts parts;
    // The first null part ends the loop, while a part with id 0 is only skipped.
    for (int slot = 0; const auto part = group.GetPart(slot); ++slot)
        if (part->id != 0) parts.push_back(std::make_shared<PartInfoBind>(*part));
    return FullShipViewInfo::Create(group.ShipID, group.Amount, parts)
        .GetPower(FullShipViewInfo::PowerType::Full, true);
}
