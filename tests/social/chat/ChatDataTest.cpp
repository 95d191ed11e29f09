/*
 * Builds chat lines from parsed wire records and from mail, and checks the sender, text, kind and
 * link that come out. A wire record is read together with the reader's own player id, which
 * decides whose line it is. Links are checked both as the sender fills them in and as they arrive
 * inside a record.
 */
#include "social/chat/ChatData.h"

#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Mail.h"
#include "ships/parts/PartInfoBind.h"
#include "social/Records.h"
#include "social/chat/ChatRelatedContent.h"
#include "social/mail/MailData.h"

namespace Social {
namespace {

using testing::ElementsAre;
using LineKind = ChatData::ChatDataType;
using ChatDataTest = RecordTest;

TEST_F(ChatDataTest, TakesTheSenderFromTheRecordAndTheTextFromItsParameters) {
    // The record carries both a plain text and a content parameter, so the test shows which one
    // wins. Offset 940 comes out 60 seconds old, which puts the server clock at offset 1000.
    const ChatData line(*Parsed<Wire::ChatContent>(R"(u64PlayerId: 7 strPlayerName: "Bob" strSenderGShortName: "GUL"
        nHeadId: 2 nHeadFrame: 3 nHeadLevel: 4 nHeadVipLevel: 5 n32OffsetTime: 940 strContent: "unused"
        contentParameter { strContent: "{Key}" parameterText: "a" parameterText: "b" })"),
                        8);
    EXPECT_EQ(std::tie(line.PlayerID, line.Name, line.GuildShortName), std::tuple(7, "Bob", "GUL"));
    EXPECT_EQ(std::tie(line.Photo->nHeadId, line.Photo->nFrameId, line.Photo->level, line.Photo->vipLevel),
              std::tuple(2, 3, 4, 5));
    EXPECT_EQ(line.GetOriginalContent(), "{Key}");
    EXPECT_THAT(line.ParamArray, ElementsAre("a", "b"));
    EXPECT_NEAR((Utility::Time::TimeManager::Instance()->ServerDateTime() - line.Time).TotalSeconds(), 60, 0.01);
    EXPECT_EQ(line.RelatedContent, nullptr);
    // Without a content parameter the plain text is the fallback.
    EXPECT_EQ(ChatData(*Parsed<Wire::ChatContent>(R"(strContent: "bare")"), 8).Content, "bare");
}

TEST_F(ChatDataTest, KnowsWhoWroteALine) {
    // Sender 1000 is the system, and that is decided before the comparison with the reader: the
    // last case stays System although both ids are 1000.
    for (const auto& [sender, self, kind] : {std::tuple(7, 7u, LineKind::Self),
                                             {7, 8u, LineKind::Other},
                                             {1000, 8u, LineKind::System},
                                             {1000, 1000u, LineKind::System}})
        EXPECT_EQ(ChatData(*Parsed<Wire::ChatContent>(Core::Format("u64PlayerId: {0}", sender)), self).DataType, kind);

    using enum MailData::SystemType;
    // The self flag settles the kind only for None and Unread; the other marks keep their own kind
    // even when self is true.
    for (const auto& [mark, self, kind] : {std::tuple(None, false, LineKind::Other),
                                           {Unread, true, LineKind::Self},
                                           {System, true, LineKind::System},
                                           {EnterGroup, true, LineKind::EnterGroup},
                                           {LeaveGroup, false, LineKind::LeaveGroup}})
        EXPECT_EQ(ChatData(MailData(MailData::Columns{.self = self, .dataType = mark})).DataType, kind);
}

TEST_F(ChatDataTest, ALinkIsLabelledOnlyForItsSender) {
    ChatRelatedContent link(&Looked);
    link.SetPositionContent("Reef", 0, 5, 7, 3);
    EXPECT_EQ(link.DisplayContent(), "<color=#94C1FF><{UI_Share_009}></color>Reef X:5 Y:7");
    link.SetMailContent("Won", 9);
    EXPECT_EQ(link.DisplayContent(), "<color=#FFF896><{UI_Share_001}></color>Won");
    link.SetShipContent("Frigate", 201);
    EXPECT_EQ(link.DisplayContent(), "<color=#FFBAFA><{UI_Share_008}></color>Frigate");
    // The link counts as related when its name occurs anywhere in the text, with case respected.
    EXPECT_TRUE(link.IsRelated("my Frigate!"));
    EXPECT_FALSE(link.IsRelated("my frigate!"));
    // This type has no label, so the bare name remains.
    link.ChatType = EChatType::eNUM;
    EXPECT_EQ(link.DisplayContent(), "Frigate");

    const auto received =
        ChatData(*Parsed<Wire::ChatContent>(
                     "contentParameter { type: 3 shipId: 201 equipmentLists { id: 4 } equipmentLists { id: 2 } }"),
                 8)
            .RelatedContent;
    EXPECT_EQ(received->DisplayContent(), "");
    EXPECT_THAT(Each(received->ShipEquipmentList, &PartInfoBind::Id), ElementsAre(4, 2));
    // New ship data replaces the old parts; an empty list must not leave 4 and 2 behind.
    received->SetShipData(202, {});
    EXPECT_TRUE(received->ShipEquipmentList.empty());
}

}  // namespace
}  // namespace Social
