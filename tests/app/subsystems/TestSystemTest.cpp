/*
 * Drives a TestSystem by hand, without a server: responses are built in memory and dispatched
 * straight to it, and its requests end up in a recording manager. Time and frames pass only when
 * the test moves the world on, which makes intervals and queued events repeatable. The checks read
 * three places: the manager's list of sent ids, its last message, and the complaints that the
 * world collects.
 */
#include "app/subsystems/TestSystem.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/settings/StaticGameSetting.h"
#include "app/subsystems/TestSubsystems.h"
#include "app/tables/TableEvents.h"
#include "app/tables/TableSystem.h"
#include "engine/TestWorld.h"
#include "engine/script/ScriptEngine.h"
#include "events/bus/EventSystemEntry.h"
#include "net/ConnectionController.h"
#include "net/EventServerProtocolUpdate.h"
#include "net/messages/GoogleProtocolBufMessage.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/Session.h"
#include "services/input/LocalPmCmdEvent.h"
#include "services/time/TimeManager.h"
#include "ui/text/StringMapping.h"

namespace {

using CommonUtility::EventSystem::EventSystem;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;
using Utility::Time::TimeManager;

/// A manager that keeps what is sent and may have the tables.
struct Manager : Subsystems::TestManager {
    // Until a test sets tables, the system finds no table system, which is a case of its own
    // below.
    Subsystems::SubsystemBase* GetSubsystem(SubsystemType type) const override {
        return type == SubsystemType::TableSystem ? tables : nullptr;
    }
    void Send(const NetSystem::MessagePtr& message) override {
        // The base records the id, and last shares ownership of the message, so its fields can be
        // read after the call has returned.
        TestManager::Send(message);
        last = message;
    }

    TableSystem* tables = nullptr;
    NetSystem::MessagePtr last;
};

class TestSystemTest : public testing::Test {
protected:
    // The event system and the message types are set up before the system is attached, and the
    // manager is filled in and handed over before that too, so attaching already finds all of
    // them.
    TestSystemTest() {
        EventSystemEntry::Instance();
        NetSystem::ConnectionController::RegisterMessage();
        manager.version = {"client", "common", "Monday"};
        system.SetUsedSystem(&manager);
        system.AttachToSystemManager();
    }
    // Builds a response of type T, lets the test fill it and dispatches it under the id from T's
    // own schema. The handler has run when this returns, so its direct effects can be checked at
    // once.
    template <class T>
    void Receive(const std::function<void(T&)>& fill) {
        auto response = std::make_shared<T>();
        // Success is set before fill runs, so a test that wants a failure just overwrites it.
        response->nResult = EErrorCode::eEC_Success;
        fill(*response);
        system.DispatchMessage(*NetSystem::GoogleProtocolBufMessage::Allocate(T::Schema.messageId, response));
    }

