#pragma once

#include <cstdint>

#include "events/bus/DeclareEvent.h"

enum class WorkingPolicy : std::int32_t;

/// The works bureau was loaded; neither value need have changed.
EVENT_MADE_BY(Alloc, EventWorkingPolicyChange, (WorkingPolicy)policy, (int)workerCount);

/// Nobody sends it.
EVENT(EventOnWorkerModify);
