#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "app/subsystems/NetworkSubsystemBase.h"
#include "protocol/messages/Forward.h"

class LocalPmCmdEvent;
class PmCmdEvent;
enum class ePortEvent;

/// The offers of the port, which the server picks. Each answer brings the whole list, as a PortEvent. A player without
/// a port has none.
class MarketSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::MarketSystem;

    MarketSystem();

    bool AnyItemCanExchange() const;

    void RequestPortList();
    // By the offer's place in the last list, from 0.
    void RequestPortExchange(int index);
    /// Another offer in its place, once for each list.
    void RequestPortRefresh(int index);

protected:
    bool DoInitProcess() override;
    void OnAttached() override;
    void OnDetached() override;
    void OnConnected() override;
    void OnReceiveMessage(NetSystem::Message& message) override;

private:
    void OnGetPortList(const Wire::MSG_GS2CL_PORT_ITEM_LIST_RESPONSE& response);
    void OnPortExchanged(const Wire::MSG_GS2CL_PORT_EXCHANGE_RESPONSE& response);
    void OnPortRefresh(const Wire::MSG_GS2CL_PORT_REFRESH_RESPONSE& response);
    void TakeList(const auto& response, ePortEvent kind);
    void OnRecvPmCmdRefreshPort(const PmCmdEvent& event);
    void HandlePmCmd(const LocalPmCmdEvent& event);

    std::optional<std::vector<std::shared_ptr<Wire::PortItem>>> _cachedItem;
    bool _initialized = false;  ///< this connection's first request has gone out
};