    // The order of these members matters: they are destroyed in reverse, so the system goes before
    // the manager it points to, and both go before the world.
    Engine::TestWorld world;
    Manager manager;
    TestSystem system;
};

TEST_F(TestSystemTest, AsksForTheServersTimeAgainAndAgain) {
    const double interval = Utility::StaticGameSetting::Instance()->DebugSetting().ServerTimeSyncInterval();
    // Half a second is taken off the interval below, so a very short interval would leave no clear
    // gap between too early and due.
    ASSERT_GT(interval, 1) << "every request holds up the player for a moment";
    for (int i = 0; i < 2; ++i) {
        // With an interval of 10, the clock stands at 9.5 and nothing may be sent. After another
        // 0.6 it stands at 10.1 and one request is due.
        world.Skip(interval - 0.5);
        system.Update();
        EXPECT_THAT(manager.sent, SizeIs(i));
        world.Skip(0.6);
        system.Update();
        // The second update follows without any time passing and must not send again, which shows
        // that the wait starts anew with a request.
        system.Update();
        EXPECT_THAT(manager.sent, SizeIs(i + 1));
    }
    EXPECT_EQ(manager.sent[0], EMsgType::MSG_CL2GS_SERVER_TIME_REQUEST);
    // Once the connection is lost, even a full interval brings no further request, and the count
    // stays at 2.
    system.NotifyDisconnected({});
    world.Skip(interval + 1);
    system.Update();
    EXPECT_THAT(manager.sent, SizeIs(2));
}

TEST_F(TestSystemTest, SetsTheClockByTheServersTime) {
    // The operating time is in milliseconds: 1'600'000'000'500 becomes 1'600'000'000.5 seconds.
    // Route time and latency are zero, so no correction for the journey enters the expected value.
    manager.info.ServerOperatingTime = 1'600'000'000'500;
    manager.info.MessageRouteTime = manager.info.NetworkLatency = Core::TimeSpan::FromSeconds(0);
    // A failed response must leave the clock alone. It is sent first, while the server's time is
    // still negative, which stands for unknown.
    Receive<Wire::MSG_GS2CL_SERVER_TIME_RESPONSE>(
        [](auto& response) { response.nResult = EErrorCode::eEC_General_Error; });
    EXPECT_LT(TimeManager::Instance()->ServerTime(), Core::TimeSpan()) << "still unknown";
    Receive<Wire::MSG_GS2CL_SERVER_TIME_RESPONSE>([](auto&) {});
    EXPECT_EQ(TimeManager::Instance()->ServerTime(), Core::TimeSpan::FromSeconds(1'600'000'000.5));
}

TEST_F(TestSystemTest, AScriptMayReplaceAHandlerOrTheRouting) {
    auto& scripts = world.Service<Engine::ScriptEngine>();
    const auto requestsAfterAnAnswer = [&] {
        manager.sent.clear();
        // A successful answer normally makes the system ask for the server's time, so the number
        // of sent messages tells whether the handler ran.
        Receive<Wire::MSG_GS2CL_UTILITY_PROTOCOL_INFO_RESPONSE>([](auto&) {});
        return manager.sent.size();
    };
    for (const std::string method : {"OnProtocolInfo", "OnReceiveMessage"}) {
        // Either replacement must silence the answer: the first empties the handler itself, the
        // second the routing that leads to it. After RestoreAll the native code has to run again,
        // hence the second count.
        scripts.Run("Replace('TestSystem', '" + method + "', function() end)", "test");
        EXPECT_EQ(requestsAfterAnAnswer(), 0u) << method;
        scripts.RestoreAll();
        EXPECT_EQ(requestsAfterAnAnswer(), 1u) << method;
    }
}

TEST_F(TestSystemTest, ComparesTheProtocolsAndAsksForTheTime) {
    std::vector<std::string> announced;
    EventSystem::Instance().RegisterListener<EventServerProtocolUpdate>(
        [&](const EventServerProtocolUpdate& event) { announced.push_back(event.Version.CreatedTime); });
    // Both rounds carry the right client sum, but the second has a different common sum. One
    // differing sum is enough for the complaint, and the matching round must add none.
    for (const char* const common : {"common", "another"})
        Receive<Wire::MSG_GS2CL_UTILITY_PROTOCOL_INFO_RESPONSE>([&](auto& response) {
            response.msgDefineClientMD5 = "client";
            response.msgDefineCommonMD5 = common;
            response.createTime = "Tuesday";
        });
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("Protocol Version Dismatch! CreateTime: C:Monday, V:Tuesday")));
    // The time is requested after both answers, so a mismatch is reported but does not stop the
    // sequence.
    EXPECT_THAT(manager.sent,
                ElementsAre(EMsgType::MSG_CL2GS_SERVER_TIME_REQUEST, EMsgType::MSG_CL2GS_SERVER_TIME_REQUEST));
    // The announcements travel through the event queue, so frames have to pass before the listener
    // is checked.
    world.Step();
    world.Step();
    EXPECT_THAT(announced, ElementsAre("Tuesday", "Tuesday"));
}

TEST_F(TestSystemTest, ComparesTheDataOfBothSides) {
    std::vector<bool> passes;
    EventSystem::Instance().RegisterListener<EventDataChecksumUpdate>(
        [&](const EventDataChecksumUpdate& event) { passes.push_back(event.CheckPass); });
    // Describes a mismatch in which the same file is listed twice. The later sum has to win, and a
    // duplicate name must not upset the handler.
    const auto differ = [](auto& response) {
        response.nResult = EErrorCode::eEC_General_Md5NotMatch;
        response.serverDataMD5 = "server's";
        for (const char* const sum : {"old", "new"}) {
            auto file = std::make_shared<Wire::FileMD5Info>();
            file->fileName = "Item.bytes";
            file->md5Data = sum;
            response.fileList.push_back(file);
        }
    };
    // Without a table system the request and the response leave one complaint between them, send
    // nothing and raise no checksum event.
    system.RequestServerTableDataChecksum();
    Receive<Wire::MSG_GS2CL_UTILITY_FILE_MD5_CHECK_RESPONSE>(differ);  // nobody to compare with

    TableSystem tables;
    // Now the table system exists but has no client checksum, which gives the second complaint and
    // still no request.
    manager.tables = &tables;
    system.RequestServerTableDataChecksum();
    EXPECT_THAT(manager.sent, IsEmpty());
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("tableSystem == null"), HasSubstr("ClientDataCheckSum")));

    const auto client = std::make_shared<StringMapping>();
    client->AddOrSet("checkSum", "client's");
    tables.ClientDataCheckSum = client;
    system.RequestServerTableDataChecksum();
    EXPECT_EQ(manager.last->GetData<Wire::MSG_CL2GS_UTILITY_FILE_MD5_CHECK_REQUEST>()->clientDataMD5, "client's");

    // On success nothing is stored for the server's side, yet the listener is told that the check
    // passed.
    Receive<Wire::MSG_GS2CL_UTILITY_FILE_MD5_CHECK_RESPONSE>([](auto&) {});
    EXPECT_EQ(tables.ServerDataCheckSum, nullptr);
    // On a mismatch the overall sum is stored under "checkSum" and the file sums under their file
    // names, in one mapping.
    Receive<Wire::MSG_GS2CL_UTILITY_FILE_MD5_CHECK_RESPONSE>(differ);
    EXPECT_EQ(tables.ServerDataCheckSum->Get("checkSum"), "server's");
    EXPECT_EQ(tables.ServerDataCheckSum->Get("Item.bytes"), "new");
    world.Step();
    world.Step();
    EXPECT_THAT(passes, ElementsAre(true, false));
}

