#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "core/types/OrderedMap.h"
#include "protocol/messages/Forward.h"

/// The gifts that the player has from his alliance, opened or not. Those that arrive expired are left out; those that
/// expire here count until DeleteExpiredGift, but are no longer listed.
class GuildGiftInfo {
public:
    using Gift = std::shared_ptr<Wire::GuildGift>;

    int Energy = 0;     ///< towards the big gift
    int MaxGiftId = 0;  ///< the item that the big gift is
    int Exp = 0;        ///< within the level
    int Level = 0;

    /// Replaces all gifts.
    void Load(const Wire::MSG_GS2CL_GUILD_GIFT_LIST_RESPONSE& response);
    // Add or replace those that they name.
    void Load(const Wire::MSG_GS2CL_GUILD_GIFT_LIST_NOTIFY& notify);
    void Load(const Wire::MSG_GS2CL_GUILD_GIFT_REWARD_RESPONSE& response);
    /// Removes those that it names.
    void Load(const Wire::MSG_GS2CL_GUILD_GIFT_CLEAR_RESPONSE& response);

    /// True without a clock.
    static bool IsTimeout(const Wire::GuildGift& gift);
    /// Whether there were any.
    bool DeleteExpiredGift();

    /// Those to show, in place of what the list held.
    void GetGiftList(std::vector<Gift>& list) const;
    /// Without those that were cleared in the view.
    int GetGiftCount() const;
    int GetUnreceivedGiftCount() const;
    /// Some gift is opened.
    bool IsNeedClear() const;
    /// Some gift is not opened.
    bool IsNeedReward() const;
    /// False only for a gift that is there to be opened.
    bool IsRewarded(std::uint64_t index) const;

    // Gifts that were cleared in the view, which the server has not been told yet.
    void AddFakeClear(std::uint64_t index);
    const std::vector<std::uint64_t>& GetFakeClearList() const { return _fakeClearList; }
    void RemoveAllFakeClearData();

private:
    template <class Message>
    void Merge(const Message& message);
    void Remove(std::uint64_t index);
    bool IsFakeCleared(std::uint64_t index) const;

    Core::OrderedMap<std::uint64_t, Gift> _gifts;
    std::vector<std::uint64_t> _fakeClearList;
};
