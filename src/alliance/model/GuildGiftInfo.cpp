/*
 * Keeps the player's alliance gifts by index, together with a list of indexes that the view has
 * cleared ahead of the server. A full list replaces the gifts, while notifications and reward
 * answers are merged into them. Cleared gifts stay stored but hidden until the server confirms
 * their removal or the marks are dropped. The counts differ in what they leave out, so choose
 * between them with care.
 */
#include "alliance/model/GuildGiftInfo.h"

#include "app/CommonNames.h"
#include "engine/script/Hotfix.h"
#include "protocol/codec/TakeIfPresent.h"
#include "protocol/messages/Alliance.h"
#include "services/time/WireDate.h"

namespace {

int CountGifts(const Core::OrderedMap<std::uint64_t, GuildGiftInfo::Gift>& gifts, EGuildGiftState state) {
    return int(
        std::count_if(gifts.begin(), gifts.end(), [state](const auto& entry) { return entry.second->state == state; }));
}

}  // namespace

template <class Message>
void GuildGiftInfo::Merge(const Message& message) {
    TakeIfPresent(Energy, message.energy);
    TakeIfPresent(Exp, message.exp);
    TakeIfPresent(Level, message.level);
    TakeIfPresent(MaxGiftId, message.maxGift);
    // An expired gift is skipped, and an older copy under its index stays. Only a newly added
    // index loses its cleared mark; replacing a stored gift leaves it hidden.
    for (const Gift& gift : message.gift)
        if (!IsTimeout(*gift) && _gifts.insert_or_assign(gift->index, gift).second)
            std::erase(_fakeClearList, gift->index.Value());
}

void GuildGiftInfo::Load(const Wire::MSG_GS2CL_GUILD_GIFT_LIST_RESPONSE& response) {
    HOTFIX(Load, response);
    Energy = response.energy;
    MaxGiftId = response.maxGift;
    Exp = response.exp;
    Level = response.level;
    // The cleared marks are kept, so a gift cleared in the view stays hidden when the new list
    // still has it.
    _gifts.clear();
    for (const Gift& gift : response.gift)
        if (!IsTimeout(*gift)) _gifts.insert_or_assign(gift->index, gift);
}

void GuildGiftInfo::Load(const Wire::MSG_GS2CL_GUILD_GIFT_LIST_NOTIFY& notify) {
    HOTFIX(Load, notify);
    Merge(notify);
}

void GuildGiftInfo::Load(const Wire::MSG_GS2CL_GUILD_GIFT_REWARD_RESPONSE& response) {
    HOTFIX(Load, response);
    Merge(response);
}

void GuildGiftInfo::Load(const Wire::MSG_GS2CL_GUILD_GIFT_CLEAR_RESPONSE& response) {
    HOTFIX(Load, response);
    for (const std::uint64_t index : response.index) Remove(index);
}

void GuildGiftInfo::Remove(std::uint64_t index) {
    HOTFIX(Remove, index);
    _gifts.erase(index);
    // Drops the mark along with the gift, or it would remain in GetFakeClearList.
    std::erase(_fakeClearList, index);
}

bool GuildGiftInfo::IsTimeout(const Wire::GuildGift& gift) {
    HOTFIX_STATIC(GuildGiftInfo, IsTimeout, gift);
    // A deadline equal to the present moment already counts as expired.
    return gift.deadline <= Utility::Time::WireTimeNow();
}

bool GuildGiftInfo::DeleteExpiredGift() {
    HOTFIX(DeleteExpiredGift);
    const std::size_t before = _gifts.size();
    for (const auto& [index, gift] : _gifts)
        if (IsTimeout(*gift)) Remove(index);
    return _gifts.size() < before;
}

void GuildGiftInfo::GetGiftList(std::vector<Gift>& list) const {
    HOTFIX(GetGiftList, list);
    list.clear();
    // Checks the deadline again, because a gift may have expired since it was stored.
    for (const auto& [index, gift] : _gifts)
        if (!IsFakeCleared(index) && !IsTimeout(*gift)) list.push_back(gift);
}

int GuildGiftInfo::GetGiftCount() const {
    HOTFIX(GetGiftCount);
    // Expired gifts that are still stored are counted, so this can exceed the length of
    // GetGiftList.
    return int(
        std::count_if(_gifts.begin(), _gifts.end(), [this](const auto& entry) { return !IsFakeCleared(entry.first); }));
}

int GuildGiftInfo::GetUnreceivedGiftCount() const {
    HOTFIX(GetUnreceivedGiftCount);
    // Cleared marks are ignored here, as they are in IsNeedClear.
    return CountGifts(_gifts, EGuildGiftState::eNotRewarded);
}

bool GuildGiftInfo::IsNeedClear() const {
    HOTFIX(IsNeedClear);
    return CountGifts(_gifts, EGuildGiftState::eReward) > 0;
}

bool GuildGiftInfo::IsNeedReward() const {
    HOTFIX(IsNeedReward);
    return GetUnreceivedGiftCount() > 0;
}

bool GuildGiftInfo::IsRewarded(std::uint64_t index) const {
    HOTFIX(IsRewarded, index);
    const auto found = _gifts.find(index);
    // An unknown index counts as rewarded, so a gift that has been removed is not offered for
    // opening.
    return found == _gifts.end() || found->second->state != EGuildGiftState::eNotRewarded;
}

void GuildGiftInfo::AddFakeClear(std::uint64_t index) {
    HOTFIX(AddFakeClear, index);
    // Adding an index twice stores it twice; Remove and Merge erase all its copies.
    _fakeClearList.push_back(index);
}

void GuildGiftInfo::RemoveAllFakeClearData() {
    HOTFIX(RemoveAllFakeClearData);
    // Gifts that are still stored become visible again.
    _fakeClearList.clear();
}

bool GuildGiftInfo::IsFakeCleared(std::uint64_t index) const {
    HOTFIX(IsFakeCleared, index);
    return std::ranges::count(_fakeClearList, index) > 0;
}
