#include "social/chat/ChatSystem.h"

#include "alliance/GuildChangeEvents.h"
#include "alliance/system/GuildSystem.h"
#include "core/text/AsWritten.h"
#include "player/filter/BlackListModel.h"
#include "player/system/PlayerRecords.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/HomeBase.h"
#include "ships/parts/PartInfoBind.h"
#include "social/TwoWriters.h"
#include "social/chat/ChatData.h"
#include "social/chat/ChatEvents.h"
#include "social/chat/ChatRelatedContent.h"
#include "social/mail/MailExtraData.h"
#include "tools/standin/Rules.h"
#include "tools/standin/rules/social/Mail.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class ChatSystemTest : public TwoWriters {
protected:
    static constexpr auto World = ChatSystem::ChannelType::World, Guild = ChatSystem::ChannelType::Guild;

    static ChatSystem& Chat() { return Get<ChatSystem>(); }
    static ChatModel& AnnsChat() { return Chat().ChatModelInst(); }
    ChatModel& BobsChat() { return bob.Get<ChatSystem>().ChatModelInst(); }
    static std::vector<std::string> Texts(const ChatModel::Lines& lines) { return Each(lines, &ChatData::Content); }

    // The event names World in every test, but the line goes to whichever channel is selected; the
    // alliance test relies on that.
    void AnnSays(const std::string& text, const std::shared_ptr<ChatRelatedContent>& link = {}) {
        AnnAsks<ChatMessageEvent>(World, text, link);
    }
    void BobSays(const std::string& text) { BobAsks<ChatMessageEvent>(World, text, nullptr); }
};

TEST_F(ChatSystemTest, LinesReachEverybodyAndABurstIsAnnouncedOnce) {
    // Record hands back a list that goes on growing, hence the references: a copy would stay
    // empty.
    const auto& notices = Record<ChatNotifyEvent>([](auto& event) { return int(event.ChannelType); });
    const auto& reconnects = Record<ChatReconnectEvent>();
    Pass(2, 2);
    AnnSays("Ahoy");
    BobSays("Aye");
    // The notice comes with a delay, so that two lines in quick succession share one.
    EXPECT_THAT(notices, IsEmpty());
    Pass(6, 2);
    EXPECT_THAT(notices, ElementsAre(1));

    using enum ChatData::ChatDataType;
    EXPECT_THAT(Each(AnnsChat().WorldChatList, &ChatData::DataType), ElementsAre(Self, Other));
    EXPECT_THAT(Each(BobsChat().WorldChatList, &ChatData::DataType), ElementsAre(Other, Self));
    // Lines pushed live are not counted as read from history; after the reconnect below the same
    // two lines are.
    EXPECT_EQ(AnnsChat().WorldReadCount, 0);

    Reconnect();
    EXPECT_THAT(Texts(AnnsChat().WorldChatList), ElementsAre("Ahoy", "Aye"));
    EXPECT_EQ(AnnsChat().WorldReadCount, 2);
    EXPECT_EQ(reconnects.size(), 1u);

    // The first load is answered with Busy, so the lines can come only from a second request, for
    // which the extra time is left.
    server.Spoil(Wire::MSG_CL2GS_OFFLINE_CHAT_REQUEST::Schema.messageId, Fault::Busy);
    StayAWhile();
    Reconnect();
    Pass(4);
    EXPECT_THAT(Texts(AnnsChat().WorldChatList), ElementsAre("Ahoy", "Aye")) << "asked for again";
}

