/*
 * Runs Ann's mail system against a simulated server, with Bob as a second client. The tests hand
 * Ann's client a wire message, let the server send mail, or raise the events that a window would
 * raise; then the world runs until things settle. Results are read from the tabs of the model,
 * from the unread badge, and from the records that the server keeps, so that the two sides can be
 * compared. Recorded events are held by reference and go on growing, which is why their sizes are
 * running totals within a test.
 */
#include "social/mail/MailSystem.h"

#include "alliance/system/GuildSystem.h"
#include "battle/units/records/Simulator.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/Session.h"
#include "social/TwoWriters.h"
#include "social/mail/MailEvents.h"
#include "tools/standin/rules/social/Mail.h"
#include "tools/standin/rules/social/Replays.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::UnorderedElementsAre;
using Utility::Database::DataBaseManager;
using Utility::Database::SqliteTableName;

class MailSystemTest : public TwoWriters {
protected:
    using Group = MailModel::Group;
    using Groups = MailModel::Groups;
    using Names = MailGroupInfo::Names;
    using enum MainSystemMailType;

    static MailSystem& Mail() { return Get<MailSystem>(); }
    static Groups TabOf(MailSystem& mail, MainSystemMailType tab) {
        Groups groups;
        mail.MailModelInst().GetMailGroupListByIndex(tab, groups);
        return groups;
    }
    static Groups Anns(MainSystemMailType tab) { return TabOf(Mail(), tab); }
    Groups Bobs(MainSystemMailType tab) { return TabOf(bob.Get<MailSystem>(), tab); }
    static std::vector<std::string> Texts(const Group& group) { return Each(group->MailList(), &MailData::Content); }
    // Reads the observed property instead of asking the model, so a change that is not passed on
    // to the property fails the test too.
    static int Badge() {
        using CommonUtility::EventSystem::PropertyManager;
        return PropertyManager::Instance().GetProperty<int>(PropertyObserve::PropertyKey::MailUnreadCount)->Value();
    }
    /// "r" for read and "c" for collected, of each record that the server keeps.
    static std::vector<std::string> Marks(const auto& box) {
        // A record that is neither read nor collected gives an empty text, and one with both marks
        // gives "rc".
        return Each(box, [](const auto& record) {
            return std::string(record.n32ReadOffsetTime > 0 ? "r" : "") + (record.nCollect > 0 ? "c" : "");
        });
    }
    // Reads the client's own table, one text per saved group. A tab follows each name, the last
    // one included, as in "Ann\tCid\t".
    static std::vector<std::string> SavedMembers() {
        std::vector<std::string> members;
        for (auto rows = DataBaseManager::Instance()->ReadAllTableData(SqliteTableName::MailGroupTable); rows.Read();)
            members.push_back(rows.GetString("PlayerListID"));
        return members;
    }
    // The partner's name serves as the id of a private thread, so a new object with that name is
    // enough to write to him.
    static Group ThreadWith(const std::string& name) {
        return std::make_shared<MailGroupInfo>(name, name, EMailType::eMailType_Player, 0);
    }

    // Time passes first, since lines of one second have no order.
    void AnnWrites(const Group& group, const std::string& text) {
        Pass(2, 2);
        AnnAsks<MailSendMessageEvent>(group, text);
    }
    void BobWrites(const Group& group, const std::string& text) {
        Pass(2, 2);
        BobAsks<MailSendMessageEvent>(group, text);
    }
    /// Ann gets so many mails while she is away.
    void ComeBackTo(int mails) {
        StayAWhile();
        server.Cut(Ann());
        // The client must have noticed the loss before the reports go out; otherwise they could
        // arrive as single notices and not through loading. A fatal failure here leaves this
        // helper but not the test that called it.
        ASSERT_TRUE(world.PumpUntil([] { return !Manager().IsGameConnected(); }));
        for (int mail = 0; mail < mails; ++mail) SendReport(Ann(), Wire::BattleReport());
        Settle();
    }
};

