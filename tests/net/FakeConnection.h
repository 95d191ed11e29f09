/*
 * Takes the place of a real connection without touching the network. Messages that the tested code
 * sends pile up in a public vector, and a disconnect leaves its reason behind for the test to
 * examine.
 */
#pragma once

#include <vector>

#include "net/connection/INetConnection.h"

namespace NetSystem {

/// Keeps what is sent. The test says whether it is connected.
struct FakeConnection : INetConnection {
    ConnectionSettings settings{.Name = "Fake"};
    bool connected = true;
    std::vector<MessagePtr> sent;
    // Empty until Disconnect is called; a further call overwrites the reason.
    std::optional<DisconnectReason> disconnected;
    SentKeepAlive keepAlive;

    const ConnectionSettings& Settings() const override { return settings; }
    std::string NameID() const override { return settings.Name; }
    const std::string& Tag() const override { return settings.Name; }
    void SetTag(const std::string&) override {}
    SentKeepAlive LastKeepAlive() const override { return keepAlive; }
    void SetLastKeepAlive(const SentKeepAlive& last) override { keepAlive = last; }
    const std::optional<IPAddress>& Ip() const override { return ip; }
    int Port() const override { return 0; }
    bool IsConnected() const override { return connected; }
    void SetConnectionListener(IConnectionListener*) override {}
    // Refuses and leaves connected as it is.
    bool Connect(const IPAddress&, int) override { return false; }
    void Disconnect(DisconnectReason reason = DisconnectReason::User) override {
        connected = false;
        disconnected = reason;
    }
    void Update() override {}
    // Keeps the message even while connected is false.
    void Send(MessagePtr message) override { sent.push_back(std::move(message)); }

private:
    // Stays empty. Ip() returns a reference, so it needs a member to refer to.
    std::optional<IPAddress> ip;
};

}  // namespace NetSystem
