#pragma once

#include "tables/ships/ShipTypes.h"

/// A stack of ships of one type and level.
class ShipSetInfo {
public:
    /// Type and level stay 0 for an id that the table lacks.
    ShipSetInfo(int shipId, int count);

    EShipType Type = EShipType::EAll;
    int Level = 0;
    int ShipId;  ///< type × 100 + level
    bool Unlock = false;
    int UnlockCondition = 0;  ///< the first condition of the shipyard that is not met; 0 for none

    int Count() const { return _count; }
    void SetCount(int count);
    void SetIsUnlock(int unlockLevel);

    /// Kept until the count is set.
    int Power() const;
    static int GetShipPower(int level, int count);
    /// Of one ship; -1 for a level that there is not.
    static int GetPower(int level);

private:
    int _count;
    mutable int _power = 0;
};
