#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "app/subsystems/NetworkSubsystemBase.h"
#include "protocol/messages/Forward.h"
#include "world/rallies/RallySet.h"

/// The battles of the player's alliance, and the reinforcements that its members have sent to his port. Every change is
/// announced with an event. A rally is joined by sending it a troop, through FleetSystem.
class RallySystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::RallySystem;

    RallySystem();

    /// They outlast a connection until the next list comes.
    ::RallySet& RallySet() { return _rallySet; }
    const ::RallySet& RallySet() const { return _rallySet; }
    /// In the order of their arrival.
    std::vector<std::shared_ptr<Wire::ReinforcementPacket>> reinforceInfos;

    /// GuildSystem calls it when the alliance is known.
    void RequestRallyInfo();
    /// It gathers for so many seconds; the leader brings this fleet.
    void RequestCreateRally(int rallyTime, std::shared_ptr<Wire::TroopMemberInfo> troopInfo,
                            std::shared_ptr<Wire::AreaObjectInfo> target);
    void RequestDeleteRally(int id);
    /// Sends one member's troop home.
    void RequestRecallRally(int id, std::uint64_t playerId);
    void RequestMarchRally(int id);
    /// Warns of an attack on the player, of one on a building of the alliance, and of a rally against any member.
    void ShowBeAttackedInfo(const Wire::RallyInfo& info);

    void RequestReinforcementInfo();
    void RequestRepatriateReinforcement(const std::string& name);
    void RequestRepatriateAllReinforcement();

protected:
    bool DoInitProcess() override;
    void OnAttached() override;
    void OnDetached() override;
    void OnConnected() override;
    void OnReceiveMessage(NetSystem::Message& message) override;

private:
    void OnRecvRallyInfoResponse(const Wire::MSG_GS2CL_GUILD_GET_RALLY_LIST_RESPONSE& response);
    void OnRecvCreateRallyResponse(const Wire::MSG_GS2CL_GUILD_CREATE_RALLY_RESPONSE& response);
    void OnRecvCreateRallyNotify(const Wire::MSG_GS2CL_GUILD_CREATE_RALLY_NOTIFY& notify);
    void OnRecvDeleteRallyResponse(const Wire::MSG_GS2CL_GUILD_DELETE_RALLY_RESPONSE& response);
    void OnRecvDeleteRallyNotify(const Wire::MSG_GS2CL_GUILD_DELETE_RALLY_NOTIFY& notify);
    void OnRecvRecallRallyResponse(const Wire::MSG_GS2CL_GUILD_RECALL_RALLY_RESPONSE& response);
    void OnRecvUpdateMemberNotify(const Wire::MSG_GS2CL_GUILD_UPDATE_RALLY_MEMBER_NOTIFY& notify);
    void OnRecvUpdateStatusNotify(const Wire::MSG_GS2CL_GUILD_UPDATE_RALLY_STATUS_NOTIFY& notify);
    void OnRecvRallyScheduleNotify(const Wire::MSG_GS2CL_GUILD_RALLY_SCHEDULE_NOTIFY& notify);

    // RallySystemReinforcements.cpp
    void RequestReinforcementsOnce();
    void OnLoadReinforcements(const Wire::MSG_GS2CL_LOAD_REINFORCEMENTS_RESPONSE& response);
    void OnAddReinforcement(const Wire::MSG_GS2CL_ADD_REINFORCEMENT_NOTIFY& notify);
    void OnRemoveReinforcement(const Wire::MSG_GS2CL_REMOVE_REINFORCEMENT_NOTIFY& notify);
    void OnUpdateReinforcement(const Wire::MSG_GS2CL_UPDATE_REINFORCEMENT_NOTIFY& notify);
    void RefreshOwnerNames();

    ::RallySet _rallySet;
    bool _requestReinforeceReady = false;  ///< they were asked for on this connection
};
