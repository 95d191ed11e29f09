#pragma once

#include <cstdint>
#include <optional>

#include "app/ServerTypes.h"
#include "events/bus/DeclareEvent.h"
#include "net/DisconnectReason.h"

enum class EErrorCode : std::int32_t;

/// The connection to the game server was made or lost. Only a lost one has a reason and an error code, whatever their
/// values. The server type is that of the last login.
EVENT(OnConnectionStateChangeEvent, (bool)IsConnected, (RemoteServerType)ServerType,
      (std::optional<NetSystem::DisconnectReason>)Reason, (std::optional<EErrorCode>)ErrorCode);

/// The version of the current privacy policy arrived.
EVENT(OnReceivePrivacyPolicyVersion);

/// The player's time for today is used up; the connection ends soon.
EVENT(OnFatigueTimeOutEvent);

/// A large packet arrived in a test.
EVENT(OnTestHugePacket);
