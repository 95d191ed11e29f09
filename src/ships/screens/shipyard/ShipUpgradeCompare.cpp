/*
 * Fills four pairs of texts with a ship's present figures and what the upgrade adds to them.
 */
#include "ships/screens/shipyard/ShipUpgradeCompare.h"

#include "core/types/Format.h"
#include "engine/template/Operations.h"
#include "tables/ships/ShipSettings.h"

ENGINE_COMPONENT(ShipUpgradeCompare);
ENGINE_OPERATION(ShipUpgradeCompare, RefreshView);

void ShipUpgradeCompare::RefreshView(const TableManager::ShipSetting& now, const TableManager::ShipSetting& upgraded) {
    // With 120 before and 150 after, the texts read "120" and "+ 30". The auto parameters let each
    // figure keep its own number type.
    const auto show = [](Engine::Text& value, Engine::Text& bonus, auto before, auto after) {
        value.SetText(Core::Format("{0}", before));
        bonus.SetText(Core::Format("+ {0}", after - before));
    };
    show(*_attackOrgin, *_attackBonus, now.Attack, upgraded.Attack);
    show(*_defenseOrgin, *_defenseBonus, now.Defense, upgraded.Defense);
    show(*_speedOrgin, *_speedBonus, now.Speed, upgraded.Speed);
    show(*_otherOrgin, *_otherBonus, now.MaxHP, upgraded.MaxHP);
}
