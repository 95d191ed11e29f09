#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/types/DateTime.h"
#include "protocol/messages/Forward.h"

namespace TableManager {
class CashFlowSetting;
}

/// One package as the store shows it. Texts are keys.
class StoreInfo {
public:
    /// The tables have further numbers.
    enum class StoreType { None, Circle, Activity, Grow, Novice, Month, GoldFirst, GoldActivity, Piggy = 9 };
    enum class StoreState { None, Once, Missed, Continue };

    /// The items count `day` times. Without an end the row's holds, and a row without one never ends.
    StoreInfo(const TableManager::CashFlowSetting& cashSetting, int platfrom, int day = 1,
              StoreState state = StoreState::None, std::optional<Core::DateTime> endTime = {});
    explicit StoreInfo(const Wire::CirclePackage& package);
    /// A bonus that cannot be bought.
    StoreInfo(std::string name, std::string info, int rewardID);
    virtual ~StoreInfo() = default;

    int ID = 0;  ///< its CashFlowID
    std::string Name;
    std::string Info;
    int BackgroundID = 0;
    std::string BackgroundPath;
    int GoldAmount = 0;
    int GoldBonus = 0;
    std::vector<std::shared_ptr<Wire::ItemInfo>> RewardList;
    StoreState State = StoreState::None;
    int GuildGiftID = 0;  ///< an item, or 0
    StoreType Type = StoreType::None;
    int SortBy = 0;  ///< higher comes first
    int Group = 0;
    int Step = 0;
    Core::DateTime EndTime;  ///< on the server's clock
    bool CountDown = false;
    int FrameIndex = 0;
    std::string Page;
    std::string Label1, Label2;  ///< may be empty

    /// Only a package with a countdown ends.
    bool IsEnd() const;
    /// Until EndTime; negative after it.
    std::int64_t SecondsLeft() const;

private:
    /// False when the tables lack the reward.
    bool AddRewardItems(int rewardId, int times);
    void AddGuildGift();
};
