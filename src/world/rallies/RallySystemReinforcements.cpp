// The armies that other members have stationed at the player's port.

#include <algorithm>

#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/RallyEvents.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/WorldMap.h"
#include "world/rallies/RallySystem.h"

namespace {

using NotifyType = ReinforceNotifyEvent::NotifyType;

// Finds the first entry by exact name, or gives the end of the list. The list comes in as
// non-const so that the caller can erase or change what was found. Each entry is dereferenced, so
// the list must hold no null.
auto FindOwner(std::vector<std::shared_ptr<Wire::ReinforcementPacket>>& list, const std::string& name) {
    return std::ranges::find_if(list, [&](const auto& entry) { return entry->playerName == name; });
}

}  // namespace

// The flag goes up before the request is sent, so a second call sends nothing even while the
// answer is still on its way. A direct call of RequestReinforcementInfo neither looks at the flag
// nor sets it.
void RallySystem::RequestReinforcementsOnce() {
    HOTFIX(RequestReinforcementsOnce);
    if (!std::exchange(_requestReinforeceReady, true)) RequestReinforcementInfo();
}

void RallySystem::RequestReinforcementInfo() {
    HOTFIX(RequestReinforcementInfo);
    Load<Wire::MSG_CL2GS_LOAD_REINFORCEMENTS_REQUEST>(false);
}

void RallySystem::RequestRepatriateReinforcement(const std::string& name) {
    HOTFIX(RequestRepatriateReinforcement, name);
    const auto request = std::make_shared<Wire::MSG_CL2GS_REPATRIATE_REINFORCEMENTS_REQUEST>();
    request->playerName = name;
    SendAndShowLoadingMask(request);
}

void RallySystem::RequestRepatriateAllReinforcement() {
    HOTFIX(RequestRepatriateAllReinforcement);
    SendAndShowLoadingMask(std::make_shared<Wire::MSG_CL2GS_REPATRIATE_ALL_REINFORCEMENTS_REQUEST>());
}

void RallySystem::OnLoadReinforcements(const Wire::MSG_GS2CL_LOAD_REINFORCEMENTS_RESPONSE& response) {
    HOTFIX(OnLoadReinforcements, response);
    if (response.nResult != EErrorCode::eEC_Success)
        return Debug::LogErrorFormat("MSG_GS2CL_LOAD_REINFORCEMENTS_RESPONSE FAIL {0}", response.nResult.Value());
    // Replaces the whole list, whatever single notifies had added or removed before. After a
    // failure the old list stays and no event goes out.
    reinforceInfos = response.reinforcements;
    usedEventSystem().SendEvent(ReinforceInitEvent::Allocate());
}

void RallySystem::OnAddReinforcement(const Wire::MSG_GS2CL_ADD_REINFORCEMENT_NOTIFY& notify) {
    HOTFIX(OnAddReinforcement, notify);
    if (!notify.reinforcement) return;
    // The list and the event share one packet, so a later change of its army or owner name shows
    // through both pointers.
    reinforceInfos.push_back(notify.reinforcement);
    usedEventSystem().SendEvent(ReinforceNotifyEvent::Allocate(NotifyType::AddOrUpdate, notify.reinforcement));
}

void RallySystem::OnRemoveReinforcement(const Wire::MSG_GS2CL_REMOVE_REINFORCEMENT_NOTIFY& notify) {
    HOTFIX(OnRemoveReinforcement, notify);
    auto found = FindOwner(reinforceInfos, notify.playerName);
    if (found == reinforceInfos.end())  // he may have changed his name
        found = std::ranges::find_if(reinforceInfos, [&](const auto& entry) {
            return entry->army && entry->army->u64PlayerId.Value() == notify.playerId.Value();
        });
    // Erased before the event is sent, so a listener that reads reinforceInfos no longer finds the
    // entry. The event goes out even if nobody was found.
    if (found != reinforceInfos.end()) reinforceInfos.erase(found);
    usedEventSystem().SendEvent(ReinforceNotifyEvent::Allocate(NotifyType::Remove, std::string(notify.playerName)));
}

void RallySystem::OnUpdateReinforcement(const Wire::MSG_GS2CL_UPDATE_REINFORCEMENT_NOTIFY& notify) {
    HOTFIX(OnUpdateReinforcement, notify);
    const auto& packet = notify.reinforcement;
    if (!packet) return;
    const auto found = FindOwner(reinforceInfos, packet->playerName);
    // An update without an army, or with one that has no fleets, counts as a removal.
    if (packet->army && !packet->army->fleets.empty()) {
        // Only the army is taken over. The entry was found by its name, so that is the same
        // already.
        if (found != reinforceInfos.end()) (*found)->army = packet->army;
        usedEventSystem().SendEvent(ReinforceNotifyEvent::Allocate(NotifyType::AddOrUpdate, packet));
    } else {
        if (found != reinforceInfos.end()) reinforceInfos.erase(found);
        usedEventSystem().SendEvent(
            ReinforceNotifyEvent::Allocate(NotifyType::Remove, std::string(packet->playerName)));
    }
}

// Looks up each owner by player id among the guild's members and takes over the current name, by
// which FindOwner searches. Entries without an army, with id 0 or of a player who is no member
// keep the name they have.
void RallySystem::RefreshOwnerNames() {
    HOTFIX(RefreshOwnerNames);
    if (reinforceInfos.empty()) return;
    if (const auto* const guilds = GetOtherSystem<GuildSystem>(); guilds && guilds->GuildInfo())
        for (const auto& entry : reinforceInfos) {
            if (!entry->army || entry->army->u64PlayerId == 0) continue;
            if (const auto member = guilds->GuildInfo()->MembersInfo().GetMemberInfo(entry->army->u64PlayerId.Value()))
                entry->playerName = member->playerName;
        }
    // The event of a freshly loaded list, since several entries may have changed at once. It is
    // sent even if no name did.
    usedEventSystem().SendEvent(ReinforceInitEvent::Allocate());
}
