#pragma once

#include "battle/scene/views/units/FsmVisibleUnit.h"
#include "battle/scene/views/units/IHitPoint.h"
#include "battle/scene/views/units/WaitingLogicEvents.h"
#include "battle/units/settings/BaseBuildingInfo.h"
#include "ui/binding/InvokeEvents.h"

class EffectPlayer;
class MissileTarget;

/// Base of the views of buildings. Its object carries the view; the model of the building is lent too and lies below.
///
/// A building that falls in the battle is blown apart, and its wreck stays until the template calls OnPlayFinish. One
/// that is taken away goes at once.
class BuildingUnitClient : public FsmVisibleUnit, public IHitPoint {
public:
    /// What sets the kinds of buildings apart.
    struct Traits {
        std::string explosion = "BuildingExplosion";  ///< what onDeadEvent tells
        int barSize = 1;                              ///< 0 for no bar
        bool mayHideFullBar = true;                   ///< if its row has no HPView
        bool yieldsPoints = true;                     ///< and shows that; else it shows extra damage
    };

    StringInvokeEvent onDeadEvent{this, "onDeadEvent"};
    Engine::Field<float> showDamageRate{this, "showDamageRate", 0.4f};
    Engine::Field<int> showHpHeight{this, "showHpHeight", 1};
    /// Without one the building shows neither the tactics points that it yields nor extra damage.
    Engine::Field<EffectPlayer> usedEffectPlayer{this, "usedEffectPlayer", Engine::Unset::StaysEmpty};
    Engine::Field<std::string> extraDamageEffectName{this, "extraDamageEffectName"};
    Engine::Field<MissileTarget> missileTarget{this, "missileTarget", Engine::Unset::StaysEmpty};

    void OnUnitCreate() override;
    void OnUnitDestroy(bool isDispose) override;
    void OnUpdate(float dt) override;
    void OnLogicEvent(GameLogic::LogicEventType evt, const GameLogic::LogicEventParameter& param) override;
    void RecycleSceneObject(int interval, float dt) override;

    Engine::Vector3 GetNextHitPoint(const Engine::Vector3& attacker) override;
    /// The template calls it when nothing more is to be seen of the fallen building.
    void OnPlayFinish();

protected:
    explicit BuildingUnitClient(Traits traits) : _traits(std::move(traits)) {}

    /// Null when the unit is no building.
    GameLogic::BaseBuildingInfo* Info() const;

private:
    void RequestBar();
    void OnEngineLogicEvent(const WaitingLogicEvents::Entry& event);
    void ShowDeath();
    void DoRealUnitDestroy(bool isDispose);
    void GiveBackModel();

    const Traits _traits;
    WaitingLogicEvents _waiting;
    bool _isDead = false;      ///< the death was shown
    bool _isExploded = false;  ///< the model is in pieces
};
