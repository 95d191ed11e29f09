#pragma once

#include <memory>

#include "engine/template/Event.h"
#include "ships/ShipSetInfo.h"

/// Passes on ships that were chosen.
using ShipInfoInvokeEvent = Engine::Event<std::shared_ptr<ShipSetInfo>>;
