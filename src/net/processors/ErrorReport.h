#pragma once

#include <string>

#include "net/connection/INetConnection.h"

enum class EErrorCode : std::int32_t;

namespace NetSystem {

/// Tells the server of a failure that this client saw.
void SendErrorReport(INetConnection& connection, EErrorCode errorCode, const std::string& errorInfo);

}  // namespace NetSystem
