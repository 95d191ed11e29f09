#pragma once

#include <memory>
#include <vector>

#include "core/types/Stopwatch.h"
#include "net/IConnectionListener.h"
#include "net/connection/IMessagePreprocessor.h"
#include "net/connection/NetConnection.h"

namespace NetSystem {

/// A connection with a chain of preprocessors. What is sent passes the chain from the last one added to the first,
/// everything else from the first to the last and then on to the listener.
class ServerConnection final : public INetConnection, private IConnectionListener {
public:
    explicit ServerConnection(ConnectionSettings settings);

    /// Answers the preprocessor, which belongs to the connection from now on.
    template <class T>
    T& AddMessagePreprocessor(std::unique_ptr<T> preprocessor) {
        T& added = *preprocessor;
        _preprocessors.push_back(std::move(preprocessor));
        return added;
    }

    const ConnectionSettings& Settings() const override { return _netConnection.Settings(); }
    std::string NameID() const override { return _netConnection.NameID(); }
    const std::string& Tag() const override { return _netConnection.Tag(); }
    void SetTag(const std::string& value) override { _netConnection.SetTag(value); }
    SentKeepAlive LastKeepAlive() const override { return _netConnection.LastKeepAlive(); }
    void SetLastKeepAlive(const SentKeepAlive& sent) override { _netConnection.SetLastKeepAlive(sent); }
    const std::optional<IPAddress>& Ip() const override { return _netConnection.Ip(); }
    int Port() const override { return _netConnection.Port(); }
    bool IsConnected() const override { return _netConnection.IsConnected(); }

    void SetConnectionListener(IConnectionListener* listener) override { _connectionListener = listener; }
    bool Connect(const IPAddress& ip, int port) override { return _netConnection.Connect(ip, port); }
    /// The tag goes as well.
    void Disconnect(DisconnectReason reason = DisconnectReason::User) override;
    void Update() override;
    void Send(MessagePtr message) override;

private:
    void OnConnected() override;
    void OnReceiveMessage(Message& msg) override;
    void OnDisconnected(DisconnectReason reason) override;

    IConnectionListener* _connectionListener = nullptr;
    std::vector<std::unique_ptr<IMessagePreprocessor>> _preprocessors;
    std::optional<Core::Stopwatch> _lastUpdateTime;
    NetConnection _netConnection;
};

}  // namespace NetSystem
