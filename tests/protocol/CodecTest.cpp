/*
 * Checks the translation between message objects, their binary bodies and a readable text form.
 * Many cases start from text: Protocol::FromText builds the expected object, and Encode or Decode
 * must agree with bytes written out by hand, so the text reader is exercised along with the codec.
 * Other cases build messages in memory to pin down which fields count as present, what is refused,
 * how long decoded records live and how many allocations a call makes. The last tests turn to the
 * names of enumerations and the text form itself.
 */
#include "protocol/codec/Codec.h"

#include <gtest/gtest.h>

#include "core/collections/EnumCache.h"
#include "protocol/Allocations.h"
#include "protocol/codec/Registry.h"
#include "protocol/codec/Text.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/WorldMap.h"

namespace {

/// "08 00" as the bytes that it names.
std::string Bytes(std::string_view hex) {
    std::string bytes;
    // Each step of 3 passes two digits and the space behind them, so "08 00" is read at positions
    // 0 and 3. An empty text gives no bytes, which the cases with an empty body rely on.
    for (std::size_t i = 0; i + 1 < hex.size(); i += 3)
        bytes += static_cast<char>(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16));
    return bytes;
}

TEST(Codec, WritesWhatServersExpect) {
    struct Case {
        const char* text;
        const char* body;
    };
    // A tag is the field number times 8 plus the wire type, itself written as a varint: 98 06 is
    // 24 + 6 * 128 = 792, which is field 99 as a number. Fields go out by number and not in the
    // order of the text, so nResult comes last and unknown bytes follow the known fields. A
    // negative number is extended to 64 bits and takes ten bytes, and an empty but present record
    // still costs its tag and a length of 0.
    for (const Case& c : {
             Case{"MSG_CL2GS_LOAD_WORKS_BUREAU_REQUEST {}", ""},
             Case{"MSG_CL2GS_ALLOCATE_WORKS_BUREAU_REQUEST { worksPolicy: 0 }", "08 00"},
             Case{"MSG_CL2GS_ALLOCATE_WORKS_BUREAU_REQUEST { worksPolicy: -1 }", "08 ff ff ff ff ff ff ff ff ff 01"},
             Case{"MSG_GS2CL_LOAD_WORKS_BUREAU_RESPONSE { nResult: 1 workerCount: 3 worksPolicy: 2 }",
                  "08 02 10 03 98 06 01"},
             Case{"ScheduleInfo { uId: 5 type: 8 state: 7 state: 3 guildHelpFlag: true }",
                  "08 05 10 08 30 07 30 03 38 01"},
             Case{"ScheduleInfo { ?: \"\\xa0\\x06\\x07\" uId: 5 }", "08 05 a0 06 07"},
             Case{"PlayerCityWorking { type: REMOVE schedule {} }", "10 03 1a 00"},
         }) {
        EXPECT_EQ(Protocol::Encode(*Protocol::FromText(c.text)), Bytes(c.body)) << c.text;
        // The way back compares whole objects, so a field that is wrongly marked as present or
        // absent should fail here even if its value reads the same.
        EXPECT_EQ(*Protocol::Decode(Protocol::FromText(c.text)->Type(), Bytes(c.body)), *Protocol::FromText(c.text))
            << c.text;
    }
}

TEST(Codec, ReadsEveryFormThatPeersMaySend) {
    struct Case {
        const char* name;
        const char* body;
        const char* expected;
    };
    // Field 6 is a list that is written one element at a time, with tag 30, but must also be read
    // packed, with tag 32 and a length. Both forms may be mixed in one body, and the elements keep
    // the order in which they arrive. Unknown fields 101 and 100 stay in that order too, instead
    // of being sorted.
    for (const Case& c : {
             Case{"packed list", "32 02 07 03 38 01", "ScheduleInfo { state: 7 state: 3 guildHelpFlag: true }"},
             Case{"list in pieces", "30 07 08 01 30 03 32 01 09", "ScheduleInfo { uId: 1 state: 7 state: 3 state: 9 }"},
             Case{"later number wins", "08 01 08 02", "ScheduleInfo { uId: 2 }"},
             Case{"unknown fields keep their order", "a8 06 02 08 01 a0 06 01",
                  "ScheduleInfo { uId: 1 ?: \"\\xa8\\x06\\x02\\xa0\\x06\\x01\" }"},
         })
        EXPECT_EQ(Protocol::ToText(*Protocol::Decode<Wire::ScheduleInfo>(Bytes(c.body))),
                  Protocol::ToText(*Protocol::FromText(c.expected)))
            << c.name;
}

