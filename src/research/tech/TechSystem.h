#pragma once

#include <map>

#include "app/subsystems/NetworkSubsystemBase.h"
#include "app/subsystems/RequestMark.h"
#include "protocol/messages/Forward.h"
#include "research/LevelLedger.h"

namespace TableManager {
class TechLevelSetting;
}

/// The player's research. The one that is under way is a job of ScheduleSystem; its level comes with a notice of its
/// own. Every change ends with NotifyTechRefresh.
class TechSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::TechSystem;
    // Types of unlocks that others look for.
    static constexpr int UNLOCK_TOWER_TYPE = 31;
    static constexpr int UNLOCK_FLEET_SETUP_COUNT = 33;

    TechSystem();

    /// The id of the level reached, for each tech that has one.
    const Core::OrderedMap<int, int>& GetAllTech() const { return _techs.Levels(); }
    const std::vector<int>& UnlockList() const { return _techs.Unlocks(); }
    /// Null before the first level.
    const TableManager::TechLevelSetting* GetNowTechLevel(int techID) const;
    /// Null at the highest level.
    const TableManager::TechLevelSetting* GetNextTechLevel(int techID) const;
    /// For the level itself: a research without conditions cannot be begun.
    static bool AreConditionsMet(const TableManager::TechLevelSetting& level);
    /// 0 while nothing is being researched.
    int UpgradingTechLevelId();
    /// Hidden groups do not count.
    bool IsAllTechResearched() const;
    /// Each tech counts with the level that it has reached alone.
    int TechPower() const;
    /// Fills the map anew: by ship type, the power of the techs that improve it.
    void GetShipTechPowerDict(std::map<int, int>& powers) const;
    /// Whether all levels add up to the count; the progress stops there.
    bool GetResearchCountCheck(int count, int& progress) const;

    /// Does nothing at the highest level.
    void UpgradeTech(int techID);
    void UpgradeTechByTechLevelID(int techLevelID);
    /// For gold.
    void InstantFinish();
    void FreeFinish();
    /// The server knows the one job that there is.
    void CancelTech(int scheduleID);
    /// Not while the same level waits for its answer. The gold is only reported.
    void UpgradeTechAtOnce(int techLevelID, bool vipFree, int gold);

protected:
    bool DoInitProcess() override;
    void OnAttached() override;
    void OnDetached() override;
    void OnConnected() override;
    void OnReceiveMessage(NetSystem::Message& message) override;

private:
    void OnLoad(const Wire::MSG_GS2CL_TECH_LOAD_RESPONSE& response);
    void OnLevelUp(const Wire::MSG_GS2CL_TECH_LEVEL_UP_RESPONSE& response);
    template <class Response>
    void OnJobEnded(const Response& response);
    void OnTechUpdate(const Wire::MSG_GS2CL_TECH_UPDATE_NOTIFY& notify);
    void OnAtOnce(const Wire::MSG_GS2CL_TECH_AT_ONCE_RESPONSE& response);
    void AddTechLevel(int techLevelID);
    void ShowTechLevelUp(int techLevelID);
    void ReleashAllTech();
    // These announce the change.
    void ReachLevel(int techLevelID);
    void KeepJob(const std::shared_ptr<Wire::ScheduleInfo>& job);
    void DropJob(int scheduleId);

    bool _initSystemDone = false;  ///< the load was asked for on this connection
    LevelLedger _techs;
    Subsystems::RequestMark _atOnce;
    int _upgradingTechLevelID = 0;  ///< was asked for at once last
};
