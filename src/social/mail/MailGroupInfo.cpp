/*
 * Keeps the records of one line of the mail box in order and counts the unread ones. New records
 * go to the end of the list, behind a sorted front whose length is _sortedCount. SortMail moves
 * them to their places and notes the newest in _lastMail, which the getters for the last time,
 * title, message and photo read. Once that is noted, an added record shows there only after the
 * next sorting. The unread count changes through SetUnreadCount, which passes the difference on to
 * a shared sum.
 */
#include "social/mail/MailGroupInfo.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "core/text/AsWritten.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Mail.h"
#include "services/time/TimeManager.h"

namespace {

using MailPointer = std::shared_ptr<MailData>;

/// Of one moment, the lines of the system come first.
bool IsEarlierInThread(const MailPointer& a, const MailPointer& b) {
    return a->SendTime != b->SendTime ? a->SendTime < b->SendTime : a->DataType > b->DataType;
}

bool IsEarlierInStack(const MailPointer& a, const MailPointer& b) {
    return a->SendTime != b->SendTime ? a->SendTime > b->SendTime : a->CompareID(*b) > 0;
}

// The flag to test comes as a pointer to member, so one loop serves read and collected records
// alike.
void AppendIds(const std::vector<MailPointer>& mails, bool MailData::*mark, bool wanted, MailGroupInfo::Ids& ids) {
    for (const MailPointer& mail : mails)
        if ((*mail).*mark == wanted && !mail->IsLocal) ids.push_back(mail->ID);
}

}  // namespace

MailGroupInfo::MailGroupInfo(std::string id, std::string name, EMailType type, std::uint64_t guildID,
                             std::optional<Names> playerNames)
    : ID(std::move(id)), Name(std::move(name)), MailType(type), GuildID(guildID), PlayerNames(std::move(playerNames)) {}

std::shared_ptr<MailGroupInfo> MailGroupInfo::CreateBattleReport(
    const std::shared_ptr<const MailExtraData::BattleReportData>& data) {
    HOTFIX_STATIC(MailGroupInfo, CreateBattleReport, data);
    auto group = std::make_shared<MailGroupInfo>(0, EMailType::eMailType_BattleReport);
    group->AddMail(std::make_shared<MailData>(data));
    group->SortMail();
    return group;
}

// Sorts a copy of the members, so a group without an ID gets the same key in whatever order they
// were chosen: Bob and Ann give "Ann, Bob" behind the number of the type. That number keeps a
// player called 12 apart from group 12.
std::string MailGroupInfo::Place() const {
    HOTFIX(Place);
    Names names = ID.empty() ? PlayerNames.value_or(Names()) : Names{ID};
    std::ranges::sort(names);
    return std::to_string(int(MailType)) + " " + NameString(names, ", ");
}

void MailGroupInfo::AddMail(const std::shared_ptr<MailData>& data) {
    HOTFIX(AddMail, data);
    // A known id ends here, before it can be counted twice. Local records skip the check, and
    // their ids stay out of the set.
    if (!data->IsLocal && !_mailIDList.insert(data->ID).second) return;
    _collect |= data->Collect;
    _mailList.push_back(data);
    if (!data->Read) SetUnreadCount(_unreadCount + 1);
}

// Looks for the very object, not for an equal id. The list may be the last owner of the record, so
// everything read from it comes before the erase.
bool MailGroupInfo::RemoveMail(const MailData& data) {
    HOTFIX(RemoveMail, data);
    const auto found = std::ranges::find(_mailList, &data, &MailPointer::get);
    if (found == _mailList.end()) return false;
    if (!data.Read) SetUnreadCount(_unreadCount - 1);
    // A record from the unsorted tail leaves the length of the sorted front as it is.
    if (std::size_t(found - _mailList.begin()) < _sortedCount) --_sortedCount;
    if (!data.IsLocal) _mailIDList.erase(data.ID);
    _lastMail = nullptr;
    _mailList.erase(found);
    return true;
}

void MailGroupInfo::SortMail() {
    HOTFIX(SortMail);
    // An equal count alone is no reason to stop: RemoveMail clears _lastMail, and the newest must
    // then be found again though no record is out of place.
    if (_mailList.empty() || (_lastMail && _sortedCount == _mailList.size())) return;
    const bool isThread = MailData::GetMainType(MailType) == MainSystemMailType::Message;
    const auto isEarlier = isThread ? IsEarlierInThread : IsEarlierInStack;
    for (; _sortedCount < _mailList.size(); ++_sortedCount) {
        const auto next = _mailList.begin() + std::ptrdiff_t(_sortedCount);
        // Puts the next record behind those it does not precede, so equals keep their order of
        // arrival. With the times 10, 20 and 40 in a thread, a new 30 rotates in before 40, and a
        // new 50 stays where it is.
        std::rotate(std::upper_bound(_mailList.begin(), next, *next, isEarlier), next, next + 1);
    }
    _lastMail = isThread ? _mailList.back() : _mailList.front();
}

std::shared_ptr<MailData> MailGroupInfo::LastMail() {
    HOTFIX(LastMail);
    if (!_lastMail) SortMail();
    return _lastMail;
}

Core::DateTime MailGroupInfo::LastTime() {
    HOTFIX(LastTime);
    const MailPointer last = LastMail();
    return last ? last->SendTime : Utility::Time::TimeManager::Instance()->ServerDateTime();
}

