/*
 * One test builds the component from a JSON template, lets it log in at a TestPeer on this machine
 * and reads what arrives there. The other calls its operations by name on an object that was never
 * active and expects no complaint.
 */
#include "net/NetSystemTest.h"

#include <gtest/gtest.h>

#include "core/types/Format.h"
#include "engine/TestWorld.h"
#include "engine/template/Operations.h"
#include "engine/template/Template.h"
#include "net/TestPeer.h"
#include "protocol/messages/MessageIds.h"
#include "protocol/messages/Session.h"

namespace NetSystem {
namespace {

TEST(NetSystemTest, LogsInAtTheServerOfItsTemplate) {
    Engine::TestWorld world;
    TestPeer server;
    // Doubled braces come out of Core::Format as single ones; only {0} is replaced, by the port
    // the system gave the server.
    const std::string json = Core::Format(
        R"({{"components": {{"NetSystemTest": {{"account": "77", "ip": "127.0.0.1", "port": {0}}}}}}})", server.Port());
    auto& object = world.Service<Engine::Templates>().Read(json, "test")->Instantiate();
    object.Get<NetSystemTest>()->Login();
    ASSERT_TRUE(world.PumpUntil([&] { return server.Accept(); }));
    MessagePtr message;
    // Whatever arrives before the login request is taken and dropped.
    ASSERT_TRUE(world.PumpUntil([&] {
        message = server.Receive();
        return message && message->MessageId == int(EMsgType::MSG_CL2LG_LOGIN_REQUEST);
    }));
    const auto login = message->GetData<Wire::MSG_CL2LG_LOGIN_REQUEST>();
    EXPECT_EQ(login->strAccount, "77");
    EXPECT_TRUE(login->loginForDev);
    object.DestroyNow();
    // The peer sees the end of the stream only when no unread byte is left in front of it.
    EXPECT_TRUE(world.PumpUntil([&] { return server.IsDeserted(); }));
}

TEST(NetSystemTest, ItsButtonsDoNothingWhileItWasNeverActive) {
    Engine::TestWorld world;
    auto& object = Engine::SceneObject::Create("test");
    object.SetActive(false);
    auto& test = object.Add<NetSystemTest>();
    for (const char* name : {"Login", "Relogin", "DisconnectAll", "LoginGameServer", "SimpleTest"})
        Engine::Operations::Call(test, name);
    Engine::Operations::Call(test, "SendBigPackage", std::array{Engine::Value(5)});
    EXPECT_TRUE(world.complaints.empty());
}

}  // namespace
}  // namespace NetSystem