TEST(Codec, MergesRecordsAndByteStringsThatArriveTwice) {
    // The body holds field 1 twice. The second record is merged into the first: uId 1 gives way to
    // 5, type 2 stays because the second does not mention it, and state 8 is added behind 7.
    const auto notify =
        Protocol::Decode<Wire::MSG_GS2CL_MODIFY_SCHEDULE_NOTIFY>(Bytes("0a 06 08 01 10 02 30 07 0a 04 08 05 30 08"));
    EXPECT_EQ(notify->schedule->uId, 5);
    EXPECT_EQ(notify->schedule->type, 2);
    EXPECT_EQ(notify->schedule->state, (std::vector{7, 8}));

    // Byte strings join on a second arrival, whereas a number is replaced.
    EXPECT_EQ(Protocol::Decode<Wire::MessageInfo>(Bytes("12 01 61 12 01 62"))->content, "ab");
}

TEST(Codec, RefusesBrokenBodies) {
    std::string deepRecord;
    // Built from the inside out: each round wraps what exists so far in one more record, giving
    // 200 levels.
    for (int i = 0; i < 200; ++i) {
        std::string outer = "\x1a";  // a type in a type
        // Writes the length as a varint, lowest seven bits first. The comma makes the condition
        // append a byte before it tests whether more follow: a size of 200 gives c8, is shifted to
        // 1, and then gives 01.
        for (std::size_t size = deepRecord.size();
             outer += static_cast<char>(size > 127 ? size | 0x80 : size), size > 127;)
            size >>= 7;
        deepRecord = outer + deepRecord;
    }
    struct Case {
        const char* name;
        const char* type;
        std::string body;
    };
    // Each body breaks one rule, and each must end in Protocol::Error rather than in a read past
    // the end. A varint has at most ten bytes, and the one without end has eleven. The length ff
    // ff ff ff 0f is 4294967295, which would wrap around if added to a 32-bit position. The byte
    // 7b opens a group of field 15, so 100000 of them, like the nested records, would exhaust the
    // stack of a reader that recursed without a limit.
    for (const Case& c : {
             Case{"ends inside a tag", "ScheduleInfo", Bytes("98")},
             Case{"ends inside a number", "ScheduleInfo", Bytes("08 80")},
             Case{"ends inside a float", "AbilityInfo", Bytes("1d 00 00 80")},
             Case{"number without end", "ScheduleInfo", Bytes("08 ff ff ff ff ff ff ff ff ff ff 01")},
             Case{"field number 0", "ScheduleInfo", Bytes("00 01")},
             Case{"text longer than the body", "MSG_CL2LG_LOGIN_REQUEST", Bytes("12 05 61")},
             Case{"text of four gigabytes", "MSG_CL2LG_LOGIN_REQUEST", Bytes("12 ff ff ff ff 0f 61")},
             Case{"record longer than its parent", "MSG_GS2CL_MODIFY_SCHEDULE_NOTIFY", Bytes("0a 7f 08 01")},
             Case{"packed list longer than the body", "ScheduleInfo", Bytes("32 7f 01")},
             Case{"number inside a packed list cut off", "ScheduleInfo", Bytes("32 01 80 01")},
             Case{"number sent as a text", "ScheduleInfo", Bytes("0a 01 61")},
             Case{"record sent as a number", "MSG_GS2CL_MODIFY_SCHEDULE_NOTIFY", Bytes("08 01")},
             Case{"truth value 2", "ScheduleInfo", Bytes("38 02")},
             Case{"undeclared enumeration value", "PlayerCityWorking", Bytes("10 04")},
             Case{"negative enumeration value", "PlayerCityWorking", Bytes("10 ff ff ff ff ff ff ff ff ff 01")},
             Case{"unknown group without end", "ScheduleInfo", Bytes("a3 06 08 01")},
             Case{"groups without end in each other", "ScheduleInfo", std::string(100'000, '\x7b')},
             Case{"records without end in each other", "google.protobuf.DescriptorProto", deepRecord},
         })
        EXPECT_THROW(Protocol::Decode(*Protocol::FindRecord(c.type), c.body), Protocol::Error) << c.name;
}

TEST(Codec, WritesNothingOfAMessageThatCannotBeSent) {
    // This overload writes to a string of the caller, whose earlier content must survive a failed
    // call unchanged.
    std::string bytes = "before";
    Wire::PlayerCityWorking working;
    working.spaceId = 3;
    working.type = static_cast<Wire::PlayerCityWorkingType>(9);
    EXPECT_THROW(Protocol::Encode(working, bytes), Protocol::Error);

    Wire::MSG_GS2CL_LOAD_SPACE_RESPONSE response;
    // The valid record comes first, so the null pointer is met only after there was something to
    // write.
    response.spaces = {std::make_shared<Wire::PlayerCitySpace>(), nullptr};
    EXPECT_THROW(Protocol::Encode(response, bytes), Protocol::Error);
    EXPECT_EQ(bytes, "before");
}

TEST(Codec, WritesBodiesOfAnySize) {
    Wire::MSG_GS2CL_LOAD_SPACE_RESPONSE response;
    // Values up to 99999 need varints of one, two and three bytes, with the steps at 128 and
    // 16384.
    for (int i = 0; i < 100'000; ++i) response.unreceivedAreas.push_back(i);
    for (int i = 0; i < 1000; ++i) {
        response.spaces.push_back(std::make_shared<Wire::PlayerCitySpace>());
        response.spaces.back()->spaceId = i;
    }
    const auto copy = Protocol::Decode<Wire::MSG_GS2CL_LOAD_SPACE_RESPONSE>(Protocol::Encode(response));
    EXPECT_EQ(copy->unreceivedAreas, response.unreceivedAreas);
    // ASSERT ends the test on a wrong size, so the loop below never indexes past the end.
    ASSERT_EQ(copy->spaces.size(), 1000u);
    for (int i = 0; i < 1000; ++i) ASSERT_EQ(copy->spaces[static_cast<std::size_t>(i)]->spaceId, i);
}

TEST(Codec, FieldsKnowWhetherTheyArePresent) {
    Wire::MSG_LG2CL_LOGIN_RESPONSE answer;
    EXPECT_EQ(answer.nResult, 0);
    EXPECT_FALSE(answer.nResult.Specified());
    answer.nResult = EErrorCode::eEC_Success;
    EXPECT_TRUE(answer.nResult == EErrorCode::eEC_Success);
    // Withdrawing the mark is enough to drop nResult from the text, while the empty string stays
    // because assigning it marked it as present.
    answer.nResult.SetSpecified(false);
    answer.strLoginSession = "";
    EXPECT_EQ(Protocol::ToText(answer), "MSG_LG2CL_LOGIN_RESPONSE {\n  strLoginSession: \"\"\n}\n");

    // Taking over an absent value sends the default; copying the whole message copies absence.
    Wire::MSG_GS2CL_SERVER_TIME_RESPONSE time;
    time.nResult = answer.nResult;
    EXPECT_TRUE(time.nResult.Specified());
    EXPECT_FALSE(Wire::MSG_LG2CL_LOGIN_RESPONSE(answer).nResult.Specified());
}

TEST(Codec, AbsentFieldsReadAsTheDefaultOfTheSchema) {
    Wire::ResourceTileQuery query;
    EXPECT_TRUE(query.isSuper);
    EXPECT_EQ(Protocol::Encode(query), "");
    // Marking the field without assigning sends the default, here true as 08 01. Assigning does
    // both, which is why false appears as 10 00.
    query.isSuper.SetSpecified(true);
    query.isInGuildArea = false;
    EXPECT_EQ(Protocol::Encode(query), Bytes("08 01 10 00"));
    // An absent field reads as its default again and not as the false that was assigned before.
    query.isInGuildArea.SetSpecified(false);
    EXPECT_TRUE(query.isInGuildArea);
}

TEST(Codec, MembersOutsideTheBodyPlayNoRole) {
    Wire::MinerInfo miner;
    // RestTime is a plain member without a place in the body, so it is neither written nor
    // compared.
    miner.RestTime = 30;
    EXPECT_EQ(Protocol::Encode(miner), "");
    EXPECT_EQ(miner, Wire::MinerInfo());
}

TEST(Codec, ARecordOutlivesItsBody) {
    auto response = Protocol::Decode<Wire::MSG_GS2CL_LOAD_SPACE_RESPONSE>(Bytes("0a 02 08 01 0a 02 08 02"));
    // The records of a list share one allocation, as the allocation test below counts, so a
    // pointer to the second one has to keep that memory alive after the message is gone. Asking
    // for a type that the record does not have gives a null pointer.
    const Engine::DataPtr second = response->spaces[1];
    response.reset();
    EXPECT_EQ(Engine::TakeData<Wire::PlayerCitySpace>(second).spaceId, 2);
    EXPECT_EQ(Engine::DataAs<Wire::PlayerCityBuilding>(second), nullptr);
}

TEST(Codec, AllocatesOnlyWhatItKeeps) {
    // The difference is computed while the result still exists, so the count covers the call and
    // what it returns.
    const auto count = [](auto work) {
        const int before = Allocations();
        const auto result = work();
        return Allocations() - before;
    };
    Wire::MSG_GS2CL_LOAD_SPACE_RESPONSE response;
    EXPECT_EQ(count([&] { return Protocol::Encode(response); }), 0);
    EXPECT_EQ(count([&] { return Protocol::Decode<Wire::MSG_GS2CL_LOAD_SPACE_RESPONSE>(""); }), 1) << "the message";

    for (int i = 0; i < 20; ++i) {
        response.spaces.push_back(std::make_shared<Wire::PlayerCitySpace>());
        response.receivedAreas.push_back(i);
    }
    // Twenty empty records alone take at least 40 bytes, too many for the in-place storage of a
    // std::string in the common libraries, so one allocation is expected. The count of 4 for
    // reading must not grow with the number of records.
    const std::string body = Protocol::Encode(response);
    EXPECT_EQ(count([&] { return Protocol::Encode(response); }), 1) << "the body";
    EXPECT_EQ(count([&] { return Protocol::Decode<Wire::MSG_GS2CL_LOAD_SPACE_RESPONSE>(body); }), 4)
        << "the message, two lists, and the records of one";
}

TEST(Enumerations, KnowTheirNames) {
    EXPECT_EQ(Core::EnumName(EErrorCode::eEC_WorksBureau_NoBuilding), "eEC_WorksBureau_NoBuilding");
    EXPECT_EQ(Core::EnumName(Wire::PlayerCityWorkingType::REMOVE), "REMOVE");
    EXPECT_EQ(Core::EnumName(Wire::ScrollingText::Type::PLAIN_TEXT), "PLAIN_TEXT");
    // eBEGIN and eCITY are two names of one value, so the search by name has to know both.
    EXPECT_EQ(Core::EnumFromName<EAbilitySource>("eBEGIN"), EAbilitySource::eCITY);
    EXPECT_EQ(EnumCache<Wire::PlayerCityWorkingType>::Instance().GetEnumNameByIndex(2), "LEVEL_UP");
}

TEST(Text, ReadsWhatItWrites) {
    const std::string text =
        "MSG_GS2CL_QUERY_SPACE_RESPONSE {\n"
        "  space {\n"
        "    building {\n"
        "      level: -2\n"
        "    }\n"
        "  }\n"
        "  type: LEVEL_UP\n"
        "  nResult: 1\n"
        "  ?: \"\\xa0\\x06\\x01\"\n"
        "}\n";
    // The comparison is exact, so indentation, line ends, enumeration names and escaped unknown
    // bytes all belong to the format.
    EXPECT_EQ(Protocol::ToText(*Protocol::FromText(text)), text);

    Wire::MSG_CL2LG_LOGIN_REQUEST login;
    login.strAccount = "\"tab\t\\ Größe \xc2\x9b";
    EXPECT_EQ(*Protocol::FromText(Protocol::ToText(login)), login);
    // The bytes c2 9b are the control character U+009B, which starts a command in some terminals,
    // so it is escaped while ordinary letters outside ASCII stay readable.
    EXPECT_NE(Protocol::ToText(login).find("Größe \\xc2\\x9b"), std::string::npos) << "terminals obey it";
}

TEST(Text, NamesTheLineOfAMistake) {
    // Each text goes wrong on its third line, in a different way: an unknown field, a word for a
    // number, a missing end, a missing colon, text after the end and a bad escape. In the third, #
    // turns the closing brace into a comment, so the mistake is noticed only where the text ends.
    for (const char* text :
         {"ItemInfo {\n id: 1\n size: 2 }", "ItemInfo {\n\n id: many }", "ItemInfo { # id: 1 }\n\n",
          "ItemInfo {\n\n id 1 }", "ItemInfo {\n} \n more", "MessageInfo {\n\n content: \"\\xg0\" }"}) {
        try {
            Protocol::FromText(text);
            ADD_FAILURE() << text;
        } catch (const Protocol::Error& error) {
            EXPECT_TRUE(std::string_view(error.what()).starts_with("line 3: ")) << error.what();
        }
    }
}

}  // namespace
