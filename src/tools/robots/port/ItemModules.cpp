/*
 * Spends a robot's items on its jobs, marches and resources, and turns to the store for some that
 * are lacking. Each module's Act reads the panel's switches and tries its steps in a fixed order
 * until one reports true. Building, research and yard jobs go through HandleAutoSpeedUpData, which
 * filters and sorts the owned items, lets ChoosePack count them out and sends the result. Marches
 * go through UseOnMarch, which spends one item or buys. The helpers rely on ascending order: the
 * strongest item is taken from the back.
 */
#include "tools/robots/port/ItemModules.h"

#include "base/model/BuildingSystem.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "core/types/ToInteger.h"
#include "engine/loop/Log.h"
#include "items/ItemSystem.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Records.h"
#include "protocol/messages/WorldMap.h"
#include "research/tech/TechSystem.h"
#include "ships/ShipSystem.h"
#include "tables/base/ConditionSettings.h"
#include "tables/items/ItemEffectSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/StoreSettings.h"
#include "tools/robots/panel/RobotSettings.h"
#include "tools/robots/port/PortModules.h"
#include "world/fleets/FleetSystem.h"

using namespace TableManager;
using CommonUtility::Debug;

namespace {

constexpr int GoldStore = 1, RandomRelocator = ConstantDefine::TeleportRandomItemID, MostPacksAtOnce = 100;
constexpr float TransportSeconds = 5;

/// The seconds that one of them takes off a job.
std::optional<int> EffectOf(const ItemSetting& item) {
    // An item without an effect row gives no value, which KeepFitting treats differently from an
    // effect of 0: the first is dropped from a timed job, the second stays.
    const ItemEffectSetting* const effect = item.ItemEffectSetting();
    return effect ? std::optional(effect->Value1) : std::nullopt;
}

// A missing effect counts as 0 here, so such items sort to the front, and ChoosePack rejects them.
int SecondsOf(const std::shared_ptr<ItemInfoBind>& item) {
    return EffectOf(*item->BaseData).value_or(0);
}

/// A march takes every entry. Another job takes those that are shorter than what is left of it, and the shortest of
/// the others.
template <class Entry, class ItemOf>
void KeepFitting(std::vector<Entry>& entries, const ScheduleInfoBind& schedule, ItemOf itemOf) {
    // Leaves the list untouched, so items without an effect row stay in it too.
    if (schedule.Type == EScheduleType::eTroop) return;
    const std::int64_t remaining = schedule.RemainingTime();
    std::optional<Entry> shortestLonger;
    // The predicate also gathers the shortest longer entry while it erases, as a copy that
    // outlives the erased one. With 600 seconds left and entries of 300, 900 and 3600, the 300
    // stays and the 900 is remembered. An effect equal to the remaining time counts as longer, and
    // among equals the first one wins.
    std::erase_if(entries, [&](const Entry& entry) {
        const std::optional<int> seconds = EffectOf(itemOf(entry));
        if (seconds && *seconds >= remaining && (!shortestLonger || seconds < EffectOf(itemOf(*shortestLonger))))
            shortestLonger = entry;
        return !seconds || *seconds >= remaining;
    });
    // Goes to the end whatever its place was, so the order of the list no longer holds and callers
    // have to sort or search afterwards.
    if (shortestLonger) entries.push_back(*shortestLonger);
}

/// The owned items for the job, ascending by their effect.
RobotItems FilterItemSetting(const ItemSystem& items, const ScheduleInfoBind& schedule, EItemType type) {
    RobotItems owned = OwnedItemsOfType(items, type);
    KeepFitting(owned, schedule, [](const auto& item) -> const ItemSetting& { return *item->BaseData; });
    // Has to follow KeepFitting, which may append out of order. Items of equal effect keep the
    // order of the table, so the last of them is the one UseOnMarch takes.
    std::ranges::stable_sort(owned, {}, SecondsOf);
    return owned;
}

/// Of the offers for the job's items that the player lacks, the one that a store would list last; null without any.
const StoreSetting* FilterStoreSetting(const ItemSystem& items, const ScheduleInfoBind& schedule, EItemType type) {
    std::vector<const StoreSetting*> offers;
    if (const auto rows = ItemSettings::GetItemsByItemType(int(type)))
        for (const ItemSetting* const row : *rows)
            if (const StoreSetting* const offer = StoreSettings::GetByItemIdAndStoreNum(row->ItemID, GoldStore);
                offer && items.GetItemAmount(row->ItemID) == 0)
                offers.push_back(offer);
    // Offers are judged by the effect of the item they sell, by the same rule as owned items.
    KeepFitting(offers, schedule,
                [](const StoreSetting* offer) -> const ItemSetting& { return *offer->ItemSetting(); });
    // The smallest key wins: first the lower sort number, then the higher item index, because the
    // index is negated. Offers with sort number 10 and indexes 5 and 8 give (10, -5) and (10, -8),
    // so index 8 is chosen. An offer whose own number is 0 takes the one of its item type.
    const auto last = std::ranges::min_element(offers, {}, [type](const StoreSetting* offer) {
        return std::pair(offer->SortBy ? offer->SortBy : ItemBagSortSettings::GetItemSort(int(type)),
                         -offer->ItemIndex);
    });
    return last == offers.end() ? nullptr : *last;
}

std::vector<ScheduleSystem::Schedule> MarchesOf(const RobotModuleBase& robot) {
    std::vector<ScheduleSystem::Schedule> marches;
    robot.Get<ScheduleSystem>().GetTroopScheduleList(marches);
    return marches;
}

/// Uses the strongest owned item of the type on the march, or buys some and uses those. False when there are none.
bool UseOnMarch(const RobotModuleBase& robot, const ScheduleInfoBind& march, EItemType type, int amountToBuy,
                std::string_view complaint) {
    auto& items = robot.Get<ItemSystem>();
    // The same target accompanies the use of an owned item and a purchase: the robot's own player
    // id, and the first entry of the march's state, or 0 if that is empty.
    const auto target = std::make_shared<Wire::Parameters>();
    target->u64iParams = {robot.Get<PlayerSystem>().PlayerId().Value()};
    target->iParams = {march.State.empty() ? 0 : march.State.front()};
    // A refused use is logged with the failed condition, or 0 if none was named, and then falls
    // through to the store.
    if (const RobotItems owned = FilterItemSetting(items, march, type); !owned.empty()) {
        const ConditionSetting* failed = nullptr;
        if (items.SendUseItem(owned.back()->Id, failed, 1, target)) return true;
        Debug::LogErrorFormat("{0}{1}", complaint, failed ? failed->ConditionID : 0);
    }
    const StoreSetting* const offer = FilterStoreSetting(items, march, type);
    // An offer that the robot can't afford still gives true, so the caller's any_of stops at this
    // march and doesn't try the next.
    if (offer && robot.AffordOrAskGold(offer->Price)) items.AskBuyAndUseItem(offer->GoodsID, amountToBuy, target, true);
    return offer != nullptr;
}

}  // namespace

