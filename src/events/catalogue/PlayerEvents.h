#pragma once

#include <memory>

#include "events/bus/DeclareEvent.h"

namespace ProtocolDefine {
struct MSG_GS2CL_QUERY_PLAYER_RESPONSE;
}

/// The role on the player's portrait was set.
EVENT_MADE_BY(Alloc, OnSetPlayerRoleSuccess);

/// The player's statistics were loaded or updated.
EVENT_MADE_BY(Alloc, OnStatisticsUpdated);

/// The player's own short profile arrived.
EVENT_MADE_BY(Alloc, SelfMiniInfoUpdated);

/// A search for players succeeded.
EVENT(SearchPlayerRecvEvent, (std::shared_ptr<const ProtocolDefine::MSG_GS2CL_QUERY_PLAYER_RESPONSE>)Result);
