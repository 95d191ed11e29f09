#pragma once

#include "core/types/EnumNames.h"

namespace NetSystem {

/// Why a connection to a server ended.
NAMED_ENUM(DisconnectReason, User = 0, ForGameServer = 1, Network = 2, TimeOut = 3, KickedByOthers = 4, LoginFailed = 5,
           ServerShutdown = 6, KeepAliveFail = 7, Banned = 8, RetryConnection = 9);

}  // namespace NetSystem
