// What an alliance gathers and hands out: gifts, the warehouse, and the boards of contributions.

#include <cmath>

#include "core/types/Saturate.h"
#include "core/types/ToInteger.h"
#include "protocol/messages/Session.h"
#include "tables/growth/GuildSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "tables/items/RewardSettings.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/AllianceAffairs.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/player/Profile.h"

namespace Standin::AllianceAffairs {

namespace {

using TableManager::ItemSetting;
using TableManager::ItemSettings;

/// A player keeps his gifts in it, an alliance its energy and experience.
using Gifts = Wire::MSG_GS2CL_GUILD_GIFT_LIST_RESPONSE;
using Warehouse = Wire::MSG_GS2CL_LOAD_GUILD_WAREHOUSE_RESPONSE;
/// The newest first.
using WarehouseLog = Wire::MSG_GS2CL_GET_GUILD_WAREHOUSE_LOG_RESPONSE;
using Contributions = Wire::MSG_GS2CL_GUILD_DONATE_LIST_RESPONSE;

// Gifts.

auto& GiftsOf(Player& player) {
    // Gifts past their deadline are dropped on every access, so no caller sees them or counts
    // them. A gift whose deadline is exactly now is already gone. The reference is to the kept
    // list, so what callers change in it stays.
    auto& gifts = player.Kept<Gifts>().gift;
    std::erase_if(gifts, [now = player.Now()](const auto& gift) { return gift->deadline <= now; });
    return gifts;
}

// Works for the response and the notice alike, as both have these fields. Energy and experience
// come from the alliance's own record, but the level is part of its general data.
void ShowProgress(const Alliance& alliance, auto& message) {
    message.energy = alliance.Kept<Gifts>().energy;
    message.exp = alliance.Kept<Gifts>().exp;
    message.level = alliance.Data().baseGuildData->giftLevel;
    message.maxGift = GreatGift;
}

// Carries progress and no gift. GiveAllianceGift sends the same kind of notice with a gift and no
// progress.
void NotifyProgress(const Alliance& alliance) {
    Wire::MSG_GS2CL_GUILD_GIFT_LIST_NOTIFY notice;
    ShowProgress(alliance, notice);
    alliance.NotifyOnceLoaded<Gifts>(notice);
}

/// In whole thousands.
double ExpOfGiftLevel(int level) {
    const auto& constants = Constants();
    // Levels share a step in groups, and the cast keeps the division from dropping its fraction.
    // With a group size of 5, levels 1 to 5 are step 1 and level 6 is step 2.
    const double step = std::ceil(float(level) / constants.GuildGiftLevelUpRequirement_5);
    const double exp =
        constants.GuildGiftLevelUpRequirement_2 * std::pow(step, constants.GuildGiftLevelUpRequirement_4) +
        constants.GuildGiftLevelUpRequirement_3 * step + constants.GuildGiftLevelUpRequirement_1;
    // Rounds to the nearest thousand but never below one: 2600 becomes 3000, and 400 becomes 1000.
    // The lower bound also makes sure that the loop in GainGiftExp ends, since every pass takes
    // something away.
    return std::max(std::round(exp / 1000), 1.0) * 1000;
}

// The kept experience counts from the start of the present level, so each level gained is paid for
// and the rest carried over. If level 1 costs 1000 and level 2 costs 2000, then 1500 kept and 2000
// gained make 3500, which ends as level 3 with 500.
void GainGiftExp(Alliance& alliance, int gain) {
    // A reference, so the loop raises the level in the alliance's data directly. The old value is
    // copied to tell afterwards whether it rose.
    auto& level = alliance.Data().baseGuildData->giftLevel;
    const int before = level;
    // Added in 64 bits and then clamped, so a huge gain stops at the largest int and does not wrap
    // around.
    int exp = Core::Saturate(std::int64_t(alliance.Kept<Gifts>().exp) + gain);
    // The body pays for the present level before the loop's last part raises it. Swapping the two
    // would charge the price of the next level.
    for (; exp >= ExpOfGiftLevel(level); level += 1) exp -= int(ExpOfGiftLevel(level));
    alliance.Kept<Gifts>().exp = exp;
    NotifyProgress(alliance);
    // The level is also part of the general data, which is sent again only when it has changed.
    if (level != before) NotifyData(alliance);
}

void GainGiftEnergy(Alliance& alliance, int gain) {
    const std::int64_t energy = std::int64_t(alliance.Kept<Gifts>().energy) + gain;
    // At least 1, since the remainder below divides by it.
    const int full = std::max(Constants().MaxGuildGiftEnergy, 1);
    // What exceeds a full bar is kept: with 100 as full, 90 and a gain of 30 leave 20 and bring a
    // great gift.
    alliance.Kept<Gifts>().energy = int(energy % full);
    NotifyProgress(alliance);
    if (energy >= full) GiveAllianceGift(alliance, GreatGift);
}

/// Items that go to the player's alliance, and are lost without one.
template <void (*Take)(Alliance&, int)>
void PassOn(Player& player, const ItemSetting&, std::int64_t amount) {
    // The gain function is a template argument, so that each item type gets a plain function of
    // the same signature for the table of receivers. Amounts come in 64 bits and are clamped to
    // int here.
    if (Alliance* const alliance = AllianceOf(player)) Take(*alliance, Core::Saturate(amount));
}
void GainPoints(Alliance& alliance, int points) {
    ChangeAllianceFunds(alliance, points);
}
// Funds take points and diagrams in one call, so the points are given as 0.
void GainDiagrams(Alliance& alliance, int diagrams) {
    ChangeAllianceFunds(alliance, 0, diagrams);
}

EErrorCode TellGifts(Player& player, const Wire::MSG_CL2GS_GUILD_GIFT_LIST_REQUEST&, Gifts& response) {
    // The list comes from the player's record and the progress from the alliance's, though both
    // are of the same type. Without an alliance only the list is filled.
    response.gift = GiftsOf(player);
    if (const Alliance* const alliance = AllianceOf(player)) ShowProgress(*alliance, response);
    return EErrorCode::eEC_Success;
}

/// The alliance gains what the chest names first, and the member one of the other things. An item that is no chest is
/// its own content.
void Open(Player& player, Wire::GuildGift& gift) {
    // The reward starts as one piece of the gift item itself. It stays so unless a chest with
    // something to roll for is found below.
    gift.state = EGuildGiftState::eReward;
    gift.rewardItem = gift.giftItem.Value();
    gift.rewardAmount = 1;
    const ItemSetting* const item = ItemSettings::Get(gift.giftItem);
    const bool isChest =
        item && (EItemType(item->Type) == EItemType::eCHEST || EItemType(item->Type) == EItemType::eGIFT);
    const auto chest = isChest ? TableManager::RewardChestSettings::GetRewardsByRewardId(item->TargetIndex) : nullptr;
    // The first row is the alliance's share, so a chest needs at least one more row for the
    // member's roll.
    if (chest && chest->size() > 1) {
        std::vector<int> chances;
        for (const auto* const entry : *chest) chances.push_back(entry->ItemProbability);
        // The first row gets no chance but keeps its place, so that the rolled index still fits
        // the chest. Chances of 100, 30 and 70 become 0, 30 and 70, and the roll gives row 1 or 2.
        chances.front() = 0;
        const auto& prize = *(*chest)[player.RollAmong(chances)];
        gift.rewardItem = prize.ItemIndex;
        gift.rewardAmount = prize.Amount;
        // Handed to the player like any item. Types that belong to the alliance reach it through
        // the receivers registered below.
        Give(player, {{chest->front()->ItemIndex, chest->front()->Amount}});
    }
    Give(player, {{gift.rewardItem, gift.rewardAmount}});
}

EErrorCode OpenGifts(Player& player, const Wire::MSG_CL2GS_GUILD_GIFT_REWARD_REQUEST& request,
                     Wire::MSG_GS2CL_GUILD_GIFT_REWARD_RESPONSE& response) {
    const Alliance* const alliance = AllianceOf(player);
    if (!alliance) return EErrorCode::eEC_Guild_NotJoinGuild;
    // Gifts are first collected and only then opened. Opening one may fill the alliance's energy,
    // and the great gift that follows is added to this same list, which would break a loop running
    // over it. The response holds its own pointers. An index of 0 asks for all.
    for (const auto& gift : GiftsOf(player))
        if (gift->state == EGuildGiftState::eNotRewarded && (request.index == 0u || gift->index == request.index))
            response.gift.push_back(gift);
    for (const auto& gift : response.gift) Open(player, *gift);
    // Read after the opening, so that it includes what the chests have just brought.
    ShowProgress(*alliance, response);
    return EErrorCode::eEC_Success;
}

EErrorCode ClearGifts(Player& player, const Wire::MSG_CL2GS_GUILD_GIFT_CLEAR_REQUEST& request,
                      Wire::MSG_GS2CL_GUILD_GIFT_CLEAR_RESPONSE& response) {
    // Removes only gifts that have been opened; an unopened one stays even when it is named. An
    // empty list of indexes means all. The ids are noted while erasing, so the client hears of
    // exactly those removed by its request.
    std::erase_if(GiftsOf(player), [&](const auto& gift) {
        const bool isNamed = request.index.empty() || std::ranges::count(request.index, gift->index.Value()) > 0;
        if (!isNamed || gift->state != EGuildGiftState::eReward) return false;
        response.index.push_back(gift->index);
        return true;
    });
    return EErrorCode::eEC_Success;
}

// The warehouse.

Wire::ItemInfo& StockIn(const Alliance& alliance, int itemId) {
    // A missing item gets a record on first use, so callers can always read and change the amount.
    // Looking up a price in Convert may therefore leave a record without stock.
    auto& content = alliance.Kept<Warehouse>().content;
    if (!FindById(content, itemId)) AddTo(content).id = itemId;
    return *FindById(content, itemId);
}

// Sends the whole content and not the difference, so one notice after several changes is enough.
void NotifyWarehouse(const Alliance& alliance) {
    Wire::MSG_GS2CL_GUILD_WAREHOUSE_CHANGE_NOTIFY notice;
    notice.content = alliance.Kept<Warehouse>().content;
    notice.autoConvert = alliance.Kept<Warehouse>().autoConvert;
    alliance.NotifyOnceLoaded<Warehouse>(notice);
}

Wire::GuildWarehouseLog& WriteLog(const Alliance& alliance, EGuildWarehouseLogType type, Player& player, int itemId,
                                  int amount) {
    constexpr std::size_t LongestLog = 200;
    auto& log = alliance.Kept<WarehouseLog>().logs;
    // The oldest entry is at the back. Dropping it before the new one goes to the front keeps the
    // log at 200 entries at most.
    if (log.size() == LongestLog) log.pop_back();
    // The iterator leads to a shared pointer, hence the two dereferences. The entry is returned so
    // that Convert can add what only an exchange has.
    Wire::GuildWarehouseLog& entry = **log.insert(log.begin(), std::make_shared<Wire::GuildWarehouseLog>());
    entry.timeOffset = player.Now();
    entry.type = type;
    entry.playerName = ProfileOf(player).Name;
    entry.playerPhoto = PhotoOf(ProfileOf(player));
    if (const Alliance* const his = AllianceOf(player)) entry.playerGuildName = his->ShortName();
    entry.taxItemId = itemId;
    entry.taxAmount = amount;
    return entry;
}

/// Turns stock into one gift for each member. False when there is too little, or no such exchange.
bool Convert(Alliance& alliance, EGuildWarehouseLogType type, Player& player, int itemId) {
    // Takes the first exchange for this item that the stock can pay for, and makes it once. Later
    // rows are tried when an earlier one costs too much.
    for (const auto& exchange : TableManager::GuildWarehouseSettings::GetAll()) {
        // The price grows with the alliance: a requirement of 10 with 30 members costs 300. It is
        // clamped to int, so a huge product cannot turn negative and pass the check.
        const int price = Core::Saturate(exchange.RequirementAmount * std::ssize(alliance.Members()));
        if (exchange.RequirementID != itemId || StockIn(alliance, itemId).amount < price) continue;
        StockIn(alliance, itemId).amount -= price;
        Wire::GuildWarehouseLog& entry = WriteLog(alliance, type, player, itemId, price);
        entry.giftItemId = exchange.ItemID;
        entry.converseTimes = 1;
        GiveAllianceGift(alliance, exchange.ItemID);
        return true;
    }
    return false;
}

// Callers use AllianceOf without a check of their own once this has succeeded, so it must come
// before anything that touches the warehouse.
EErrorCode CheckKeeper(Player& player) {
    if (!AllianceOf(player)) return EErrorCode::eEC_Guild_Warehouse_No_Guild;
    return HasRight(player, EGuildAuthority::eGA_GuildWarehouse) ? EErrorCode::eEC_Success
                                                                 : EErrorCode::eEC_Guild_NoAuthority;
}

EErrorCode ConvertStock(Player& player, const Wire::MSG_CL2GS_CONVERT_GUILD_WAREHOUSE_ITEM_REQUEST& request,
                        Wire::MSG_GS2CL_CONVERT_GUILD_WAREHOUSE_ITEM_RESPONSE& response) {
    // A keeper without alliance or right gets an error code. Too little stock is a successful
    // answer whose own field tells the failure.
    const auto end = EndIn(response.nWarehouseResult);
    if (const auto result = CheckKeeper(player); result != EErrorCode::eEC_Success) return result;
    if (!Convert(*AllianceOf(player), EGuildWarehouseLogType::eMANUAL_CONVERT, player, request.itemId))
        return end(EGuildWarehouseResult::eNotEnough);
    // Convert does not tell the members itself. That is left to its callers, so TaxForAlliance can
    // cover a tax and its conversion with one notice.
    NotifyWarehouse(*AllianceOf(player));
    return end(EGuildWarehouseResult::eSuccess);
}

EErrorCode SwitchAutoConvert(Player& player, const Wire::MSG_CL2GS_SET_GUILD_WAREHOUSE_AUTO_CONVERT_REQUEST& request,
                             Wire::MSG_GS2CL_SET_GUILD_WAREHOUSE_AUTO_CONVERT_RESPONSE&) {
    if (const auto result = CheckKeeper(player); result != EErrorCode::eEC_Success) return result;
    AllianceOf(player)->Kept<Warehouse>().autoConvert = request.toggle;
    NotifyWarehouse(*AllianceOf(player));
    return EErrorCode::eEC_Success;
}

/// A page ends between two moments, since the next one is asked for by the time.
EErrorCode TellLog(Player& player, const Wire::MSG_CL2GS_GET_GUILD_WAREHOUSE_LOG_REQUEST& request,
                   WarehouseLog& response) {
    constexpr std::size_t Page = 20;
    const Alliance* const alliance = AllianceOf(player);
    if (!alliance) return EErrorCode::eEC_Guild_Warehouse_No_Guild;
    for (const auto& entry : alliance->Kept<WarehouseLog>().logs) {
        // Entries of the same moment as the last one still join a full page. If entries 20 to 22
        // all bear time 500, the page has 22, and the next request, for times before 500, misses
        // none of them.
        if (response.logs.size() >= Page && entry->timeOffset != response.logs.back()->timeOffset) break;
        if (!request.timeOffset.Specified() || entry->timeOffset < request.timeOffset) response.logs.push_back(entry);
    }
    return EErrorCode::eEC_Success;
}

// Contributions.

/// With the boards of a day or a week that has ended wiped.
Contributions& ContributionsOf(const Alliance& alliance) {
    Contributions& kept = alliance.Kept<Contributions>();
    // Wiping happens on access and needs no timer. Whoever reads or changes the boards has to come
    // through here, or may meet numbers of a past period.
    const auto reset = [&kept, now = alliance.GetServer().WireTime()](auto& next, int period, auto board) {
        if (now < next) return;
        // The next multiple of the period after now: with 86400 seconds a day, time 100000 gives
        // 172800. However many periods have passed, one wipe is enough.
        next = (now / period + 1) * period;
        for (const auto& member : kept.guildDonate) (*member).*board = 0;
    };
    // The boards of all time are not wiped.
    reset(kept.dailyUpdateTime, SecondsPerDay, &Wire::GuildDonate::daily);
    reset(kept.weeklyUpdateTime, 7 * SecondsPerDay, &Wire::GuildDonate::weekly);
    return kept;
}

EErrorCode TellContributions(Player& player, const Wire::MSG_CL2GS_GUILD_DONATE_LIST_REQUEST&,
                             Contributions& response) {
    if (const Alliance* const alliance = AllianceOf(player)) Rules::CopyInto(response, ContributionsOf(*alliance));
    return EErrorCode::eEC_Success;
}

}  // namespace

}  // namespace Standin::AllianceAffairs

