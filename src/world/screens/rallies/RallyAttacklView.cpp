/*
 * Adds a countdown and three buttons to the common battle view. Show notes whether the player
 * leads, lets the base fill the view and then starts the countdown, which calls OnUpdateSchedule.
 * That sets the buttons and, once the time is up, redraws the battle as under way. The buttons
 * only send requests by rally id, and the view changes when an event brings the result.
 */
#include "world/screens/rallies/RallyAttacklView.h"

#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "items/MessageBoxUtility.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Records.h"
#include "world/rallies/RallySystem.h"
#include "world/screens/rallies/RallyJoining.h"

ENGINE_COMPONENT(RallyAttacklView);

void RallyAttacklView::Show(const RallyItemInfo& rally) {
    HOTFIX(Show, rally);
    const auto& leader = rally.RallyInfo->ourside;
    _isOwner = leader && leader->id == NeedSubsystem<PlayerSystem>().PlayerId().Value();
    BaseRallyView::Show(rally);
    // Needs the record that the base has just kept. The countdown calls back at once, which also
    // sets the buttons for the first time.
    InitRallyCountdown();
}

void RallyAttacklView::RefreshTroop(const RallyItemInfo& itemInfo) {
    HOTFIX(RefreshTroop, itemInfo);
    BaseRallyView::RefreshTroop(itemInfo);
    // The new record may say preparing although the time is up, so the display has to be worked
    // out again. The countdown itself is not restarted.
    OnUpdateSchedule();
}

void RallyAttacklView::InitRallyCountdown() {
    HOTFIX(InitRallyCountdown);
    _gathering.Start(Record()->startTimeOffset, Record()->waitingTime, {this, &RallyAttacklView::OnUpdateSchedule});
}

void RallyAttacklView::OnUpdateSchedule() {
    HOTFIX(OnUpdateSchedule);
    // Has to run before the status is replaced below, because the march button needs a record that
    // is still preparing.
    UpdateButtonState();
    if (!_gathering.IsTimeUp() || Record()->status != EGuildRallyStatus::eRALLY_PREPARE) return;
    // It shows as if it were under way, while the server still waits for the leader's word.
    const auto gathered = std::make_shared<Wire::RallyInfo>(*Record());
    gathered->status = int(EGuildRallyStatus::eRALLY_TROOP);
    // The base version is called on purpose. The override would come back to OnUpdateSchedule,
    // find eRALLY_TROOP and hide the march button.
    BaseRallyView::RefreshTroop(RallyItemInfo(gathered));
}

void RallyAttacklView::UpdateButtonState() {
    HOTFIX(UpdateButtonState);
    if (!Record()) return Debug::LogError("_rallyInfo is null!");
    const bool isPreparing = Record()->status == EGuildRallyStatus::eRALLY_PREPARE;
    // With a start at 1000 and a wait of 300, members can join up to and including 1300. From 1301
    // the leader can march.
    const bool isGathering = isPreparing && !_gathering.IsTimeUp();
    const bool takesPart = _rallyInfo->IsJoinRally(NeedSubsystem<PlayerSystem>().PlayerId().Value());
    JoinButtn->GetObject().SetActive(isGathering && !_isOwner && !takesPart);
    CancelButton->GetObject().SetActive(isGathering && _isOwner);
    MarchButton->GetObject().SetActive(isPreparing && !isGathering && _isOwner);
}

void RallyAttacklView::OnClickCancelRally() {
    HOTFIX(OnClickCancelRally);
    if (Record()) NeedSubsystem<RallySystem>().RequestDeleteRally(Record()->id);
}

void RallyAttacklView::OnClickMarch() {
    HOTFIX(OnClickMarch);
    if (Record()) NeedSubsystem<RallySystem>().RequestMarchRally(Record()->id);
}

void RallyAttacklView::OnClickJoinRally() {
    HOTFIX(OnClickJoinRally);
    // Only the id is kept, as the view may hold another record by the time the player confirms.
    if (Record()) MessageBoxUtility::JoinRally({this, [id = int(Record()->id)] { DoJoinRally(id); }});
}

void RallyAttacklView::DoJoinRally(int id) {
    HOTFIX_STATIC(RallyAttacklView, DoJoinRally, id);
    constexpr int Nowhere = -1;
    const auto rally = FindGatheringRally(id);
    const auto leader = rally ? rally->ourside : nullptr;
    // If the rally was not found or no longer gathers, the player has already had a hint.
    if (!leader) return;
    const auto* const alliances = GetSubsystem<GuildSystem>();
    const auto member = alliances && alliances->GuildInfo()
                            ? alliances->GuildInfo()->MembersInfo().GetMemberInfo(leader->id.Value())
                            : nullptr;
    // The member list is asked first and the position in the rally is the fallback. If neither is
    // known, nothing opens.
    if (member && member->positionX != Nowhere)
        ChooseFleetForRally(RallyItemInfo(rally), member->positionX, member->positionY);
    else if (leader->position)
        ChooseFleetForRally(RallyItemInfo(rally), leader->position->x, leader->position->y);
}