TEST_F(MailSystemTest, FetchesWhatItLacksInBatchesOfTwenty) {
    const auto& steps = Record<MailReconnectEvent>();
    const auto& singles = Record<MailNotifyEvent>();
    ComeBackTo(45);
    EXPECT_EQ(Anns(BattleReport).size(), 45u);
    EXPECT_EQ(Badge(), 45);
    // Two steps come with any load, and the mails add one per batch: 45 make 20 + 20 + 5, thus
    // three. The 20 mails below fill exactly one batch, which adds 2 + 1 to the 5 so far.
    EXPECT_EQ(steps.size(), 2u + 3);
    EXPECT_TRUE(Mail().IsLoaded());

    ComeBackTo(20);
    EXPECT_EQ(Anns(BattleReport).size(), 65u);
    EXPECT_EQ(steps.size(), 5u + 2 + 1);
    EXPECT_THAT(singles, IsEmpty());
    EXPECT_THAT(NewHint(), IsEmpty());
}

TEST_F(MailSystemTest, LoadingGetsOverSpoiledAnswers) {
    constexpr int DetailRequest = 12404;
    // The refusal stops the load, and 30 mails stay outstanding. The short list heard next sets
    // loading going again, this time past a busy answer for the messages, and the outstanding
    // mails come with it.
    server.Spoil(DetailRequest, Fault::Refuse);
    ComeBackTo(30);
    EXPECT_FALSE(Mail().IsLoaded());
    server.Spoil(Wire::MSG_CL2GS_PLAYERCHAT_GET_DETAIL_REQUEST::Schema.messageId, Fault::Busy);
    Hear(*Parsed<Wire::MSG_GS2CL_PLAYERCHAT_GET_SHORT_RESPONSE>("playerChatIds: 7 nResult: 1"));
    Pass(4);
    EXPECT_TRUE(Mail().IsLoaded());
    EXPECT_EQ(Badge(), 30);
    // Both batches of the 40 mails are answered twice. A mail that is taken twice would lift the
    // badge above 30 + 40.
    server.Spoil(DetailRequest, Fault::Twice, 2);
    ComeBackTo(40);
    EXPECT_EQ(Badge(), 70);
    // Here the connection itself breaks during the load, so the next connection has to finish it:
    // 70 + 25.
    server.Spoil(DetailRequest, Fault::Cut);
    ComeBackTo(25);
    EXPECT_EQ(Badge(), 95);
    EXPECT_TRUE(Mail().IsLoaded());
}

TEST_F(MailSystemTest, IdsThatAreNeverDeliveredAreAskedForOnce) {
    const auto& steps = Record<MailReconnectEvent>();
    Hear(*Parsed<Wire::MSG_GS2CL_MAIL_GET_SHORT_RESPONSE>("mailIds: 5 mailIds: 6 nResult: 1"));
    Hear(*Parsed<Wire::MSG_GS2CL_PLAYERCHAT_GET_SHORT_RESPONSE>("playerChatIds: 7 nResult: 1"));
    EXPECT_FALSE(Mail().IsLoaded());
    // The server has none of the three ids. Loading must still come to an end, or the client would
    // wait for them for good.
    ASSERT_TRUE(world.PumpUntil([] { return Mail().IsLoaded(); }));
    Settle();
    EXPECT_EQ(steps.size(), 4u);

    // Type 14 is a message inside an answer for mails, and type 2 below is a mail inside an answer
    // for messages. The notice after them carries no result, and the last answer has a mail
    // without an id.
    Hear(*Parsed<Wire::MSG_GS2CL_MAIL_GET_DETAIL_RESPONSE>("mails { u64MailId: 5 nMailType: 14 } nResult: 1"));
    Hear(*Parsed<Wire::MSG_GS2CL_PLAYERCHAT_GET_DETAIL_RESPONSE>("playerChats { nPlayerChatType: 2 } nResult: 1"));
    Hear(*Parsed<Wire::MSG_GS2CL_MAIL_NEW_NOTIFY>("mail { u64MailId: 6 }"));
    Hear(*Parsed<Wire::MSG_GS2CL_MAIL_NEW_RESPONSE>("mail { nMailType: 2 } nResult: 1"));
    EXPECT_EQ(Badge(), 0) << "of the other kind, without success, without an id";
}

