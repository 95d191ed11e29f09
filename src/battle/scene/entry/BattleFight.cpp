/*
 * Runs the simulation on scaled frame time and publishes its forces, tactics points and times as
 * properties and events. Begin must come before Update, which reads the time group set there.
 * Update leads into UpdateBattle, which can also be given a step directly and refreshes the
 * published values at intervals. Input takes the other way: OnUserInput queues it and
 * HandUserInput passes it on, both under the driver's input lock.
 */
#include "battle/scene/entry/BattleFight.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "battle/UserInputEvent.h"
#include "battle/scene/BattleUnitEvents.h"
#include "battle/scene/entry/BattleSceneEntry.h"
#include "battle/stage/StageUtility.h"
#include "core/config/ConstantDefine.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "events/catalogue/StageEvents.h"
#include "events/properties/PropertyManager.h"
#include "services/time/TimeManager.h"
#include "ui/hints/HintManager.h"
#include "ui/windows/UIManager.h"

// WithdrawValues removes these same keys one by one, so a property added here needs its key there
// too, or it stays registered.
void BattleFight::PublishValues() {
    HOTFIX(PublishValues);
    auto& properties = PropertyManager::Instance();
    properties.AddProperty(PropertyKey::TacticsPoint, _tacticsPoint);
    properties.AddProperty(PropertyKey::BattleElapsedTime, _elapsedTime);
    properties.AddProperty(PropertyKey::BattleTimeCountdown, _remainTime);
    properties.AddProperty(PropertyKey::AttackerDynamicForce, _attackerDynamicForce);
    properties.AddProperty(PropertyKey::DefenderDynamicForce, _defenderDynamicForce);
    properties.AddProperty(PropertyKey::FortressDynamicForce, _defenderBaseDynamicForce);
    properties.AddProperty(PropertyKey::AttackerForce, _attackerForce);
    properties.AddProperty(PropertyKey::DefenderForce, _defenderForce);
    UpdateCountdown();
}

void BattleFight::WithdrawValues() {
    HOTFIX(WithdrawValues);
    for (const PropertyKey key :
         {PropertyKey::TacticsPoint, PropertyKey::BattleElapsedTime, PropertyKey::BattleTimeCountdown,
          PropertyKey::AttackerDynamicForce, PropertyKey::DefenderDynamicForce, PropertyKey::FortressDynamicForce,
          PropertyKey::AttackerForce, PropertyKey::DefenderForce})
        PropertyManager::Instance().RemoveProperty(key);
}

void BattleFight::Begin() {
    HOTFIX(Begin);
    // Without this reset, the end of a further battle would be ignored by DoBattleFinish.
    _isTriggerFinish = false;
    _timeGroup = TimeManager::Instance()->GetOrCreateTimeGroup(ConstantDefine::BattleFieldTimeGroup);
    // The group may exist already, with a scale left from earlier use.
    _timeGroup->SetTimeScale(1);
    // These two keep the forces at the start; UpdateFightForceChange changes only the dynamic
    // ones.
    _attackerForce.SetValue(int(_battleModuleDriver->CurrentForce().AttackerForce));
    _defenderForce.SetValue(int(_battleModuleDriver->CurrentForce().DefenderForce));
}

// The simulation repeats its end with every later step; only the first counts.
void BattleFight::DoBattleFinish(GameLogic::BattleResult result) {
    HOTFIX(DoBattleFinish, result);
    if (std::exchange(_isTriggerFinish, true)) return;
    SendEvent(OnStageBattleEnd::AllocateSelf());
    _battleResult = result;
    // A last refresh outside the interval shows the final numbers. The finish flag is already up,
    // so a side that falls to 0 here sends no ArmyDestroyEvent.
    UpdateFightForceChange();
    UpdateTacticsPoint(true);
    // The rest only leads the player out of the aerial view; in other states the end of the battle
    // changes no state here.
    if (_battleState.Current() != BattleState::AerialView) return;
    UIManager::Instance()->Hide(UIName::BattleInputUI);
    HintManager::PushHintMessage("{UI_Stage_ScoutTimeOut}");
    StageUtility::SelectStage(_entry.GetStageId(), false);
    _battleState.Transit(BattleState::None);
}

// The battle's time.

void BattleFight::Update() {
    HOTFIX(Update);
    // At a time scale of 2, a frame of 0.02 seconds becomes a step of 0.04.
    UpdateBattle(_timeGroup->TimeScale() * _entry.GetRuntime().Time().delta);
}

void BattleFight::UpdateBattle(float step) {
    HOTFIX(UpdateBattle, step);
    // A step of 0, as with a time scale of 0, leaves the simulation alone, but the listeners of
    // onUpdate are still called.
    if (step > 0 && _battleModuleDriver) _battleModuleDriver->OnBattleUpdate(step);
    _entry.onUpdate.Raise(step);
    // The interval is measured by the frame's delta and not by the step. With an interval of 0.5,
    // a doubled time scale still gives a refresh every 0.5 seconds, and the long step of a
    // close-up counts as one frame.
    _updateForceDuration += _entry.GetRuntime().Time().delta;
    if (_updateForceDuration < _entry.battleSetting.Get()->updateForceInterval) return;
    UpdateFightForceChange();
    UpdateTacticsPoint(true);
    _updateForceDuration = 0;
}

