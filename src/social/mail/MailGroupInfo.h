#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/object/Data.h"
#include "social/mail/MailData.h"

/// One line of the mail box: a thread, the stack of all reports of one type, or a single mail.
class MailGroupInfo : public Engine::Data {
public:
    using Names = std::vector<std::string>;
    using Ids = std::vector<std::uint64_t>;

    MailGroupInfo() = default;
    /// Of reports.
    MailGroupInfo(std::uint64_t id, EMailType type) : MailType(type), _id(id) {}
    /// A thread.
    MailGroupInfo(std::string id, std::string name, EMailType type, std::uint64_t guildID,
                  std::optional<Names> playerNames = {});
    /// For a report that lies in no mail box of the player's.
    static std::shared_ptr<MailGroupInfo> CreateBattleReport(
        const std::shared_ptr<const MailExtraData::BattleReportData>& data);

    /// Of a thread: its number, or the other player's name. Empty for a group that the server has yet to make.
    std::string ID;
    std::string Name;
    EMailType MailType{};
    std::uint64_t GuildID = 0;         ///< in a private thread, the reply id
    std::optional<Names> PlayerNames;  ///< the members of a group thread
    bool IsHearsay = false;            ///< a group known only by its newcomers so far

    /// Once sorted, a thread runs from old to new and all others from new to old.
    const std::vector<std::shared_ptr<MailData>>& MailList() const { return _mailList; }
    int UnreadCount() const { return _unreadCount; }
    /// One collected record makes the group collected.
    bool Collect() const { return _collect; }
    bool IsChat() const { return MailData::IsChatType(MailType); }
    /// Of a thread, among WrittenTexts. The members tell groups apart that the server has yet to make.
    std::string Place() const;

    /// Appends the record unless its id is there. The caller sorts.
    void AddMail(const std::shared_ptr<MailData>& data);
    /// False when it is not here.
    bool RemoveMail(const MailData& data);
    void SortMail();

    // The newest record as of the last sorting. Without any there is nothing, and the time is the present.
    std::shared_ptr<MailData> LastMail();
    Core::DateTime LastTime();  ///< on the server's clock
    std::string GetLastTitle(const std::string& name);
    std::string GetLastMessage(const std::string& name);
    void GetLastParamList(const std::string& name, const MailExtraData::GetLanguage& getLanguage,
                          std::vector<std::string>& list);
    std::shared_ptr<const Wire::PlayerPhoto> GetLastPlayerPhoto();

    static std::string NameString(const Names& names, const std::string& split);
    /// Makes them members, with a line that says so and that the server does not know.
    void AddTempInviteMember(const Names& inviteNames);
    // Nothing happens without a list of members.
    void AddMember(const std::string& name);
    void RemoveMember(const std::string& name);

    // These append the ids that the server knows.
    void GetMailList(Ids& mailIDList) const;
    void GetUnreadMailList(Ids& mailIDList) const;
    void GetUncollectMailList(Ids& mailIDList) const;
    void GetCollectMailList(Ids& mailIDList) const;

    void ReadAll();
    void CollectAll();
    void CancelCollectAll();
    /// Below 0 when this one's number is the smaller. Threads have none.
    int CompareID(const MailGroupInfo& info) const;

    /// For the model: from now on the unread records count in this sum, or in none, instead of the one before.
    void CountUnreadIn(const std::shared_ptr<int>& sum);

private:
    void SetUnreadCount(int count);

    std::vector<std::shared_ptr<MailData>> _mailList;
    std::size_t _sortedCount = 0;  ///< so many from the start are in order
    std::shared_ptr<MailData> _lastMail;
    std::set<std::uint64_t> _mailIDList;
    std::uint64_t _id = 0;
    std::shared_ptr<int> _unreadSum;
    int _unreadCount = 0;
    bool _collect = false;
};
