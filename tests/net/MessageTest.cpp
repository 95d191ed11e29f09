/*
 * Checks messages on their way between bytes and objects: the header, the fixed layout of the
 * transport messages, the factory that picks a class by message id, and the pool that takes used
 * messages back. The factory can only build ids that were registered, which the fixture sees to
 * before each of its tests. Two small tests of fleet sums and protocol versions stand at the end.
 */
#include "net/messages/Message.h"

#include <fmt/format.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "net/ConnectionController.h"
#include "net/messages/GoogleProtocolBufMessage.h"
#include "net/messages/MessageFactory.h"
#include "net/messages/ProtocolExtension.h"
#include "net/messages/TransportMessages.h"
#include "protocol/messages/MessageIds.h"
#include "protocol/messages/Records.h"
#include "protocol/messages/Session.h"

namespace NetSystem {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

std::string Hex(std::string_view bytes) {
    std::string text;
    for (const unsigned char byte : bytes) text += fmt::format("{:02x} ", byte);
    return text;
}

TEST(Header, LiesInTwelveBytes) {
    std::string bytes;
    Header(13107, 20).Serialize(bytes);
    // The length includes the header: 20 bytes of content and 12 of header make 32, which is hex
    // 20. 13107 is hex 3333, and the low byte comes first throughout.
    EXPECT_EQ(Hex(bytes), "20 00 00 00 33 33 01 00 01 00 00 00 ");

    // The explicit 12 is needed because the literal contains zero bytes and would otherwise end at
    // the first one. The bytes 77 27 read as 0x2777, which is 10103, and 02 01 as 0x0102, which is
    // 258.
    const std::string foreign("\x0c\0\0\0\x77\x27\5\0\x02\x01\x09\0", 12);
    const auto header = Header::Deserialize(foreign);
    EXPECT_EQ(header.ContentSize(), 0);
    EXPECT_EQ(header.MessageId(), 10103);
    EXPECT_EQ(header.ServerType(), 5);
    EXPECT_EQ(header.ServerId(), 258);
    EXPECT_EQ(header.ReserveBytes(), 9);
    bytes.clear();
    header.Serialize(bytes);
    // Serialize does not write back what was read: server type 5 and id 258 both become 1, and the
    // reserve bytes become 0.
    EXPECT_EQ(Hex(bytes), "0c 00 00 00 77 27 01 00 01 00 00 00 ");

    EXPECT_THROW(Header::Deserialize(foreign.substr(1)), std::invalid_argument);
}

TEST(TransportMessages, HaveAFixedLayout) {
    Wire::MSG_SERVER_KEEP_ALIVE keepAlive;
    // Four different bytes, so a wrong byte order would show.
    keepAlive.sequentialNum = 0x01020304;
    EXPECT_EQ(Hex(keepAlive.Serialize()), "04 03 02 01 ");
    EXPECT_EQ(Wire::MSG_SERVER_KEEP_ALIVE::Deserialize(keepAlive.Serialize())->sequentialNum, 0x01020304u);

    Wire::MSG_CL2GS_REGIST regist;
    regist.usServerType = 1;
    regist.uServerId = 2;
    regist.uValidate = 3;
    // The port fills two bytes and two zeros follow, so the address starts at a multiple of four.
    // Its low byte comes first, which puts 7f 00 00 01 on the wire.
    regist.netAddr = {.u16Port = 0x1234, .u32Ip = 0x0100007f};
    EXPECT_EQ(Hex(regist.Serialize()), "01 00 00 00 02 00 00 00 03 00 00 00 34 12 00 00 7f 00 00 01 ");
    const auto copy = Wire::MSG_CL2GS_REGIST::Deserialize(regist.Serialize());
    EXPECT_EQ(copy->Serialize(), regist.Serialize());
    // A try block instead of EXPECT_THROW, because the text counts too: the layout has 20 bytes,
    // and one less makes the 19 in the message.
    try {
        Wire::MSG_CL2GS_REGIST::Deserialize(regist.Serialize().substr(1));
        FAIL();
    } catch (const std::invalid_argument& error) {
        EXPECT_STREQ(error.what(), "MSG_CL2GS_REGIST:Deserialize length not enougth !!! length: 19");
    }

    Wire::MSG_BIG_PACKAGE package;
    package.msgId = 13107;
    package.endFlag = true;
    package.totalSize = 2'000'000;
    package.serial = 4;
    package.index = 1;
    package.size = 3;
    package.data = "abc";
    // The id and the end flag take two bytes each, then come four numbers of four bytes and the
    // data. 2'000'000 is hex 1e8480 and appears as 80 84 1e 00.
    EXPECT_EQ(Hex(package.Serialize()), "33 33 01 00 80 84 1e 00 04 00 00 00 01 00 00 00 03 00 00 00 61 62 63 ");
    EXPECT_EQ(Wire::MSG_BIG_PACKAGE::Deserialize(package.Serialize())->Serialize(), package.Serialize());
    EXPECT_THROW(Wire::MSG_BIG_PACKAGE::Deserialize("too short"), std::invalid_argument);
}

struct MessageTest : testing::Test {
    // Members are built before the constructor body runs, so the world already exists when the ids
    // are registered.
    MessageTest() { ConnectionController::RegisterMessage(); }
    Engine::TestWorld world;
};

TEST_F(MessageTest, IsMadeOfWhatArrives) {
    const auto request = std::make_shared<Wire::MSG_CL2GS_USERINFO_REQUEST>();
    request->un64PlayerId = 7;
    const MessagePtr sent = GoogleProtocolBufMessage::Allocate(int(EMsgType::MSG_CL2GS_USERINFO_REQUEST), request);

    const MessagePtr received = MessageFactory::CreateMessage(sent->Header(), sent->Serialize());
    EXPECT_EQ(received->MessageId, 10105);
    EXPECT_EQ(received->GetData<Wire::MSG_CL2GS_USERINFO_REQUEST>()->un64PlayerId, 7u);
    // Asking for another class than the message holds throws rather than giving null.
    EXPECT_THROW(received->GetData<Wire::MSG_CL2GS_ENTER_GAME_REQUEST>(), Engine::WrongDataType);

    const MessagePtr transport = MessageFactory::CreateMessage(0, std::string_view("\1\0\0\0", 4));
    EXPECT_EQ(transport->GetData<Wire::MSG_SERVER_KEEP_ALIVE>()->sequentialNum, 1u);

    // Without content a message keeps its id but has no data, and then asking for a class gives
    // null instead of throwing, even one that does not belong to the id.
    for (const int id : {0, 10105}) {
        const MessagePtr empty = MessageFactory::CreateMessage(Header(id, 0), {});
        EXPECT_EQ(empty->MessageId, id);
        EXPECT_EQ(empty->GetData<Wire::MSG_CL2GS_USERINFO_REQUEST>(), nullptr);
    }
    // An unknown id gives a null message and a complaint here, whereas GetMessageType throws.
    EXPECT_FALSE(MessageFactory::CreateMessage(10000, {}));
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("unknown message id: 10000")));
    EXPECT_THROW(MessageFactory::GetMessageType(10000), std::out_of_range);
}