TEST_F(MailSystemTest, WhatTheServerHasPurgedHoldsNothingNewerBack) {
    SendReport(Ann(), Wire::BattleReport());
    Settle();
    auto& box = Ann().Kept<MailBox>().mails;
    // The copy gets the next id directly in the server's box. Ann's client is not notified of it,
    // so she can learn of it only from the list of ids below.
    box.push_back(std::make_shared<Wire::MailContent>(*box.back()));
    box.back()->u64MailId += 1;
    Wire::MSG_GS2CL_MAIL_GET_SHORT_RESPONSE mails;
    Wire::MSG_GS2CL_PLAYERCHAT_GET_SHORT_RESPONSE chats;
    mails.nResult = chats.nResult = EErrorCode::eEC_Success;
    for (std::uint64_t id = 1; id <= 500; ++id) {
        mails.mailIds.push_back(id);
        chats.playerChatIds.push_back(id);
    }
    // The real mail stands behind 500 ids for which nothing is expected to come. It is reached
    // only if batches that bring nothing do not end the load too early.
    mails.mailIds.push_back(box.back()->u64MailId);
    Hear(chats);
    Hear(mails);
    ASSERT_TRUE(world.PumpUntil([] { return Mail().IsLoaded(); }));
    EXPECT_EQ(Anns(BattleReport).size(), 2u);
}

TEST_F(MailSystemTest, AfterManyBatchesThatBringNothingTheRestIsGivenUp) {
    const std::uint64_t requests = server.RequestCount();
    Wire::MSG_GS2CL_MAIL_GET_SHORT_RESPONSE mails;
    Wire::MSG_GS2CL_PLAYERCHAT_GET_SHORT_RESPONSE chats;
    mails.nResult = chats.nResult = EErrorCode::eEC_Success;
    // In batches of twenty, 200,000 mails alone would take 10,000 requests. The limit of 200
    // further down therefore holds only if the client stops long before the end of its list.
    for (std::uint64_t id = 1; id <= 200'000; ++id) {
        mails.mailIds.push_back(1'000'000 + id);
        chats.playerChatIds.push_back(1'000'000 + id);
    }
    Hear(mails);
    Hear(chats);
    const Core::Stopwatch watch;
    ASSERT_TRUE(world.PumpUntil([] { return Mail().IsLoaded(); }, 300));
    EXPECT_LT(server.RequestCount(), requests + 200);
    EXPECT_GT(watch.Elapsed(), std::chrono::seconds(5)) << "the server can breathe";
    // Giving up must not last: a new connection with 45 real mails loads them as usual.
    ComeBackTo(45);
    EXPECT_EQ(Anns(BattleReport).size(), 45u);
}

TEST_F(MailSystemTest, ANewReportIsHintedAtAndItsReplayCanBeFetched) {
    // The recorder keeps what the function returns, here the mail type as a number, since the
    // order of the notices is compared below.
    const auto& singles = Record<MailNotifyEvent>([](auto& event) { return int(event.GroupInfo->MailType); });
    SendReport(Ann(), Wire::BattleReport(), EMailType::eMailType_NPCBattleReport);
    SendSystemMail(Ann(), "Welcome", {"Have {0}", {"gold"}}, {{GoldItem, 5}});
    Settle();
    EXPECT_EQ(NewHint(), "");
    EXPECT_EQ(Anns(System).at(0)->LastMail()->RewardInfo->rewardItem.size(), 1u);

    Wire::BattleReport report;
    KeepReplay(server, *Parsed<Wire::PlaybackPacket>("versionNumber: 7"), report);
    SendReport(Ann(), report);
    Settle();
    EXPECT_THAT(NewHint(), HasSubstr("new report"));
    EXPECT_THAT(singles, ElementsAre(25, 2, 3));
    EXPECT_EQ(Badge(), 3);

    std::vector<int> versions;
    // The sign tells which callback ran: an answer to the first question would be noted as -7.
    // Both answers for the battle are expected at the callback given last, so 7 appears twice, and
    // the unknown battle adds nothing.
    const auto ask = [&](std::int64_t battleId, int sign) {
        Mail().BattlePlayBack(battleId,
                              {&Mail(), [&versions, sign](const Wire::MSG_GS2CL_BATTLE_PLAYBACK_RESPONSE& response) {
                                   versions.push_back(sign * response.playback->versionNumber);
                               }});
    };
    ask(report.n64BattleId, -1);
    ask(report.n64BattleId + 1, -1);
    ask(report.n64BattleId, 1);
    Settle();
    EXPECT_THAT(versions, ElementsAre(7, 7));
}

