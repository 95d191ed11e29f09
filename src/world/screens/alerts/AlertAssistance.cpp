/*
 * Fills the page of friendly fleets, reinforcements and resource transports, and shows a notice
 * instead when there are none.
 */
#include "world/screens/alerts/AlertAssistance.h"

#include <algorithm>

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/WorldMap.h"
#include "ui/lists/ListScrollRect.h"
#include "world/screens/alerts/AlertItem.h"

ENGINE_COMPONENT(AlertAssistance);

void AlertAssistance::Refresh() {
    HOTFIX(Refresh);
    _packets = Approaching({ETroopType::eREINFORCE, ETroopType::eTRANSPORT_RESOURCE}, Gatherers::Friendly);
    // Sorts by the duration in the packet; fleets with equal durations keep the order in which
    // they were gathered.
    std::ranges::stable_sort(_packets, {}, [](const Packet& packet) { return packet->duration.Value(); });
    _rows.Update(*_assistanceItem, _packets, [](AlertItem& row, const Packet& packet) { row.Refresh(packet); });
    _nothing->SetActive(_packets.empty());
}

int AlertAssistance::GetAlertState(ETroopType troopType) const {
    HOTFIX(GetAlertState, troopType);
    // Every type but a transport counts as 1, not only reinforcements.
    return troopType == ETroopType::eTRANSPORT_RESOURCE ? 0 : 1;
}
