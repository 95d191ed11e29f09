/*
 * Checks the keys of registered types and the serializer that reads and writes values by key. A
 * key is the position of a type in Protocol::Registry, which is sorted by name, so adding or
 * renaming a type shifts the keys behind it. KeyOf turns a name into a key, and the tests pass
 * that key on with a value that is a shared record, a boxed number or nothing.
 */
#include "protocol/ProtocolSerializer.h"

#include <gtest/gtest.h>

#include "protocol/codec/Registry.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/MessageIds.h"
#include "protocol/messages/Session.h"

namespace {

using Value = ProtocolSerializer::Value;
using Box = ProtocolSerializer::Box;

const ProtocolSerializer serializer;

// Gives -1 for a name outside the registry, as GetKeyImpl does for a schema without a key.
int KeyOf(std::string_view name) {
    const auto found = std::ranges::find(Protocol::Registry, name, &Protocol::Schema::name);
    return found == Protocol::Registry.end() ? -1 : serializer.GetKeyImpl(*found);
}

TEST(Registry, GivesEachTypeItsKey) {
    struct Case {
        int key;
        const char* name;
    };
    for (const Case& c : {
             Case{0, "google.protobuf.DescriptorProto"},
             Case{7, "google.protobuf.FieldDescriptorProto.Label"},
             Case{24, "google.protobuf.UninterpretedOption.NamePart"},
             Case{25, "ProtocolDefine.AbilityInfo"},
             Case{70, "ProtocolDefine.ClientProtocolTag"},
             Case{140, "ProtocolDefine.MonthPass"},  // letters count the same in both cases
             Case{141, "ProtocolDefine.MSG_BS2CL_BATTLE_CREATE_INTERFACE_NOTIFY"},
             Case{177, "ProtocolDefine.MSG_CL2GS_CANCEL_BUILD_POWER_TOWER_REQUEST"},  // _ comes before letters
             Case{178, "ProtocolDefine.MSG_CL2GS_CANCEL_BUILDING_REQUEST"},
             Case{924, "ProtocolDefine.ScrollingText.Type"},
             Case{963, "ProtocolDefine.WonderReport"},
             Case{-1, "ProtocolDefine.EErrorCode"},
         })
        EXPECT_EQ(KeyOf(c.name), c.key) << c.name;
    EXPECT_EQ(Protocol::Registry.size(), 964u);
    for (std::size_t key = 0; key < Protocol::Registry.size(); ++key)
        ASSERT_EQ(serializer.GetKeyImpl(Protocol::Registry[key]), static_cast<int>(key));
    const Protocol::Schema number{"int", -1, false};
    EXPECT_EQ(serializer.GetKeyImpl(&number), -1);
    EXPECT_THROW(serializer.GetKeyImpl(nullptr), std::invalid_argument);
}

TEST(Registry, FindsMessagesByTheirId) {
    EXPECT_EQ(Protocol::FindMessage(static_cast<int>(EMsgType::MSG_GS2CL_LOAD_SPACE_RESPONSE)),
              &Wire::MSG_GS2CL_LOAD_SPACE_RESPONSE::Schema);
    EXPECT_EQ(Protocol::FindMessage(static_cast<int>(EMsgType::MSG_SERVER_KEEP_ALIVE)), nullptr);
    // Records without a message id carry -1, as the next check shows, yet a search for -1 must not
    // return one of them.
    EXPECT_EQ(Protocol::FindMessage(-1), nullptr);
    EXPECT_EQ(Protocol::FindRecord("MSG_GS2CL_PORT_ITEM_LIST_NOTIFY")->messageId, -1);
    EXPECT_EQ(Protocol::Messages.size(), 720u);
}

TEST(ProtocolSerializer, ReadsAndWritesRecordsByKey) {
    const int key = KeyOf("ProtocolDefine.ItemInfo");
    const auto item = std::make_shared<Wire::ItemInfo>();
    item->id = 7;
    std::string bytes;
    serializer.Serialize(key, item, bytes);
    EXPECT_EQ(bytes, "\x08\x07");

    std::string_view reader = "\x10\x02";
    // A given record is filled in place and returned: id keeps its 7 because the body brings only
    // amount. Without a record a new one is made, even from an empty body. The reader moves past
    // what was read.
    EXPECT_EQ(std::get<std::shared_ptr<Protocol::Object>>(serializer.Deserialize(key, item, reader)), item);
    EXPECT_TRUE(item->id == 7 && item->amount == 2 && reader.empty());
    reader = "";
    EXPECT_NE(std::get<std::shared_ptr<Protocol::Object>>(serializer.Deserialize(key, {}, reader)), nullptr);
}

TEST(ProtocolSerializer, ReadsAndWritesBoxedEnumerations) {
    const int key = KeyOf("ProtocolDefine.ScrollingText.Type");
    std::string bytes;
    // The box holds a bare number and not its enumeration, so a value of another type passes as
    // long as the number fits the key.
    serializer.Serialize(key, Box(static_cast<std::int32_t>(Wire::PlayerCityWorkingType::CONSTRUCT)), bytes);
    EXPECT_EQ(bytes, "\x08\x01");
    // Reading is not the mirror of writing: Serialize puts the tag 08 before the number, while
    // Deserialize expects the number alone. It takes 02 and leaves 08, which the next call reads
    // as the value 8 and refuses.
    std::string_view reader = "\x02\x08";
    EXPECT_EQ(serializer.Deserialize(key, {}, reader), Value(Box(2)));
    EXPECT_EQ(reader, "\x08");
    EXPECT_THROW(serializer.Deserialize(key, {}, reader), Protocol::Error) << "no such value";
}

TEST(ProtocolSerializer, RefusesValuesThatDoNotFitTheirKey) {
    const int record = KeyOf("ProtocolDefine.ItemInfo");
    const int enumeration = KeyOf("ProtocolDefine.ScrollingText.Type");
    std::string bytes;
    // For a record key, nothing, another record type and a number are refused. For an enumeration
    // key, nothing and a 64-bit number are, since the box must hold 32 bits.
    for (const auto& [key, value] : {std::pair<int, Value>{record, {}},
                                     {record, std::make_shared<Wire::Reward>()},
                                     {record, Box(1)},
                                     {enumeration, {}},
                                     {enumeration, Box(std::int64_t{1})}})
        EXPECT_THROW(serializer.Serialize(key, value, bytes), Protocol::Error) << key << ", value " << value.index();
    EXPECT_EQ(bytes, "");

    // Unlike a wrong value, a key outside the registry is no error: nothing is written, the reader
    // stays where it was and the result is empty. The last valid key is 963.
    for (const int key : {-129, -1, 964, 1024}) {
        std::string_view reader = "\x08\x01";
        serializer.Serialize(key, Box(1), bytes);
        EXPECT_EQ(serializer.Deserialize(key, {}, reader), Value()) << key;
        EXPECT_EQ(reader.size(), 2u) << key;
    }
    EXPECT_EQ(bytes, "");
}

}  // namespace
