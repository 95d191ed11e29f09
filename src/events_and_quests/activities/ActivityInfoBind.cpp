/*
 * Wraps one activity's record and derives from it the level chests, the set of collected rewards
 * and the score track. The constructor makes the chests and then hands the record to Set, which
 * fills the rest and keeps the pointer. As the record is shared and may be changed in place,
 * UpdateScore or RefreshCofferInfo must be called afterwards to bring the derived parts into line.
 */
#include "events_and_quests/activities/ActivityInfoBind.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/activities/ActivityListInfo.h"

std::vector<int> LevelScoresOf(const Wire::ClientActivityInfo& activity) {
    std::vector<int> scores;
    for (const auto& reward : activity.levelRewards) scores.push_back(reward->score);
    return scores;
}

ActivityInfoBind::ActivityInfoBind(Record record) {
    for (int level = 0; level < std::ssize(record->levelRewards); ++level)
        _cofferInfos.emplace_back(*this, RewardRecivedBitOffset(level));
    // Comes last, because Set compares the number of chests with the record's levels.
    Set(std::move(record));
}

void ActivityInfoBind::Set(Record record) {
    HOTFIX(Set, record);
    // Both helpers get the record as an argument, since _clientInfo is still null on the first
    // call.
    InitScoreInfo(*record);
    RefreshCofferInfo(*record);
    _clientInfo = std::move(record);
}

void ActivityInfoBind::InitScoreInfo(const Wire::ClientActivityInfo& record) {
    HOTFIX(InitScoreInfo, record);
    // Made once and then kept, so that holders of the shared pointer see later scores from
    // UpdateScore.
    if (!_scoreInfo) _scoreInfo = std::make_shared<ActiviyScoreInfo>(record.totalScore, LevelScoresOf(record));
}

void ActivityInfoBind::RefreshCofferInfo(const Wire::ClientActivityInfo& record) {
    HOTFIX(RefreshCofferInfo, record);
    if (record.levelRewards.size() != _cofferInfos.size())
        Debug::LogErrorFormat("Activity({0}) reward count has changed", record.id.Value());
    // Rebuilt from the mask: a receivingStatus of 1029 (1024 + 4 + 1) yields the offsets 0, 2 and
    // 10.
    _hasAwarded.clear();
    for (const int offset : AllRecivedBitOffset)
        if (record.receivingStatus >> offset & 1) _hasAwarded.insert(offset);
}

void ActivityInfoBind::RefreshCofferInfo() {
    HOTFIX(RefreshCofferInfo);
    RefreshCofferInfo(*_clientInfo);
}

void ActivityInfoBind::UpdateScore() {
    HOTFIX(UpdateScore);
    _scoreInfo->UpdateScore(_clientInfo->totalScore);
    RefreshCofferInfo();
}

int ActivityInfoBind::Id() const {
    HOTFIX(Id);
    return _clientInfo->id;
}

CofferInfo& ActivityInfoBind::GetCofferByIndex(int index) {
    HOTFIX(GetCofferByIndex, index);
    // A negative index turns into a huge size_t, so at() throws for it as for one past the end.
    return _cofferInfos.at(std::size_t(index));
}

int ActivityInfoBind::Rank() const {
    HOTFIX(Rank);
    return _clientInfo->rankNum;
}

int ActivityInfoBind::EndStatusTime() const {
    HOTFIX(EndStatusTime);
    return _clientInfo->endStatusTime;
}

ActivityStatus ActivityInfoBind::Status() const {
    HOTFIX(Status);
    return ShownStatusOf(Id(), _clientInfo->status).value_or(ActivityStatus::Unavailable);
}

int ActivityInfoBind::AvailableCofferCount() const {
    HOTFIX(AvailableCofferCount);
    // The comparison adds 1 when true: with the rank chest and two level chests in Finish the sum
    // is 3.
    return (RankReward.State() == CofferState::Finish) +
           int(std::ranges::count(_cofferInfos, CofferState::Finish, &::CofferInfo::State));
}

bool ActivityInfoBind::GetReceivedState(RewardRecivedBitOffset offset) const {
    HOTFIX(GetReceivedState, offset);
    return GetReceivedState(int(offset));
}

bool ActivityInfoBind::GetReceivedState(int offset) const {
    HOTFIX(GetReceivedState, offset);
    return _hasAwarded.contains(offset);
}
