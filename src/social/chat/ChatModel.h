#pragma once

#include <cstdint>
#include <memory>
#include <set>
#include <vector>

#include "core/types/DateTime.h"
#include "core/types/OrderedMap.h"
#include "protocol/messages/Forward.h"

class ChatData;

/// The lines of the world's and the alliance's channel, oldest first, and the server's announcements, which become
/// lines when they fall due. All times are on the server's clock; a span leaves out its start and takes in its end.
class ChatModel {
public:
    using Lines = std::vector<std::shared_ptr<ChatData>>;

    /// One span adds no more repeats of an announcement than the latest so many.
    static constexpr int MostRepeats = 1000;

    Lines WorldChatList;
    int WorldReadCount = 0;  ///< the player has seen so many lines from the start
    Lines GuildChatList;
    int GuildReadCount = 0;
    /// The server's time of the oldest line that a member wrote, before which the next page lies; -1 without any.
    std::int64_t GuildTimeStamp = -1;
    bool GuildMessageEnd = false;  ///< the server has no older lines

    void AddWorldChat(const std::shared_ptr<ChatData>& data);
    void AddGuildChat(const std::shared_ptr<ChatData>& data);
    /// Puts a page, in any order, before the lines that are there, with the announcements of its time. They count as
    /// read. Answers how many lines stand before those that were there.
    int AddOldGuildChat(const std::vector<std::shared_ptr<Wire::ChatContent>>& chats, std::uint64_t selfID);
    /// It counts as read.
    void AddOldGuildChat(const std::shared_ptr<ChatData>& data);
    void WorldReadAll();
    void GuildReadAll();
    void ClearWorldChat();
    void ClearGuildChat();

    /// Replaces all, and forgets which were shown. Of two with one id the later counts.
    void ResetAnnouncement(const std::vector<std::shared_ptr<Wire::Announcement>>& announcements);
    /// Adds or replaces one; a negative interval withdraws it.
    void UpdateAnnouncement(const std::shared_ptr<Wire::Announcement>& announcement);

    // These answer whether they added a line.
    /// The repeats within the span, and the one-time announcements that are in force at its end and were not shown.
    bool RefreshWorldData(const Core::DateTime& start, const Core::DateTime& end);
    bool RefreshGuildData(const Core::DateTime& start, const Core::DateTime& end);
    /// The repeats alone.
    bool RefreshChatData(Lines& list, const Core::DateTime& start, const Core::DateTime& end) const;
    static bool AddAnnouncement(const Wire::Announcement& announcement, Lines& list, const Core::DateTime& start,
                                const Core::DateTime& end);
    static bool AddOnceAnnouncement(const Wire::Announcement& announcement, Lines& list, const Core::DateTime& now);

private:
    using Announcements = Core::OrderedMap<std::uint32_t, std::shared_ptr<const Wire::Announcement>>;

    void LowerGuildTimeStamp(const ChatData& data);
    void Withdraw(std::uint32_t sessionId);
    void Keep(const std::shared_ptr<Wire::Announcement>& announcement);
    bool Refresh(Lines& list, std::set<std::uint32_t>& shown, const Core::DateTime& start, const Core::DateTime& end);

    Announcements _announcementDict, _onceAnnouncementDict;
    std::set<std::uint32_t> _worldAddedList, _guildAddedList;
};
