#pragma once

#include <map>
#include <memory>
#include <vector>

#include "app/subsystems/NetworkSubsystemBase.h"
#include "base/BuildingTypes.h"
#include "base/model/BuildRequestResult.h"
#include "base/model/BuildingSpaceInfo.h"
#include "base/model/BuildingWorkingInfo.h"
#include "core/types/Stopwatch.h"

class LocalPmCmdEvent;
class PmCmdEvent;
class ScheduleListChangeEvent;

namespace TableManager {
class ManufactureSetting;
}

/// The player's home port: its spaces with their buildings, its areas, and the builders' one job. Requests change
/// nothing; the server's answers do, and each change is announced. Every level that a building has reached gives the
/// player its abilities.
class BuildingSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::BuildingSystem;

    using Space = std::shared_ptr<BuildingSpaceInfo>;

    BuildingSystem();

    // Spaces. The empty ones of locked areas are not held, and read as null.
    const BuildingSpaceInfos& GetAllSpaceInfo() const { return *_spaceIdToSpaceInfo; }
    Space GetSpaceInfo(int spaceId) const;
    std::shared_ptr<BuildingInfo> GetBuildingInfo(int spaceId) const;
    const BuildingWorkingInfo& CurrentWorkingInfo() const { return _currentWorkingInfo; }

    // Areas, ascending.
    const std::vector<int>& UnlockableAreaIds() const { return _unlockableAreaIds; }
    const std::vector<int>& UnlockedAreaIds() const { return _unlockedAreaIds; }
    bool IsAreaUnlocked(int areaId) const;
    /// Whether its area is.
    bool IsSpaceUnlocked(int spaceId) const;
    /// Power towers do not count.
    bool HasAnyBuildingInArea(int areaId) const;

    // Buildings by their id in the tables. One under construction has level 0.
    /// -1 when it stands nowhere.
    int GetMaxBuildingLevel(int buildingId) const;
    /// Of equal levels the one with the smallest id.
    Space GetMaxBuildingLevelSapce(int buildingId) const;
    /// Fills the list anew; `checkLevel` leaves out those under construction.
    void GetSpaceInfoByBuildingId(int buildingId, std::vector<Space>& list, bool checkLevel) const;
    /// Of the spaces where it may stand the first with the highest level, whatever stands there; 0 without any.
    int GetMainSpaceId(int buildingId) const;
    int BuildingPower() const;

    /// Whether the other buildings that the level requires are there.
    bool IsBuildingLevelSettingConditionPassed(const TableManager::BuildingLevelUpSetting& setting) const;
    /// The same for the building's next level; false at the highest.
    bool IsBuildingConditionPassed(int buildingId) const;
    bool IsSpaceConditionPassed(int spaceId) const;
    /// For its next level and for its main space.
    bool IsBuildingAllConditionPassed(int buildingId) const;

    // Requests. Those with a result say whether they went out.
    bool SendConstructBuilding(int spaceId, int buildingId, BuildRequestResult& result);
    bool SendUpgradeBuilding(int spaceId, BuildRequestResult& result);
    bool SendDemolishBuilding(int spaceId);
    /// For gold.
    void SendFinishInstantly();
    /// Only with no more than the player's free time left.
    bool SendFreeFinish();
    void SendCancelWork();
    // These need no builders, and gold pays for the materials that are missing.
    bool SendConstructBuildingFinishAtOnce(int spaceId, int buildingId, bool isVipFree, BuildRequestResult& result);
    bool SendLevelUpBuildingFinishAtOnce(int spaceId, bool isVipFree, BuildRequestResult& result);
    void SendRemoveBuildingFinishAtOnce(int spaceId, bool isVipFree);
    void SendUnlockArea(int areaId);
    void SendQuerySpaceInfo(int spaceId);
    void LoadAllSpaceInfo();

    /// A power tower was placed on the space, or with id 0 removed from it.
    void UpdateBuildingInfo(int spaceId, const Wire::PlayerCityBuilding& building);
    /// Notes which spaces are locked by their conditions, and may announce those that changed.
    void CheckAllSpaceLockState(bool sendEvent);

protected:
    bool DoInitProcess() override;
    void OnAttached() override;
    void OnDetached() override;
    void OnUpdate() override;
    void OnConnected() override;
    void OnReceiveMessage(NetSystem::Message& message) override;

