/*
 * Drives a ConnectionController of its own through the life of a component. OnCreated makes it,
 * OnFrame steps it and OnDestroyed disconnects it, while the component itself is its listener. The
 * operations for buttons pass the fields of the scene on to it.
 */
#include "net/NetSystemTest.h"

#include "engine/script/Hotfix.h"
#include "net/ConnectionController.h"

namespace NetSystem {

ENGINE_COMPONENT(NetSystemTest);

NetSystemTest::NetSystemTest() = default;
NetSystemTest::~NetSystemTest() = default;

void NetSystemTest::OnCreated() {
    HOTFIX(OnCreated);
    _connectionController = std::make_unique<ConnectionController>();
    _connectionController->SetConnectionListener(this);
}

void NetSystemTest::OnFrame() {
    HOTFIX(OnFrame);
    _connectionController->Update();
}

void NetSystemTest::OnDestroyed() {
    HOTFIX(OnDestroyed);
    // Disconnecting comes before the listener is cleared, so the controller still has its listener
    // while the connections end.
    _connectionController->Disconnect(true);
    _connectionController->ClearConnectionListener();
}

void NetSystemTest::Login() {
    HOTFIX(Login);
    // A button may call this before OnCreated has made the controller.
    if (_connectionController)
        _connectionController->Login({.account = account, .isForDev = true, .host = ip, .port = port});
}

void NetSystemTest::Relogin() {
    HOTFIX(Relogin);
    if (_connectionController) _connectionController->Relogin();
}

void NetSystemTest::DisconnectAll() {
    HOTFIX(DisconnectAll);
    if (_connectionController) _connectionController->Disconnect(true);
}

void NetSystemTest::LoginGameServer() {
    HOTFIX(LoginGameServer);
}

void NetSystemTest::SendBigPackage(int size) {
    HOTFIX(SendBigPackage, size);
}

void NetSystemTest::SimpleTest() {
    HOTFIX(SimpleTest);
}

}  // namespace NetSystem