TEST_F(ChatSystemTest, LinksComeBackWithWhatTheServerAdds) {
    const auto link = std::make_shared<ChatRelatedContent>([](const std::string&) { return "*"; });
    // Each call sends a further line. The text "dropped" must not arrive: the link's own display
    // text takes its place.
    const auto share = [&] {
        AnnSays("dropped", link);
        EXPECT_EQ(BobsChat().WorldChatList.back()->Content, link->DisplayContent());
        return *BobsChat().WorldChatList.back()->RelatedContent;
    };
    // Angle brackets written by a player have to survive the journey as plain characters.
    link->SetPositionContent(Core::AsWritten("<Reef>"), 1, 5, 7, 3);
    AnnSays("dropped", link);
    EXPECT_THAT(BobsChat().WorldChatList.back()->Content, testing::HasSubstr("<Reef>"));
    link->SetPositionContent("Reef", 1, 5, 7, 3);
    EXPECT_EQ(share().ToPosition(), WorldMapPosition(1, 5, 7));
    EXPECT_EQ(share().Size, 1);

    Ann().Keep(*Parsed<Wire::MSG_GS2CL_PART_LOAD_PARTS_RESPONSE>("parts { id: 4 quality: 3 }"));
    // Slot value 0 means no part. Part 4 comes back with the quality from Ann's own records,
    // although the link was given nothing but the ship.
    for (const auto& ships : Ann().Kept<Wire::MSG_GS2CL_EQUIPMENT_RESPONSE>().shipEquipmentInfo)
        ships->equipmentList = {0, 4};
    link->SetShipContent("Frigate", 201);
    EXPECT_THAT(Each(share().ShipEquipmentList, &PartInfoBind::Quality), ElementsAre(3));

    SendReport(Ann(), *Parsed<Wire::BattleReport>("n64BattleId: 12"));
    // The link carries no more than the mail's id; the report itself is added on the way. It names
    // Ann as owner but is not Bob's, so IsOwner is false for him.
    link->SetMailContent("Won", Ann().Kept<MailBox>().mails.back()->u64MailId);
    const auto report = share().BattleReportData;
    EXPECT_EQ(std::tie(report->BattleID, report->OwnerName, report->IsOwner), std::tuple(12, "Ann", false));

    BobAsks<ChatMessageEvent>(World, "", link);
    // Five lines came from Ann, one directly and four through share. Bob's attempt with the id of
    // a mail in her box adds no sixth.
    EXPECT_EQ(AnnsChat().WorldChatList.size(), 5u) << "the mail is not his";
}

TEST_F(ChatSystemTest, TheAllianceHasAChannelOfItsOwnWhileOneIsInIt) {
    const auto& selected = Record<ChatChangeChannelNotifyEvent>([](auto& event) { return int(event.ChannelType); });
    AnnAsks<ChatChangeChannelEvent>(Guild);
    // Guild is selected but she is in no alliance yet, so this line must not turn up in Bob's list
    // later.
    AnnSays("To nobody");
    const int id = Ally();
    AnnSays("To us");
    EXPECT_THAT(Texts(BobsChat().GuildChatList), ElementsAre("To us")) << "whatever the event names";
    EXPECT_EQ(BobsChat().GuildChatList.back()->GuildShortName, "GUL");
    EXPECT_THAT(BobsChat().WorldChatList, IsEmpty());
    // 3 is the number of the Guild channel.
    EXPECT_THAT(selected, ElementsAre(3, 3, 3)) << "by her, then by the new connections";

    GuildSystem& bobsGuild = bob.Get<GuildSystem>();
    bobsGuild.RequestLevelGuild();
    SettleBoth();
    AnnSays("He is gone");
    // Leaving while Guild is selected falls back to World, and lines already received stay in the
    // list.
    EXPECT_EQ(bob.Get<ChatSystem>().CurChannelType(), World);
    EXPECT_THAT(Texts(BobsChat().GuildChatList), ElementsAre("To us"));

    bobsGuild.RequestJoinGuild(id);
    SettleBoth();
    EXPECT_EQ(bob.Get<ChatSystem>().CurChannelType(), Guild);
    // Joining again selects Guild and loads the line he missed.
    EXPECT_THAT(Texts(BobsChat().GuildChatList), ElementsAre("To us", "He is gone"));
}

TEST_F(ChatSystemTest, HistoryComesPageByPageWithoutAHoleAlsoAfterAReload) {
    const auto& pages = Record<ChatHistoryEvent>([](auto& event) { return event.HistoryCount; });
    // Asked outside an alliance, the history ends at once; this is the first 0 in the pages below.
    AnnAsks<ChatLoadHistoryEvent>();
    EXPECT_TRUE(AnnsChat().GuildMessageEnd);
    Ally();
    std::vector<std::string> said;
    for (int line = 0; line < 45; ++line) {
        // Three lines at a time share one moment. The pages hold 21, 21 and 3 lines, all whole
        // groups of three; a page that stopped inside a group could lose the rest of it, as older
        // lines are asked for by time.
        if (line % 3 == 0) server.Jump(std::chrono::seconds(10));
        Chat().SendChat(said.emplace_back(std::to_string(line)), nullptr);
        Settle();
    }
    StayAWhile();
    Reconnect();
    EXPECT_EQ(AnnsChat().GuildChatList.size(), 21u);
    // The limit of five keeps the loop finite should the end never be reported. The last page is
    // the empty one that sets the end flag.
    for (int page = 0; page < 5 && !AnnsChat().GuildMessageEnd; ++page) AnnAsks<ChatLoadHistoryEvent>();
    EXPECT_EQ(Texts(AnnsChat().GuildChatList), said);
    EXPECT_THAT(pages, ElementsAre(0, 21, 3, 0));
}

