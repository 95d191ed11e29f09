#pragma once

#include <string>

#include "events/bus/DeclareEvent.h"

/// A line for the developers' console.
EVENT(PmAddMessageEvent, (std::string)content);