RobotItems OwnedItemsOfType(const ItemSystem& items, EItemType type) {
    RobotItems owned;
    // A type without rows in the table gives an empty list, and items with an amount of 0 are left
    // out, so callers can count on at least one piece of each.
    if (const auto rows = ItemSettings::GetItemsByItemType(int(type)))
        for (const ItemSetting* const row : *rows)
            if (auto item = items.GetItem(row->ItemID); item && item->Amount != 0) owned.push_back(std::move(item));
    return owned;
}

// Speed-ups.

bool AutoSpeedUpModule::Act(const RobotModuleConfig& config) {
    // Runs a step only if its switch is on. An exception is logged and counts as true, so the
    // steps after it are left for a later call.
    const auto attempt = [this](bool isOn, const char* name, bool (AutoSpeedUpModule::*step)()) {
        try {
            return isOn && (this->*step)();
        } catch (const std::exception&) {
            Debug::LogErrorFormat("{0} fail : {1}", name, Engine::ExceptionText());
            return true;
        }
    };
    const RobotSettings& panel = *config.setting;
    // Must be read before the attempts, since HandleAutoSpeedUpData compares the jobs with it.
    _freeSpeedUpTime = float(Get<PlayerSystem>().FreeSpeedUpTime().Value());
    // The chain stops at the first step that reports true, so at most one of the first three sends
    // something per call. The yards come last and are reached only if the others had nothing to
    // do.
    return attempt(panel.AutoSpeedUpTroop(), "AutoSpeedUpTroop", &AutoSpeedUpModule::AutoSpeedUpTroop) ||
           attempt(panel.AutoSpeedUpBuilding(), "AutoSpeedUpBuilding", &AutoSpeedUpModule::AutoSpeedUpBuilding) ||
           attempt(panel.AutoSpeedUpTech(), "AutoSpeedUpTech", &AutoSpeedUpModule::AutoSpeedUpTech) ||
           attempt(panel.AutoSpeedUpShipProduce(), "AutoSpeedUpShipProduce",
                   &AutoSpeedUpModule::AutoSpeedUpShipProduce);
}

