#pragma once

#include <memory>
#include <string>

#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "net/IConnectionListener.h"

namespace NetSystem {

class ConnectionController;

/// Logs in at a server of the developer's choice, apart from the game. Buttons of a test scene call its operations.
class NetSystemTest : public Engine::Component, public IConnectionListener {
public:
    NetSystemTest();
    ~NetSystemTest() override;

    void Login();
    void Relogin();
    void DisconnectAll();
    // They do nothing, but buttons name them.
    void LoginGameServer();
    void SendBigPackage(int size);
    void SimpleTest();

    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override;

    // What arrives is seen in the log alone.
    void OnConnected() override {}
    void OnReceiveMessage(Message&) override {}
    void OnDisconnected(DisconnectReason) override {}

private:
    Engine::Field<std::string> account{this, "account"};
    Engine::Field<std::string> ip{this, "ip"};
    Engine::Field<int> port{this, "port"};

    std::unique_ptr<ConnectionController> _connectionController;  ///< none until the object is first active
};

}  // namespace NetSystem
