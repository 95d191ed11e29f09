/*
 * Makes units from a table that pairs each UnitType with one maker for the server and one for the
 * client. CreateUnit of either factory packs its arguments into a UnitOrder, MakeUnitOfType finds
 * the row, and MakeUnit builds the unit. The order of steps in MakeUnit is fixed: place, ask for
 * the view, initialise, start the mind.
 */
#include "battle/units/factories/UnitFactory.h"

#include <algorithm>
#include <utility>

#include "battle/module/IBattleModule.h"
#include "battle/units/factories/ClientUnit.h"
#include "battle/units/factories/SkillClientUnits.h"

namespace GameLogic {
namespace {

struct UnitOrder {
    std::string_view name;
    IBattleModule& module;
    Handle<IUnitInfo> info;
    Handle<IUnitSetting> setting;
};

/// What a client unit shows until the scene has made its view.
enum class FirstView { None, Empty };

template <class Unit, FirstView firstView>
IUnit* MakeUnit(UnitOrder& order) {
    const Handle<Unit> unit = order.module.Context().Make<Unit>();
    // This comes first because the request for the view reads the module and the setting from the
    // unit. The records are moved out of the order, so an order serves for one unit.
    unit->ReLocate(order.name, order.module, std::move(order.info), std::move(order.setting),
                   firstView == FirstView::Empty);
    if constexpr (IClientUnit<Unit>) unit->CreateSceneObject();
    unit->Initialize();
    // AsFsm answers null for a unit without a mind. The mesh id is set before InitFSMModule, so
    // the mind finds it when it starts.
    if (FsmUnit* const thinker = unit->AsFsm()) {
        thinker->NAVMeshID = order.module.NAVMeshID();
        thinker->InitFSMModule();
    }
    return unit.Get();
}

struct UnitClass {
    UnitType type;
    IUnit* (*makeForServer)(UnitOrder&);
    IUnit* (*makeForClient)(UnitOrder&);
};

// On the server every kind starts with an empty view; firstView applies to the client alone.
// EventClientUnit needs Empty, because its follower learns the position through that view, and
// OnceUnit because its RequestView sends nothing.
template <class Kind, FirstView firstView = FirstView::None, class Client = ClientUnit<Kind>>
constexpr UnitClass ClassOf(UnitType type) {
    return {type, &MakeUnit<Kind, FirstView::Empty>, &MakeUnit<Client, firstView>};
}

// Projectiles come first, since nearly all units that are made are projectiles.
constexpr UnitClass UnitClasses[] = {
    ClassOf<Weapon>(UnitType::Weapon),
    ClassOf<Submarine>(UnitType::Submarine),
    ClassOf<BattleShip>(UnitType::Battleship),
    ClassOf<Destroyer>(UnitType::Destroyer),
    ClassOf<AirCraftCarrier>(UnitType::AircraftCarrier),
    ClassOf<Worker>(UnitType::Worker),
    ClassOf<Airplane>(UnitType::AirPlane),
    ClassOf<TargetableBuilding>(UnitType::TargetableBuilding),
    ClassOf<TargetableBuilding>(UnitType::WallUnit),
    ClassOf<AttackableBuilding>(UnitType::AttackableBuilding),
    ClassOf<BattleBuilding>(UnitType::BattleBuilding),
    ClassOf<MainTargetBuilding, FirstView::Empty>(UnitType::MainTarget),
    ClassOf<OnceUnit, FirstView::Empty>(UnitType::OnceUnit),
    ClassOf<EventUnit, FirstView::Empty, EventClientUnit>(UnitType::PeriodAliveUnit),
    ClassOf<AuraUnit, FirstView::None, AuraClientUnit>(UnitType::AuraUnit),
};

// The member pointer selects the column, server or client, and the type selects the row. WallUnit,
// for example, finds its own row but gets a TargetableBuilding. A type without a row gives null,
// so callers must be ready for that; the info itself must not be null.
IUnit* MakeUnitOfType(IUnit* (*UnitClass::*make)(UnitOrder&), UnitOrder order) {
    const UnitClass* const found = std::ranges::find(UnitClasses, order.info->UnitType, &UnitClass::type);
    return found == std::end(UnitClasses) ? nullptr : (found->*make)(order);
}

}  // namespace

IUnit* ServerUnitFactory::CreateUnit(std::string_view name, Handle<IUnitInfo> info, Handle<IUnitSetting> setting) {
    return MakeUnitOfType(&UnitClass::makeForServer, {name, _battleModule, std::move(info), std::move(setting)});
}

IUnit* ClientUnitFactory::CreateUnit(std::string_view name, Handle<IUnitInfo> info, Handle<IUnitSetting> setting) {
    return MakeUnitOfType(&UnitClass::makeForClient, {name, _battleModule, std::move(info), std::move(setting)});
}

}  // namespace GameLogic