bool AutoSpeedUpModule::AutoSpeedUpTroop() {
    return std::ranges::any_of(MarchesOf(*this), [this](const ScheduleSystem::Schedule& march) {
        // Marches with less than 2 seconds left aren't worth an item.
        if (march->RemainingTime() < 2 || march->Type != EScheduleType::eTroop) return false;
        _moduleName = "SpeedUpTroop";
        return UseOnMarch(*this, *march, ScheduleSystem::GetSpeedUpItemType(EScheduleType::eTroop), 1,
                          "AutoSpeedUpTroop fail SendUseItem");
    });
}

bool AutoSpeedUpModule::AutoSpeedUpBuilding() {
    _moduleName = "SpeedUpBuilding";
    const BuildingWorkingInfo& work = Get<BuildingSystem>().CurrentWorkingInfo();
    // The type is tested first; a work that has no schedule is handled by the null check in
    // HandleAutoSpeedUpData.
    return work.Type != Wire::PlayerCityWorkingType::NONE && HandleAutoSpeedUpData(work.ScheduleInfo.get());
}

bool AutoSpeedUpModule::AutoSpeedUpTech() {
    _moduleName = "SpeedUpTech";
    // The raw pointer is valid for the call because the result of TryGetScheduleByType lives until
    // the end of the whole expression.
    return Get<TechSystem>().UpgradingTechLevelId() != 0 &&
           HandleAutoSpeedUpData(Get<ScheduleSystem>().TryGetScheduleByType(EScheduleType::eResearch).get());
}

bool AutoSpeedUpModule::AutoSpeedUpShipProduce() {
    _moduleName = "SpeedUpShipProduce";
    // Goes through all yards without an early return, since each has jobs of its own.
    for (const int spaceId : RobotShipyardSpaces) {
        if (!HasBuildingOn(*this, spaceId)) continue;
        std::shared_ptr<ScheduleInfoBind> job;
        ShipSystem::Work work;
        // Fills both job and work, and either may stay empty. The work's schedule gets its turn if
        // there is no job, or if the job has just received a pack; a job for which nothing fits
        // holds it back.
        Get<ShipSystem>().GetShipYardWorkQueue(spaceId, job, work);
        // A yard with both gets the same pack twice, since the first is not answered yet.
        if ((!job || HandleAutoSpeedUpData(job.get())) && work)
            HandleAutoSpeedUpData(Get<ScheduleSystem>().TryGetScheduleByUId(work->ScheduleId).get());
    }
    return false;
}

