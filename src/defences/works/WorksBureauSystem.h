#pragma once

#include "app/subsystems/NetworkSubsystemBase.h"
#include "defences/works/WorksBureauData.h"

class OnSpaceInfoChanged;

/// The port's workers, who all follow one policy. Its bonus follows the general bonuses and is kept in the player's
/// attributes. The first answer makes it ready, also a refusal; a later refusal changes nothing.
class WorksBureauSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::WorksBureauSystem;

    /// The targets of the attribute WorkBonus.
    NESTED_NAMED_ENUM(EWorkTargetType, ShipProduce = 31, ShipFix = 35, Building = 36, Research = 37, PowerTower = 39);

    WorksBureauSystem();

    /// Null until this connection's first answer; each load brings another record.
    WorksBureauData* CurrentWorksBureauData() const { return _currentWorksBureauData.Get(); }
    /// By the levels that the building on the first space has reached.
    int CalcuteMaxWorkers();

    void AskWorkerState();
    /// The new policy holds from the load that follows the answer.
    void ChangeWorkingPolicy(int policy);

protected:
    bool DoInitProcess() override;
    void OnAttached() override;
    void OnDetached() override;
    void OnUpdate() override;
    void OnConnected() override;
    void OnReceiveMessage(NetSystem::Message& message) override;

private:
    void ResultWorksBureauData(const Wire::MSG_GS2CL_LOAD_WORKS_BUREAU_RESPONSE& response);
    void ResultChangeWorkingPolicy(const Wire::MSG_GS2CL_ALLOCATE_WORKS_BUREAU_RESPONSE& response);
    void OnSpaceInfoChange(const OnSpaceInfoChanged& event);

    void TakeBackBonus();
    void BookBonus();

    WorksBureauData::Made _currentWorksBureauData;
    std::pair<float, float> _generalBonuses;  ///< for work and for revenue, as they were booked
    bool _initialized = false;                ///< it was asked for on this connection
    bool _haveJobsChanged = false;            ///< since they were last listed
};
