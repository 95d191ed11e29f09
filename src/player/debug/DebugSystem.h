#pragma once

#include <map>

#include "app/subsystems/NetworkSubsystemBase.h"
#include "player/debug/QueryEvents.h"

class ShipSet;

/// Answers the developers' queries (QueryEvents.h) with the server's figures, whatever its result, and the client's own
/// beside them. A subsystem that is not there counts for nothing.
class DebugSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::DebugSystem;

    DebugSystem() : NetworkSubsystemBase(SystemId) {}

protected:
    void OnAttached() override;
    void OnDetached() override;
    void OnConnected() override;
    void OnReceiveMessage(NetSystem::Message& message) override;

private:
    using DetailState = EventQueryPowerDetailState;
    using Detail = DetailState::Detail;

    void OnRequestAbilityData(const EventQueryAbilityRequest& event);
    void OnRequestPowerData(const EventQueryPowerRequest& event);
    void OnRequestPowerDetailData(const EventQueryPowerDetailRequest& event);
    void OnAbilities(const Wire::MSG_GS2CL_PM_QUERY_PLAYER_ABILITY_NOTIFY& notify);
    void OnPower(const Wire::MSG_GS2CL_QUERY_POWER_RESPONSE& response);
    void OnPowerDetail(const Detail& response);

    void ListBuildings(DetailState::List<Detail::City>& list);
    void ListParts(DetailState::List<Detail::Part>& list);
    void ListShips(DetailState::List<Detail::Ship>& list);
    void ListTalents(DetailState::List<Detail::PlayerLevel>& list);
    void ListTechs(DetailState::List<Detail::Tech>& list);
    void ListCaptains(DetailState::List<Detail::Captain>& list,
                      std::map<int, DetailState::List<Detail::CaptainSkill>>& skillsById);
    static void AddClientShipPowerDetail(DetailState::List<Detail::Ship>& list, const ShipSet& shipSet, int state);

    std::map<int, int> _fleetShipCountDict;  ///< of the last query, by ship id
};
