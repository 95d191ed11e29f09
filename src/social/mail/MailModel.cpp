/*
 * Sorts incoming records into groups and tabs and keeps track of which ids are still to be
 * fetched. Listed ids are queued as waiting, the ranges to ask for are read from there, and
 * AddMail moves the id of a delivered record to the accepted ones before it finds or makes the
 * group. A group stands in a tab and, if it can hold more records, also in a map by type or thread
 * id, so deletion has to clear both. Tabs are put in order late, when their list is asked for.
 */
#include "social/mail/MailModel.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Mail.h"
#include "services/time/TimeManager.h"
#include "social/mail/MailInfo.h"

namespace {

void SortNewestFirst(MailModel::Groups& groups) {
    // An empty group counts as of this moment, which must not move on while it is compared.
    std::vector<std::pair<Core::DateTime, MailModel::Group>> dated;
    for (const MailModel::Group& group : groups) dated.emplace_back(group->LastTime(), group);
    // Stable, so groups that tie in both time and number, as threads of one moment do, keep their
    // order.
    std::ranges::stable_sort(dated, [](const auto& a, const auto& b) {
        return a.first != b.first ? a.first > b.first : a.second->CompareID(*b.second) > 0;
    });
    std::ranges::transform(dated, groups.begin(), [](auto& entry) { return std::move(entry.second); });
}

/// Only this very group: a later one may have taken its key.
void Unlist(auto& groups, const auto& key, const MailModel::Group& group) {
    if (const auto found = groups.find(key); found != groups.end() && found->second == group) groups.erase(found);
}

}  // namespace

void MailModel::IdLists::Queue(const MailGroupInfo::Ids& ids) {
    for (const std::uint64_t id : ids)
        if (!accepted.contains(id)) waiting.insert(id);
}

bool MailModel::IdLists::NextRange(int count, std::uint64_t& minID, std::uint64_t& maxID) const {
    minID = maxID = 0;
    if (waiting.empty()) return false;
    minID = *waiting.begin();
    // The empty set is answered above, as clamp needs an upper bound of at least 1. With 5, 8, 9
    // and 20 waiting, a count of 3 gives 5 to 9, and a count of 0 is taken as 1 and gives 5 to 5.
    maxID = *std::next(waiting.begin(), std::clamp(count, 1, int(waiting.size())) - 1);
    return true;
}

bool MailModel::IdLists::Accept(std::uint64_t id) {
    waiting.erase(id);
    return accepted.insert(id).second;
}

void MailModel::IdLists::Drop(std::uint64_t minID, std::uint64_t maxID) {
    // Both ends are included. A reversed range would hand erase its ends in the wrong order, which
    // is undefined behaviour.
    if (minID <= maxID) waiting.erase(waiting.lower_bound(minID), waiting.upper_bound(maxID));
}

bool MailModel::GetMailGroupListByIndex(MainSystemMailType index, Groups& list) {
    HOTFIX(GetMailGroupListByIndex, index, list);
    list.clear();
    const auto found = _mainMailGroupDict.find(index);
    if (found == _mainMailGroupDict.end()) return false;
    Tab& tab = found->second;
    // The model's SortMail makes this due; AddMail can sort the records of a group but leaves the
    // order of the tab alone.
    if (std::exchange(tab.isSortDue, false)) SortNewestFirst(tab.groups);
    // Threads that have no record yet stay hidden, though their tab still answers true.
    std::ranges::copy_if(tab.groups, std::back_inserter(list),
                         [](const Group& group) { return !group->MailList().empty(); });
    return true;
}

int MailModel::GetUnreadCountByIndex(MainSystemMailType index) const {
    HOTFIX(GetUnreadCountByIndex, index);
    const auto tab = _mainMailGroupDict.find(index);
    return tab == _mainMailGroupDict.end() ? 0 : *tab->second.unreadCount;
}

int MailModel::GetUnreadCount() const {
    HOTFIX(GetUnreadCount);
    int count = 0;
    for (const auto& [index, tab] : _mainMailGroupDict) count += *tab.unreadCount;
    return count;
}

MailModel::Group MailModel::GetMailGroupInfo(EMailType type, const std::string& groupID) const {
    HOTFIX(GetMailGroupInfo, type, groupID);
    if (type == EMailType::eMailType_Guild) return _mailGuildInfo;
    if (type != EMailType::eMailType_Player && type != EMailType::eMailType_Group) return nullptr;
    const auto& threads = type == EMailType::eMailType_Player ? _mailPlayerDict : _mailGroupDict;
    const auto found = threads.find(groupID);
    return found == threads.end() ? nullptr : found->second;
}