void BattleFight::UpdateFinishedBattle() {
    HOTFIX(UpdateFinishedBattle);
    // After the end the plain frame time is used, without the scale of the time group.
    if (_battleModuleDriver) _battleModuleDriver->OnBattleFinishUpdate(_entry.GetRuntime().Time().delta);
}

void BattleFight::UpdateCountdown() {
    HOTFIX(UpdateCountdown);
    _remainTime.SetValue(ORVUtility::SecondsToRemainingTimeString(_entry.GetRemainingTime()));
    _elapsedTime.SetValue(_battleModuleDriver ? _battleModuleDriver->GetBattleModuleElapsedTime() : 0);
}

void BattleFight::UpdateFightForceChange() {
    HOTFIX(UpdateFightForceChange);
    if (!_battleModuleDriver) return;
    auto& driver = *_battleModuleDriver;
    GameLogic::BattleModule::FightingForce& force = driver.CurrentForce();
    // The answer only decides whether the changed players are announced; the forces are published
    // below in either case.
    if (driver.CalculateForce(force.AttackerForce, force.DefenderForce, force.AttackerMaxForce,
                              force.DefenderMaxForce)) {
        _modifyPlayer.clear();
        driver.GetModifyPlayer(_modifyPlayer);
        SendEvent(BattleField::FightPlayerChangeEvent::Allocate(_modifyPlayer));
    }
    // The old value must be tested before it is replaced, since the event marks the fall to zero:
    // from 300 to 0 sends it, from 0 to 0 does not.
    const auto publish = [this](GameLogic::CampType camp, auto& shown, std::int64_t left) {
        // More ships may be on their way. Otherwise the result tells it.
        if (left == 0 && shown.Value() > 0 && !_isTriggerFinish) SendEvent(ArmyDestroyEvent::Allocate(camp));
        shown.SetValue(int(left));
    };
    publish(GameLogic::CampType::Attacker, _attackerDynamicForce, force.AttackerForce);
    publish(GameLogic::CampType::Defender, _defenderDynamicForce, force.DefenderForce);
    _defenderBaseDynamicForce.SetValue(int(force.DefenderBaseForce));
    SendEvent(BattleField::FightForceChangeEvent::Allocate(force));

    if (driver.nextDefenderPool.empty()) return;
    const auto event = BattleDefenderPoolUpdateEvent::Allocate();
    // The exchange leaves the driver's pool empty, so a batch of defenders is sent once and the
    // next refresh returns early.
    event->UnitList = std::exchange(driver.nextDefenderPool, {});
    event->WarPlayers = std::exchange(driver.nextDefenderMapping, {});
    SendEvent(event);
}

void BattleFight::UpdateTacticsPoint(bool check) {
    HOTFIX(UpdateTacticsPoint, check);
    if (!_battleModuleDriver) return;
    // With check, an unchanged number is not set again; without it, the value is set in any case.
    if (!check || _tacticsPoint.Value() != _battleModuleDriver->TacticsPoint())
        _tacticsPoint.SetValue(_battleModuleDriver->TacticsPoint());
}

// The player's input.

void BattleFight::OnUserInput(const UserInputEvent& event) {
    HOTFIX(OnUserInput, event);
    if (!_entry.IsBattling()) return;
    const std::lock_guard guard(_battleModuleDriver->InputLock());
    // A tactic that waits cools down once it is used, so a second tap means the same.
    const auto isSameTactic = [&order = event.InputData](const CachedInput& waiting) {
        // Only skills are compared, by their index. Two equal orders of another type both wait in
        // the queue.
        return order.type == GameLogic::UserInputType::UseSkill && waiting.data.type == order.type &&
               waiting.data.index == order.index;
    };
    if (std::ranges::any_of(_cachedUserInput, isSameTactic)) return;
    _cachedUserInput.push_back({event.InputData, GameLogic::Handle<GameLogic::IUnit>(event.InputData.targetUnit)});
}

/// The simulation takes one input a frame and refuses further ones, so these wait for the next.
void BattleFight::HandUserInput() {
    HOTFIX(HandUserInput);
    const std::lock_guard guard(_battleModuleDriver->InputLock());
    if (_cachedUserInput.empty()) return;
    // The order is moved out because pop_front destroys the element, while UserInput still has to
    // read it. With three orders waiting, three calls hand them over, oldest first.
    const CachedInput input = std::move(_cachedUserInput.front());
    _cachedUserInput.pop_front();
    _battleModuleDriver->UserInput(input.data);
}