std::string MailGroupInfo::GetLastTitle(const std::string& name) {
    HOTFIX(GetLastTitle, name);
    const MailPointer last = LastMail();
    return last ? last->GetTitle(name) : std::string();
}

std::string MailGroupInfo::GetLastMessage(const std::string& name) {
    HOTFIX(GetLastMessage, name);
    const MailPointer last = LastMail();
    return last ? last->GetContent(name) : std::string();
}

void MailGroupInfo::GetLastParamList(const std::string& name, const MailExtraData::GetLanguage& getLanguage,
                                     std::vector<std::string>& list) {
    HOTFIX(GetLastParamList, name, getLanguage, list);
    if (const MailPointer last = LastMail()) last->GetContentParamList(name, getLanguage, list);
}

std::shared_ptr<const Wire::PlayerPhoto> MailGroupInfo::GetLastPlayerPhoto() {
    HOTFIX(GetLastPlayerPhoto);
    const MailPointer last = LastMail();
    return last ? last->Photo : nullptr;
}

std::string MailGroupInfo::NameString(const Names& names, const std::string& split) {
    HOTFIX_STATIC(MailGroupInfo, NameString, names, split);
    std::string joined;
    // The first name is told by its address. Comparing texts would swallow the separator before a
    // later name equal to the first: A, B, A would become "A, BA".
    for (const std::string& name : names) joined += &name == &names.front() ? name : split + name;
    return joined;
}

void MailGroupInfo::AddTempInviteMember(const Names& inviteNames) {
    HOTFIX(AddTempInviteMember, inviteNames);
    const auto parameters = nlohmann::json::array({Core::AsWritten(NameString(inviteNames, ", "))});
    // Marked as read, so the line does not raise the unread count. Broken UTF-8 in a name is
    // replaced in the dump, where the default handler would throw.
    const MailData::Columns line{.headLevel = 1,
                                 .headVIPLevel = 1,
                                 .content = "{UI_Chat_Joined}",
                                 .sendTime = Utility::Time::TimeManager::Instance()->ServerDateTime(),
                                 .read = true,
                                 .dataType = MailData::SystemType::EnterGroup,
                                 .param = parameters.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace)};
    if (PlayerNames)
        for (const std::string& name : inviteNames) AddMember(name);
    else
        PlayerNames = inviteNames;
    AddMail(std::make_shared<MailData>(line));
}

void MailGroupInfo::AddMember(const std::string& name) {
    HOTFIX(AddMember, name);
    if (PlayerNames && std::ranges::count(*PlayerNames, name) == 0) PlayerNames->push_back(name);
}

void MailGroupInfo::RemoveMember(const std::string& name) {
    HOTFIX(RemoveMember, name);
    if (!PlayerNames) return;
    if (const auto found = std::ranges::find(*PlayerNames, name); found != PlayerNames->end())
        PlayerNames->erase(found);
}

void MailGroupInfo::GetMailList(Ids& mailIDList) const {
    HOTFIX(GetMailList, mailIDList);
    for (const MailPointer& mail : _mailList)
        if (!mail->IsLocal) mailIDList.push_back(mail->ID);
}

void MailGroupInfo::GetUnreadMailList(Ids& mailIDList) const {
    HOTFIX(GetUnreadMailList, mailIDList);
    AppendIds(_mailList, &MailData::Read, false, mailIDList);
}

void MailGroupInfo::GetUncollectMailList(Ids& mailIDList) const {
    HOTFIX(GetUncollectMailList, mailIDList);
    AppendIds(_mailList, &MailData::Collect, false, mailIDList);
}

void MailGroupInfo::GetCollectMailList(Ids& mailIDList) const {
    HOTFIX(GetCollectMailList, mailIDList);
    AppendIds(_mailList, &MailData::Collect, true, mailIDList);
}

void MailGroupInfo::ReadAll() {
    HOTFIX(ReadAll);
    for (const MailPointer& mail : _mailList) mail->ReadMail();
    SetUnreadCount(0);
}

void MailGroupInfo::CollectAll() {
    HOTFIX(CollectAll);
    _collect = true;
    for (const MailPointer& mail : _mailList) mail->CollectMail();
}

void MailGroupInfo::CancelCollectAll() {
    HOTFIX(CancelCollectAll);
    _collect = false;
    for (const MailPointer& mail : _mailList) mail->CancelCollectMail();
}

int MailGroupInfo::CompareID(const MailGroupInfo& info) const {
    HOTFIX(CompareID, info);
    // Gives -1, 0 or 1, where subtracting the unsigned ids would wrap: 3 against 5 gives -1.
    return int(_id > info._id) - int(_id < info._id);
}

// The count leaves the old sum before it enters the new one, so handing over the same sum again
// changes nothing.
void MailGroupInfo::CountUnreadIn(const std::shared_ptr<int>& sum) {
    HOTFIX(CountUnreadIn, sum);
    if (_unreadSum) *_unreadSum -= _unreadCount;
    _unreadSum = sum;
    if (_unreadSum) *_unreadSum += _unreadCount;
}

void MailGroupInfo::SetUnreadCount(int count) {
    HOTFIX(SetUnreadCount, count);
    // Needs the old count, so it comes before the assignment: going from 3 to 0 takes a sum of 7
    // to 4.
    if (_unreadSum) *_unreadSum += count - _unreadCount;
    _unreadCount = count;
}