bool AutoSpeedUpModule::HandleAutoSpeedUpData(const ScheduleInfoBind* schedule) {
    if (!schedule) return false;
    auto& items = Get<ItemSystem>();
    // Free time is passed on only if the job may use it. Without it, ChoosePack neither stops
    // early nor adds the extra smallest item.
    const std::optional<Pack> pack = ChoosePack(
        schedule->RemainingTime(), schedule->CanUseVipFreeTime() ? std::optional(_freeSpeedUpTime) : std::nullopt,
        FilterItemSetting(items, *schedule, ScheduleSystem::GetSpeedUpItemType(schedule->Type)),
        FilterItemSetting(items, *schedule, EItemType::eSPEED_UP));
    if (pack) items.SendUseItem(schedule->UId, *pack);
    return pack.has_value();
}

std::optional<AutoSpeedUpModule::Pack> AutoSpeedUpModule::ChoosePack(std::int64_t remainingTime,
                                                                     std::optional<float> freeTime,
                                                                     const RobotItems& specified,
                                                                     const RobotItems& general) {
    // Such a job can be finished for free: with 300 free seconds, one that has 240 left gets no
    // items.
    if (freeTime && float(remainingTime) <= *freeTime) return {};
    // Keeps out items that would overshoot the job, and those of 0 seconds, by which the count
    // below would divide.
    const auto fits = [remainingTime](const auto& item) {
        return SecondsOf(item) > 0 && SecondsOf(item) <= remainingTime;
    };
    RobotItems usable;
    std::ranges::copy_if(specified, std::back_inserter(usable), fits);
    // Merges the general items into the ascending list. lower_bound puts one before specified
    // items of equal effect, and as the list is read from the back, the specified ones are used up
    // first.
    for (const auto& item : general)
        if (fits(item)) usable.insert(std::ranges::lower_bound(usable, SecondsOf(item), {}, SecondsOf), item);
    if (usable.empty()) return {};

    Pack pack;
    // Only the time beyond the free part has to be covered. With 4000 seconds left, 300 free and
    // enough items of 3600, 300 and 60, left starts at 3700: one 3600 leaves 100, no 300 fits, and
    // one 60 leaves 40, so covered is 3660.
    float left = float(remainingTime) - freeTime.value_or(0);
    std::int64_t covered = 0;
    for (auto item = usable.rbegin(); item != usable.rend(); ++item) {
        const std::int64_t seconds = SecondsOf(*item);
        // Rounding down keeps the pack within the time, and the amount owned is the upper limit.
        const int count = std::min(Core::Truncate(left / float(seconds)), (*item)->Amount);
        if (count <= 0) continue;
        pack.emplace_back(*item, count);
        left -= float(count * seconds);
        covered += count * seconds;
    }
    const auto& smallest = usable.front();
    // Rounding down may leave the job just above its free time, so one more of the smallest is
    // added if that doesn't reach the remaining time. In the example 3660 + 60 is below 4000, so a
    // second 60 leaves 280 seconds, under the 300 free ones. If the smallest isn't in the pack
    // yet, it enters with 0 and is then raised to 1; the amount owned still caps it.
    if (freeTime && covered + SecondsOf(smallest) < remainingTime) {
        if (pack.empty() || pack.back().first != smallest) pack.emplace_back(smallest, 0);
        pack.back().second = std::min(pack.back().second + 1, smallest->Amount);
    }
    return pack;
}

// Other items.

bool AutoUseItemModule::Act(const RobotModuleConfig& config) {
    using enum EItemType;
    _moduleName = "UseItem";
    // The request is cleared before it is served, so a failed one isn't repeated. A listed type
    // ends the call with its own result; any other value goes on to the panel's steps.
    switch (const EItemType type = std::exchange(autoUseTargetItemType, eUNKNOWN)) {
        case eEXP_CARD:
        case eVIP_POINT_CARD:
        case eFOOD_CARD:
        case eMETAL_CARD:
        case eOIL_CARD:
        case eURANIUM_CARD:
            return UseStack(type, false);
        case eGIFT:
        case eCHEST:
            return UseStack(type, true);
        default:
            break;
    }
    const RobotSettings& panel = *config.setting;
    // Troops that have arrived come first. When one is recalled, the transport step isn't reached
    // and its timer doesn't get this call's passed time.
    if (panel.AutoRecallArrivedTroop() && RecallAllArrivedTroop()) return Did("RecallArrived");
    if (panel.AutoTransport() && CheckTransportItemUse(config.passedTime)) return Did("Transport");
    return panel.AutoRecallTroop() && CheckRecallTroop();
}

