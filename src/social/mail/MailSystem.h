#pragma once

#include <cstdint>

#include "app/subsystems/NetworkSubsystemBase.h"
#include "protocol/messages/Forward.h"

/// Knows the player's mail and reports. The game does not have this subsystem yet, so whoever asks for it gets null.
class MailSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::MailSystem;

    /// Asks for the replay of a battle. Only the last callback is kept.
    virtual void BattlePlayBack(std::int64_t battleID,
                                Engine::Callback<void(const Wire::MSG_GS2CL_BATTLE_PLAYBACK_RESPONSE&)> callback) = 0;

protected:
    MailSystem() : NetworkSubsystemBase(SystemId) {}
};
