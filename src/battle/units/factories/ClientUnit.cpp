/*
 * Turns a new client unit into a request for its view on the battle's event bus. The overloads of
 * RequestView choose the checks, the id and the parent path for their kind, and all of them end in
 * RequestTemplate. Ships go through RequestShipView and buildings through RequestBuildingView.
 * Nothing here waits for the view or keeps it.
 */
#include "battle/units/factories/ClientUnit.h"

#include "battle/module/IBattleModule.h"
#include "battle/units/factories/ClientUnitCreateEvent.h"
#include "core/log/Debug.h"

namespace GameLogic {
namespace {

// The template path and the module are read from the unit, so ReLocate must have run before.
void RequestTemplate(BaseUnit& unit, int settingId, std::string_view parentPath = {}) {
    unit.BattleModule()->EventSystem().SendEvent(
        ClientUnitCreateEvent::Allocate(unit.Context(), unit.UnitSetting()->TemplatePath, settingId, &unit, parentPath),
        true);
}

/// Logs an error when it has not.
template <class Setting>
bool HasClientSetting(const BaseUnit& unit, std::string_view kind) {
    // A missing setting and one without IsClient fail alike, and the caller then sends no request.
    const Setting* const setting = unit.GetUnitSetting<Setting>();
    if (setting && setting->IsClient) return true;
    CommonUtility::Debug::LogErrorFormat("UnitSetting is not {0}ClientSetting !!!!", kind);
    return false;
}

template <class Setting>
void RequestShipView(BaseShip& ship, std::string_view kind) {
    if (HasClientSetting<Setting>(ship, kind)) RequestTemplate(ship, ship.UnitInfo()->TableId);
}

void RequestBuildingView(Building& building, std::string_view parentPath) {
    RequestTemplate(building, building.UnitSetting()->Id, parentPath);
}

}  // namespace

void RequestView(Submarine& unit) {
    RequestShipView<SubmarineSetting>(unit, "Submarine");
}

void RequestView(BattleShip& unit) {
    RequestShipView<BattleShipSetting>(unit, "BattleShip");
}

void RequestView(Destroyer& unit) {
    RequestShipView<DestroyerSetting>(unit, "Destroyer");
}

void RequestView(AirCraftCarrier& unit) {
    RequestShipView<AirCraftCarrierSetting>(unit, "AirCraftCarrier");
}

void RequestView(Worker& unit) {
    // Only the class of the setting is checked here, and the request goes out either way.
    if (!unit.GetUnitSetting<WorkerSetting>()) CommonUtility::Debug::LogError("UnitSetting is not WorkerSetting !!!!");
    RequestTemplate(unit, unit.UnitInfo()->TableId);
}

void RequestView(Airplane& unit) {
    if (!HasClientSetting<AirplaneSetting>(unit, "Airplane")) return;
    // A plane without a template path is logged by its setting's Id and goes without a view.
    if (unit.UnitSetting()->TemplatePath.empty())
        CommonUtility::Debug::LogErrorFormat("AirplaneClientSetting {0} has no TemplatePath", unit.UnitSetting()->Id);
    else
        RequestTemplate(unit, unit.UnitInfo()->TableId);
}

void RequestView(Weapon& unit) {
    // The limit is inclusive: with onFireAmount at 300 a view is still requested, at 301 it is
    // not. It bars the view alone, and the projectile keeps its flight and its notices.
    if (HasClientSetting<WeaponSetting>(unit, "Weapon") && unit.Context().onFireAmount <= MAX_CAN_FIRE_SCENE_OBJECT)
        RequestTemplate(unit, unit.UnitSetting()->Id);
}

void RequestView(TargetableBuilding& unit) {
    RequestBuildingView(unit, rootObjPath::Targetable);
}

void RequestView(AttackableBuilding& unit) {
    RequestBuildingView(unit, rootObjPath::Attackable);
}

void RequestView(BattleBuilding& unit) {
    RequestBuildingView(unit, rootObjPath::BattleBuilding);
}

void RequestView(MainTargetBuilding& unit) {
    RequestBuildingView(unit, rootObjPath::MainTarget);
}

}  // namespace GameLogic