bool AutoUseItemModule::UseStack(EItemType type, bool isPack) {
    auto& items = Get<ItemSystem>();
    RobotItems stacks = OwnedItemsOfType(items, type);
    std::erase_if(stacks, [](const auto& item) { return !item->BaseData->ItemEffectSetting(); });
    if (stacks.empty()) return false;
    // The reference stays valid because stacks holds the item until the method returns; PickFrom
    // is called only with a list that isn't empty.
    const ItemInfoBind& stack = *PickFrom(stacks);
    // Cards are used as a whole stack, so the full amount is checked against the limit and nothing
    // is used if it would go over. Gifts and chests skip this check.
    if (!isPack && items.CheckItemWillOverLimit(*stack.BaseData, stack.Amount) != ItemSystem::OverLimitType::None)
        return false;
    const ConditionSetting* failed = nullptr;
    // Of 250 chests, 100 are opened by one request, while 250 cards go at once.
    return items.SendUseItem(stack.Id, failed, isPack ? std::min(stack.Amount, MostPacksAtOnce) : stack.Amount) &&
           Did(Core::Format("Use{0}", stack.Id));
}

bool AutoUseItemModule::RecallAllArrivedTroop() {
    auto& fleets = Get<FleetSystem>();
    // Rallies and troops that are still under way are passed over. It returns right after the
    // first recall, so each call sends at most one.
    for (const auto& [id, troop] : fleets.TroopGroupInst().TroopDict) {
        if (troop->Type == ETroopType::eRALLY || troop->Type == ETroopType::eRALLY_ATTACK_PLAYER ||
            troop->Status != ETroopStatus::eARRIVED)
            continue;
        fleets.SendRecallTroop(*troop);
        return true;
    }
    return false;
}

bool AutoUseItemModule::CheckTransportItemUse(float dt) {
    // The timer is asked first, and the marches are fetched only when it lets the call through. A
    // single march is enough to prevent the move.
    if (!_transportTimer.Pass(dt, TransportSeconds) || !MarchesOf(*this).empty()) return false;
    auto& items = Get<ItemSystem>();
    const ConditionSetting* failed = nullptr;
    if (items.GetItemAmount(RandomRelocator) > 0) return items.SendUseItem(RandomRelocator, failed, 1);
    const StoreSetting* const offer = StoreSettings::GetByItemIdAndStoreNum(RandomRelocator, GoldStore);
    // An owned relocator has been dealt with above. Without an offer in the gold store the
    // purchase goes by item id; with one, the price is checked first.
    if (!offer)
        items.AskBuyAndUseItemByItemID(RandomRelocator, 1, nullptr);
    else if (AffordOrAskGold(offer->Price))
        items.AskBuyAndUseItem(offer->GoodsID, 1, nullptr, true);
    else
        _transportTimer.Set(TransportSeconds);
    // Reached by the branch that lacks gold as well, so Act ends there and doesn't go on to recall
    // marches.
    return true;
}

bool AutoUseItemModule::CheckRecallTroop() {
    return std::ranges::any_of(MarchesOf(*this), [this](const ScheduleSystem::Schedule& march) {
        if (!march->IsWorldTroop()) return false;
        const bool isRally = march->Type == EScheduleType::eRally;
        _moduleName = isRally ? "RecallRally" : "RecallTroop";
        const std::int64_t remaining = march->RemainingTime();
        // Acts only in the last seconds: a march with 5 left waits for a later call, and one with
        // 0 is past it. UseOnMarch spends one owned item, or else asks for 10 or 9.
        return remaining >= 1 && remaining <= 4 &&
               UseOnMarch(*this, *march, isRally ? EItemType::eRECALL_RALLY : EItemType::eRECALL_TROOP,
                          isRally ? 10 : 9, "CheckRecallTroop fail SendUseItem");
    });
}
