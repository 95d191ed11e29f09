#pragma once

#include "events/bus/DeclareEvent.h"

/// The server has told which notifications are switched off.
EVENT(NotificationSettingsEvent);
