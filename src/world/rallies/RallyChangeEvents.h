#pragma once

#include <memory>

#include "events/bus/DeclareEvent.h"
#include "protocol/messages/Forward.h"

class Troop;

/// The player's own rally was created.
EVENT(CreateRallyResponseEvent);

/// A member of the alliance created a rally.
EVENT(CreateRallyNotifyEvent);

/// The player's own rally was cancelled.
EVENT(CancelRallyResponseEvent);

/// A rally of the alliance ended.
EVENT(CancelRallyNotifyEvent, (int)RallyId);

/// The fleets of a rally changed. The record is the whole rally.
EVENT(UpdateRallyMemberNotifyEvent, (std::shared_ptr<const Wire::RallyInfo>)RallyInfo);

/// A rally went into another phase, an EGuildRallyStatus.
EVENT(UpdateRallyStateNotifyEvent, (int)RallyId, (int)RallyStatus);

// For scripts; the game itself sends none of them.
EVENT(JoinRallyEvent, (int)RallyId, (std::shared_ptr<::Troop>)Troop);
EVENT(JoinRallySpeedUpEvent, (int)RallyId);
EVENT(LeaveRallyEvent, (int)RallyId);
