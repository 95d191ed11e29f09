#include "core/memory/ObjectPoolMonitor.h"

ENGINE_COMPONENT(Utility::MemoryManagement::ObjectPoolMonitor);