void MailModel::AddToTab(MainSystemMailType index, const Group& group) {
    HOTFIX(AddToTab, index, group);
    Tab& tab = _mainMailGroupDict[index];
    tab.groups.push_back(group);
    // Unread records that the group already holds enter the tab's sum along with it.
    group->CountUnreadIn(tab.unreadCount);
}

void MailModel::AddGroup(const Group& group) {
    HOTFIX(AddGroup, group);
    auto& threads = group->MailType == EMailType::eMailType_Player ? _mailPlayerDict : _mailGroupDict;
    if (threads.try_emplace(group->ID, group).second) AddToTab(MainSystemMailType::Message, group);
}

MailModel::Group MailModel::AddGroupRecord(const auto& record) {
    if (record.u64GroupId == 0) return nullptr;
    const std::string id = std::to_string(record.u64GroupId.Value());
    if (!_mailGroupDict.contains(id))
        AddGroup(std::make_shared<MailGroupInfo>(id, record.strGroupName, EMailType::eMailType_Group, record.u64GuildId,
                                                 record.strPlayerNames));
    const Group& group = _mailGroupDict.at(id);
    // Completes a group that was known by its newcomers, in place, so the records it has gathered
    // stay. This waits for a record that names the members and happens once.
    if (group->IsHearsay && !record.strPlayerNames.empty()) {
        group->IsHearsay = false;
        group->Name = record.strGroupName;
        group->GuildID = record.u64GuildId;
        group->PlayerNames = record.strPlayerNames;
    }
    return group;
}

MailModel::Group MailModel::AddGroup(const Wire::MailGroup& group) {
    HOTFIX(AddGroup, group);
    return AddGroupRecord(group);
}

MailModel::Group MailModel::AddGroup(const Wire::PlayerChatGroup& group) {
    HOTFIX(AddGroup, group);
    return AddGroupRecord(group);
}

void MailModel::AddMails(const MailGroupInfo::Ids& mailIds) {
    HOTFIX(AddMails, mailIds);
    _mailIds.Queue(mailIds);
}

void MailModel::AddMails(const std::vector<std::shared_ptr<Wire::PlayerChatGroup>>& groups,
                         const MailGroupInfo::Ids& chatIds) {
    HOTFIX(AddMails, groups, chatIds);
    for (const auto& record : groups) {
        // Threads are made before their messages can come, as AddMail makes no group thread and
        // answers null for a message of an unknown one.
        const Group group = AddGroup(*record);
        if (group) group->PlayerNames = record->strPlayerNames;  // some may have come or gone meanwhile
    }
    _chatIds.Queue(chatIds);
}

bool MailModel::GetWaitingMailID(int count, std::uint64_t& minID, std::uint64_t& maxID) const {
    HOTFIX(GetWaitingMailID, count, minID, maxID);
    return _mailIds.NextRange(count, minID, maxID);
}

bool MailModel::GetWaitingChatID(int count, std::uint64_t& minID, std::uint64_t& maxID) const {
    HOTFIX(GetWaitingChatID, count, minID, maxID);
    return _chatIds.NextRange(count, minID, maxID);
}

bool MailModel::RemoveWaitingMail(const MailData& data) {
    HOTFIX(RemoveWaitingMail, data);
    // The kind is checked first, since the two are numbered apart: chat 12 must not use up the id
    // of mail 12.
    return !data.IsChat() && _mailIds.Accept(data.ID);
}

bool MailModel::RemoveWaitingChat(const MailData& data) {
    HOTFIX(RemoveWaitingChat, data);
    return data.IsChat() && _chatIds.Accept(data.ID);
}

void MailModel::DropWaitingMails(std::uint64_t minID, std::uint64_t maxID) {
    HOTFIX(DropWaitingMails, minID, maxID);
    _mailIds.Drop(minID, maxID);
}

void MailModel::DropWaitingChats(std::uint64_t minID, std::uint64_t maxID) {
    HOTFIX(DropWaitingChats, minID, maxID);
    _chatIds.Drop(minID, maxID);
}