TEST_F(MessageTest, KeepsTheFirstClassOfAnId) {
    // The fixture has already registered 10105 for the user info request, so this second
    // registration must change nothing.
    MessageFactory::RegisterProtocolBufferMessage(10105, Wire::MSG_CL2GS_ENTER_GAME_REQUEST::Schema);
    EXPECT_EQ(MessageFactory::GetMessageType(10105).schema, &Wire::MSG_CL2GS_USERINFO_REQUEST::Schema);
}

TEST_F(MessageTest, ReturnsToItsPoolWithoutItsPast) {
    const auto body = std::make_shared<Wire::MSG_CL2GS_USERINFO_REQUEST>();
    const Message* place = nullptr;
    {
        const MessagePtr message = GoogleProtocolBufMessage::Allocate(10105, body);
        message->OnSend = Engine::Callback<void(Message&)>::Unowned([](Message&) {});
        message->IsTimeout = true;
        // Asks for the header while the id is 10105, so that one left over from this use would
        // show in the last check.
        message->Header();
        place = message.Get();
        // The test and the message each hold the body. Once the message is back in the pool only
        // the test may hold it, or pooled messages would keep old bodies alive.
        EXPECT_EQ(body.use_count(), 2);
    }
    EXPECT_EQ(body.use_count(), 1);
    const MessagePtr next = GoogleProtocolBufMessage::Allocate(10103);
    // The same address proves that the object was reused; without that the checks below would say
    // nothing.
    ASSERT_EQ(next.Get(), place);
    EXPECT_EQ(next->Data, nullptr);
    EXPECT_FALSE(next->OnSend);
    EXPECT_FALSE(next->IsTimeout);
    EXPECT_EQ(next->Header().MessageId(), 10103);
}

TEST(ProtocolExtension, SumsUpFleets) {
    Wire::Army army;
    EXPECT_EQ(ProtocolExtension::GetTotalPower(army), 0);
    // Powers of 1 and 20 add up to 21 and sizes of 2 and 40 to 42, so mixing up the two fields
    // would show.
    for (const int number : {1, 20}) {
        army.fleets.push_back(std::make_shared<Wire::Fleet>());
        army.fleets.back()->shipPower = number;
        army.fleets.back()->fleetSize = 2 * number;
    }
    EXPECT_EQ(ProtocolExtension::GetTotalPower(army), 21);
    EXPECT_EQ(ProtocolExtension::GetTotalFleetSize(army), 42);
}

TEST(ProtocolVersion, MatchesWhateverItsDate) {
    // Both hashes must agree, while the creation time plays no part.
    const ProtocolVersion version{.HashCode = "a", .CommonHashCode = "b", .CreatedTime = "2019"};
    EXPECT_TRUE(version.Match({.HashCode = "a", .CommonHashCode = "b", .CreatedTime = "2020"}));
    EXPECT_FALSE(version.Match({.HashCode = "a", .CommonHashCode = "c", .CreatedTime = "2019"}));
    EXPECT_FALSE(version.Match({.HashCode = "c", .CommonHashCode = "b", .CreatedTime = "2019"}));
}

}  // namespace
}  // namespace NetSystem