private:
    using WorkingType = Wire::PlayerCityWorkingType;

    static constexpr int FirstAreaId = 1;  ///< is never locked

    bool IsWorking() const { return _currentWorkingInfo.Type != WorkingType::NONE; }
    bool IsWorkingElsewhere(int spaceId) const { return IsWorking() && _currentWorkingInfo.SpaceId != spaceId; }

    void OnRecvSpaceInfo(const Wire::MSG_GS2CL_LOAD_SPACE_RESPONSE& response);
    void OnRecvSpecifySpaceInfo(const Wire::MSG_GS2CL_QUERY_SPACE_RESPONSE& response);
    void OnRecvUnlockableArea(const Wire::MSG_GS2CL_CITY_UNLOCK_AREA_NOTIFY& notify);
    void OnRecvLockArea(const Wire::MSG_GS2CL_CITY_LOCK_AREA_NOTIFY& notify);
    void OnRecvUnlocked(const Wire::MSG_GS2CL_CITY_RECEIVE_AREA_RESPONSE& response);
    void ReceievePmCmdEvent(const PmCmdEvent& event);
    void OnSpaceInfoReqPmCmd(const LocalPmCmdEvent& event);
    void Hold(const Space& space);
    void Announce(const Space& space, BuildingAction action);
    /// Of the levels from this one to the building's own.
    void GrantAbilities(const BuildingSpaceInfo& space, int firstLevel);
    void WithdrawAbilities(const BuildingSpaceInfo& space);

    // BuildingSystemRequests.cpp
    BuildRequestResult CheckConditions(const TableManager::ManufactureSetting* requirement) const;
    /// Conditions and materials.
    BuildRequestResult CheckWork(const TableManager::ManufactureSetting* requirement) const;
    /// Sends the request if the conditions hold and the gold suffices.
    BuildRequestResult BuyAtOnce(const TableManager::ManufactureSetting* requirement, bool isVipFree, int contentId,
                                 std::shared_ptr<Protocol::Object> request);

    // BuildingSystemJobs.cpp
    void OnRecvConstructBuilding(const Wire::MSG_GS2CL_CONSTRUCT_BUILDING_RESPONSE& response);
    void OnRecvLevelUpBuilding(const Wire::MSG_GS2CL_LEVEL_UP_BUILDING_RESPONSE& response);
    void OnRecvRemoveBuilding(const Wire::MSG_GS2CL_REMOVE_BUILDING_RESPONSE& response);
    void OnRecvInstantFinishBuilding(const Wire::MSG_GS2CL_INSTANT_FINISH_BUILDING_RESPONSE& response);
    void OnRecvFreeFinishBuilding(const Wire::MSG_GS2CL_FREE_FINISH_BUILDING_RESPONSE& response);
    void OnRecvCancelBuilding(const Wire::MSG_GS2CL_CANCEL_BUILDING_RESPONSE& response);
    void OnRecvConstructFinishAtOnce(const Wire::MSG_GS2CL_CONSTRUCT_BUILDING_FINISH_AT_ONCE_RESPONSE& response);
    void OnRecvLevelUpFinishAtOnce(const Wire::MSG_GS2CL_LEVEL_UP_BUILDING_FINISH_AT_ONCE_RESPONSE& response);
    void OnRecvRemoveFinishAtOnce(const Wire::MSG_GS2CL_REMOVE_BUILDING_FINISH_AT_ONCE_RESPONSE& response);
    void OnScheduleChange(const ScheduleListChangeEvent& event);
    /// Hands the countdown to the schedules and makes it the builders' job.
    void RecordJob(int spaceId, WorkingType type, const Wire::PlayerCityWorkingSchedule& schedule);
    /// Ends the job without completing it.
    void DropJob(int scheduleId);
    /// Logs when there is none.
    static bool HasSchedule(const Wire::PlayerCityWorkingSchedule* schedule);
    /// 0 without a job.
    int JobScheduleId() const;
    void StartWork(const Space& space, WorkingType type, const Wire::PlayerCityWorkingSchedule& schedule);
    void FinishEarly(int scheduleId, const char* warningIfOther);
    void FinishWork(int spaceId, int scheduleId);
    void FinishAtOnce(int result, const Wire::PlayerCitySpace* record, BuildingAction action,
                      const char* errorIfUnheld);
    void ReachLevel(const Space& space, BuildingAction action);
    void Demolish(const Space& space);
    void ShowBuildingPackage(const BuildingSpaceInfo& space, int level);
    void CheckAndQueryShipyardSpaceInfo(const BuildingSpaceInfo& space);

    /// Shared with the events that carry it.
    const std::shared_ptr<BuildingSpaceInfos> _spaceIdToSpaceInfo = std::make_shared<BuildingSpaceInfos>();
    std::map<int, bool> _spaceIdToLockState;
    bool _loadSpaceSended = false;
    Core::Stopwatch _timer;  ///< since the locks were last checked
    BuildingWorkingInfo _currentWorkingInfo;
    std::vector<int> _unlockableAreaIds, _unlockedAreaIds;
};
