/*
 * Sends messages through the binary serializer and back over streams in memory, and checks both
 * the bytes and what is read from them. FrameOf turns a message into one frame, a head followed by
 * the body, and the tests join or alter such frames before DoDeserialize reads them. A frame with
 * unusable content is dropped and the next can still be read, while an impossible size ends the
 * link.
 */
#include <gmock/gmock.h>

#include <sstream>

#include "battle/TestBattle.h"
#include "battle/driver/hosting/BattleServerMessageSerializer.h"

namespace BattleRunnerModule {
namespace {

using GameLogic::LoggedBy;
using testing::HasSubstr;

std::string FrameOf(const BattleServerMessage& message) {
    BinaryBattleServerMessageSerializer serializer;
    std::ostringstream stream;
    const int size = message.DoSerialize(stream, &serializer);
    EXPECT_EQ(size, std::ssize(stream.str()));
    return stream.str();
}

TEST(BattleServerMessageTest, EveryMessageArrivesAsItWasSent) {
    // The length is given because the bytes begin with a zero, where a plain literal would already
    // end.
    const std::string bytes("\0\xFF\x0A", 3), longText(20000, 'x');
    const std::vector<BattleServerMessage> messages{
        BattleServerMessage(MessageID::ComparedAck, MessageAck{2}),
        *ConstantMessage::KeepAlive,
        BattleServerMessage(MessageID::RegisterClient, RegisterDevice{"10.0.0.1:7777", "艦", "OS", "tag", -4}),
        BattleServerMessage(MessageID::ExecuteBundle,
                            ExecuteBundleInput{bytes, "in", 5, 10, "sea", 3, longText, "n", true}),
        BattleServerMessage(MessageID::ReportResult, ExecuteBundleOutput{"log", "a", "", bytes, 2, 85.4f, "n", true}),
        BattleServerMessage(MessageID::TableSettingSync,
                            TableSettingSync{{{"Ship.bytes", "1\t2"}, {"Skill.bytes", ""}}}),
        BattleServerMessage(MessageID::ReportResult),
    };
    std::stringstream link;
    // The frames lie back to back, so each read has to take exactly its own bytes or the following
    // ones fail too.
    for (const BattleServerMessage& message : messages) link << FrameOf(message);

    BinaryBattleServerMessageSerializer serializer;
    for (const BattleServerMessage& sent : messages) {
        const auto received = serializer.DoDeserialize(link);
        ASSERT_TRUE(received);
        EXPECT_EQ(received->Id(), sent.Id());
        EXPECT_TRUE(received->data == sent.data) << int(sent.Id());
        // A received KeepAlive is the shared constant itself and not a copy, so comparing the
        // pointers is enough to know it.
        EXPECT_EQ(received == ConstantMessage::KeepAlive, sent.Id() == MessageID::KeepAlive);
    }
}

TEST(BattleServerMessageTest, OneThreadWritesWhileAnotherReads) {
    /// In place of a second thread, something is sent before each piece that arrives.
    struct BusyLink : std::stringbuf {
        using std::stringbuf::stringbuf;
        // Writes with the serializer that is in the middle of reading. If both directions shared a
        // buffer, the long text would arrive damaged.
        std::streamsize xsgetn(char* bytes, std::streamsize count) override {
            std::ostringstream sent;
            serializer.DoSerialize(sent, BattleServerMessage(MessageID::MessageAck, MessageAck{1}));
            return std::stringbuf::xsgetn(bytes, count);
        }
        BinaryBattleServerMessageSerializer serializer;
    };
    const std::string longText(200'000, 'x');
    BusyLink link(FrameOf(BattleServerMessage(MessageID::ReportResult, ExecuteBundleOutput{.logAllText = longText})));
    std::istream stream(&link);
    const auto received = link.serializer.DoDeserialize(stream);
    ASSERT_TRUE(received);
    EXPECT_EQ(received->Data<ExecuteBundleOutput>()->logAllText, longText);
}

TEST(BattleServerMessageTest, AFrameFollowsThePublishedFormat) {
    using std::string_literals::operator""s;
    const std::string frame = FrameOf(BattleServerMessage(MessageID::ComparedAck, MessageAck{2}));
    // The s suffix keeps the zero bytes, at which a plain literal would be cut off. The comparison
    // starts after the first four bytes.
    EXPECT_EQ(frame.substr(4, 8), "\5\0\1\0\1\0\0\0"s);
    EXPECT_EQ(frame.substr(12, 22), "\0\1\0\0\0\xFF\xFF\xFF\xFF\1\0\0\0\0\0\0\0\x0C\2\0\0\0"s);
    // A class with one member of the primitive type Int32 in library 2, its value, and the end.
    EXPECT_TRUE(
        frame.ends_with("\5\4\0\0\0\x1D"
                        "BattleRunnerModule.MessageAck\1\0\0\0\x0AResultCode\0\x08\2\0\0\0\2\0\0\0\x0B"s));
}

TEST(BattleServerMessageTest, AFrameThatIsDroppedDoesNotTakeTheNextWithIt) {
    const std::string good = FrameOf(BattleServerMessage(MessageID::MessageAck, MessageAck{1}));
    std::string foreignClass = good;
    // Changing one letter keeps the length, so the frame's size still holds and only its class is
    // unknown.
    foreignClass[foreignClass.find("MessageAck")] = 'X';
    // The other two carry an id of 9 and a body whose class does not belong to ExecuteBundle.
    for (const std::string& dropped : {FrameOf(BattleServerMessage(MessageID(9), MessageAck{1})), foreignClass,
                                       FrameOf(BattleServerMessage(MessageID::ExecuteBundle, MessageAck{1}))}) {
        std::istringstream link(dropped + good);
        BinaryBattleServerMessageSerializer serializer;
        LoggedBy([&] { EXPECT_FALSE(serializer.DoDeserialize(link)); });
        const auto next = serializer.DoDeserialize(link);
        ASSERT_TRUE(next);
        EXPECT_EQ(next->Data<MessageAck>()->ResultCode, 1);
        EXPECT_FALSE(next->Data<RegisterDevice>());
    }
}

TEST(BattleServerMessageTest, AnImpossibleSizeEndsTheLink) {
    // 11 is one less than the 12 bytes that stand before a frame's body. The two large sizes are
    // refused from the head alone, as nothing follows it here.
    for (const int size : {-1, 0, 11, std::numeric_limits<int>::max(), 200'000'000}) {
        std::stringstream link;
        BattleServerMessageSerializer::WriteHead(link, {.Size = size, .MessageId = 6});
        EXPECT_THAT(LoggedBy([&] { EXPECT_FALSE(BinaryBattleServerMessageSerializer().DoDeserialize(link)); }),
                    HasSubstr("frame"));
        EXPECT_TRUE(link.fail()) << size;
    }
}

TEST(BattleServerMessageTest, ATagKeepsTheFirstLettersAndDigits) {
    RegisterDevice device;
    device.MakeTag();
    EXPECT_EQ(device.DeviceTag, "_");
    device.DeviceInfo = "Model 7 Plus 2024";
    device.OSInfo = "OS 12.1 (build 3)";
    device.MakeTag();
    // Each part loses what is neither letter nor digit and then keeps ten characters:
    // Model7Plus2024 becomes Model7Plus, and OS121build3 becomes OS121buil.
    EXPECT_EQ(device.DeviceTag, "Model7Plus_OS121buil");
}

}  // namespace
}  // namespace BattleRunnerModule
