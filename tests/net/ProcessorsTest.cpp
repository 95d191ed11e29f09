/*
 * Checks the message processors without a network: messages go straight into a processor, time
 * moves by hand, and the outcome is read from what the fake connection sent, what the listener
 * heard and what the world complained about. ProcessorsTest holds these three and the common
 * steps; the fixtures derived from it add the processor under test. The order of Step, Send and
 * Receive is the scenario, because a processor acts on time only when a frame passes.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "net/ConnectionController.h"
#include "net/FakeConnection.h"
#include "net/TestListener.h"
#include "net/messages/GoogleProtocolBufMessage.h"
#include "net/messages/MessageFactory.h"
#include "net/messages/TransportMessages.h"
#include "net/processors/BigPackageProcessor.h"
#include "net/processors/KeepAliveProcessor.h"
#include "net/processors/NetMessageFlowMonitor.h"
#include "net/processors/TimeoutMessageMonitor.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/MessageIds.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/Store.h"

namespace NetSystem {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct ProcessorsTest : testing::Test {
    ProcessorsTest() { ConnectionController::RegisterMessage(); }

    /// One frame of this length.
    void Step(IMessagePreprocessor& processor, float seconds) {
        // The clock and the length given to Update have to agree, since a processor could measure
        // by either.
        world.Skip(seconds);
        processor.Update(connection, &listener, seconds);
    }
    void Receive(IMessagePreprocessor& processor, int id) {
        const MessagePtr message = MessageFactory::CreateMessage(id, {});
        processor.PreprocessReceivedMessage(connection, *message, &listener);
    }
    void Send(IMessagePreprocessor& processor, int id) {
        const MessagePtr message = GoogleProtocolBufMessage::Allocate(id);
        processor.PreprocessSendMessage(connection, *message);
    }

    // Declared first, so it exists before the connection and the listener and is destroyed after
    // them.
    Engine::TestWorld world;
    FakeConnection connection;
    TestListener listener;
};

struct BigPackageTest : ProcessorsTest {
    static constexpr int TestId = int(EMsgType::MSG_CL2GS_Test3);

    /// A message whose frame has this size.
    static MessagePtr MakeMessage(int totalSize) {
        // The name starts as long as the whole frame, and the surplus added by the header and the
        // field's own bytes is then cut off. This is exact while the shorter name needs as many
        // length bytes as the longer one. A size just above a point where a varint grows, such as
        // 2^21, would miss; 2'097'120 still lies below it.
        auto body = std::make_shared<Wire::MSG_CL2GS_Test3>();
        body->name1 = std::string(std::size_t(totalSize), '?');
        const int surplus = GoogleProtocolBufMessage::Allocate(TestId, body)->Header().TotalSize() - totalSize;
        // The letters repeat every 23 bytes, and a full piece of 1'048'510 bytes leaves a
        // remainder of 9. Full pieces joined in the wrong order therefore give a different text.
        for (std::size_t i = 0; i < body->name1.size(); ++i) body->name1[i] = char('a' + i % 23);
        body->name1.resize(std::size_t(totalSize - surplus));
        return GoogleProtocolBufMessage::Allocate(TestId, body);
    }
    // True means that the processor kept the package for itself, which holds for broken ones too.
    void Pass(const std::vector<MessagePtr>& packages) {
        for (const MessagePtr& package : packages)
            EXPECT_TRUE(processor.PreprocessReceivedMessage(connection, *package, &listener));
    }

    BigPackageProcessor processor;
};

TEST_F(BigPackageTest, SplitsWhatFitsNoFrameAndJoinsItAgain) {
    struct Case {
        int totalSize;
        std::vector<int> pieces;
    };
    int serial = 0;
    // A frame of 1'048'576 bytes still goes out whole, one byte more makes two pieces. The pieces
    // add up to the complete frame with its header: 1'048'510 + 67 = 1'048'577.
    for (const Case& c : {Case{1'048'576, {}}, Case{1'048'577, {1'048'510, 67}},
                          Case{2 * 1'048'510, {1'048'510, 1'048'510}}, Case{2'097'120, {1'048'510, 1'048'510, 100}}}) {
        const MessagePtr message = MakeMessage(c.totalSize);
        ASSERT_EQ(message->Header().TotalSize(), c.totalSize);
        connection.sent.clear();
        // True tells the caller that the pieces went out instead of the message; one that fits is
        // left to the normal way.
        EXPECT_EQ(processor.PreprocessSendMessage(connection, *message), !c.pieces.empty());
        ASSERT_EQ(connection.sent.size(), c.pieces.size());
        if (c.pieces.empty()) continue;

        // The processor serves all cases, and its serial counts only messages that were split. The
        // first case leaves it at 0, the others get 1, 2 and 3.
        ++serial;
        for (int i = 0; i < int(c.pieces.size()); ++i) {
            Message& sent = *connection.sent[std::size_t(i)];
            // A piece must pass untouched, or sending it would split it again without end.
            EXPECT_FALSE(processor.PreprocessSendMessage(connection, sent));
            const auto package = sent.GetData<Wire::MSG_BIG_PACKAGE>();
            EXPECT_EQ(package->msgId, TestId);
            EXPECT_EQ(package->endFlag, i + 1 == int(c.pieces.size()));
            EXPECT_EQ(package->totalSize, c.totalSize);
            EXPECT_EQ(package->serial, serial);
            EXPECT_EQ(package->index, i);
            EXPECT_EQ(package->size, c.pieces[std::size_t(i)]);
            EXPECT_EQ(int(package->data.size()), package->size);
        }
        listener.messages.clear();
        connection.sent.back()->GetData<Wire::MSG_BIG_PACKAGE>()->msgId = 0;  // the first piece names the message
        Pass(connection.sent);
        ASSERT_EQ(listener.messages.size(), 1u);
        EXPECT_EQ(listener.messages[0]->Serialize(), message->Serialize());
    }
}

TEST_F(BigPackageTest, ForgetsPiecesOfALostConnection) {
    const MessagePtr message = MakeMessage(1'100'000);
    processor.PreprocessSendMessage(connection, *message);
    Pass({connection.sent[0]});
    // Without this the first piece would still be waiting, and the complete set passed in below
    // would be joined behind it.
    processor.OnDisconnected(connection, DisconnectReason::Network);
    processor.OnConnected(connection);
    Pass(connection.sent);
    ASSERT_EQ(listener.messages.size(), 1u);
    EXPECT_EQ(listener.messages[0]->Serialize(), message->Serialize());
}

TEST_F(BigPackageTest, HangsUpOnAMessageWithoutAnEnd) {
    processor.PreprocessSendMessage(connection, *MakeMessage(1'100'000));
    // Rounded down, this is the number of full pieces that stay within the limit, so exactly one
    // more exceeds it.
    const std::size_t fitting = BigPackageProcessor::LargestMessage / Wire::MSG_BIG_PACKAGE::MaxDataSize;
    // Repeating the first piece gives a message whose end flag never comes. The copies share one
    // index, so it is the amount of data that ends it.
    Pass(std::vector(fitting, connection.sent[0]));
    EXPECT_FALSE(connection.disconnected);
    Pass({connection.sent[0]});
    EXPECT_EQ(connection.disconnected, DisconnectReason::Network);
}

TEST_F(BigPackageTest, DropsWhatItCannotRead) {
    auto package = std::make_shared<Wire::MSG_BIG_PACKAGE>();
    package->msgId = TestId;
    package->endFlag = true;
    // The stated size is larger than the data, negative, or zero with nothing to read.
    for (const auto& [size, data] : {std::pair{1000, "short"}, {-1, "the twelve bytes and a broken body"}, {0, ""}}) {
        package->size = size;
        package->data = data;
        Pass({GoogleProtocolBufMessage::Allocate(1002)});  // no body at all
        const MessagePtr message = MessageFactory::CreateMessage(1002, package->Serialize());
        Pass({message});
    }
    EXPECT_THAT(listener.messages, IsEmpty());
    // Six packages went in. The three without a body are dropped silently, as they name no message
    // to complain about; the other three bring one complaint each.
    EXPECT_THAT(world.complaints, testing::SizeIs(3));
    EXPECT_THAT(world.complaints, testing::Each(HasSubstr("CreateMessage failed !!!! msgId: 10007")));
}

struct KeepAliveTest : ProcessorsTest {
    // Each test starts on a connection that has just been made, with no keep-alive sent yet.
    KeepAliveTest() { processor.OnConnected(connection); }

    /// The numbers of the keep-alives that went out.
    std::vector<int> Sent() const {
        std::vector<int> numbers;
        for (const MessagePtr& message : connection.sent)
            numbers.push_back(int(message->GetData<Wire::MSG_SERVER_KEEP_ALIVE>()->sequentialNum));
        return numbers;
    }
    void Step(float seconds) { ProcessorsTest::Step(processor, seconds); }

    // Thirty seconds between questions, ten seconds to wait for an answer.
    KeepAliveProcessor processor{30, 10};
};

TEST_F(KeepAliveTest, AsksEveryHalfMinuteWhileTheServerAnswers) {
    for (int i = 1; i <= 3; ++i) {
        Step(0);
        // 29.9 seconds are too short for the next question, 30.1 are enough. The answer after
        // another nine seconds still comes within the ten allowed.
        Step(29.9f);
        EXPECT_THAT(Sent(), testing::SizeIs(i - 1));
        Step(0.2f);
        EXPECT_THAT(Sent(), testing::SizeIs(i));
        EXPECT_EQ(connection.keepAlive.KeepAliveSequence, std::uint32_t(i));
        Step(9);
        Receive(processor, 0);
    }
    EXPECT_THAT(Sent(), ElementsAre(1, 2, 3));
    EXPECT_THAT(world.complaints, IsEmpty());
    EXPECT_FALSE(connection.disconnected);
}

TEST_F(KeepAliveTest, HangsUpWhenNothingComesBack) {
    Step(0);
    Step(30);
    Step(0);
    Step(9.9f);
    EXPECT_FALSE(connection.disconnected);
    Step(0.2f);
    EXPECT_EQ(connection.disconnected, DisconnectReason::KeepAliveFail);
    EXPECT_THAT(world.complaints,
                ElementsAre(HasSubstr("(Fake)[Keep Alive] Not received keep alive package id 1 over 10 seconds")));
}

TEST_F(KeepAliveTest, TakesAnyMessageOfTheServerAsASignOfLife) {
    Step(0);
    Step(30);
    Step(0);
    // An ordinary message ends the wait, so the twenty seconds that follow do no harm. It does not
    // count as the answer, though: the next question complains that one was sent and none came
    // back, 1/0.
    Receive(processor, 10110);
    Step(20);
    EXPECT_FALSE(connection.disconnected);
    Step(0);
    Step(30);
    EXPECT_THAT(Sent(), ElementsAre(1, 2));
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("sequence number is not matched: s/r = 1/0")));

    Step(0);
    // A message marked as a timeout was made up on the client's side and proves nothing about the
    // server, so the wait of ten seconds runs on and ends the connection.
    const MessagePtr madeUp = MessageFactory::CreateMessage(10110, {});
    madeUp->IsTimeout = true;
    processor.PreprocessReceivedMessage(connection, *madeUp, &listener);
    Step(11);
    EXPECT_TRUE(connection.disconnected);
}

TEST_F(KeepAliveTest, AsksAtOnceOnRequest) {
    Step(0);
    processor.SendKeepAliveMessage();
    Step(1);
    EXPECT_THAT(Sent(), IsEmpty());  // it will ask anyway
    Step(30);
    Step(1);
    // The first question is out and unanswered by now; the request brings the second without
    // another thirty seconds of waiting.
    processor.SendKeepAliveMessage();
    Step(0);
    EXPECT_THAT(Sent(), ElementsAre(1, 2));
}

TEST_F(KeepAliveTest, KnowsByItsAnswerThatTheServerHasReadWhatWasSentBefore) {
    Step(0);
    Receive(processor, 10110);
    // Marks the moment of an order sent to the server. Its elapsed time tells the processor how
    // old a question must not be for its answer to prove that the order was read.
    const Core::Stopwatch order;
    Step(5);
    const auto isRead = [&] { return processor.HasServerRead(order.Elapsed()); };
    // Asking is also what makes the processor send a question in the next frame; the later calls
    // find it under way and add none.
    EXPECT_FALSE(isRead());
    Step(0);
    EXPECT_FALSE(isRead());
    Step(9);
    EXPECT_FALSE(isRead());
    EXPECT_THAT(Sent(), ElementsAre(1)) << "it is asked at once, and only once";
    Receive(processor, 0);
    EXPECT_TRUE(isRead());

    const Core::Stopwatch next;
    Step(1);
    // This arrives before the new question has gone out, so it can't end the wait for the answer.
    Receive(processor, 10110);
    EXPECT_FALSE(processor.HasServerRead(next.Elapsed()));
    Step(0);
    Step(0);
    Step(10);
    EXPECT_TRUE(connection.disconnected) << "what came before the question is no answer";
}

TEST_F(KeepAliveTest, KnowsItsAnswerAmongOtherTrafficOnASlowLine) {
    Step(0);
    const Core::Stopwatch order;
    Step(1);
    std::size_t answered = 0;
    bool isRead = false;
    // The first answer comes only when three questions are out, the second when four are. An
    // answer therefore belongs to an older question than the last one sent, and the processor has
    // to match them in order. Other traffic in each frame keeps the connection alive meanwhile.
    for (int frame = 0; frame < 20 && !isRead; ++frame) {
        isRead = processor.HasServerRead(order.Elapsed());
        Step(0.1f);
        Receive(processor, 10110);
        if (Sent().size() < answered + 3) continue;
        Receive(processor, 0);
        ++answered;
    }
    EXPECT_TRUE(isRead);
}

struct TimeoutTest : ProcessorsTest {
    static constexpr int Request = int(EMsgType::MSG_CL2GS_CASH_INFO_REQUEST);
    static constexpr int Response = int(EMsgType::MSG_GS2CL_CASH_INFO_RESPONSE);

    // In milliseconds, while Step counts in seconds.
    TimeoutMessageMonitor monitor{3000};
};

TEST_F(TimeoutTest, AnswersInPlaceOfASilentServer) {
    Send(monitor, Request);
    Send(monitor, Request);
    Step(monitor, 2.9f);
    EXPECT_THAT(listener.events, IsEmpty());
    // The time is now 3.3 and then 3.7 seconds, past the limit, but less than a second after the
    // look at 2.9. The look at 4.1 finds the request overdue.
    Step(monitor, 0.4f);
    Step(monitor, 0.4f);
    EXPECT_THAT(listener.events, IsEmpty());  // it looks about once a second
    Step(monitor, 0.4f);
    // Both requests are equally old, yet one look answers only one of them.
    ASSERT_THAT(listener.messages, testing::SizeIs(1));
    EXPECT_EQ(listener.messages[0]->MessageId, Response);
    EXPECT_TRUE(listener.messages[0]->IsTimeout);
    EXPECT_EQ(listener.messages[0]->GetData<Wire::MSG_GS2CL_CASH_INFO_RESPONSE>()->nResult,
              EErrorCode::eEC_General_TaskTimeOut);
    ASSERT_THAT(connection.sent, testing::SizeIs(1));
    const auto report = connection.sent[0]->GetData<Wire::MSG_CL2GS_ERROR_LOG_NOTIFY>();
    EXPECT_EQ(report->error_code, EErrorCode::eEC_General_TaskTimeOut);
    // The 4.1 seconds that passed are reported as whole seconds.
    EXPECT_THAT(report->error_info,
                HasSubstr("ResponseTimeOut, MessageID:" + std::to_string(Response) + ", WaitTime:4"));

    // The late answer is set against the request that already got a made-up one, so the other runs
    // out at the next look, at 5.2 seconds.
    Receive(monitor, Response);  // one request is still open
    Step(monitor, 1.1f);
    EXPECT_THAT(listener.messages, testing::SizeIs(2));
    Receive(monitor, Response);
    Step(monitor, 5);
    EXPECT_THAT(listener.messages, testing::SizeIs(2));
}

TEST_F(TimeoutTest, AnAnswerToTheSecondTryEndsTheFirst) {
    Send(monitor, Request);
    Step(monitor, 4);
    EXPECT_THAT(listener.messages, testing::SizeIs(1));
    Send(monitor, Request);
    // One real answer is enough here, although two requests went out: the first was settled by its
    // made-up answer before the second was sent.
    Receive(monitor, Response);
    Step(monitor, 5);
    EXPECT_THAT(listener.messages, testing::SizeIs(1));
}

TEST_F(TimeoutTest, LeavesOtherRequestsAlone) {
    // No answer is made up for this kind of request, however long it stays open.
    Send(monitor, int(EMsgType::MSG_CL2GS_LEVEL_UP_BUILDING_REQUEST));
    Step(monitor, 5);
    Send(monitor, Request);
    // A lost connection takes its open requests along; the new one starts with none.
    monitor.OnDisconnected(connection, DisconnectReason::Network);
    monitor.OnConnected(connection);
    Step(monitor, 5);
    EXPECT_THAT(listener.events, IsEmpty());
    EXPECT_THAT(connection.sent, IsEmpty());
}

TEST_F(TimeoutTest, StopsWhenTheListenerDisconnects) {
    Send(monitor, Request);
    Send(monitor, int(EMsgType::MSG_CL2GS_GUILD_GET_DATA_REQUEST));
    // The listener hangs up from inside the monitor's Update. The monitor must bear that its
    // requests are forgotten while it goes through them, and hand out nothing more.
    listener.received = [&](Message&) {
        connection.Disconnect();
        monitor.OnDisconnected(connection, DisconnectReason::User);
    };
    Step(monitor, 5);
    EXPECT_THAT(listener.messages, testing::SizeIs(1));
}

TEST_F(ProcessorsTest, FlowMonitorNamesLateResponsesOnce) {
    NetMessageFlowMonitor monitor;
    constexpr int Request = int(EMsgType::MSG_CL2GS_LEVEL_UP_BUILDING_REQUEST);
    Send(monitor, Request);
    Send(monitor, Request);
    Send(monitor, 10109);
    Receive(monitor, 10110);
    // The answered pair is gone, and the two equal requests share one entry.
    EXPECT_THAT(monitor.MonitoredNetworkState(), testing::SizeIs(1));
    Step(monitor, 5.5f);
    Step(monitor, 5.5f);
    // Eleven seconds bring a single complaint; 2/0 stands for two requests sent and no response
    // received.
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("Expected Response Message "
                                                        "MSG_GS2CL_LEVEL_UP_BUILDING_RESPONSE(13108), s/r = 2/0")));
    // One of the two is answered, so the entry stays and the wait for the other earns a complaint
    // of its own. The second response removes the entry.
    Receive(monitor, 13108);
    Step(monitor, 5.5f);
    EXPECT_THAT(world.complaints, testing::SizeIs(2));
    Receive(monitor, 13108);
    EXPECT_THAT(monitor.MonitoredNetworkState(), IsEmpty());

    Send(monitor, Request);
    Step(monitor, 60);
    monitor.OnDisconnected(connection, DisconnectReason::User);
    EXPECT_THAT(monitor.MonitoredNetworkState(), IsEmpty());
    EXPECT_THAT(world.complaints, testing::SizeIs(2));
}

}  // namespace
}  // namespace NetSystem
