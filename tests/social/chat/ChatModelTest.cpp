/*
 * Drives the chat model with announcements and dated lines and checks which lines each channel's
 * list then holds, and in what order. Announcements are handed over first; a refresh with two
 * moments, or a page of older lines, then turns those that fall due into system lines among the
 * written ones. The world and guild lists are filled separately. Times are plain second offsets
 * throughout, so a whole list can be compared as a row of integers.
 */
#include "social/chat/ChatModel.h"

#include "protocol/messages/HomeBase.h"
#include "services/time/WireDate.h"
#include "social/Records.h"
#include "social/chat/ChatData.h"

namespace Social {
namespace {

using testing::ElementsAre;
using Utility::Time::ServerTimeOf;

class ChatModelTest : public RecordTest {
protected:
    static std::shared_ptr<Wire::Announcement> Announced(int id, int start, int end, int interval) {
        return Parsed<Wire::Announcement>(
            Core::Format("sessionId: {0} start_time: {1} end_time: {2} interval_time: {3}", id, start, end, interval));
    }
    static std::shared_ptr<Wire::ChatContent> WrittenAt(int time) {
        return Parsed<Wire::ChatContent>(Core::Format("n32OffsetTime: {0}", time));
    }
    /// Those of announcements are negative.
    static std::vector<int> TimesOf(const ChatModel::Lines& lines) {
        // The sign lets one integer carry both the time and the kind, so -505 is an announcement
        // at 505.
        return Each(lines, [](const ChatData& line) {
            const int time = int(std::lround((line.Time - ServerTimeOf(0)).TotalSeconds()));
            return line.DataType == ChatData::ChatDataType::System ? -time : time;
        });
    }

    ChatModel model;
};

TEST_F(ChatModelTest, ARepeatCountsAtTheEndOfASpanAndNotAtItsStart) {
    struct Case {
        const char* name;
        int first, last, interval;
        std::vector<int> shown;
    };
    // The refresh covers times after 200 up to and including 300. Starting at 100 with interval
    // 50, the repeats 200, 250 and 300 give only 250 and 300. An end before the start, or a
    // negative interval, still leaves the showing at the start itself. The last case has some two
    // billion repeats behind it, of which just three lie in the span.
    for (const Case& c : {Case{"on both ends", 100, 900, 50, {-250, -300}},
                          {"between", 110, 900, 70, {-250}},
                          {"begins inside", 290, 900, 10, {-290, -300}},
                          {"ends inside", 100, 240, 20, {-220, -240}},
                          {"is over", 100, 200, 10, {}},
                          {"is to come", 301, 900, 10, {}},
                          {"ends before it begins", 250, 0, 10, {-250}},
                          {"negative interval", 250, 900, -5, {-250}},
                          {"ages old", -2'000'000'000, 203, 1, {-201, -202, -203}}}) {
        // A fresh model each time, or lines of the previous case would remain in the list.
        model = {};
        model.ResetAnnouncement({Announced(1, c.first, c.last, c.interval)});
        EXPECT_EQ(model.RefreshWorldData(ServerTimeOf(200), ServerTimeOf(300)), !c.shown.empty()) << c.name;
        EXPECT_EQ(TimesOf(model.WorldChatList), c.shown) << c.name;
    }
}

TEST_F(ChatModelTest, ASpanOfYearsAddsOnlyTheLatestRepeats) {
    // One repeat a second would add 300 million lines; the cap keeps the latest, so the last one
    // still falls on the end of the span. The time stamp stays at -1 because announcements are not
    // history.
    model.UpdateAnnouncement(Announced(1, 0, INT32_MAX, 1));
    model.RefreshGuildData(ServerTimeOf(0), ServerTimeOf(300'000'000));
    ASSERT_EQ(std::ssize(model.GuildChatList), ChatModel::MostRepeats);
    EXPECT_EQ(TimesOf(model.GuildChatList).back(), -300'000'000);
    EXPECT_EQ(model.GuildTimeStamp, -1);
}

TEST_F(ChatModelTest, AOneTimeAnnouncementShowsOnceInEachChannelUntilAllAreLoadedAnew) {
    // Each refresh covers a single second.
    const auto refreshAt = [this](int now) { return model.RefreshWorldData(ServerTimeOf(now - 1), ServerTimeOf(now)); };
    model.AddWorldChat(std::make_shared<ChatData>(*WrittenAt(160), 1));
    model.ResetAnnouncement({Announced(1, 100, 200, 0)});
    EXPECT_FALSE(refreshAt(100));
    EXPECT_TRUE(refreshAt(150));
    // Updating the same announcement does not make it due again in the world channel, while the
    // guild channel still has its own showing to come.
    model.UpdateAnnouncement(Announced(1, 100, 200, 0));
    EXPECT_FALSE(refreshAt(151));
    EXPECT_TRUE(model.RefreshGuildData(ServerTimeOf(0), ServerTimeOf(200)));

    model.ResetAnnouncement({Announced(1, 100, 200, 0), Announced(2, 100, 200, 0), Announced(3, 100, 200, 1)});
    EXPECT_FALSE(refreshAt(201));
    model.UpdateAnnouncement(Announced(2, 100, 200, -1));
    model.UpdateAnnouncement(Announced(3, 100, 200, -1));
    EXPECT_TRUE(refreshAt(170));
    // A one-time announcement is dated by the refresh that shows it, 150 and 170, not by its start
    // at 100. It is also sorted in, so 150 stands before the 160 that was there first.
    EXPECT_THAT(TimesOf(model.WorldChatList), ElementsAre(-150, 160, -170));
}

TEST_F(ChatModelTest, APageGoesBeforeTheLinesWithTheAnnouncementsOfItsTime) {
    model.ResetAnnouncement({Announced(1, 5, 900, 100)});
    // Pages may come in either order of time. The announcement repeats at 5, 105 and so on, and of
    // these 505 and 605 lie within the page.
    model.AddOldGuildChat({WrittenAt(610), WrittenAt(500)}, 1);
    EXPECT_THAT(TimesOf(model.GuildChatList), ElementsAre(500, -505, -605, 610));
    model.AddGuildChat(std::make_shared<ChatData>(*WrittenAt(800), 1));

    // The result counts announcements too: 300, 305, 310 and 405. The gap up to the old first line
    // at 500 is filled, and 505 is not added twice.
    EXPECT_EQ(model.AddOldGuildChat({WrittenAt(300), WrittenAt(310)}, 1), 4);
    EXPECT_THAT(TimesOf(model.GuildChatList), ElementsAre(300, -305, 310, -405, 500, -505, -605, 610, 800));
    // The read count is the sum of both pages, 4 + 4; the line at 800 came in live and is left
    // out.
    EXPECT_EQ(std::tie(model.GuildTimeStamp, model.GuildReadCount, model.GuildMessageEnd), std::tuple(300, 8, false));
    // An empty page is what marks the end of the history, and it leaves stamp and count alone.
    model.AddOldGuildChat({}, 1);
    EXPECT_EQ(std::tie(model.GuildTimeStamp, model.GuildReadCount, model.GuildMessageEnd), std::tuple(300, 8, true));
}

}  // namespace
}  // namespace Social