TEST_F(MailSystemTest, ReadingCollectingAndDeletingReachTheServer) {
    const auto& reads = Record<MailReadNotifyEvent>();
    const auto& collects = Record<MailCollectNotifyEvent>();
    const auto& deletes = Record<MailDeleteNotifyEvent>();
    const auto& mails = Ann().Kept<MailBox>().mails;
    const auto& messages = Ann().Kept<ThreadMessages>().playerChats;
    SendReport(Ann(), Wire::ResourceGatheringReport());
    SendReport(Ann(), Wire::InviteGuildData());
    BobWrites(ThreadWith("Ann"), "Ahoy");
    const Groups both{Anns(System).at(0), Anns(Message).at(0)};

    AnnAsks<MailReadGroupListEvent>(both);
    // This group was read with the list above, so a second reading must not raise another event.
    // The badge falls from 3 to 1 because the invitation is still unread.
    AnnAsks<MailReadGroupEvent>(both[0]);
    EXPECT_EQ(Badge(), 1);
    EXPECT_EQ(reads.size(), 1u);

    AnnAsks<MailCollectGroupListEvent>(both);
    SendReport(Ann(), Wire::ResourceGatheringReport());
    AnnAsks<MailDeleteGroupListEvent>(both);
    // The deletion above took nothing, since both groups are collected. The report that came after
    // the collecting shares the first group and so bears its "c", though it is unread; the
    // invitation in the middle was not touched.
    EXPECT_THAT(Marks(mails), ElementsAre("rc", "", "c"));
    EXPECT_THAT(Marks(messages), ElementsAre("rc"));
    EXPECT_EQ(collects.size(), 2u);
    EXPECT_THAT(deletes, IsEmpty());

    AnnAsks<MailCancelCollectGroupEvent>(Groups{both[0]});
    EXPECT_THAT(Marks(mails), ElementsAre("r", "", ""));
    // The reports are no longer collected, so they go now, while the thread is still collected and
    // stays. Three deletions are counted in the end: the reports, the invitation and the thread.
    AnnAsks<MailDeleteGroupListEvent>(both);
    AnnAsks<MailDeleteEvent>(Anns(GuildNews).at(0)->LastMail());
    EXPECT_THAT(mails, IsEmpty());
    EXPECT_EQ(Badge(), 0);

    AnnAsks<MailCancelCollectGroupEvent>(both);
    AnnAsks<MailDeleteGroupListEvent>(Anns(Message));
    EXPECT_THAT(messages, IsEmpty());
    EXPECT_EQ(deletes.size(), 3u);
}

