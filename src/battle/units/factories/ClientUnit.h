#pragma once

#include "battle/units/kinds/AirCraftCarrier.h"
#include "battle/units/kinds/Airplane.h"
#include "battle/units/kinds/BattleShip.h"
#include "battle/units/kinds/Destroyer.h"
#include "battle/units/kinds/Submarine.h"
#include "battle/units/kinds/Worker.h"
#include "battle/units/stage/BattleBuilding.h"
#include "battle/units/stage/MainTargetBuilding.h"
#include "battle/units/stage/OnceUnit.h"
#include "battle/units/stage/TargetableBuilding.h"

namespace GameLogic {

/// With more projectile views than this in flight, a new projectile gets none.
inline constexpr int MAX_CAN_FIRE_SCENE_OBJECT = 300;

// Each sends the ClientUnitCreateEvent of its kind. A setting that is not the client's is logged and nothing is sent.
void RequestView(Submarine& unit);
void RequestView(BattleShip& unit);
void RequestView(Destroyer& unit);
void RequestView(AirCraftCarrier& unit);
void RequestView(Worker& unit);
void RequestView(Airplane& unit);
void RequestView(Weapon& unit);
void RequestView(TargetableBuilding& unit);
void RequestView(AttackableBuilding& unit);
void RequestView(BattleBuilding& unit);
void RequestView(MainTargetBuilding& unit);
inline void RequestView(OnceUnit&) {}

/// A unit that asks for its view.
template <class Unit>
concept IClientUnit = requires(Unit& unit) {
    unit.CreateSceneObject();
};

/// A unit of a battle that is shown. It fights exactly like its kind.
template <class Kind>
class ClientUnit : public Kind {
public:
    static constexpr bool BattleSwitches::*PoolSwitch = &BattleSwitches::USE_CLIENT_UNIT_POOL;

    void CreateSceneObject() { RequestView(*this); }

    using Kind::SetVisibleUnit;
    /// For a view that was placed by hand instead of being requested: it is told of its unit too.
    void SetVisibleUnit(IVisibleUnit& view) {
        SetVisibleUnit(&view);
        view.SetUnit(this);
    }
};

using SubmarineClientUnit = ClientUnit<Submarine>;
using BattleShipClientUnit = ClientUnit<BattleShip>;
using DestroyerClientUnit = ClientUnit<Destroyer>;
using AirCraftCarrierClientUnit = ClientUnit<AirCraftCarrier>;
using WorkerClientUnit = ClientUnit<Worker>;
using AirplaneClientUnit = ClientUnit<Airplane>;
using WeaponClientUnit = ClientUnit<Weapon>;
using TargetableBuildingClientUnit = ClientUnit<TargetableBuilding>;
using AttackableBuildingClientUnit = ClientUnit<AttackableBuilding>;
using BattleBuildingClientUnit = ClientUnit<BattleBuilding>;
using MainTargetClientBuilding = ClientUnit<MainTargetBuilding>;
using OnceClientUnit = ClientUnit<OnceUnit>;

}  // namespace GameLogic
