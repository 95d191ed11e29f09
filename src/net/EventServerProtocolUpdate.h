#pragma once

#include "events/bus/DeclareEvent.h"
#include "net/ProtocolVersion.h"

/// A program told which protocol definition it was built with.
class EventServerProtocolUpdate : public CommonUtility::EventSystem::EventBase<EventServerProtocolUpdate> {
public:
    enum class ProtocolType { Client = 0, Server = 1 };

    EVENT_FIELDS(Alloc, EventServerProtocolUpdate, (ProtocolVersion)Version, (ProtocolType)Type)
};
