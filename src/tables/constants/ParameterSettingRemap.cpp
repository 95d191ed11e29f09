/*
 * Fills the general game constants from their table, lists them from the .def file, and derives
 * maxima over all ships.
 */
#include "tables/constants/ParameterSettingRemap.h"

#include <algorithm>

#include "tables/constants/ParameterSettings.h"
#include "tables/constants/ReadConstants.h"
#include "tables/ships/ShipSettings.h"

namespace TableManager {

ParameterSettingRemap::ParameterSettingRemap(ConstantsBy by) {
    ReadConstants<ParameterSettings>(*this, by);
}

std::span<const Constant<ParameterSettingRemap>> ParameterSettingRemap::Header() {
    static const Constant<ParameterSettingRemap> header[] = {
#define CONSTANT(Type, Name, RowId) {#Name, RowId, &ParameterSettingRemap::Name},
#include "tables/constants/ParameterConstants.def"
    };
    return header;
}

// Each maximum is taken on its own and may come from different ships: cooldowns 8 and 5 with
// ranges 30 and 40 give 8 and 40. Without ships, the initial values of ShipMaxima remain.
const ParameterSettingRemap::ShipMaxima& ParameterSettingRemap::OfShips() const {
    return _shipMaxima.Get<ShipSettings>([] {
        ShipMaxima maxima;
        for (const ShipSetting& ship : ShipSettings::GetAll()) {
            maxima.cooldown = std::max(maxima.cooldown, ship.Cooldown);
            maxima.attackRange = std::max(maxima.attackRange, ship.AttackRange);
        }
        return maxima;
    });
}

}  // namespace TableManager