TEST_F(ChatSystemTest, ALinePushedBeforeTheAnswerStandsOnce) {
    // Both requests go out before anything is answered, so the line comes back twice, once pushed
    // and once in the loaded list.
    Chat().SendChat("Early", nullptr);
    Chat().LoadChat(World);
    Settle();
    // The first notice names a channel that is neither World (1) nor Guild (3), the second brings
    // no line; neither may add an entry.
    Hear(*Parsed<Wire::MSG_GS2CL_CHAT_NOTIFY>("nChannelType: 2 chat {}"));
    Hear(*Parsed<Wire::MSG_GS2CL_CHAT_NOTIFY>("nChannelType: 1"));
    EXPECT_THAT(Texts(AnnsChat().WorldChatList), ElementsAre("Early"));
    EXPECT_THAT(AnnsChat().GuildChatList, IsEmpty());
}

TEST_F(ChatSystemTest, AnnouncementsShowAsTheyFallDueAndAreFilledInSinceTheOldestLine) {
    Pass(2, 2);
    AnnSays("first");
    Pass(2, 2);
    // The numbers are id, interval and duration in seconds. An interval of 20 within 50 seconds
    // allows showings at 0, 20 and 40, and the first may fall on the edge of a refresh, hence two
    // or three.
    Command("pm announce 1 20 50 fair winds");
    Command("pm announce 2 0 600 once");
    Pass(100, 2);
    const auto countOf = [](const char* text) { return std::ranges::count(Texts(AnnsChat().WorldChatList), text); };
    EXPECT_EQ(countOf("once"), 1);
    EXPECT_GE(countOf("fair winds"), 2);
    EXPECT_LE(countOf("fair winds"), 3);

    // The same id replaces the earlier announcement, so after the reload no "fair winds" is left.
    // The repeats since "first" are filled in, while "once" is dated by the refresh and therefore
    // stands last.
    Command("pm announce 1 20 600 again");
    Pass(50, 2);
    Reconnect();
    Pass(2, 2);
    EXPECT_THAT(Texts(AnnsChat().WorldChatList), ElementsAre("first", "again", "again", "again", "once"));

    // This is an answer for World without a single line, as if a load had been answered twice.
    Wire::MSG_GS2CL_OFFLINE_CHAT_RESPONSE late;
    late.nResult = EErrorCode::eEC_Success;
    late.nChannelType = int(World);
    OnServer().Notify(late);
    Settle();
    EXPECT_EQ(countOf("once"), 1) << "a second answer takes nothing away";
}

TEST_F(ChatSystemTest, ABanIsLearntFromARefusalAndEndsByItself) {
    Command("pm banchat 30");
    // The client does not know of the ban yet, so this line does go out, and its refusal brings
    // the ban with it.
    AnnSays("One");
    EXPECT_THAT(NewHint(), HasSubstr("banned"));
    EXPECT_TRUE(Chat().BanState().IsBanned);
    const std::uint64_t requests = server.RequestCount();
    // Now the client refuses by itself: the hint is there before anything has settled, and no chat
    // request is counted.
    Chat().SendChat("Two", nullptr);
    EXPECT_THAT(NewHint(), HasSubstr("banned"));
    Settle();
    EXPECT_EQ(server.RequestCount(), requests + 2) << "only those of settling";

    // 35 seconds outlast the ban of 30, and no message tells the client that it is over.
    Pass(35, 5);
    AnnSays("Three");
    EXPECT_THAT(Texts(BobsChat().WorldChatList), ElementsAre("Three"));
}

TEST_F(ChatSystemTest, TheServerKeepsTheBlacklistAndFiltersByIt) {
    const auto& refreshes = Record<ChatBlackListRefreshEvent>();
    // The name alone identifies the player to be blocked.
    const auto entry = Parsed<Wire::BlackListInfo>(R"(playerName: "Bob")");
    AnnAsks<ChatBlackListEvent>(entry, true);
    EXPECT_THAT(NewHint(), HasSubstr("have blocked this player"));
    BobSays("Unheard");
    EXPECT_THAT(AnnsChat().WorldChatList, IsEmpty());

    server.Spoil(Wire::MSG_CL2GS_CHAT_BLACKLIST_REMOVE_REQUEST::Schema.messageId, Fault::Refuse);
    // The refused removal must leave the entry in place locally too, or the client would disagree
    // with the server until the next load.
    AnnAsks<ChatBlackListEvent>(entry, false);
    EXPECT_TRUE(Chat().BlackListModelInst().IsInBlackList("Bob")) << "as the server says";
    StayAWhile();
    Reconnect();
    EXPECT_TRUE(Chat().BlackListModelInst().IsInBlackList("Bob"));
    // The line is missing from the loaded history as well, so the server filters there too and not
    // just when pushing.
    EXPECT_THAT(AnnsChat().WorldChatList, IsEmpty());

    AnnAsks<ChatBlackListEvent>(entry, false);
    EXPECT_THAT(NewHint(), HasSubstr("no longer blocked"));
    BobSays("Heard");
    EXPECT_THAT(Texts(AnnsChat().WorldChatList), ElementsAre("Heard"));
    EXPECT_EQ(refreshes.size(), 4u) << "two changes, two loads";
}