// These once went to the server with made-up ids, which may be those of other mails.
TEST_F(MailSystemTest, WhatTheServerDoesNotKnowIsChangedHereAlone) {
    const auto& deletes = Record<MailDeleteNotifyEvent>();
    const Group thread = std::make_shared<MailGroupInfo>("", "", EMailType::eMailType_Group, 0);
    thread->AddTempInviteMember({"Bob"});
    const Group shared = MailGroupInfo::CreateBattleReport(std::make_shared<MailExtraData::BattleReportData>());
    std::vector<std::string> requests;
    // Notes the name of each request that the server handles. Questions for the server's time are
    // left out, because they do not come from the events sent below.
    server.onResult = [&](const Protocol::Object& request, EErrorCode) {
        if (!dynamic_cast<const Wire::MSG_CL2GS_SERVER_TIME_REQUEST*>(&request))
            requests.emplace_back(request.Type().name);
    };
    using CommonUtility::EventSystem::EventSystem;
    for (const Group& group : {thread, shared}) {
        EventSystem::Instance().SendEvent(MailReadGroupEvent::Allocate(group));
        EventSystem::Instance().SendEvent(MailCollectGroupListEvent::Allocate(Groups{group}));
        EventSystem::Instance().SendEvent(MailCancelCollectGroupEvent::Allocate(Groups{group}));
        EventSystem::Instance().SendEvent(MailDeleteGroupListEvent::Allocate(Groups{group}));
    }
    // An empty id belongs to a group that has not been founded, so there is nothing to leave on
    // the server.
    EventSystem::Instance().SendEvent(MailLeaveGroupEvent::Allocate(std::string()));
    Pass(1, 1);
    EXPECT_THAT(requests, IsEmpty());
    // One event for each of the two groups: the windows still have to hear that it is gone, even
    // though no request was sent.
    EXPECT_EQ(deletes.size(), 2u);
    EXPECT_THAT(Complaints(), IsEmpty());
}

TEST_F(MailSystemTest, ThousandsOfMailsAreDeletedAtOnce) {
    const auto& deletes = Record<MailDeleteNotifyEvent>();
    const auto notice = Parsed<Wire::MSG_GS2CL_MAIL_NEW_NOTIFY>("mail { nMailType: 4 } nResult: 1");
    for (int mail = 0; mail < 2000; ++mail) {
        // The id is raised before the notice is heard, so the mails run from 1 to 2000. A first id
        // of 0 would count as no id.
        notice->mail->u64MailId += 1;
        Hear(*notice);
    }
    AnnAsks<MailDeleteGroupListEvent>(Anns(System));
    EXPECT_EQ(deletes.size(), 1u);
    EXPECT_THAT(Complaints(), IsEmpty());
}

TEST_F(MailSystemTest, AFullBoxOnTheServerKeepsWhatIsCollected) {
    SendSystemMail(Ann(), "Keep", {});
    Settle();
    AnnAsks<MailCollectGroupListEvent>(Anns(System));
    for (int mail = 0; mail < 150; ++mail) SendReport(Ann(), Wire::AlienReport());
    // The box has received 1 + 150 mails and holds 100, so 51 were dropped. The collected mail is
    // the oldest of them, yet it is still in front.
    EXPECT_EQ(Ann().Kept<MailBox>().mails.size(), 100u);
    EXPECT_EQ(Ann().Kept<MailBox>().mails.front()->strTitle, "Keep");
}

TEST_F(MailSystemTest, TwoPlayersShareAPrivateThread) {
    AnnWrites(ThreadWith("Bob"), "Ahoy");
    // Nobody bears this name, so no thread may appear for it: Ann's tab lists Bob alone further
    // down.
    AnnWrites(ThreadWith("Nobody"), "Lost");
    ASSERT_THAT(Each(Bobs(Message), &MailGroupInfo::Name), ElementsAre("Ann"));
    // In a private thread this field holds the id of the partner, not that of an alliance.
    EXPECT_EQ(Bobs(Message)[0]->GuildID, Ann().Id());
    BobWrites(Bobs(Message)[0], "Aye");
    ASSERT_THAT(Each(Anns(Message), &MailGroupInfo::Name), ElementsAre("Bob"));
    EXPECT_THAT(Texts(Anns(Message)[0]), ElementsAre("Ahoy", "Aye"));
    EXPECT_THAT(Each(Anns(Message)[0]->MailList(), &MailData::Self), ElementsAre(true, false));
    EXPECT_EQ(Badge(), 1);
}

