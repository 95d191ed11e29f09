#pragma once

#include <memory>
#include <vector>

#include "events/bus/DeclareEvent.h"

namespace ProtocolDefine {
struct PortItem;
}

enum class ePortEvent { List = 0, Refresh = 1, Exchanged = 2 };

/// The port's offers as they are now. While `HasRefreshed`, none can be replaced; all are renewed at
/// `RefreshTimeOffset`, in seconds after WireTimeStart.
EVENT_MADE_BY(Generate, PortEvent, (ePortEvent)EventKind, (bool)HasRefreshed, (int)RefreshTimeOffset,
              (std::vector<std::shared_ptr<ProtocolDefine::PortItem>>)PortItems);
