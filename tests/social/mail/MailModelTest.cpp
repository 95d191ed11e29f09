/*
 * Exercises the mail model and its groups directly, with no server or window behind them. The
 * fixture turns a few numbers and a text of wire fields into a mail, adds it and sorts, then reads
 * a tab back as lists of ids, so an expectation shows the order of the groups as well as the order
 * inside them. The model lives through a whole test, so ids, groups and unread counts from earlier
 * calls still weigh on later ones.
 */
#include "social/mail/MailModel.h"

#include "protocol/messages/Mail.h"
#include "social/Records.h"
#include "social/mail/MailInfo.h"

namespace Social {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using MailTab = MainSystemMailType;

class MailModelTest : public RecordTest {
protected:
    using IdsOfGroups = std::vector<MailGroupInfo::Ids>;

    // Returns the group that took the mail, or null if it was turned down, as happens with a known
    // id or an unknown thread. Sorting follows at once, so the tabs and the last mail can be read
    // without a further step.
    MailModel::Group Add(int id, int type, int time = 1, const std::string& more = "") {
        const std::string fields =
            Core::Format("u64MailId: {0} nMailType: {1} n32SendOffsetTime: {2} ", id, type, time);
        const auto group = model.AddMail({"Ann", *Parsed<Wire::MailContent>(fields + more)}, false);
        model.SortMail();
        return group;
    }
    IdsOfGroups Listed(MailTab tab) {
        MailModel::Groups groups;
        model.GetMailGroupListByIndex(tab, groups);
        return Each(groups, [](const MailGroupInfo& group) { return Each(group.MailList(), &MailData::ID); });
    }
    // Both ends start at 1, so a result of 0 and 0 must have been written by the model.
    std::pair<std::uint64_t, std::uint64_t> NextRange(int count) {
        std::uint64_t low = 1, high = 1;
        model.GetWaitingMailID(count, low, high);
        return {low, high};
    }

