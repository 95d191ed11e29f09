#include "alliance/screens/battles/GuildBattleKickLogic.h"

#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "world/screens/rallies/BattleTroopInfo.h"

ENGINE_COMPONENT(GuildBattleKickLogic);

void GuildBattleKickLogic::Init(const std::shared_ptr<BattleTroopInfo>& troopInfo) {
    HOTFIX(Init, troopInfo);
    GetObject().SetActive(false);
}

void GuildBattleKickLogic::DeliverTroop() {
    HOTFIX(DeliverTroop);
}
