#pragma once

// A campaign is an attack on a target, by a rally or by one troop, from its start to the end of its battle. Both
// alliances list it. It lasts while any troop bears its id.

#include "tools/standin/rules/world/Troops.h"

enum class EGuildBattleType : std::int32_t;
enum class EGuildRallyStatus : std::int32_t;

namespace Standin {

/// As the attackers see it, without the troops.
using Campaign = std::shared_ptr<Wire::RallyInfo>;

/// The oldest first.
const std::vector<Campaign>& AllCampaigns(Server& server);
/// Null when there is none.
Campaign FindCampaign(Server& server, int id);
/// The leader's first.
std::vector<PlayerTroop> TroopsIn(Server& server, const Wire::RallyInfo& campaign);

/// Success, or why the player may not attack it.
EErrorCode CheckAttack(Player& player, const Target& target);
/// Puts the leader into fury. Nobody hears of it before its first troop is shown.
Campaign OpenCampaign(Player& leader, const Target& target, EGuildBattleType type);
/// Tells both alliances how the campaign with this id and all against this object stand. One without troops ends.
void ShowCampaigns(Server& server, std::uint64_t objectId, int campaignId);
void SetCampaignStatus(Server& server, Wire::RallyInfo& campaign, EGuildRallyStatus status);
/// Its troops turn home.
void EndCampaign(Server& server, int id);

/// Success, or why the troop may not join the rally that its order names; the answer then says what room is left.
EErrorCode CheckJoining(Player& player, const Wire::TroopInfo& order, Wire::MSG_GS2CL_CREATE_TROOP_RESPONSE& response);
/// The leader's troop has waited in port for the time of its leg.
void EndWaiting(const PlayerTroop& leader);

}  // namespace Standin