TEST_F(MailSystemTest, APrivateThreadOutlivesItsPartnersName) {
    AnnWrites(ThreadWith("Bob"), "Ahoy");
    ProfileOf(Bob()).Name = "Gulliver";
    // Ann writes to the thread as she knows it, under the old name. The line must still reach Bob,
    // and neither side may end up with a second thread.
    AnnWrites(Anns(Message).at(0), "Still there?");
    EXPECT_THAT(Texts(Bobs(Message).at(0)), ElementsAre("Ahoy", "Still there?"));
    EXPECT_THAT(Texts(Anns(Message).at(0)), ElementsAre("Ahoy", "Still there?"));
}

TEST_F(MailSystemTest, AGroupIsOpenedJoinedAndLeft) {
    const auto& opened = Record<MailNewGroupEvent>();
    // A group with an empty id is founded by its first message, which also brings in the members
    // named here.
    AnnWrites(std::make_shared<MailGroupInfo>("", "", EMailType::eMailType_Group, 0, Names{"Cid"}), "First");
    EXPECT_EQ(opened.size(), 1u);
    const Group anns = Anns(Message).at(0);
    // Knowing the id is not enough: Bob is not a member, so neither his line nor his invitation of
    // himself may have an effect.
    BobWrites(std::make_shared<MailGroupInfo>(anns->ID, "", EMailType::eMailType_Group, 0), "Uninvited");
    BobAsks<MailInviteGroupEvent>(anns->ID, Names{"Bob"});
    EXPECT_THAT(Bobs(Message), IsEmpty());

    AnnAsks<MailInviteGroupEvent>(anns->ID, Names{"Bob"});
    EXPECT_THAT(SavedMembers(), ElementsAre("Ann\tCid\tBob\t"));
    EXPECT_THAT(*Bobs(Message).at(0)->PlayerNames, UnorderedElementsAre("Ann", "Bob", "Cid"));
    BobWrites(Bobs(Message)[0], "Thanks");
    Pass(2, 2);
    BobAsks<MailLeaveGroupEvent>(anns->ID);
    // The same object is held since the founding, so this also shows that the model goes on
    // filling it and does not replace it. The line that Bob sent uninvited is absent.
    EXPECT_THAT(Texts(anns), ElementsAre("{UI_Chat_Joined}", "First", "{UI_Chat_Joined}", "Thanks", "{UI_Chat_left}"));
    AnnWrites(anns, "Unheard");
    EXPECT_THAT(Bobs(Message), IsEmpty());
    EXPECT_EQ(opened.size(), 1u);

    ComeBackTo(0);
    EXPECT_THAT(SavedMembers(), ElementsAre("Ann\tCid\t"));
    // Ann's own lines and the notices about joining and leaving do not count, which leaves the
    // "Thanks" from Bob.
    EXPECT_EQ(Badge(), 1);
    AnnAsks<MailLeaveGroupEvent>(anns->ID);
    EXPECT_EQ(Badge(), 0);
    // Earlier complaints are taken out here, so that the comparison below sees those about the bad
    // id alone.
    Complaints();
    AnnAsks<MailLeaveGroupEvent>("x");
    EXPECT_THAT(Complaints(), ElementsAre(HasSubstr("is no number")));
}

TEST_F(MailSystemTest, AGroupThatIsFirstHeardOfByItsNewcomersGetsItsRecordLater) {
    for (const auto& [id, name] : {std::pair(8, ""), std::pair(9, "Crew")}) {
        Hear(*Parsed<Wire::MSG_GS2CL_PLAYERCHAT_GROUP_MEMBER_ENTER_NOTIFY>(
            Core::Format(R"(u64GroupId: {0} strEnterNames: "Ann" nResult: 1)", id)));
        const Group group = Mail().MailModelInst().GetMailGroupInfo(EMailType::eMailType_Group, std::to_string(id));
        const std::string record =
            Core::Format(R"(strGroupName: "{0}" strPlayerNames: "Bob" strPlayerNames: "Ann")", name);
        // The first record fills the group that so far had only its newcomer; the second must
        // leave its name and members alone. Doubled braces in the pattern stand for single ones in
        // the message.
        for (const std::string& fields : {record, std::string(R"(strGroupName: "Others" strPlayerNames: "Cid")")})
            Hear(*Parsed<Wire::MSG_GS2CL_PLAYERCHAT_NEW_NOTIFY>(Core::Format(
                "group {{ u64GroupId: {0} {1} }} playerChat {{ nPlayerChatType: 13 u64GroupId: {0} }}", id, fields)));
        EXPECT_EQ(group->Name, name);
        EXPECT_THAT(*group->PlayerNames, ElementsAre("Bob", "Ann"));
    }
}

