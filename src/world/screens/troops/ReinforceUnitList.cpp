/*
 * Turns the list of reinforcements into rows made from one template, and passes the tap on a row
 * to the list's own onClick.
 */
#include "world/screens/troops/ReinforceUnitList.h"

#include "engine/script/Hotfix.h"
#include "protocol/messages/Records.h"
#include "ui/lists/ListScrollRect.h"
#include "world/screens/tiles/WorldBuildingReinforcePlayerItem.h"

ENGINE_COMPONENT(ReinforceUnitList);

void ReinforceUnitList::InitView(const std::vector<std::shared_ptr<Wire::ReinforcementPacket>>& troops) {
    HOTFIX(InitView, troops);
    _reinforceInfos.Update(*reinforceItemTemplate, troops,
                           [this](WorldBuildingReinforcePlayerItem& row, const auto& troop) {
                               // The lambda reads onClick at the time of the tap, so a handler
                               // that is replaced after InitView still takes effect.
                               row.onClick = {this, [this](const std::string& name) { onClick(name); }};
                               row.SetPlayerInfo(troop);
                           });
}
