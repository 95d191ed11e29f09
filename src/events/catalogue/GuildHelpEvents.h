#pragma once

#include <cstdint>
#include <string>

#include "events/bus/DeclareEvent.h"

enum class EGuildResultRegisterHelp : std::int32_t;
enum class EScheduleType : std::int32_t;

/// A request of the player for help was removed; the type is that of the schedule to be shortened.
EVENT(SelfHelpDeleteNotify, (EScheduleType)DeleteType);

/// A member helped the player.
EVENT(SelfHelpUpdateNotify, (std::string)HelperName);

/// The server answered the player's request for help.
EVENT(RegisterSelfHelpResponse, (int)ScheduleId, (EGuildResultRegisterHelp)RegisterResult);

/// The requests of other members changed.
EVENT(RefreshMemberHelpEvent);

/// All requests were loaded.
EVENT(RefreshHelpCountEvent);