TEST_F(MailSystemTest, AllianceMailNeedsTheRightAndGoesWithTheMembership) {
    const auto threadOf = [](int id) {
        return std::make_shared<MailGroupInfo>(std::to_string(id), "Gulls", EMailType::eMailType_Guild, id);
    };
    AnnWrites(threadOf(1), "Too early");
    EXPECT_THAT(NewHint(), HasSubstr("no alliance"));
    const int id = Ally();
    AnnWrites(threadOf(id + 1), "To strangers");
    AnnWrites(threadOf(id), "Muster");
    // Bob belongs to the alliance and sees the thread, but he may not write to it, so both sides
    // keep one line.
    BobWrites(Bobs(Message).at(0), "No right");
    EXPECT_THAT(Texts(Anns(Message).at(0)), ElementsAre("Muster"));
    EXPECT_THAT(Texts(Bobs(Message).at(0)), ElementsAre("Muster"));
    EXPECT_EQ(Bobs(Message)[0]->UnreadCount(), 1);
    EXPECT_EQ(Badge(), 0);

    bob.Get<GuildSystem>().RequestLevelGuild();
    SettleBoth();
    EXPECT_THAT(Bobs(Message), IsEmpty());
    // Type 12 is the mail to the alliance. When Bob leaves, it must go from his box on the server
    // too, or it would come back with his next load.
    EXPECT_THAT(Each(Bob().Kept<MailBox>().mails, &Wire::MailContent::nMailType), testing::Not(testing::Contains(12)));
}

TEST_F(MailSystemTest, DevelopersSendMailByCommand) {
    const auto& idsShown = Record<BattleReportIDEvent>();
    // The first command has no text and sends nothing: Bob gets "hello" and "welcome" as messages
    // and "notice" as system mail.
    for (const char* const line : {"sendmail 5 Bob", "sendmail 5 Bob hello", "creategroup Bob Cid welcome",
                                   "sendsystemmail Bob 2 notice", "battlereportid", "logbattle 3"})
        Command(line);
    SettleBoth();
    // The switch is shared by the whole process, so it is read and turned off in one step and does
    // not stay on for later tests.
    EXPECT_TRUE(GameLogic::Simulator::LOG_BATTLE.exchange(false));
    EXPECT_EQ(idsShown.size(), 1u);
    const auto lastText = [](MailGroupInfo& group) { return group.GetLastMessage("Bob"); };
    EXPECT_THAT(Each(Bobs(Message), lastText), UnorderedElementsAre("hello", "welcome"));
    EXPECT_THAT(Each(Bobs(System), lastText), ElementsAre("notice"));
}

TEST_F(MailSystemTest, TheTablesOfAnEarlierRunAreUpgradedAndEmptied) {
    DataBaseManager& database = *DataBaseManager::Instance();
    // The apostrophe in the name must survive being written to the table as part of a statement.
    Hear(*Parsed<Wire::MSG_GS2CL_PLAYERCHAT_GROUP_MEMBER_ENTER_NOTIFY>(
        R"(u64GroupId: 9 strEnterNames: "O'Hara" nResult: 1)"));
    EXPECT_THAT(SavedMembers(), ElementsAre("O'Hara\t"));
    database.ExecuteQuery("ALTER TABLE MailDataTable DROP COLUMN ExtraData");

    // A second mail system meets the table without its column, as it would after an update of the
    // game. On connecting it has to add the column and to empty what an earlier run has saved.
    MailSystem().NotifyConnected();
    EXPECT_THAT(SavedMembers(), IsEmpty());
    EXPECT_NO_THROW(database.ExecuteQuery("SELECT ExtraData FROM MailDataTable"));
}

}  // namespace
}  // namespace Standin
