/*
 * Opens a battle in this view as eRALLY_TROOP, whatever status its record carries.
 */
#include "world/screens/rallies/BuzzerAttackView.h"

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Alliance.h"

ENGINE_COMPONENT(BuzzerAttackView);

int BuzzerAttackView::StatusAtFirst(const RallyItemInfo& rally) const {
    HOTFIX(StatusAtFirst, rally);
    return int(EGuildRallyStatus::eRALLY_TROOP);
}
