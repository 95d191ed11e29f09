#pragma once

#include <string>

#include "events/bus/DeclareEvent.h"

/// Asks for a login at a certain server.
EVENT(LoginRequestEvent, (int)PlayerId, (std::string)ServerName, (std::string)Ip, (int)Port);
