#pragma once

#include "core/types/EnumNames.h"
#include "events/bus/DeclareEvent.h"

/// The work on a ship part has begun or ended.
class UpgradePartNotify : public CommonUtility::EventSystem::EventBase<UpgradePartNotify> {
public:
    NESTED_NAMED_ENUM(PartRefreshType, None = 0, UpgradeResult = 1, InstantUpgrade = 2, CancelUpgrade = 3,
                      UpgradeDone = 4);

    EVENT_FIELDS(Allocate, UpgradePartNotify, (PartRefreshType)refreshType)
};