void Standin::GiveAllianceGift(Alliance& alliance, int itemId) {
    using namespace AllianceAffairs;
    // Each member gets a record of his own, with its own id and deadline, since each opens his
    // gift separately. A full list or a missing right skips only that member. Expired gifts are
    // dropped first, so they do not take up room.
    for (Player* const member : alliance.Members()) {
        auto& gifts = GiftsOf(*member);
        if (std::ssize(gifts) >= Constants().MaxGuildGiftCount ||
            !HasRight(*member, EGuildAuthority::eGA_ReceiveGuildGift))
            continue;
        Wire::GuildGift& gift = AddTo(gifts);
        gift.index = std::uint64_t(member->NewId());
        gift.giftItem = itemId;
        gift.state = EGuildGiftState::eNotRewarded;
        gift.deadline = member->Now() + Constants().GuildGiftKeepTime;
        // The gift may come from another member's request, so each receiver has to be reported as
        // changed.
        alliance.GetServer().NoteChanged(*member);
        Wire::MSG_GS2CL_GUILD_GIFT_LIST_NOTIFY notice;
        notice.gift = {gifts.back()};
        member->NotifyOnceLoaded<Gifts>(notice);
    }
}

void Standin::TaxForAlliance(Alliance& alliance, Player& payer, int itemId, int amount) {
    using namespace AllianceAffairs;
    // Nothing is booked for a zero or negative tax, so it leaves no entry in the log.
    if (amount <= 0) return;
    auto& stock = StockIn(alliance, itemId).amount;
    stock = Core::Saturate(std::int64_t(stock) + amount);
    // Logged before the conversion, so that in the log, newest first, the conversion stands above
    // the tax that allowed it.
    WriteLog(alliance, EGuildWarehouseLogType::eMINER_TAX, payer, itemId, amount);
    if (alliance.Kept<Warehouse>().autoConvert)
        AllianceAffairs::Convert(alliance, EGuildWarehouseLogType::eAUTO_CONVERT, payer, itemId);
    NotifyWarehouse(alliance);
}

