/*
 * Keeps the lines of two channels in order and mixes announcements into them. New messages are
 * appended and older pages put in front, while the Refresh methods turn announcements that fall
 * due within a span into lines and sort the list again. Announcements lie in two maps by id,
 * one-time and repeated, and an id is in at most one of them. The read counts are positions from
 * the front, so whatever puts lines there has to raise them.
 */
#include "social/chat/ChatModel.h"

#include <algorithm>

#include "engine/script/Hotfix.h"
#include "protocol/messages/HomeBase.h"
#include "services/time/WireDate.h"
#include "social/chat/ChatData.h"

namespace {

// Stable, so a line appended last stays behind others of the same tick.
void SortByTime(ChatModel::Lines& list) {
    std::ranges::stable_sort(list, {}, [](const auto& line) { return line->Time.Ticks(); });
}

}  // namespace

void ChatModel::AddWorldChat(const std::shared_ptr<ChatData>& data) {
    HOTFIX(AddWorldChat, data);
    WorldChatList.push_back(data);
}

void ChatModel::AddGuildChat(const std::shared_ptr<ChatData>& data) {
    HOTFIX(AddGuildChat, data);
    GuildChatList.push_back(data);
    LowerGuildTimeStamp(*data);
}

int ChatModel::AddOldGuildChat(const std::vector<std::shared_ptr<Wire::ChatContent>>& chats, std::uint64_t selfID) {
    HOTFIX(AddOldGuildChat, chats, selfID);
    GuildMessageEnd = chats.empty();
    if (chats.empty()) return 0;
    // Kept to find its place again once announcements are mixed in. It is null for an empty list,
    // and then the answer is the number of all lines.
    const std::shared_ptr<ChatData> first = GuildChatList.empty() ? nullptr : GuildChatList.front();
    auto page = chats;
    std::ranges::stable_sort(page, {}, [](const auto& chat) { return chat->n32OffsetTime.Value(); });
    // From newest to oldest, as each goes to the very front: times 90, 70 and 80 end up as 70, 80,
    // 90.
    for (auto chat = page.rbegin(); chat != page.rend(); ++chat)
        AddOldGuildChat(std::make_shared<ChatData>(**chat, selfID));
    const Core::DateTime start = GuildChatList.front()->Time;
    // The line that was first before, now right behind the page, or the page's last if there was
    // none. A page of 3 before 1 line gives index min(3, 3) = 3, and into an empty list min(3, 2)
    // = 2.
    const Core::DateTime end = GuildChatList[std::min(page.size(), GuildChatList.size() - 1)]->Time;
    const std::size_t lines = GuildChatList.size();
    RefreshChatData(GuildChatList, start, end);
    // The page's own lines were counted as they were put in; this adds the announcements among
    // them.
    GuildReadCount += int(GuildChatList.size() - lines);
    return int(std::ranges::find(GuildChatList, first) - GuildChatList.begin());
}

void ChatModel::AddOldGuildChat(const std::shared_ptr<ChatData>& data) {
    HOTFIX(AddOldGuildChat, data);
    GuildChatList.insert(GuildChatList.begin(), data);
    ++GuildReadCount;
    LowerGuildTimeStamp(*data);
}

void ChatModel::LowerGuildTimeStamp(const ChatData& data) {
    HOTFIX(LowerGuildTimeStamp, data);
    // The minimum in whatever order lines come: 500, 400, 450 leaves 400.
    if (GuildTimeStamp == -1 || data.ServerTimeStamp < GuildTimeStamp) GuildTimeStamp = data.ServerTimeStamp;
}

void ChatModel::WorldReadAll() {
    HOTFIX(WorldReadAll);
    WorldReadCount = int(WorldChatList.size());
}

void ChatModel::GuildReadAll() {
    HOTFIX(GuildReadAll);
    GuildReadCount = int(GuildChatList.size());
}

void ChatModel::ClearWorldChat() {
    HOTFIX(ClearWorldChat);
    // The announcements stay, as does the record of which one-time ones were shown.
    WorldChatList.clear();
    WorldReadCount = 0;
}

void ChatModel::ClearGuildChat() {
    HOTFIX(ClearGuildChat);
    GuildChatList.clear();
    GuildReadCount = 0;
    GuildTimeStamp = -1;
}

void ChatModel::ResetAnnouncement(const std::vector<std::shared_ptr<Wire::Announcement>>& announcements) {
    HOTFIX(ResetAnnouncement, announcements);
    _announcementDict.clear();
    _onceAnnouncementDict.clear();
    _worldAddedList.clear();
    _guildAddedList.clear();
    for (const auto& announcement : announcements) {
        // An earlier one with this id may be of the other kind, and so in the map where Keep would
        // not replace it.
        Withdraw(announcement->sessionId);
        Keep(announcement);
    }
}

