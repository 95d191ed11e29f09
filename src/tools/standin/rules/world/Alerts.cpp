/*
 * Lists for a player the rallies and troops of others that are heading for his places, and sends
 * him that list when it has changed. A request of the client, a new setting and a call of Warn or
 * WarnThoseAt all lead to ListAlerts, which gathers the alerts with AlertsFor, drops the unwanted
 * ones with IsWanted and compares the result with the list last sent. Those lists are shared by
 * the whole server and keyed by player. Nothing here watches the map: code that sends, turns or
 * recalls troops has to call one of the two warning functions, or the players concerned hear
 * nothing until their client asks.
 */
#include "tools/standin/rules/world/Alerts.h"

#include "core/config/ConstantDefine.h"
#include "core/types/Saturate.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Session.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/base/City.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/world/Campaigns.h"

namespace Standin {

namespace {

using AlertList = Wire::MSG_GS2CL_INFORMATION_CENTER_GET_TROOP_RESPONSE;
using AlertSetting = Wire::MSG_GS2CL_INFORMATION_CENTER_GET_SETTING_RESPONSE;
using Alerts = std::vector<std::shared_ptr<Wire::InformationCenterPacket>>;

/// The list that each player was last sent, encoded.
struct SentAlerts : std::map<const Player*, std::string> {
    explicit SentAlerts(Server&) {}
};

// What the target doesn't have is left out: a place without a holder gets no name, and the ids of
// building and tile are set only for those kinds.
std::shared_ptr<Wire::TroopTargetInfo> DescribeTarget(const Target& target, const PlayerTroop& troop) {
    using enum EBattleTargetType;
    auto described = std::make_shared<Wire::TroopTargetInfo>();
    described->type = target.Kind();
    described->areaObjectId = target.id;
    described->targetPosition = target.Position();
    if (Player* const holder = target.Holder()) described->playerName = ProfileOf(*holder).Name;
    described->guildName = ShortNameOfAlliance(*target.server, target.AllianceId());
    if (target.building) described->worldBuildingLevelId = target.building->buildingId;
    if (target.field) described->resourceTileID = target.field->tileId;
    // Gathering at a field held by the other side is an attack on its miners, so the kind becomes
    // an alert. IsWanted goes by this later; it must therefore stay after the plain kind is set.
    if (target.field && troop->type == ETroopType::eGATHER_RESOURCE && !target.IsOnSideOf(*troop.owner))
        described->type = target.Kind() == eResourceTile ? eResourceTileAlert : eSuperResourceTileAlert;
    return described;
}

// The party must not be empty. Its first troop stands for all: sender, type and travel times are
// the leader's, while power and army are gathered from every troop.
void AddAlert(Alerts& alerts, const std::vector<PlayerTroop>& party, const Target& target) {
    const PlayerTroop& leader = party.front();
    const Wire::PlayerBaseAttribute& sender = ProfileOf(*leader.owner);
    Wire::InformationCenterPacket& alert = AddTo(alerts);
    alert.troopType = leader->type;
    alert.senderId = leader.owner->Id();
    alert.senderName = sender.Name;
    alert.senderLevel = sender.Level;
    alert.senderPhoto = PhotoOf(sender);
    alert.senderHeadQuarterLevel = BuildingLevel(*leader.owner, ConstantDefine::HeadquarterId);
    alert.senderPosition = Target::CapitalOf(*leader.owner)->Position();
    if (const Alliance* const alliance = AllianceOf(*leader.owner)) {
        alert.senderGuildId = alliance->Id();
        alert.senderGuildName = alliance->ShortName();
        alert.senderGuildFlag = alliance->Flag();
    }
    alert.target = DescribeTarget(target, leader);
    // A leader who is not on the way, as in a rally that still gathers, has no leg, and the times
    // stay unset.
    if (const auto leg = leader.Leg()) {
        alert.startTimeOffset = leg->startTimeOffset;
        alert.duration = leg->duration - leg->truncation;
    }
    // Summed in 64 bits and clamped at the end, so that a large rally can't wrap round to a small
    // or negative power.
    std::int64_t power = 0;
    for (const PlayerTroop& troop : party) {
        power += PowerOf(troop.ShipsAboard());
        if (!troop->member->fleet.empty()) alert.army.push_back(ArmyOf(troop));
    }
    alert.senderPower = Core::Saturate(power);
}

Alerts AlertsFor(Player& player) {
    Server& server = player.GetServer();
    const Kingdom& kingdom = Kingdom::Of(server);
    const MapCapital* const capital = kingdom.CapitalOf(player);
    if (!capital || BuildingLevel(player, ConstantDefine::InformationCenterId) < 1) return {};
    // The places that count as his own: the capital and each field where a troop of his is
    // stationed to gather. A troop still on its way to a field doesn't make it his.
    std::set<std::uint64_t> own{capital->areaObjId};
    for (const PlayerTroop& troop : TroopsOf(player))
        if (troop.IsStationed() && troop->type == ETroopType::eGATHER_RESOURCE) own.insert(troop->destination->id);
    const int allianceId = AllianceIdOf(player);
    const auto isAllianceBuilding = [&](std::uint64_t id) {
        const MapBuilding* const building = kingdom.Find<MapBuilding>(id);
        // Outside an alliance the id is 0, which would otherwise match buildings whose own id is
        // 0.
        return building && allianceId != 0 && building->packGuildId == allianceId;
    };

    Alerts alerts;
    for (const Campaign& campaign : AllCampaigns(server)) {
        const std::uint64_t id = campaign->enemyside->areaObjectId;
        if ((campaign->status != EGuildRallyStatus::eRALLY_PREPARE &&
             campaign->status != EGuildRallyStatus::eRALLY_TROOP) ||
            !(own.contains(id) || isAllianceBuilding(id)))
            continue;
        const auto target = Target::Find(server, id);
        const auto party = TroopsIn(server, *campaign);
        if (!target || party.empty()) continue;
        AddAlert(alerts, party, *target);
        // AddAlert has just appended this alert, so it is the last. The limits exist only for
        // rallies.
        alerts.back()->maxArmyCount = campaign->maxArmyCount;
        alerts.back()->maxArmySize = campaign->maxArmySize;
    }
    // Troops of a rally are left out, as the loop above has listed the rally as a whole. Single
    // troops are looked for only at his own places, not at buildings of the alliance.
    for (const PlayerTroop& troop : TroopsWhere(server, [&](const PlayerTroop& troop) {
             return troop->status == ETroopStatus::eAPPROACHING && troop->rallyId == 0 && troop.owner != &player &&
                    own.contains(troop->destination->id);
         }))
        if (const auto target = troop.Destination()) AddAlert(alerts, {troop}, *target);
    return alerts;
}

bool IsWanted(const AlertSetting& wish, const Wire::InformationCenterPacket& alert) {
    using enum EBattleTargetType;
    // The threshold itself is included: with 20 set, a sender of level 19 is dropped and one of
    // level 20 is shown.
    const auto isOn = [](int notify, int threshold, int figure) { return notify == 1 && figure >= threshold; };
    const bool isContested = alert.target->type == eResourceTileAlert || alert.target->type == eSuperResourceTileAlert;
    switch (ETroopType(alert.troopType.Value())) {
        case ETroopType::eSCOUT:
            return isOn(wish.scoutNotify, wish.scoutLevelFilter, alert.senderLevel);
        case ETroopType::eGATHER_RESOURCE:
            // A contested field leaves the switch and is judged as an attack, by the sender's
            // level. Peaceful gathering falls through to the friendly visits, which are judged by
            // power instead.
            if (isContested) break;
            [[fallthrough]];
        case ETroopType::eREINFORCE:
        case ETroopType::eTRANSPORT_RESOURCE:
            return isOn(wish.defenceNotify, wish.defenceLevelFilter, alert.senderPower);
        default:
            break;
    }
    return isOn(wish.attackNotify, wish.attackLevelFilter, alert.senderLevel);
}

/// False when the player has the list already.
template <class Message>
bool ListAlerts(Player& player, Message& message) {
    // The list is filtered before it is encoded, so a change among alerts the player doesn't want
    // sends no notice.
    message.packet = AlertsFor(player);
    std::erase_if(message.packet,
                  [&wish = player.Kept<AlertSetting>()](const auto& alert) { return !IsWanted(wish, *alert); });
    message.packetSize = int(message.packet.size());
    const std::string list = Protocol::Encode(message);
    // Remembers the new list and compares it with the old in one step. The answer and the notice
    // share one entry for each player, so calling this without sending the message would suppress
    // the next notice.
    return std::exchange(player.GetServer().Service<SentAlerts>()[&player], list) != list;
}

EErrorCode LoadAlerts(Player& player, const Wire::MSG_CL2GS_INFORMATION_CENTER_GET_TROOP_REQUEST&,
                      AlertList& response) {
    // The result is ignored because a request is always answered, but the call still records the
    // list, so that Warn doesn't send the same one again.
    ListAlerts(player, response);
    return EErrorCode::eEC_Success;
}

EErrorCode SetAlertSetting(Player& player, const Wire::MSG_CL2GS_INFORMATION_CENTER_SET_SETTING_REQUEST& request,
                           Wire::MSG_GS2CL_INFORMATION_CENTER_SET_SETTING_RESPONSE&) {
    Rules::CopyInto(player.Kept<AlertSetting>(), request);  // the two have the same fields
    // Other thresholds may show or hide troops that are already on the way, so the list is judged
    // again at once.
    Warn(player);
    return EErrorCode::eEC_Success;
}

}  // namespace

void Warn(Player& player) {
    Wire::MSG_GS2CL_INFORMATION_CENTER_TROOP_NOTIFY notice;
    // The connection is tested first: for a player who is away, ListAlerts would record a list as
    // sent that he never got.
    if (player.IsConnected() && ListAlerts(player, notice)) player.NotifyOnceLoaded<AlertList>(notice);
}

// Call it when something changes for an object on the map. It warns whoever AlertsFor would list
// the object for: the holder of a capital, the owners of miners on a field, or all members of the
// alliance that holds a building. A player reached twice gets one notice, as the second list
// equals the first.
void WarnThoseAt(Server& server, std::uint64_t objectId) {
    const auto target = Target::Find(server, objectId);
    if (!target) return;
    if (target->capital) Warn(*target->Holder());
    if (target->field && !target->field->miners.empty())
        for (const PlayerTroop& miner : StationedAt(server, objectId)) Warn(*miner.owner);
    if (const Alliance* const alliance = target->building ? FindAlliance(server, target->AllianceId()) : nullptr)
        for (Player* const member : alliance->Members()) Warn(*member);
}

SERVER_RULES(Alert) {
    rules.newAccount.push_back([](Player& player) {
        auto& setting = player.Kept<AlertSetting>();
        // All three kinds are switched on from the start, so a new player is warned without having
        // opened the settings.
        setting.attackNotify = setting.scoutNotify = setting.defenceNotify = 1;
    });
    rules.On(&LoadAlerts);
    rules.Load<Wire::MSG_CL2GS_INFORMATION_CENTER_GET_SETTING_REQUEST, AlertSetting>();
    rules.On(&SetAlertSetting);
}

}  // namespace Standin
