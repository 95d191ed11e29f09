#pragma once

#include "app/subsystems/NetworkSubsystemBase.h"
#include "core/types/Stopwatch.h"
#include "protocol/messages/Forward.h"

class LocalPmCmdEvent;

/// Keeps the client's clock in step with the server's. Developers also compare both sides with it: the protocol, the
/// data tables and how they calculate.
class TestSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::TestSystem;

    TestSystem();

    void RequestServerTimeSync();
    void RequestServerProtocolVersion();
    void RequestServerTableDataChecksum();
    void RequestTestFloatComputation();
    void TestErrorLogNotify();

protected:
    void OnAttached() override;
    void OnDetached() override;
    void OnConnected() override;
    void OnUpdate() override;
    void OnReceiveMessage(NetSystem::Message& message) override;

private:
    void OnPmCommand(const LocalPmCmdEvent& evt);

    void OnServerTime(const Wire::MSG_GS2CL_SERVER_TIME_RESPONSE& response);
    void OnProtocolInfo(const Wire::MSG_GS2CL_UTILITY_PROTOCOL_INFO_RESPONSE& response);
    void OnTableDataChecksum(const Wire::MSG_GS2CL_UTILITY_FILE_MD5_CHECK_RESPONSE& response);
    void OnFloatComputation(const Wire::MSG_GS2CL_UTILITY_FLOAT_RESPONSE& response);

    Core::Stopwatch _syncServerTimeTimer;  ///< since the last periodic request
};