void ChatModel::UpdateAnnouncement(const std::shared_ptr<Wire::Announcement>& announcement) {
    HOTFIX(UpdateAnnouncement, announcement);
    // The sets of shown ids are left alone, so a one-time announcement that a channel has shown
    // does not appear there again after a change.
    Withdraw(announcement->sessionId);
    if (announcement->interval_time >= 0) Keep(announcement);
}

void ChatModel::Withdraw(std::uint32_t sessionId) {
    HOTFIX(Withdraw, sessionId);
    _announcementDict.erase(sessionId);
    _onceAnnouncementDict.erase(sessionId);
}

void ChatModel::Keep(const std::shared_ptr<Wire::Announcement>& announcement) {
    HOTFIX(Keep, announcement);
    Announcements& kind = announcement->interval_time == 0 ? _onceAnnouncementDict : _announcementDict;
    kind[announcement->sessionId.Value()] = announcement;
}

bool ChatModel::RefreshWorldData(const Core::DateTime& start, const Core::DateTime& end) {
    HOTFIX(RefreshWorldData, start, end);
    return Refresh(WorldChatList, _worldAddedList, start, end);
}

bool ChatModel::RefreshGuildData(const Core::DateTime& start, const Core::DateTime& end) {
    HOTFIX(RefreshGuildData, start, end);
    return Refresh(GuildChatList, _guildAddedList, start, end);
}

bool ChatModel::Refresh(Lines& list, std::set<std::uint32_t>& shown, const Core::DateTime& start,
                        const Core::DateTime& end) {
    HOTFIX(Refresh, list, shown, start, end);
    bool changed = RefreshChatData(list, start, end);
    for (const auto& [sessionId, announcement] : _onceAnnouncementDict) {
        // Marked as shown only once its line was added, so one that is not yet in force is tried
        // again at the next refresh.
        if (shown.contains(sessionId) || !AddOnceAnnouncement(*announcement, list, end)) continue;
        shown.insert(sessionId);
        changed = true;
    }
    return changed;
}

bool ChatModel::RefreshChatData(Lines& list, const Core::DateTime& start, const Core::DateTime& end) const {
    HOTFIX(RefreshChatData, list, start, end);
    bool changed = false;
    // The |= calls AddAnnouncement for each of them, where || would stop calling after the first
    // that added a line.
    for (const auto& [sessionId, announcement] : _announcementDict)
        changed |= AddAnnouncement(*announcement, list, start, end);
    return changed;
}

bool ChatModel::AddAnnouncement(const Wire::Announcement& announcement, Lines& list, const Core::DateTime& start,
                                const Core::DateTime& end) {
    HOTFIX_STATIC(ChatModel, AddAnnouncement, announcement, list, start, end);
    const Core::DateTime first = Utility::Time::ServerTimeOf(announcement.start_time);
    const Core::DateTime last = Utility::Time::ServerTimeOf(announcement.end_time);
    const std::int64_t interval = announcement.interval_time * Core::TimeSpan::TicksPerSecond;
    // The first showing does not depend on the announcement's end.
    const auto showingsUntil = [&](const Core::DateTime& time) -> std::int64_t {
        if (time < first) return 0;
        // Without a positive interval, or with an end that is not after the start, there is a
        // single showing.
        return interval > 0 && last > first ? 1 + (std::min(time, last) - first).Count() / interval : 1;
    };
    // Both counts include a showing at the very time asked for, so their difference leaves out the
    // span's start and takes in its end. With first 100 s, last 400 s and interval 60 s, the span
    // from 150 to 250 s gives until 1 + 150 / 60 = 3 and from 1 + 50 / 60 = 1: showings 1 and 2,
    // at 160 and 220 s.
    const std::int64_t until = showingsUntil(end);
    // After a long span the oldest are dropped: until 5000 and a start count of 0 give from 4000.
    const std::int64_t from = std::max(showingsUntil(start), until - MostRepeats);
    if (from >= until) return false;
    for (std::int64_t showing = from; showing < until; ++showing)
        list.push_back(std::make_shared<ChatData>(announcement, first + Core::TimeSpan(showing * interval)));
    SortByTime(list);
    return true;
}

bool ChatModel::AddOnceAnnouncement(const Wire::Announcement& announcement, Lines& list, const Core::DateTime& now) {
    HOTFIX_STATIC(ChatModel, AddOnceAnnouncement, announcement, list, now);
    // In force from 100 to 200, it is added at 101 and at 200, but not at 100 or 201.
    if (now <= Utility::Time::ServerTimeOf(announcement.start_time) ||
        now > Utility::Time::ServerTimeOf(announcement.end_time))
        return false;
    // It bears the time of the refresh, not its own start, so it does not slip in among older
    // lines.
    list.push_back(std::make_shared<ChatData>(announcement, now));
    SortByTime(list);
    return true;
}
