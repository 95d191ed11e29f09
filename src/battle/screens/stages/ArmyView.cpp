/*
 * Registers the component and gives SetArmy a body that leaves the army unused.
 */
#include "battle/screens/stages/ArmyView.h"

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Battles.h"

ENGINE_COMPONENT(ArmyView);

void ArmyView::SetArmy(const ProtocolDefine::Army& army) {
    HOTFIX(SetArmy, army);
}
