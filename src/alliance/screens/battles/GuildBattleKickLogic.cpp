/*
 * Decides whether the leader of a battle sees the button for sending a troop home, and sends the
 * matching request when it is clicked. Init stores the troop, notes whether the player leads, and
 * sets the visibility; DeliverTroop may switch the button on later. OnClick picks the request by
 * battle mode, as attacks and defences use different ones.
 */
#include "alliance/screens/battles/GuildBattleKickLogic.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Records.h"
#include "world/rallies/RallySystem.h"
#include "world/screens/rallies/BattleTroopInfo.h"

ENGINE_COMPONENT(GuildBattleKickLogic);

void GuildBattleKickLogic::Init(const std::shared_ptr<BattleTroopInfo>& troopInfo) {
    HOTFIX(Init, troopInfo);
    _troopInfo = troopInfo;
    const auto* const player = GetSubsystem<PlayerSystem>();
    _playerrallyIdOwner = player && troopInfo->OwnerId == player->PlayerId().Value();
    const bool isWaiting = troopInfo->RallyStatus == EGuildRallyStatus::eRALLY_PREPARE ||
                           troopInfo->RallyStatus == EGuildRallyStatus::eRALLY_WAITING;
    const bool isRally = troopInfo->Mode == BattleMode::RallyAttack || troopInfo->Mode == BattleMode::RallyDefense;
    // For example, the leader sees the button on a member's troop in a RallyAttack that is in
    // eRALLY_PREPARE. On his own troop, in a single attack or in a later state it is hidden.
    GetObject().SetActive(IsMembersTroop() && isWaiting && isRally);
}

void GuildBattleKickLogic::DeliverTroop() {
    HOTFIX(DeliverTroop);
    // Unlike Init, this doesn't look at the rally's status, and it never hides the button. The
    // null test must come first, because IsMembersTroop dereferences _troopInfo.
    if (_troopInfo && _troopInfo->Mode == BattleMode::RallyDefense && IsMembersTroop()) GetObject().SetActive(true);
}

bool GuildBattleKickLogic::IsMembersTroop() const {
    return _playerrallyIdOwner && !_troopInfo->IsOwner();
}

void GuildBattleKickLogic::OnClick() {
    HOTFIX(OnClick);
    if (!_troopInfo) return;
    // Any mode other than RallyAttack counts as a reinforcement here.
    _troopInfo->Mode == BattleMode::RallyAttack ? OnClickRecallRally() : OnClickRepatriateReinforcement();
}

// Names the troop by rally id and player id, whereas a reinforcement is named by its player's name
// alone. Both requests need a troop set by Init.
void GuildBattleKickLogic::OnClickRecallRally() {
    HOTFIX(OnClickRecallRally);
    if (auto* const rallies = GetSubsystem<RallySystem>())
        rallies->RequestRecallRally(_troopInfo->RallyId, _troopInfo->PlayerTroopInfo->u64PlayerId);
}

void GuildBattleKickLogic::OnClickRepatriateReinforcement() {
    HOTFIX(OnClickRepatriateReinforcement);
    if (auto* const rallies = GetSubsystem<RallySystem>())
        rallies->RequestRepatriateReinforcement(_troopInfo->PlayerTroopInfo->playerName);
}
