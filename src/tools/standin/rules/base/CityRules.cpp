// The home port: buildings, the builders' job and the areas.

#include "core/config/ConstantDefine.h"
#include "core/text/ParseInteger.h"
#include "core/types/ToInteger.h"
#include "player/system/AttributeType.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Session.h"
#include "tables/base/BuildingSettings.h"
#include "tables/base/BuildingSpaceSettings.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/rules/base/City.h"
#include "tools/standin/rules/jobs/Work.h"
#include "tools/standin/rules/player/Profile.h"

namespace Standin {

namespace {

using City = Wire::MSG_GS2CL_LOAD_SPACE_RESPONSE;
using OrderType = Wire::PlayerCityWorkingType;
using TableManager::AvailableBuildingSettings;
using TableManager::BuildingCitySettings;
using TableManager::BuildingLevelUpSettings;

/// What the builders are asked to do.
struct Order {
    OrderType type;
    int spaceId;
    int buildingId = 0;  ///< of a construction
};

std::shared_ptr<Wire::PlayerCitySpace> SpaceOf(Player& player, int spaceId) {
    for (const auto& space : player.Kept<City>().spaces)
        if (space->spaceId == spaceId) return space;
    return nullptr;
}

void Put(Wire::PlayerCityBuilding& building, int id, int level) {
    building.id = id;
    building.level = level;
}

/// Of all levels up to the building's own.
void VisitLevels(const Wire::PlayerCityBuilding& building, const auto& visit) {
    for (int level = 1; level <= building.level; ++level)
        if (const auto* const row = BuildingLevelUpSettings::GetByBuildingIdAndLevel(building.id, level)) visit(*row);
}

void FoundPort(Player& player) {
    for (const auto& row : BuildingCitySettings::GetAll()) {
        auto& space = AddTo(player.Kept<City>().spaces);
        space.spaceId = row.SpaceID;
        space.building = std::make_shared<Wire::PlayerCityBuilding>();
        Put(*space.building, row.DefaultBuilding, row.DefaultBuilding != 0);
    }
    for (const int id : {ConstantDefine::GateId, ConstantDefine::ShipyardId, ConstantDefine::AdministrationId})
        if (int spaceId; AvailableBuildingSettings::GetMinAvailableSpaceId(id, spaceId))
            Put(*BuildingOn(player, spaceId), id, 1);
}

/// The levels of the headquarters offer the areas one after the other, and come with shipyards.
void OpenUp(Player& player, const Wire::PlayerCityBuilding& building) {
    if (building.id != ConstantDefine::HeadquarterId) return;
    City& city = player.Kept<City>();
    int areaId = 1;
    VisitLevels(building, [&](const TableManager::BuildingLevelUpSetting& level) {
        for (const auto* const unlock : level.GetUnlockList()) {
            if (unlock->Type == int(UnlockType::Shipyard)) {
                auto* const site = BuildingOn(player, unlock->Value1);
                if (site && site->id == 0) Put(*site, ConstantDefine::ShipyardId, 1);
            } else if (unlock->Type == int(UnlockType::Area) &&
                       ++areaId > 1 + std::ssize(city.receivedAreas) + std::ssize(city.unreceivedAreas)) {
                Wire::MSG_GS2CL_CITY_UNLOCK_AREA_NOTIFY notice;
                notice.cityAreaId = city.unreceivedAreas.emplace_back(areaId);
                player.NotifyOnceLoaded<City>(notice);
            }
        }
    });
}

std::shared_ptr<Job> BuildersJob(Player& player) {
    const auto job = FindJob(player, EScheduleType::eCity_Building_Work);
    return job ? job : FindJob(player, EScheduleType::eCity_Building_Work_Remove);
}

bool IsWorkedOn(Player& player, int spaceId) {
    const auto job = BuildersJob(player);
    return job && job->state.front() == spaceId;
}

Order OrderOf(Player& player, const Job& job) {
    const auto& building = *BuildingOn(player, job.state.front());
    const OrderType type = job.type == int(EScheduleType::eCity_Building_Work_Remove) ? OrderType::REMOVE
                           : building.level == 0                                      ? OrderType::CONSTRUCT
                                                                                      : OrderType::LEVEL_UP;
    return {type, job.state.front(), building.id};
}

std::shared_ptr<Wire::PlayerCityWorkingSchedule> ScheduleOf(const Job& job) {
    const auto schedule = std::make_shared<Wire::PlayerCityWorkingSchedule>();
    schedule->scheduleId = job.uId;
    schedule->beginTimeOffset = job.startTimeOffset;
    schedule->duration = job.duration;
    schedule->truncation = job.truncation;
    schedule->guildHelpFlag = job.guildHelpFlag;
    return schedule;
}

/// Of the level that is built or torn down; 0 when there is no such level.
int RequirementOf(Player& player, const Order& order) {
    const auto& building = *BuildingOn(player, order.spaceId);
    const auto* const level = BuildingLevelUpSettings::GetByBuildingIdAndLevel(
        order.type == OrderType::CONSTRUCT ? order.buildingId : building.id.Value(),
        building.level + (order.type != OrderType::REMOVE));
    return level ? level->Requirement : 0;
}

Work WorkOf(Player& player, const Order& order) {
    const Work work = Standin::WorkOf(player, RequirementOf(player, order), AttributeType::WorkBonusBuilding);
    if (order.type != OrderType::REMOVE) return work;
    const float share = TableManager::ParameterSettings::SingleSetting().BuildingRemoveRequirement_2;
    return {{}, Core::RoundUp(float(work.seconds) * share)};
}

EErrorCode CheckSite(Player& player, const Order& order) {
    const auto* const row = TableManager::BuildingSettings::Get(order.buildingId);
    if (BuildingOn(player, order.spaceId)->id != 0) return EErrorCode::eEC_City_AlreadyHasBuilding;
    if (!row ||
        std::ranges::count(AvailableBuildingSettings::GetAvailableSpaceIdList(order.buildingId), order.spaceId) == 0)
        return EErrorCode::eEC_City_BuildingNotAvailableInSpace;
    const auto isAlike = [&](const auto& space) { return space->building->id == order.buildingId; };
    if (std::ranges::count_if(player.Kept<City>().spaces, isAlike) >= row->MaxCount)
        return EErrorCode::eEC_City_OverBuildingMaximum;
    return CheckRequirement(player, RequirementOf(player, order));
}

/// All but the price.
EErrorCode CheckOrder(Player& player, const Order& order) {
    if (!IsSpaceOpen(player, order.spaceId)) return EErrorCode::eEC_City_SpaceIsLock;
    if (IsWorkedOn(player, order.spaceId)) return EErrorCode::eEC_City_AlreadyConstructing;
    if (order.type == OrderType::CONSTRUCT) return CheckSite(player, order);
    if (!TableManager::BuildingSettings::Get(BuildingOn(player, order.spaceId)->id))
        return EErrorCode::eEC_City_NoBuildingInSpace;
    if (order.type == OrderType::REMOVE)
        return BuildingCitySettings::Get(order.spaceId)->Removable ? EErrorCode::eEC_Success
                                                                   : EErrorCode::eEC_City_BuildingIsNotRemovable;
    const int requirement = RequirementOf(player, order);
    return requirement != 0 ? CheckRequirement(player, requirement) : EErrorCode::eEC_City_OverBuildingLevelMaximum;
}

void CarryOut(Player& player, const Order& order) {
    auto& building = *BuildingOn(player, order.spaceId);
    if (order.type == OrderType::REMOVE) return Put(building, 0, 0);
    if (order.type == OrderType::CONSTRUCT) building.id = order.buildingId;
    building.level += 1;
    OpenUp(player, building);
}

EErrorCode StartOrder(Player& player, const Order& order, auto& response) {
    if (BuildersJob(player)) return EErrorCode::eEC_City_AlreadyConstructing;
    if (const auto result = CheckOrder(player, order); result != EErrorCode::eEC_Success) return result;
    const Work work = WorkOf(player, order);
    if (const auto result = Pay(player, work.materials); result != EErrorCode::eEC_Success) return result;

    if (order.type == OrderType::CONSTRUCT) BuildingOn(player, order.spaceId)->id = order.buildingId;
    const auto type = order.type == OrderType::REMOVE ? EScheduleType::eCity_Building_Work_Remove
                                                      : EScheduleType::eCity_Building_Work;
    response.spaceId = order.spaceId;
    response.schedule = ScheduleOf(*StartJob(player, type, work.seconds, {order.spaceId}));
    return EErrorCode::eEC_Success;
}

EErrorCode BuyOrder(Player& player, const Order& order, bool isVipFree, auto& response) {
    if (const auto result = CheckOrder(player, order); result != EErrorCode::eEC_Success) return result;
    if (const auto result = PayAtOnce(player, WorkOf(player, order), isVipFree); result != EErrorCode::eEC_Success)
        return result;
    CarryOut(player, order);
    response.space = SpaceOf(player, order.spaceId);
    return EErrorCode::eEC_Success;
}

template <bool IsVipFree, class Request, class Response>
EErrorCode FinishBuilding(Player& player, const Request&, Response& response) {
    const auto job = BuildersJob(player);
    if (!job) return EErrorCode::eEC_City_NotInConstructing;
    response.scheduleId = job->uId;
    const auto result = PayAtOnce(player, {{}, SecondsLeft(player, *job)}, IsVipFree);
    if (result == EErrorCode::eEC_Success) FinishJob(player, job->uId);
    return result;
}

EErrorCode CancelBuilding(Player& player, const Wire::MSG_CL2GS_CANCEL_BUILDING_REQUEST&,
                          Wire::MSG_GS2CL_CANCEL_BUILDING_RESPONSE& response) {
    const auto job = BuildersJob(player);
    if (!job) return EErrorCode::eEC_City_NotInConstructing;
    const Order order = OrderOf(player, *job);
    Give(player, RefundOf(WorkOf(player, order).materials));
    if (order.type == OrderType::CONSTRUCT) Put(*BuildingOn(player, order.spaceId), 0, 0);
    CancelJob(player, job->uId);
    response.scheduleId = job->uId;
    return EErrorCode::eEC_Success;
}

EErrorCode LoadCity(Player& player, const Wire::MSG_CL2GS_LOAD_SPACE_REQUEST&, City& response) {
    Rules::CopyInto(response, player.Kept<City>());
    if (const auto job = BuildersJob(player)) {
        response.working = std::make_shared<Wire::PlayerCityWorking>();
        response.working->spaceId = job->state.front();
        response.working->type = OrderOf(player, *job).type;
        response.working->schedule = ScheduleOf(*job);
    }
    return EErrorCode::eEC_Success;
}

EErrorCode QuerySpace(Player& player, const Wire::MSG_CL2GS_QUERY_SPACE_REQUEST& request,
                      Wire::MSG_GS2CL_QUERY_SPACE_RESPONSE& response) {
    response.space = SpaceOf(player, request.spaceId);
    if (!response.space) return EErrorCode::eEC_City_NotCityConfig;
    if (IsWorkedOn(player, request.spaceId)) {
        response.type = OrderOf(player, *BuildersJob(player)).type;
        response.schedule = ScheduleOf(*BuildersJob(player));
    }
    return EErrorCode::eEC_Success;
}

EErrorCode ReceiveArea(Player& player, const Wire::MSG_CL2GS_CITY_RECEIVE_AREA_REQUEST& request,
                       Wire::MSG_GS2CL_CITY_RECEIVE_AREA_RESPONSE& response) {
    City& city = player.Kept<City>();
    if (std::erase(city.unreceivedAreas, request.cityAreaId.Value()) == 0)
        return EErrorCode::eEC_City_NoUnreceivedAreaId;
    response.cityAreaId = city.receivedAreas.emplace_back(request.cityAreaId);
    return EErrorCode::eEC_Success;
}

/// setcitybuildinglevel 21 5. An empty space gets the first building that may stand on it.
EErrorCode SetBuildingLevel(Player& player, std::span<const std::string> words) {
    if (words.size() != 2) return EErrorCode::eEC_PM_Command_General_Error;
    const int spaceId = Core::ParseInteger<int>(words[0]).value_or(0);
    const int level = Core::ParseInteger<std::int8_t>(words[1]).value_or(0);
    auto* const building = BuildingOn(player, spaceId);
    const auto available = AvailableBuildingSettings::GetAvailableBuildings(spaceId);
    if (!building || !available || !available->front()->IsBuilding()) return EErrorCode::eEC_City_NoBuildingInSpace;
    const int id = building->id != 0 ? building->id.Value() : available->front()->BuildingValue;
    if (!BuildingLevelUpSettings::GetByBuildingIdAndLevel(id, level))
        return EErrorCode::eEC_City_OverBuildingLevelMaximum;
    const auto job = IsWorkedOn(player, spaceId) ? BuildersJob(player) : nullptr;
    if (job) CancelJob(player, job->uId);
    Put(*building, id, level);
    if (id != ConstantDefine::HeadquarterId) return EErrorCode::eEC_Success;

    // The client asks only for this one space, so it is told of the shipyards.
    OpenUp(player, *building);
    City city;
    city.nResult = LoadCity(player, {}, city);
    player.NotifyOnceLoaded<City>(city);
    if (job) ReportDueAfterAnswer(player, job->uId);  // a load ends the builders' job, but leaves its schedule
    return EErrorCode::eEC_Success;
}

void AddBuildingAbilities(Player& player, Attributes& sum) {
    for (const auto& space : player.Kept<City>().spaces)
        VisitLevels(*space->building, [&](const auto& level) {
            for (const int abilityId : level.GetAbilityIdList()) sum.AddAbility(abilityId);
        });
}

std::int64_t PowerOfBuildings(Player& player) {
    std::int64_t power = 0;
    for (const auto& space : player.Kept<City>().spaces)
        if (const auto& building = *space->building; building.level > 0)
            if (const auto* const level = BuildingLevelUpSettings::GetByBuildingIdAndLevel(building.id, building.level))
                power += level->BasePower;
    return power;
}

}  // namespace

Wire::PlayerCityBuilding* BuildingOn(Player& player, int spaceId) {
    const auto space = SpaceOf(player, spaceId);
    return space ? space->building.get() : nullptr;
}

bool IsSpaceOpen(Player& player, int spaceId) {
    const auto* const row = BuildingCitySettings::Get(spaceId);
    return row && BuildingOn(player, spaceId) &&
           (row->AreaNumber == 1 || std::ranges::count(player.Kept<City>().receivedAreas, row->AreaNumber) > 0);
}

int BuildingLevel(Player& player, int buildingId) {
    int highest = 0;
    for (const auto& space : player.Kept<City>().spaces)
        if (space->building->id == buildingId) highest = std::max<int>(highest, space->building->level);
    return highest;
}

EErrorCode CheckRequirement(Player& player, int manufactureId) {
    constexpr int Building = 2, Research = 3;
    if (const auto conditions = TableManager::ManufactureConditionSettings::GetConditionByManufactureId(manufactureId))
        for (const auto* const condition : *conditions) {
            if (condition->Type == Building && BuildingLevel(player, condition->Value1) < condition->Value2)
                return EErrorCode::eEC_Condition_BuildingLevelNotAvailable;
            if (condition->Type == Research && TechLevel(player, condition->Value1) < condition->Value2)
                return EErrorCode::eEC_Check_TechnologyLevel_Failed;
        }
    return EErrorCode::eEC_Success;
}

SERVER_RULES(City) {
    using namespace Wire;
    rules.newAccount.push_back(&FoundPort);
    rules.abilities.emplace_back(EAbilitySource::eCITY, &AddBuildingAbilities);
    rules.power[EPowerModuleType::ePOWER_MODULE_TYPE_CITY] = &PowerOfBuildings;
    for (const auto type : {EScheduleType::eCity_Building_Work, EScheduleType::eCity_Building_Work_Remove})
        rules.jobEnded[type] = [](Player& player, const Job& job) { CarryOut(player, OrderOf(player, job)); };

    rules.On(&LoadCity);
    rules.On(&QuerySpace);
    rules.On(&ReceiveArea);
    rules.On(+[](Player& player, const MSG_CL2GS_CONSTRUCT_BUILDING_REQUEST& request,
                 MSG_GS2CL_CONSTRUCT_BUILDING_RESPONSE& response) {
        response.buildingId = request.buildingId;
        return StartOrder(player, {OrderType::CONSTRUCT, request.spaceId, request.buildingId}, response);
    });
    rules.On(+[](Player& player, const MSG_CL2GS_LEVEL_UP_BUILDING_REQUEST& request,
                 MSG_GS2CL_LEVEL_UP_BUILDING_RESPONSE& response) {
        return StartOrder(player, {OrderType::LEVEL_UP, request.spaceId}, response);
    });
    rules.On(+[](Player& player, const MSG_CL2GS_REMOVE_BUILDING_REQUEST& request,
                 MSG_GS2CL_REMOVE_BUILDING_RESPONSE& response) {
        return StartOrder(player, {OrderType::REMOVE, request.spaceId}, response);
    });
    rules.On(+[](Player& player, const MSG_CL2GS_CONSTRUCT_BUILDING_FINISH_AT_ONCE_REQUEST& request,
                 MSG_GS2CL_CONSTRUCT_BUILDING_FINISH_AT_ONCE_RESPONSE& response) {
        return BuyOrder(player, {OrderType::CONSTRUCT, request.spaceId, request.buildingId}, request.isVipFree,
                        response);
    });
    rules.On(+[](Player& player, const MSG_CL2GS_LEVEL_UP_BUILDING_FINISH_AT_ONCE_REQUEST& request,
                 MSG_GS2CL_LEVEL_UP_BUILDING_FINISH_AT_ONCE_RESPONSE& response) {
        return BuyOrder(player, {OrderType::LEVEL_UP, request.spaceId}, request.isVipFree, response);
    });
    rules.On(+[](Player& player, const MSG_CL2GS_REMOVE_BUILDING_FINISH_AT_ONCE_REQUEST& request,
                 MSG_GS2CL_REMOVE_BUILDING_FINISH_AT_ONCE_RESPONSE& response) {
        return BuyOrder(player, {OrderType::REMOVE, request.spaceId}, request.isVipFree, response);
    });
    rules.On(
        &FinishBuilding<false, MSG_CL2GS_INSTANT_FINISH_BUILDING_REQUEST, MSG_GS2CL_INSTANT_FINISH_BUILDING_RESPONSE>);
    rules.On(&FinishBuilding<true, MSG_CL2GS_FREE_FINISH_BUILDING_REQUEST, MSG_GS2CL_FREE_FINISH_BUILDING_RESPONSE>);
    rules.On(&CancelBuilding);

    rules.commands["setcitybuildinglevel"] = &SetBuildingLevel;
}

}  // namespace Standin
