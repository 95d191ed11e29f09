/*
 * Writes a tapped unit's maximum hit points, attack, defence and detection into four text fields.
 * The ship and building overrides each pick the ability record of their own kind and hand it on to
 * one shared method, so both kinds are formatted alike.
 */
#include "battle/screens/setup/BattleUnitAttrView.h"

#include "battle/formulas/FleetBind.h"
#include "battle/units/settings/BaseBuildingInfo.h"
#include "battle/units/settings/ShipInfo.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(BattleUnitAttrView);

void BattleUnitAttrView::ShowShip(const GameLogic::ShipInfo& ship) {
    HOTFIX(ShowShip, ship);
    // Without an ability record nothing is written, and the texts keep what they held before.
    if (ship.ShipBattleAbility) Show(ship.MaxHp, *ship.ShipBattleAbility);
}

void BattleUnitAttrView::ShowBuilding(const GameLogic::BaseBuildingInfo& building) {
    HOTFIX(ShowBuilding, building);
    if (building.BuildingBattleAbility) Show(building.MaxHp, *building.BuildingBattleAbility);
}

void BattleUnitAttrView::Show(double maxHp, const GameLogic::BaseBattleAbility& ability) {
    HOTFIX(Show, maxHp, ability);
    _hpText->SetText(Core::Format("{0:#,0}", maxHp));
    _atkText->SetText(Core::Format("{0:#,0}", ability.Attack));
    _defText->SetText(Core::Format("{0:#,0}", ability.Defense));
    // Detection alone may keep up to two decimals, so 1234.5 reads 1,234.5.
    _detectText->SetText(Core::Format("{0:#,0.##}", ability.Detect));
}
