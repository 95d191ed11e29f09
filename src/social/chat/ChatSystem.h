#pragma once

#include "app/subsystems/NetworkSubsystemBase.h"

/// Knows what players write. The class that loads it from the server is still to come.
class ChatSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::ChatSystem;

    /// Of the messages on the alliance's board.
    int UnReadCount() const { return _unReadCount; }

protected:
    ChatSystem() : NetworkSubsystemBase(SystemId) {}

    int _unReadCount = 0;
};