TEST_F(ChatSystemTest, TheBoardCountsUnreadPostsAndOnlyTheRightDeletesOne) {
    const int id = Ally();
    const auto& boards = Record<GuildBoardEvent>([](auto& event) { return event.GuildID; });
    // back() needs a board with at least one post, which holds because "One" is sent before any
    // board arrives.
    const auto& newest = Record<GuildBoardEvent>([](auto& event) { return event.BoardList.back()->boardId.Value(); });
    const auto& deleted = Record<DeleteGuildBoardEvent>([](auto& event) { return event.BoardID; });
    Chat().SendGuildBoard(id, "One");
    Chat().SendGuildBoard(id, "Two");
    Chat().GetGuildBoard(id);
    // No such alliance exists: this request brings a hint and no board event, so there are three
    // boards for four requests.
    Chat().GetGuildBoard(id + 100);
    SettleBoth();
    ASSERT_THAT(boards, ElementsAre(id, id, id));
    EXPECT_THAT(NewHint(), HasSubstr("no longer exists"));

    ChatSystem& bobs = bob.Get<ChatSystem>();
    EXPECT_EQ(bobs.UnReadCount(), 2);
    // newest[0] is the id of "One" and newest[1] that of "Two", taken from the boards as they
    // grew. Reading one post lowers Bob's count from 2 to 1, and his refused deletion leaves it
    // there.
    bobs.ReadGuildBoard(newest[0]);
    bobs.DeleteGuildBoard(newest[1]);
    SettleBoth();
    EXPECT_THAT(NewHint(), HasSubstr("does not allow"));
    EXPECT_EQ(bobs.UnReadCount(), 1);

    Chat().DeleteGuildBoard(newest[1]);
    SettleBoth();
    EXPECT_THAT(deleted, ElementsAre(newest[1]));
    // Deleting a post he had not read takes it out of his count as well.
    EXPECT_EQ(bobs.UnReadCount(), 0);

    // The question about id + 100 gets no answer at all. Were answers simply matched to the oldest
    // open question, the next board would be filed under that id.
    server.Spoil(Wire::MSG_CL2GS_GUILD_GET_BOARD_REQUEST::Schema.messageId, Fault::Silent);
    Chat().GetGuildBoard(id + 100);
    Pass(31, 1);
    Chat().GetGuildBoard(id);
    SettleBoth();
    EXPECT_EQ(boards.back(), id) << "the answer is not that to the lost question";
}

using ChatStartTest = HomeClient;

TEST_F(ChatStartTest, AnyAnswerAboutTheBlacklistMakesItReady) {
    // All three requests are refused, yet the login completes and World is selected: a refusal
    // counts as an answer here.
    for (const int request : {11811, 11817, 11825}) server.Spoil(request, Fault::Refuse);
    LogIn();
    EXPECT_EQ(Get<ChatSystem>().CurChannelType(), ChatSystem::ChannelType::World);
}

TEST_F(ChatStartTest, TheFirstLinesAreDatedByTheServersClock) {
    // The line has to be on the server before the login, as the login is what loads it. Were it
    // dated before the client had the server's time, the age of 60 seconds would come out wrong;
    // the two seconds of tolerance are for the login itself.
    AddTo(server.Shared("chat").Kept<Wire::MSG_GS2CL_OFFLINE_CHAT_RESPONSE>().chats).n32OffsetTime =
        server.WireTime() - 60;
    LogIn();
    const auto& lines = Get<ChatSystem>().ChatModelInst().WorldChatList;
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_NEAR((Utility::Time::TimeManager::Instance()->ServerDateTime() - lines[0]->Time).TotalSeconds(), 60, 2);
}

}  // namespace
}  // namespace Standin
