/*
 * Turns parsed mail and player messages into MailData and checks the title, the text key and the
 * parameters that a reader is shown. Type and report together choose the texts, and the reader's
 * name decides from whose side a mail is told. Further tests cover who counts as the system, how
 * the age of a mail is measured and under which conversation a message is filed. The lookup
 * function is passed in, so keys that have been looked up can be told from keys that are handed on
 * untouched.
 */
#include "social/mail/MailData.h"

#include "protocol/messages/Mail.h"
#include "services/localisation/LocalizationManager.h"
#include "services/localisation/TestTexts.h"
#include "social/Records.h"
#include "social/mail/MailInfo.h"
#include "ui/time/HistoryTime.h"

namespace Social {
namespace {

using Localization::LocalizationManager;
using testing::ElementsAre;
using MailDataTest = RecordTest;

TEST_F(MailDataTest, EachTypeHasItsTextsAlsoWithoutItsReport) {
    struct Case {
        int type;
        const char *report, *title, *content;
        std::vector<std::string> parameters;
        bool hasPortrait = true;
    };
    // Tile 2101 splits into kind 21 and level 1, and isSuper picks the other family of names. The
    // angle brackets show that this name has been looked up.
    const std::string farm = LocalizationManager::LevelString("<{SuperResourceTile_21}>", 1);
    // Several types appear twice or more, with and without their report, since a missing report
    // must give empty parameters and not a failure. A position needs all three numbers, so two of
    // them yield an empty parameter. Alien 102 is kind 1 at level 2, while the unknown alien 5 is
    // shown by its bare number. For type 6 the mail's own title is used as a key, with braces
    // added if it lacks them. Where a report brings its own content parameter, that one beats the
    // mail's.
    for (const Case& c : {
             Case{2, "", "T", "C", {"P"}},
             {3, R"(battleReport { campType: 0 })", "{UI_Report_Victory}", "{UI_Report_Attacker_Victory}", {"", ""}},
             {26, "", "", "", {}},
             {4, "resGatheringReport { tileId: 2101 isSuper: true }", "{UI_Mail_Title_6}", "{UI_Mail_Text_14}", {farm}},
             {4, "", "{UI_Mail_Title_6}", "{UI_Mail_Text_14}", {""}},
             {5,
              "scoutReport { playerPosition: 1 playerPosition: 2 playerPosition: 3 }",
              "{UI_Mail_Title_5}",
              "{UI_Mail_Text_13}",
              {"K:1 X:2 Y:3"}},
             {5, "scoutReport { playerPosition: 2 playerPosition: 3 }", "{UI_Mail_Title_5}", "{UI_Mail_Text_13}", {""}},
             {6, R"(resourceTransportReport { isSender: true playerName: "Bob" })", "{T}", "{Message_100063}", {"Bob"}},
             {6, R"(strTitle: "{K}")", "{K}", "{Message_100062}", {""}},
             {6, R"(strTitle: "")", "{UI_Mail_Title_5_3}", "{Message_100062}", {""}},
             {7,
              R"(scoutReport { guildName: "G" playerName: "Bob" })",
              "{UI_Mail_Title_5_2}",
              "{UI_Mail_Text_5}",
              {"[G]Bob"}},
             {8,
              R"(resourceTransportReport { playerName: "Bob" })",
              "{UI_Mail_Title_1_9}",
              "{UI_Mail_Text_9}",
              {"Bob"}},
             {9,
              "alienReport { alienId: 102 }",
              "{UI_Mail_Title_4_3}",
              "{UI_Mail_Text_15}",
              {LocalizationManager::LevelString(2, "{Aliens_1}")}},
             {9, "alienReport { alienId: 5 }", "{UI_Mail_Title_4_3}", "{UI_Mail_Text_15}", {"5"}},
             {12, "", "{UI_Mail_Title_3_2}", "C", {"P"}},
             {15,
              R"(invateGuildData { leader: "Bob" shortName: "G" name: "Gulls" })",
              "{UI_Mail_Title_1_6}",
              "{UI_Guild_UIAllianceMemberVerify_5}",
              {"Bob", "G", "Gulls"}},
             {16, "", "{UI_Mail_Title_2}", "C", {"P"}, false},
             {17, "cashReward {}", "T", "plain", {}, false},
             {17, R"(cashReward { contentParameter { strContent: "R" parameterText: "Q" } })", "T", "R", {"Q"}, false},
             {18, R"(activityReport { tileId: "R" tileParameter: "Q" })", "T", "R", {"Q"}, false},
             {18, R"(activityReport { tileId: "R" contentParameter { strContent: "S" } })", "T", "S", {}, false},
             {19, "", "T", "C", {"P"}, false},
             {20, "", "{UI_Mail_Title_5_4}", "{UI_Mail_Text_13}", {""}},
             {21, "", "{UI_Mail_Title_7}", "{Weapon_mail_01}", {"", "", "", "", ""}, false},
             {22, "", "T", "plain", {}, false},
             {24,
              "powerTowerReport { powerTowerId: 101 }",
              "{UI_Mail_Title_1_8}",
              "{UI_Mail_Text_22}",
              {"{PowerTower_101}"},
              false},
             {27,
              R"(wonderReport { contentParameter { strContent: "R" parameterText: "Q" } })",
              "T",
              "R",
              {"Q"},
              false},
             {27, "", "T", "", {}, false},
             {98, "", "T", "{UI_Chat_Joined}", {"T"}},
             {99, "", "T", "{UI_Chat_left}", {"T"}},
         }) {
        SCOPED_TRACE(Core::Format("{0} {1}", c.type, c.report));
        const auto mail = Parsed<Wire::MailContent>(c.report);
        mail->nMailType = c.type;
        // An empty title that was given on purpose has to stay empty, as one case of type 6
        // expects the default title for it; therefore the test asks whether it was specified and
        // not whether it is empty.
        if (!mail->strTitle.Specified()) mail->strTitle = "T";
        // Each mail gets a plain text as well as a content parameter, so the expected "plain" or
        // "C" tells which of the two its type uses.
        mail->strContent = "plain";
        mail->contentParameter = Parsed<Wire::ContentParameter>(R"(strContent: "C" parameterText: "P")");
        const MailData data(*mail, false);
        // The entry must be gone afterwards: the list is replaced, not appended to.
        std::vector<std::string> parameters{"stale"};
        data.GetContentParamList("Ann", &Looked, parameters);
        EXPECT_EQ(data.GetTitle("Ann"), c.title);
        EXPECT_EQ(data.GetContent("Ann"), c.content);
        EXPECT_EQ(parameters, c.parameters);
        EXPECT_EQ(data.Photo != nullptr, c.hasPortrait);
    }
}

TEST_F(MailDataTest, AWeaponReportNamesItsTargetAndRoundsItsEffect) {
    const auto parametersOf = [](const std::string& report) {
        std::vector<std::string> list;
        // The parameters come in a fixed order: caster, target, position, name of the effect,
        // effect in figures.
        MailData(*Parsed<Wire::MailContent>("nMailType: 21 weaponReport {" + report + "}"), false)
            .GetContentParamList(
                "Ann", [](const std::string&) { return "{0}% {1} {2}"; }, list);
        return list;
    };
    // The sign is dropped, so -0.05 becomes 5%. With two targets given, the capital goes before
    // the guild building.
    EXPECT_THAT(parametersOf(R"(caster { playerName: "Bob" guildShortName: "B" } position { k: 1 x: 2 y: 3 }
                    capitalTarget { playerName: "Ann" } guildBuildingTarget {} buffResult { effectId: 1 value: -0.05 })"),
                ElementsAre("[B]Bob", "Ann", "K:1 X:2 Y:3", "{WeaponEffect_1}", "5% 10 1"));
    // The guild building goes before the resource tile. 0.123449 is 12.3449 percent and is cut to
    // two decimals, 12.34.
    EXPECT_THAT(parametersOf(R"(guildBuildingTarget { guildShortName: "A" buildingId: 100001 } resourceTarget {}
                    buffResult { effectId: 2 value: 0.123449 })"),
                ElementsAre("", "[A]{WorldBuilding_100001}", "", "{WeaponEffect_2}", "12.34% 30 1"));
    // An unknown tile is shown by its number, whereas an unknown effect leaves both of its
    // parameters empty.
    EXPECT_THAT(parametersOf("resourceTarget { tileId: 5 } buffResult { effectId: 999 }"),
                ElementsAre("", "5", "", "", ""));
}

TEST_F(MailDataTest, APlayerNamed1000DoesNotPassForTheSystem) {
    // The id 1000 is enough by itself. The name "1000" counts only when no id is given, so player
    // 7 cannot pass for the system by taking that name.
    for (const auto& [id, name, isSystem] :
         {std::tuple(1000, "Bob", true), {0, "1000", true}, {7, "1000", false}, {0, "Bob", false}}) {
        const auto mail =
            Parsed<Wire::MailContent>(Core::Format("nMailType: 12 u64SenderId: {0} strSenderName: \"{1}\"", id, name));
        const MailData data(*mail, false);
        EXPECT_EQ(data.DataType == MailData::SystemType::System, isSystem) << id << name;
        // Mail from the system starts out as read.
        EXPECT_EQ(data.Read, isSystem);
    }
}

TEST_F(MailDataTest, ItsAgeDoesNotFollowTheDevicesClock) {
    Localization::AddTexts({{"UI_mail_Time1", "{0} min"}, {"UI_mail_Time2", "{0} h"}});
    // 700 is 300 seconds before the server clock at 1000, hence 5 minutes.
    const MailData mail(*Parsed<Wire::MailContent>("nMailType: 2 n32SendOffsetTime: 700"), false);
    EXPECT_EQ(HistoryTimeText(mail.SendTime), "5 min");
    // The device jumps ahead by an hour while the server moves on by just 60 seconds. An age taken
    // from the device would leave the minutes and use the text for hours.
    world.GetClock().SetToday(world.GetClock().Today() + std::chrono::hours(1));
    Utility::Time::TimeManager::Instance()->SetServerTime(Utility::Time::WireTimeStart + 1060, 0, false);
    EXPECT_EQ(HistoryTimeText(mail.SendTime), "6 min");
}

TEST_F(MailDataTest, AMessageIsFiledUnderTheOtherParty) {
    const auto chat = Parsed<Wire::PlayerChatContent>(R"(nPlayerChatType: 14 u64ReplyId: 44 u64GroupId: 9
        u64SenderId: 1 strSenderName: "Ann" strSenderGShortName: "A" u64ReceiverId: 2 strReceiverName: "Bob")");
    // The same record is read from both sides. Ann wrote it, so for her it is filed under Bob,
    // with his id and no guild name, and is already read. For Bob it is filed under Ann and
    // unread.
    const auto seenBy = [&](const char* reader) {
        const MailInfo info(reader, *chat);
        return std::tuple(info.GroupID, info.Data->PlayerID, info.Data->GuildShortName, info.Data->Read,
                          info.Data->ReplyID());
    };
    EXPECT_EQ(seenBy("Ann"), std::tuple("Bob", 2, "", true, 44));
    EXPECT_EQ(seenBy("Bob"), std::tuple("Ann", 1, "A", false, 44));
    // A message of this type belongs to the group and not to a person: it is filed under group id
    // 9, counts as read and drops the reply id.
    chat->nPlayerChatType = 98;
    EXPECT_EQ(seenBy("Bob"), std::tuple("9", 1, "A", true, 0));
    EXPECT_EQ(MailData(*chat, false).SendTime, Utility::Time::TimeManager::Instance()->ServerDateTime())
        << "it bears no time";

    // Types 12 and 99 fall back on "0" when no group is given, type 2 stays without one, and type
    // 14 goes by the sender's name or by the group id.
    for (const auto& [fields, groupID] : {std::pair("nMailType: 12", "0"),
                                          {"nMailType: 99", "0"},
                                          {"nMailType: 2", ""},
                                          {R"(nMailType: 14 strSenderName: "Bob")", "Bob"},
                                          {"nMailType: 14 u64GroupId: 9", "9"}})
        EXPECT_EQ(MailInfo("Ann", *Parsed<Wire::MailContent>(fields)).GroupID, groupID) << fields;
}

}  // namespace
}  // namespace Social
