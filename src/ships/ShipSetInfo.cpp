/*
 * Describes a stack from its table row and works out its power on demand. Power keeps its result
 * until SetCount clears it, so the count must change through that method.
 */
#include "ships/ShipSetInfo.h"

#include <array>

#include "core/types/Saturate.h"
#include "engine/script/Hotfix.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/ships/ShipSettings.h"

ShipSetInfo::ShipSetInfo(int shipId, int count) : ShipId(shipId), _count(count) {
    if (const auto* const row = TableManager::ShipSettings::Get(shipId)) {
        Type = EShipType(row->Type);
        Level = row->Level;
    }
}

void ShipSetInfo::SetCount(int count) {
    HOTFIX(SetCount, count);
    _count = count;
    _power = 0;
}

void ShipSetInfo::SetIsUnlock(int unlockLevel) {
    HOTFIX(SetIsUnlock, unlockLevel);
    // A stack is unlocked up to and including the given level: with unlockLevel 3, levels 1 to 3
    // are.
    Unlock = unlockLevel >= Level;
}

int ShipSetInfo::Power() const {
    HOTFIX(Power);
    // 0 means not yet calculated, so a stack whose power really is 0 is calculated again on each
    // call.
    if (_power == 0) _power = GetShipPower(Level, _count);
    return _power;
}

int ShipSetInfo::GetShipPower(int level, int count) {
    HOTFIX_STATIC(ShipSetInfo, GetShipPower, level, count);
    return Core::Saturate(std::int64_t(count) * GetPower(level));
}

int ShipSetInfo::GetPower(int level) {
    HOTFIX_STATIC(ShipSetInfo, GetPower, level);
    const auto& P = TableManager::ParameterSettings::SingleSetting();
    const std::array powers{P.ShipPower_ShipLevel1, P.ShipPower_ShipLevel2, P.ShipPower_ShipLevel3,
                            P.ShipPower_ShipLevel4, P.ShipPower_ShipLevel5};
    // Levels start at 1 and the array at 0, so level 3 reads the third entry at index 2.
    return level >= 1 && level <= std::ssize(powers) ? powers[std::size_t(level - 1)] : -1;
}