MailModel::Group MailModel::AddMail(const MailInfo& info, bool sort) {
    HOTFIX(AddMail, info, sort);
    const MailData& data = *info.Data;
    // Accepting the id comes first, so a duplicate changes neither the time nor a group.
    if (!(data.IsChat() ? RemoveWaitingChat(data) : RemoveWaitingMail(data))) return nullptr;
    UpdateTime(data.SendTime);
    const Group group = FindOrMakeGroup(info);
    if (!group) return nullptr;
    group->AddMail(info.Data);
    if (sort) group->SortMail();
    return group;
}

MailModel::Group MailModel::FindOrMakeGroup(const MailInfo& info) {
    HOTFIX(FindOrMakeGroup, info);
    using enum EMailType;
    const MailData& data = *info.Data;
    const auto make = [&](const auto&... arguments) {
        auto group = std::make_shared<MailGroupInfo>(arguments...);
        // The tab takes the group while it is still empty; the sum grows when the group's own
        // AddMail counts the record.
        AddToTab(MailData::GetMainType(data.Type), group);
        return group;
    };
    // An unknown group thread ends here as null, while the other types go on to make their group.
    if (Group thread = GetMailGroupInfo(data.Type, info.GroupID); thread || data.Type == eMailType_Group) return thread;
    if (data.Type == eMailType_Guild) return _mailGuildInfo = make(info.GroupID, "GuildName", data.Type, 0u);
    if (data.Type == eMailType_Player)
        return _mailPlayerDict[info.GroupID] = make(info.GroupID, data.Name, data.Type, data.ReplyID());
    // Each record of these types becomes a group of its own that no map lists, so it is found
    // through its tab.
    if (!MailData::IsHeapMailType(data.Type)) return make(data.ID, data.Type);
    // The entry starts as null and is filled at once. The stack bears the number of the first
    // record that came for its type.
    Group& stack = _systemMailGroupDict[data.Type];
    if (!stack) stack = make(data.ID, data.Type);
    return stack;
}

void MailModel::UpdateTime(const Core::DateTime& time) {
    HOTFIX(UpdateTime, time);
    // An older record that comes late must not set the time back.
    _mailLastUpdateTime = std::max(_mailLastUpdateTime, TimeManager::ToTimet(time));
}

void MailModel::SortMail() {
    HOTFIX(SortMail);
    // Groups of a single record are not visited, as LastMail sorts them when first asked.
    for (const auto& [type, stack] : _systemMailGroupDict) stack->SortMail();
    for (const auto& [id, thread] : _mailPlayerDict) thread->SortMail();
    for (const auto& [id, thread] : _mailGroupDict) thread->SortMail();
    if (_mailGuildInfo) _mailGuildInfo->SortMail();
    for (auto& [index, tab] : _mainMailGroupDict) tab.isSortDue = true;
}

void MailModel::DeleteGroup(const Group& group) {
    HOTFIX(DeleteGroup, group);
    const Group deleted = group;  // the caller may have handed over one of the entries that go
    for (auto& [index, tab] : _mainMailGroupDict) std::erase(tab.groups, deleted);
    // A tab left empty goes too, so that a lookup by its index answers false.
    std::erase_if(_mainMailGroupDict, [](const auto& entry) { return entry.second.groups.empty(); });
    // The group shares ownership of the sum, so this works even when its tab has just gone.
    deleted->CountUnreadIn(nullptr);
    MailGroupInfo::Ids ids;
    deleted->GetMailList(ids);
    for (const std::uint64_t id : ids) (deleted->IsChat() ? _chatIds : _mailIds).accepted.erase(id);
    Unlist(_mailPlayerDict, deleted->ID, deleted);
    Unlist(_mailGroupDict, deleted->ID, deleted);
    Unlist(_systemMailGroupDict, deleted->MailType, deleted);
    if (_mailGuildInfo == deleted) _mailGuildInfo = nullptr;
}

void MailModel::DeleteSystemMail(const MailData& data) {
    HOTFIX(DeleteSystemMail, data);
    // Comes before the removal, which may destroy the record that data refers to.
    if (!data.IsLocal) (data.IsChat() ? _chatIds : _mailIds).accepted.erase(data.ID);
    for (const auto& [index, tab] : _mainMailGroupDict) {
        for (const Group& group : tab.groups) {
            if (!group->RemoveMail(data)) continue;
            // DeleteGroup changes the containers that both loops run over, so the return must
            // follow at once.
            if (group->MailList().empty()) DeleteGroup(group);
            return;
        }
    }
}
