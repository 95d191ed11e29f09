#pragma once

#include "events/bus/DeclareEvent.h"

/// The store's content changed. Views draw themselves anew and keep no package from before.
EVENT(StoreRefreshEvent);

/// The player was granted a package.
EVENT(StoreSuccessEvent, (int)CashFlowID);

/// The server put gold into the piggy bank, or told the same amount again.
EVENT(PiggyAccumulateGoldEvent, (int)Current, (int)Prev);
