#pragma once

/// The names of the simulation, for headers that only point to its objects.
namespace GameLogic {

class AirCraftCarrier;
class BaseBuildingInfo;
class BaseSetting;
class BaseShip;
class BaseUnit;
class BaseUnitInfo;
class BattleContext;
class BattleModule;
class EventUnit;
class FireIdentifier;
class FsmUnit;
class IAttackableUnit;
class IBattleModule;
class IBattleSideEffect;
class IMainTargetUnit;
class ISettingFactory;
class ITargetableUnit;
class IUnitFactory;
class IUnitHpInfo;
class IVisibleUnit;
class ObstacleChecker;
class ShipInfo;
class UnitContainer;
class Weapon;
class WeaponInfo;
class WeaponSetting;

// Each of these has one implementation, so the base class is the interface.
using IUnit = BaseUnit;
using IAliveUnit = BaseUnit;
using IFsmUnit = FsmUnit;
using IShip = BaseShip;
using ITraceTargetUnit = EventUnit;
using IUnitInfo = BaseUnitInfo;
using IUnitSetting = BaseSetting;

}  // namespace GameLogic