void Standin::Contribute(Player& member, int gain) {
    using namespace AllianceAffairs;
    const Alliance* const alliance = AllianceOf(member);
    if (!alliance) return;
    // Relies on the record that is added when a member joins. Going through ContributionsOf wipes
    // ended periods first, so the gain counts for the present day and week.
    const auto boards = FindBy(ContributionsOf(*alliance).guildDonate, &Wire::GuildDonate::playerId, member.Id());
    for (auto* const board : {&boards->daily, &boards->weekly, &boards->history})
        *board = Core::Saturate(std::int64_t(*board) + gain);
    Wire::MSG_GS2CL_GUILD_DONATE_UPDATE_NOTIFY notice;
    Wire::GuildDonateUpdate& update = AddTo(notice.guildDonateUpdate);
    update.playerId = member.Id();
    // Only the gain is sent, not the new totals.
    update.gain = gain;
    alliance->NotifyOnceLoaded<Contributions>(notice);
}

namespace Standin {

SERVER_RULES(AllianceGift) {
    using namespace AllianceAffairs;
    // Keeps one record of contributions for each member from joining to leaving, which Contribute
    // depends on. Who leaves loses his gifts as well, opened or not.
    rules.alliances.joined.push_back([](Player& player, Alliance& alliance) {
        AddTo(ContributionsOf(alliance).guildDonate).playerId = player.Id();
    });
    rules.alliances.left.push_back([](Player& player, Alliance& alliance) {
        std::erase_if(ContributionsOf(alliance).guildDonate,
                      [&](const auto& boards) { return boards->playerId == player.Id(); });
        GiftsOf(player).clear();
    });
    rules.receivers[int(EItemType::eGUILD_GIFT_EXP)] = &PassOn<GainGiftExp>;
    rules.receivers[int(EItemType::eGUILD_GIFT_KEY_POINT)] = &PassOn<GainGiftEnergy>;
    rules.receivers[int(EItemType::eGUILD_POINT)] = &PassOn<GainPoints>;
    rules.receivers[int(EItemType::eGUILD_DIAGRAM)] = &PassOn<GainDiagrams>;

    rules.On(&TellGifts);
    rules.On(&OpenGifts);
    rules.On(&ClearGifts);
    rules.On(&LoadOfAlliance<Wire::MSG_CL2GS_LOAD_GUILD_WAREHOUSE_REQUEST, Warehouse>);
    rules.On(&ConvertStock);
    rules.On(&SwitchAutoConvert);
    rules.On(&TellLog);
    rules.On(&TellContributions);
    // Gives to the whole alliance, not only to the player who typed it. Arguments are ignored.
    rules.commands["addguildgift"] = [](Player& player, auto) {
        Alliance* const alliance = AllianceOf(player);
        if (alliance) GiveAllianceGift(*alliance, UsualGift);
        return alliance ? EErrorCode::eEC_Success : EErrorCode::eEC_Guild_NotJoinGuild;
    };
}

}  // namespace Standin
