/*
 * Opens a RallyDefense battle with the status from its record, and one of any other mode as
 * eRALLY_TROOP, so a single attack shows as under way at once.
 */
#include "world/screens/rallies/RallyAndBuzzerDefenseView.h"

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Alliance.h"

ENGINE_COMPONENT(RallyAndBuzzerDefenseView);

int RallyAndBuzzerDefenseView::StatusAtFirst(const RallyItemInfo& rally) const {
    HOTFIX(StatusAtFirst, rally);
    return rally.BattleMode == BattleMode::RallyDefense ? rally.RallyInfo->status.Value()
                                                        : int(EGuildRallyStatus::eRALLY_TROOP);
}
