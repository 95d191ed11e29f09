/*
 * Turns a row of the package table, a package sent by the server or a bare bonus into the one form
 * that the store shows. The constructors take over the texts and numbers, then fill RewardList
 * from the reward table or the message and append the guild gift where one applies. End times are
 * put on the server's clock here, so that IsEnd and SecondsLeft can compare them directly with the
 * server's time.
 */
#include "store/StoreInfo.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "core/types/Saturate.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Store.h"
#include "services/time/TimeManager.h"
#include "services/time/WireDate.h"
#include "services/time/WireTime.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/RewardSettings.h"
#include "tables/items/StoreSettings.h"

using Utility::Time::ServerTimeOf;

namespace {

/// The row has a date of the player's own calendar.
Core::DateTime EndOfSale(const TableManager::CashFlowSetting& row) {
    using namespace Utility::Time;
    // Stands for no end and also caps a parsed date. The minimum is taken in wire seconds, so the
    // cap is brought to that scale before ServerTimeOf converts the result.
    const Core::DateTime never(9999, 1, 1);
    // The calendar may end earlier on the server's clock.
    if (const auto end = Core::DateTime::Parse(row.EndTime))
        return ServerTimeOf(std::min(WireTimeOf(*end), never.UnixSeconds() - WireTimeStart));
    // An empty text is a sale without end and no error. A text that cannot be parsed is logged,
    // and the package then has no end either.
    if (!row.EndTime.empty())
        Debug::LogErrorFormat("The end of package {0} is no date: {1}", row.CashFlowID, row.EndTime);
    return never;
}

}  // namespace

// A state given by the caller wins; OneTimeOrder counts only when that state is None.
// BackgroundPath reads BackgroundID, so the latter must stay declared first.
StoreInfo::StoreInfo(const TableManager::CashFlowSetting& cashSetting, [[maybe_unused]] int platfrom, int day,
                     StoreState state, std::optional<Core::DateTime> endTime)
    : ID(cashSetting.CashFlowID),
      Name(cashSetting.Name),
      Info(cashSetting.Info),
      BackgroundID(cashSetting.IconResource),
      BackgroundPath(BackgroundID != 0 ? cashSetting.IconResourcePath() : ""),
      GoldAmount(cashSetting.GetGold),
      GoldBonus(cashSetting.Bonus),
      State(state == StoreState::None && cashSetting.OneTimeOrder ? StoreState::Once : state),
      GuildGiftID(cashSetting.GuildGiftID),
      Type(StoreType(cashSetting.Type)),
      SortBy(cashSetting.SortBy),
      Group(cashSetting.Group),
      Step(cashSetting.Step),
      EndTime(endTime ? *endTime : EndOfSale(cashSetting)),
      CountDown(cashSetting.Countdown),
      FrameIndex(cashSetting.Frame),
      Page(cashSetting.Page),
      Label1(cashSetting.Label1),
      Label2(cashSetting.Label2) {
    // The gift joins only at a factor of 1: a package counted for 30 days lists none. Without a
    // reward row the list stays empty and gets no gift.
    if (AddRewardItems(cashSetting.RewardID, day) && day == 1) AddGuildGift();
}

StoreInfo::StoreInfo(const Wire::CirclePackage& package)
    : ID(package.cashFlowId),
      Name(package.name),
      Info(package.info),
      BackgroundID(package.iconResource),
      GoldAmount(package.getGold),
      GoldBonus(package.bonus),
      RewardList(package.rewardItem),
      State(package.oneTimeOrder ? StoreState::Once : StoreState::None),
      GuildGiftID(package.guildGiftId),
      Type(StoreType::Circle),
      SortBy(package.sortBy),
      EndTime(ServerTimeOf(package.endTimeOffset)),
      CountDown(package.countdown),
      FrameIndex(package.frame.Specified() ? package.frame.Value() : 1),
      Page(package.page.Specified() ? std::string(package.page) : "{CashFlow_Page_01}"),
      Label1(package.label1),
      Label2(package.label2) {
    // An icon that the table lacks leaves the path empty, while BackgroundID keeps the number.
    if (const auto* const icon = TableManager::IconResourcesSettings::Get(BackgroundID)) BackgroundPath = icon->Path;
    if (!RewardList.empty()) AddGuildGift();
}

// ID, GuildGiftID and CountDown keep their defaults, so IsEnd stays false for a bonus.
StoreInfo::StoreInfo(std::string name, std::string info, int rewardID) : Name(std::move(name)), Info(std::move(info)) {
    AddRewardItems(rewardID, 1);
}

bool StoreInfo::IsEnd() const {
    HOTFIX(IsEnd);
    // Strict: at the very moment of EndTime the package still runs.
    return CountDown && EndTime < TimeManager::Instance()->ServerDateTime();
}

std::int64_t StoreInfo::SecondsLeft() const {
    HOTFIX(SecondsLeft);
    // Ignores CountDown. The cast cuts off the fraction, so 0 can also mean that less than a
    // second remains or has passed.
    return std::int64_t((EndTime - TimeManager::Instance()->ServerDateTime()).TotalSeconds());
}

bool StoreInfo::AddRewardItems(int rewardId, int times) {
    const auto* const reward = TableManager::RewardSettings::Get(rewardId);
    // A null reward skips the loop. The product is formed in 64 bits: 100,000,000 for 30 days
    // makes 3,000,000,000, more than a 32-bit int holds, and Saturate then limits it.
    for (int slot = 0; reward && slot < reward->Count(); ++slot)
        RewardList.emplace_back(reward->Item(slot))->amount =
            Core::Saturate(std::int64_t(reward->Amount(slot)) * times);
    return reward != nullptr;
}

void StoreInfo::AddGuildGift() {
    if (GuildGiftID == 0) return;
    Wire::ItemInfo& gift = *RewardList.emplace_back(std::make_shared<Wire::ItemInfo>());
    gift.id = GuildGiftID;
    gift.amount = 1;
}