    MailModel model{0};
};

TEST_F(MailModelTest, IdsWaitInOrderUntilTheyAreAccepted) {
    using testing::Pair;
    model.AddMails({30, 10, 20, 20});
    model.AddMails({}, {5});
    EXPECT_THAT(NextRange(2), Pair(10, 20));
    EXPECT_NE(Add(20, 2), nullptr);
    EXPECT_EQ(Add(20, 2), nullptr);
    model.AddMails({20});
    EXPECT_THAT(NextRange(2), Pair(10, 30));
    EXPECT_NE(Add(10, 14), nullptr);
    EXPECT_THAT(NextRange(20), Pair(10, 30)) << "messages are numbered apart";
    model.DropWaitingMails(10, 30);
    EXPECT_THAT(NextRange(20), Pair(0, 0));
}

TEST_F(MailModelTest, TabsAndStacksRunFromNewToOld) {
    Add(1, 3, 50);
    Add(2, 7, 40);
    Add(4, 7, 70);
    Add(3, 7, 70);
    Add(6, 5, 50);
    Add(5, 20, 50);
    Add(7, 4);
    Add(8, 4);
    Add(9, 6);
    Add(10, 16, 2, "n32ReadOffsetTime: 5");
    // Four mail types share this tab and form a group apiece. Type 7 leads with time 70; its mails
    // 4 and 3 tie there, so the higher id goes first, before 2 at time 40. The other three groups
    // tie at 50 and follow by falling id.
    EXPECT_EQ(Listed(MailTab::BattleReport), IdsOfGroups({{4, 3, 2}, {6}, {5}, {1}}));
    EXPECT_EQ(Listed(MailTab::System), IdsOfGroups({{8, 7}}));
    EXPECT_EQ(Listed(MailTab::GuildNews), IdsOfGroups({{10}, {9}}));
    EXPECT_EQ(model.GetUnreadCountByIndex(MailTab::GuildNews), 1);
    EXPECT_EQ(model.GetUnreadCount(), 9);
    EXPECT_EQ(model.MailLastUpdateTime(), Utility::Time::WireTimeStart + 70);
}

TEST_F(MailModelTest, ThreadsRunFromOldToNewAndNeedToBeKnown) {
    EXPECT_EQ(Add(1, 13, 10, "u64GroupId: 9"), nullptr);
    EXPECT_EQ(model.AddGroup(*Parsed<Wire::MailGroup>("u64GroupId: 0")), nullptr);
    const auto group = model.AddGroup(*Parsed<Wire::PlayerChatGroup>(R"(u64GroupId: 9 strPlayerNames: "Bob")"));
    EXPECT_EQ(model.AddGroup(*Parsed<Wire::MailGroup>(R"(u64GroupId: 9 strPlayerNames: "Cid")")), group);
    EXPECT_THAT(*group->PlayerNames, ElementsAre("Bob"));
    model.AddMails({Parsed<Wire::PlayerChatGroup>(R"(u64GroupId: 9 strPlayerNames: "Cid")")}, {});
    EXPECT_THAT(*group->PlayerNames, ElementsAre("Cid")) << "the list of a new connection";
    MailModel::Groups listed{group};
    EXPECT_TRUE(model.GetMailGroupListByIndex(MailTab::Message, listed));
    EXPECT_THAT(listed, IsEmpty());
    EXPECT_FALSE(model.GetMailGroupListByIndex(MailTab::System, listed));
    EXPECT_EQ(Add(1, 13, 10, "u64GroupId: 9"), nullptr) << "its id counts as accepted";

    Add(2, 13, 20, "u64GroupId: 9");
    Add(3, 98, 20, "u64GroupId: 9");
    Add(4, 13, 10, "u64GroupId: 9");
    const auto withBob = std::make_shared<MailGroupInfo>("Bob", "Bob", EMailType::eMailType_Player, 0);
    model.AddGroup(withBob);
    EXPECT_EQ(Add(5, 14, 30, R"(strSenderName: "Bob")"), withBob);
    EXPECT_EQ(Add(6, 14, 5, R"(strSenderName: "Cid" strTitle: "44")")->GuildID, 44u);
    EXPECT_EQ(Add(7, 12, 8, "u64GroupId: 1"), Add(8, 12, 7, "u64GroupId: 2"));
    // Groups run from new to old by their latest times 30, 20, 8 and 5. Lines run the other way: 4
    // at time 10 stands before 3 and 2 at time 20, and that tie leaves 2 at the end.
    EXPECT_EQ(Listed(MailTab::Message), IdsOfGroups({{5}, {4, 3, 2}, {8, 7}, {6}}));
    EXPECT_EQ(group->LastMail()->ID, 2u);
}

TEST_F(MailModelTest, WhatIsDeletedCanComeAgain) {
    for (const int type : {4, 12, 14}) {
        SCOPED_TRACE(type);
        const auto first = Add(1, type);
        Add(2, type, 2);
        model.DeleteSystemMail(*first->LastMail());
        EXPECT_EQ(first->LastMail()->ID, 1u);
        EXPECT_EQ(model.GetUnreadCount(), 1);
        model.DeleteSystemMail(*first->LastMail());

        const auto second = Add(2, type);
        EXPECT_NE(second, first);
        // The emptied group and its successor stand for the same talk, so deletion must go by the
        // object; otherwise the second group would vanish here.
        model.DeleteGroup(first);
        EXPECT_EQ(Add(1, type), second);
        EXPECT_EQ(model.GetUnreadCount(), 2);
        model.DeleteGroup(second);
        // The deleted group no longer belongs to the count, so reading it must not push the total
        // below 0.
        second->ReadAll();
        EXPECT_EQ(model.GetUnreadCount(), 0);
        EXPECT_THAT(Listed(MailData::GetMainType(EMailType(type))), IsEmpty());
    }
}

TEST_F(MailModelTest, InvitedPlayersGetALineAtOnce) {
    MailGroupInfo group("", "", EMailType::eMailType_Group, 0);
    group.AddMember("nobody");
    group.AddTempInviteMember({"Bob", "C\"id"});
    group.AddTempInviteMember({"Bob", "Dot"});
    EXPECT_THAT(*group.PlayerNames, ElementsAre("Bob", "C\"id", "Dot"));
    EXPECT_THAT(Each(group.MailList(), &MailData::ParamList),
                ElementsAre(ElementsAre("Bob, C\"id"), ElementsAre("Bob, Dot")));
    EXPECT_EQ(group.GetLastMessage("Ann"), "{UI_Chat_Joined}");
    EXPECT_EQ(group.UnreadCount(), 0);
    MailGroupInfo::Ids ids;
    // The invitation lines exist on this side alone, so they offer no ids that could be named to a
    // server.
    group.GetMailList(ids);
    EXPECT_THAT(ids, IsEmpty());
}

}  // namespace
}  // namespace Social
