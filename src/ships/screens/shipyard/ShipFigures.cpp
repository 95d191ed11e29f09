/*
 * Expresses all figures as differences: those of a single ship are its gains over a
 * default-constructed setting.
 */
#include "ships/screens/shipyard/ShipFigures.h"

#include "tables/ships/ShipSettings.h"

using TableManager::ShipSetting;

ShipFigures FiguresOf(const ShipSetting& ship) {
    return GainsOf(ShipSetting(), ship);
}

// Range and speed are subtracted first and then scaled. The cast cuts towards zero, so a gain of
// 0.257 counts as 25.
ShipFigures GainsOf(const ShipSetting& ship, const ShipSetting& better) {
    return {better.Attack - ship.Attack,
            int((better.AttackRange - ship.AttackRange) * 100),
            better.Defense - ship.Defense,
            better.MaxHP - ship.MaxHP,
            int((better.Speed - ship.Speed) * 100),
            better.Capacity - ship.Capacity};
}