TEST_F(TestSystemTest, ComparesHowBothSidesCalculate) {
    system.RequestTestFloatComputation();
    const auto request = manager.last->GetData<Wire::MSG_CL2GS_UTILITY_FLOAT_REQUEST>();
    const float x = request->normalVectorX, y = request->normalVectorY, z = request->normalVectorZ;
    // The client sends a vector of length 1, apart from rounding, so the squares of its parts add
    // up to 1.
    EXPECT_FLOAT_EQ(x * x + y * y + z * z, 1);
    // Returns the numbers exactly as they were sent, both as the server's result and as the
    // client's, so the two sides agree bit for bit.
    const auto echo = [&](auto& response) {
        response.vectorX = request->vectorX;
        response.vectorY = request->vectorY;
        response.vectorZ = request->vectorZ;
        response.normalVectorX = response.normalVectorXMadeByClient = x;
        response.normalVectorY = response.normalVectorYMadeByClient = y;
        response.normalVectorZ = response.normalVectorZMadeByClient = z;
        response.xyz = request->xyz;
    };
    Receive<Wire::MSG_GS2CL_UTILITY_FLOAT_RESPONSE>(echo);
    EXPECT_THAT(world.complaints, IsEmpty());
    Receive<Wire::MSG_GS2CL_UTILITY_FLOAT_RESPONSE>([&](auto& response) {
        echo(response);
        // Moves y to the next float above it, the smallest difference there is. No part of a unit
        // vector comes near 2, so the step goes upwards. One differing axis makes the system print
        // all three.
        response.normalVectorY = std::nextafter(y, 2.f);
    });
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("ERROR X"), HasSubstr("ERROR Y"), HasSubstr("ERROR Z")));
    world.complaints.clear();
    // A vector without a length has no direction, on either side.
    Receive<Wire::MSG_GS2CL_UTILITY_FLOAT_RESPONSE>([&](auto& response) {
        // NaN is unequal even to itself, so a plain comparison would report a difference here. Two
        // NaNs must count as agreement.
        for (auto* const axis : {&response.normalVectorX, &response.normalVectorY, &response.normalVectorZ,
                                 &response.normalVectorXMadeByClient, &response.normalVectorYMadeByClient,
                                 &response.normalVectorZMadeByClient})
            *axis = std::nanf("");
    });
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(TestSystemTest, ObeysDevelopers) {
    // ForceNow delivers the command within the call, so no frame is needed before the checks. The
    // unknown third command must have no effect.
    for (const char* const command : {"syncservertime", "testerrornotify", "another"})
        EventSystem::Instance().SendEvent(LocalPmCmdEvent::Allocate(command, {}), EventSystem::ForceNow);
    EXPECT_THAT(manager.sent,
                ElementsAre(EMsgType::MSG_CL2GS_SERVER_TIME_REQUEST, EMsgType::MSG_CL2GS_ERROR_LOG_NOTIFY));
    EXPECT_EQ(manager.last->GetData<Wire::MSG_CL2GS_ERROR_LOG_NOTIFY>()->error_code, 17401);
    // Just one mask appears: the time request waits for its response, while the error notice goes
    // out without waiting.
    EXPECT_THAT(manager.masks, ElementsAre(EMsgType::MSG_GS2CL_SERVER_TIME_RESPONSE));
}

}  // namespace
