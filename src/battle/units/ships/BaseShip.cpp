/*
 * Runs a ship from its entry into a battle until its end. ReLocate takes over the records and
 * OnCreate derives speeds, place and cruise control from them. In each frame OnUpdate thinks,
 * steers and moves, and OnLateUpdate finishes the agent's step and settles a pending check for
 * death. OnDestroy lets go of the agent and the mind.
 */
#include "battle/units/ships/BaseShip.h"

#include <utility>

#include "battle/ai/BaseShipAI.h"
#include "battle/formulas/FleetBind.h"
#include "battle/maths/Mathf.h"
#include "battle/module/IBattleModule.h"
#include "battle/movement/ShipCruiseBase.h"
#include "battle/navigation/ShipCrowdAgent.h"
#include "battle/units/settings/UnitSetUp.h"
#include "battle/units/ships/Hits.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"

namespace GameLogic {

BaseShip::BaseShip() {
    _roles.ship = this;
}
BaseShip::~BaseShip() = default;

void BaseShip::ReLocate(std::string_view name, IBattleModule& module, Handle<IUnitInfo> info,
                        Handle<IUnitSetting> setting, bool createEmptyVisibleUnit) {
    // The casts below are unchecked and rely on this. They also come before the handles are moved
    // on to the base.
    RequireRecords<ShipInfo, BaseShipSetting>(info, setting);
    _info = static_cast<ShipInfo*>(info.Get());
    _setting = static_cast<BaseShipSetting*>(setting.Get());
    if (!_info->ShipBattleAbility) throw std::invalid_argument("A ship was given no combat values");
    BaseUnit::ReLocate(name, module, std::move(info), std::move(setting), createEmptyVisibleUnit);

    _unitType = _info->UnitType;
    _caMethod = module.ShipAvoidanceMethod();
    if (HasWeapon()) UpdateWeaponSetting();
}

void BaseShip::OnCreate() {
    _defaultSpeed = _info->ShipBattleAbility->BattleSpeed;
    _maximumSpeed = MoveSpeed();
    AccelerateSpeed = _maximumSpeed * ShipAccelerationRatio;
    // FullRudderTime spreads the angle over time: 30 over 4 s is 7.5 a second.
    SteerAngleSpeed = Mathf::Approximate(float(_setting->SteerAngle) /
                                         TableManager::BattleParameterSettings::SingleSetting().FullRudderTime);

    // The direction and the rotation below are read back from the transform, so the ship must be
    // placed first.
    PlaceUnit(*this, *_info);
    targetVector = Transform().forward();
    _eularRotation = Transform().eulerAngles();
    SetLayer(int(FieldQuery::Layer::Surface));

    shipCruiseControl = CreateCruiseControl();
    shipCruiseControl->Initialize(*this);
    _spreadSystem.Init(*this);
    shipCruiseControl->OnShipCreate();

    // Bookings by attackers count against the hull and the shield together: 100 and 20 start at
    // 120.
    _predictedHp = _info->NowHp + _info->NowShield;
    _isAttackable = _isTargetable = true;
    SetShotInterval(_setting->Cooldown);
}

Handle<AI::IFSMModule> BaseShip::GetFsmModule() {
    const auto mind = Context().Make<AI::BaseShipAI>();
    mind->searchOrder = {UnitType::Worker, UnitType::Submarine, UnitType::Destroyer, UnitType::Battleship,
                         UnitType::AircraftCarrier};
    return mind;
}

void BaseShip::InitFSMModule() {
    FsmUnit::InitFSMModule();
    // Unchecked, so a GetFsmModule that replaces the one above must also give a BaseShipAI.
    _shipAI = static_cast<AI::BaseShipAI*>(FSMModule());
}

void BaseShip::OnUpdate(float deltaTime) {
    ArmedUnit::OnUpdate(deltaTime);
    // The base's update may leave the ship dead, and then it must not move any more.
    if (IsDead()) return;

    CrowdAgent::ShipCrowdAgent* const agent = RecastCrowdAgent();
    const bool canUpdate = CanThink();
    if (canUpdate) {
        if (agent) agent->Update(deltaTime);
        // Steering comes before the move, which thus follows this frame's heading.
        if (!_lockRotation) shipCruiseControl->ShipSteering(deltaTime);
        Move(deltaTime);
    } else if (agent) {
        // A ship that cannot think does not move, but its agent still has to be dealt with.
        HoldAgent(deltaTime);
    }
    _lastCanUpdate = canUpdate;
}

void BaseShip::OnLateUpdate(float deltaTime) {
    if (_recastAgent && CanThink()) _recastAgent->LateUpdate(deltaTime);
    // Several hits in a frame lead to one check. The flag falls before the check, so a request
    // made during it is kept for the next frame.
    if (std::exchange(_needCheckDead, false)) OnCheckDead();
}

void BaseShip::OnCheckDead() {
    // False means that the ship lives on.
    if (!ReportHitPoints(*this, *_info)) return;
    if (_info->hasPatrolPoint) BattleModule()->RemovePartolCheck(_info->TeamId, *_info);
    Destroy(false);
}

void BaseShip::OnDestroy() {
    if (_recastAgent) _recastAgent->Destroy();
    // OnLateUpdate tests this pointer, so it must not keep the destroyed agent.
    _recastAgent = nullptr;
    ClearMind();
    _needCheckDead = false;
}

}  // namespace GameLogic
