#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "social/mail/MailGroupInfo.h"

struct MailInfo;

/// The mail box: records in groups, groups in tabs, and the ids that the server has listed but not yet delivered.
/// Mails and the messages of threads ("chat") are numbered apart. It sends nothing and raises no events.
class MailModel {
public:
    using Group = std::shared_ptr<MailGroupInfo>;
    using Groups = std::vector<Group>;

    explicit MailModel(std::int64_t lastUpdateTime) : _mailLastUpdateTime(lastUpdateTime) {}

    /// When the newest record was sent, in Unix seconds.
    std::int64_t MailLastUpdateTime() const { return _mailLastUpdateTime; }

    /// Those of the tab that hold a record, the newest first. False when the tab has no group at all.
    bool GetMailGroupListByIndex(MainSystemMailType index, Groups& list);
    int GetUnreadCountByIndex(MainSystemMailType index) const;
    int GetUnreadCount() const;
    /// Finds threads only; the alliance's under any id.
    Group GetMailGroupInfo(EMailType type, const std::string& groupID) const;

    /// A thread without records so far; nothing happens when one of its id is there.
    void AddGroup(const Group& group);
    // A thread that is known keeps its name and members. Null for the id 0.
    Group AddGroup(const Wire::MailGroup& group);
    Group AddGroup(const Wire::PlayerChatGroup& group);

    // Ids wait until their records come.
    void AddMails(const MailGroupInfo::Ids& mailIds);
    void AddMails(const std::vector<std::shared_ptr<Wire::PlayerChatGroup>>& groups, const MailGroupInfo::Ids& chatIds);
    // The range of the lowest ids that wait, at most so many; false when none does.
    bool GetWaitingMailID(int count, std::uint64_t& minID, std::uint64_t& maxID) const;
    bool GetWaitingChatID(int count, std::uint64_t& minID, std::uint64_t& maxID) const;
    // Accept the record's id; false when it is known, or of the other kind.
    bool RemoveWaitingMail(const MailData& data);
    bool RemoveWaitingChat(const MailData& data);
    // Stop waiting for a range, until its ids are listed again.
    void DropWaitingMails(std::uint64_t minID, std::uint64_t maxID);
    void DropWaitingChats(std::uint64_t minID, std::uint64_t maxID);

    /// Answers the record's group, which `sort` sorts. Null for a known record, and for one of an unknown group thread,
    /// which is known from then on.
    Group AddMail(const MailInfo& info, bool sort);
    void UpdateTime(const Core::DateTime& time);
    /// Puts the records of all groups and the groups of all tabs in order.
    void SortMail();

    // What is deleted would be accepted again.
    void DeleteGroup(const Group& group);
    /// Its group goes with its last record.
    void DeleteSystemMail(const MailData& data);

private:
    struct Tab {
        Groups groups;
        /// The groups keep it up to date, so that a new mail costs the same in a box of any size.
        std::shared_ptr<int> unreadCount = std::make_shared<int>();
        bool isSortDue = false;  ///< done when somebody looks
    };
    struct IdLists {
        std::set<std::uint64_t> accepted, waiting;

        void Queue(const MailGroupInfo::Ids& ids);
        bool NextRange(int count, std::uint64_t& minID, std::uint64_t& maxID) const;
        bool Accept(std::uint64_t id);
        void Drop(std::uint64_t minID, std::uint64_t maxID);
    };

    Group AddGroupRecord(const auto& record);
    Group FindOrMakeGroup(const MailInfo& info);
    void AddToTab(MainSystemMailType index, const Group& group);

    std::int64_t _mailLastUpdateTime;
    std::map<MainSystemMailType, Tab> _mainMailGroupDict;
    // The groups that can hold more than one record. They stand in their tabs too.
    std::map<EMailType, Group> _systemMailGroupDict;
    std::map<std::string, Group> _mailPlayerDict, _mailGroupDict;
    Group _mailGuildInfo;
    IdLists _mailIds, _chatIds;
};
