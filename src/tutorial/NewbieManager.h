#pragma once

#include "core/singleton/Singleton.h"
#include "engine/loop/Routine.h"

/// Directs the lessons of the tutorial. There are none yet.
class NewbieManager : public Singleton<NewbieManager> {
public:
    /// Ends when lessons can begin.
    Engine::Routine Initialize() { co_return; }
    /// A lesson is under way, or windows that open by themselves are locked.
    bool HoldsWindowsBack() const { return false; }
};
