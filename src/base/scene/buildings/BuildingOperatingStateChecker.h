#pragma once

#include <memory>
#include <string>

#include "core/types/EnumNames.h"
#include "engine/template/Field.h"

class BuildingSpace;
class BuildingSpaceInfo;
class EffectPlayer;
class ScheduleInfoBind;

/// Chooses the one badge that floats over the space beside it, whenever it is asked to. A test that lacks its subsystem
/// does not apply.
class BuildingOperatingStateChecker : public Engine::Component {
public:
    NESTED_NAMED_ENUM(StateA, None = 0, Reinforce = 1,
                      Producing = 2,  // the store of its resource is full
                      Energy = 3, VipFreeTime = 4, Reword = 5, Working = 6, Idle = 7,
                      Space = 8,  // can be built on
                      Lock = 9)

    struct StateAEffect : Engine::Record {
        Engine::Field<StateA> state{this, "state"};
        Engine::Field<std::string> effectName{this, "effectName"};  ///< an id of the effect player
    };

    Engine::Field<EffectPlayer> effectPlayer{this, "effectPlayer", Engine::Unset::StaysEmpty};
    Engine::FieldList<StateAEffect> stateAEffects{this, "stateAEffects"};

    void DoCheck();
    /// Also removes the badge.
    void PauseCheck();
    /// The badge comes back with the next check.
    void ResumeCheck();
    void Clear();

    StateA Badge() const { return _stateA; }
    void SetStateA(StateA state);
    void ClearA();

    /// Whether the player has as much as he can keep of what this building makes.
    static bool IsStoreFull(int buildingId);
    void FinishFreeJob();

    void OnDisabled() override { ClearA(); }

private:
    // In their order. Each answers whether it has set a badge.
    bool DoCheckLock();
    bool DoCheckSpace();
    bool DoCheckFreeSpeedUp();
    bool DoCheckReward();
    bool DoCheckOperating();
    bool DoCheckProducing();
    bool DoCheckEnergy();
    bool DoCheckSpecial();

    /// The job here that can be finished for free; null without one.
    std::shared_ptr<ScheduleInfoBind> FreeJob() const;
    bool ShowIf(bool applies, StateA state);
    bool DoCheckPowerTower();
    const BuildingSpaceInfo& Info() const;
    int TableId() const;

    Engine::Ref<BuildingSpace> _buildingSpace;
    StateA _stateA = StateA::None;
    int _stateAEffectKey = -1;
    bool _pauseCheck = false;
};
