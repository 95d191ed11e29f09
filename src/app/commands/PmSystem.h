#pragma once

#include <string>
#include <vector>

#include "app/subsystems/NetworkSubsystemBase.h"
#include "protocol/messages/Forward.h"

/// Carries the commands of game masters. A line that begins with "pm" goes to the server, whose answer becomes a
/// PmCmdEvent; any other becomes a LocalPmCmdEvent, tagged with its first word.
class PmSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::PmSystem;

    PmSystem() : NetworkSubsystemBase(SystemId) {}

    /// The server gets its line in lower case; of a local one only the first word is lowered.
    void ProcessCommand(const std::string& cmdStr);
    void SendPmCommand(const std::string& cmdStr);
    void SendLocalPmCommand(const std::string& cmdKey, const std::vector<std::string>& paramList);

protected:
    void OnAttached() override;
    void OnDetached() override {}
    void OnConnected() override;
    void OnReceiveMessage(NetSystem::Message& message) override;

private:
    void OnCommandResponse(const Wire::MSG_GS2CL_PM_COMMAND_RESPONSE& response);
};
