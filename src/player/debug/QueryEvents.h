#pragma once

// What the developers' query panel asks DebugSystem, and the answers. All travel on the process-wide bus.

#include <array>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "events/bus/DeclareEvent.h"
#include "protocol/messages/Session.h"

EVENT_MADE_BY(Alloc, EventQueryAbilityRequest, (std::string)RequestName);
EVENT_MADE_BY(Alloc, EventQueryPowerRequest);
/// The type is an EPowerModuleType.
EVENT_MADE_BY(Alloc, EventQueryPowerDetailRequest, (int)Type);

/// The player's abilities as the server has them.
class EventQueryAbilityState : public CommonUtility::EventSystem::EventBase<EventQueryAbilityState> {
public:
    struct AbilityInfo {
        EAbilitySource source{};
        int type = 0;
        EAbilityTarget target{};
        float value = 0;
    };
    using List = std::vector<AbilityInfo>;

    std::array<List, 2> AbilityFromQueries;
    std::array<List, std::size_t(EAbilitySource::eNUM)> AbilityFromSources;
    List AbilityList;  ///< of all sources

    static CommonUtility::EventSystem::Counted<EventQueryAbilityState> Alloc(
        const Wire::MSG_GS2CL_PM_QUERY_PLAYER_ABILITY_NOTIFY& notify);
    void ClearQueryData();
};

/// The power by its sources, as the server and as the client work it out.
class EventQueryPowerState : public CommonUtility::EventSystem::EventBase<EventQueryPowerState> {
public:
    using List = std::vector<std::shared_ptr<Wire::MSG_GS2CL_QUERY_POWER_RESPONSE::PowerInfo>>;

    EVENT_FIELDS(Alloc, EventQueryPowerState, (List)PowerList, (List)ClientPowerList)
};

/// One source item by item. Only the client's list of the answer's type is filled.
class EventQueryPowerDetailState : public CommonUtility::EventSystem::EventBase<EventQueryPowerDetailState> {
public:
    using Detail = Wire::MSG_GS2CL_QUERY_POWER_DETAIL_RESPONSE;
    template <class Record>
    using List = std::vector<std::shared_ptr<Record>>;

    std::shared_ptr<const Detail> QueryResponse;
    List<Detail::Captain> ClientCaptain;
    std::map<int, List<Detail::CaptainSkill>> ClientCaptainSkill;  ///< by captain
    List<Detail::City> ClientCities;
    List<Detail::Part> ClientParts;
    List<Detail::Ship> ClientShips;
    List<Detail::PlayerLevel> ClientTalent;
    List<Detail::Tech> ClientTech;

    static CommonUtility::EventSystem::Counted<EventQueryPowerDetailState> Alloc(const Detail& response);
};
