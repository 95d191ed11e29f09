/*
 * Turns a tapped ship or building into an icon, a name, a level, an amount and a power, and raises
 * each as an event. The overrides look up the unit's table row by its id and pass plain values to
 * one shared method. A unit without a row goes the way of any other unit and blanks the display.
 */
#include "battle/screens/setup/BattleUnitScout.h"

#include "battle/screens/setup/ShipGroupPower.h"
#include "battle/units/settings/BaseBuildingInfo.h"
#include "battle/units/settings/ShipInfo.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "tables/base/TowerSettings.h"
#include "tables/ships/ShipGroupSettings.h"
#include "tables/ships/ShipSettings.h"

ENGINE_COMPONENT(BattleUnitScout);

void BattleUnitScout::ShowShip(const GameLogic::ShipInfo& ship) {
    HOTFIX(ShowShip, ship);
    const auto* const setting = TableManager::ShipSettings::Get(ship.TableId);
    if (!setting) return ShowOther();
    // The group is found by ship and stack size together; without one the ship still shows, with a
    // power of 0.
    const auto* const group = TableManager::ShipGroupSettings::GetSetting(ship.TableId, ship.FleetSize);
    Show(setting->Icon2Path(), setting->Name, std::to_string(setting->Level),
         "x" + ORVUtility::ConvertIntToStringWithCommas(ship.FleetSize), group ? GetShipGroupPower(*group) : 0);
}

void BattleUnitScout::ShowBuilding(const GameLogic::BaseBuildingInfo& building) {
    HOTFIX(ShowBuilding, building);
    const auto* const tower = TableManager::TowerSettings::Get(building.TableId);
    if (!tower) return ShowOther();
    Show(tower->IconResourcesPath(), tower->Name, std::to_string(tower->Level), "", tower->GetPower());
}

void BattleUnitScout::ShowOther() {
    HOTFIX(ShowOther);
    // Raises empty texts so that nothing of the unit tapped before stays in them.
    Show("", "", "", "", 0);
}

void BattleUnitScout::Show(const std::string& iconPath, const std::string& name, const std::string& level,
                           const std::string& amount, int power) {
    HOTFIX(Show, iconPath, name, level, amount, power);
    // A null sprite raises nothing, so the listeners keep the icon they were last given.
    _picture.Load(iconPath, {this, [this](std::shared_ptr<Engine::Sprite> sprite) {
                                 if (sprite) _icon.Raise(std::move(sprite));
                             }});
    _name.Raise(name);
    _level.Raise(level);
    _amount.Raise(amount);
    _power.Raise(ORVUtility::ConvertIntToStringWithCommas(power));
}
