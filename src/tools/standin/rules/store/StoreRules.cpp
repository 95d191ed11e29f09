// The store. Nobody pays here: "pm buypackage 10001" grants a package as a purchase would.

#include <algorithm>

#include "core/text/ParseInteger.h"
#include "core/types/Saturate.h"
#include "protocol/messages/Store.h"
#include "services/time/WireTime.h"
#include "tables/base/ConditionSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/growth/PlayerLevelSettings.h"
#include "tables/items/RewardSettings.h"
#include "tables/items/StoreSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/events_and_quests/Conditions.h"
#include "tools/standin/rules/events_and_quests/Scores.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/social/Mail.h"
#include "tools/standin/rules/store/Offers.h"

namespace Standin {

namespace {

using StoreState = Wire::MSG_GS2CL_CASH_INFO_RESPONSE;
using Popups = Wire::MSG_GS2CL_CASH_FLOW_POPUP_LOAD_RESPONSE;
using TableManager::CashFlowSetting;
using TableManager::CashFlowSettings;

// A pass bought on day 100 by a player without one ends at the start of day 130, so it covers days
// 100 to 129, the day of purchase included.
constexpr int DaysOfPass = 30;

// The state. Each of its parts is made when it is first needed.

template <class Record>
Record& PartOfStore(std::shared_ptr<Record>& part) {
    // The part stays in the player's kept record, so the reference remains good as long as nobody
    // replaces the pointer. Any other copy of that pointer sees the same changes.
    if (!part) part = std::make_shared<Record>();
    return *part;
}

// Runs for a new account. The first novice row of the table goes on offer, and the piggy bank
// starts at level 1, the level at which TakeFreePiggyBank lets it be broken for nothing.
void OpenStore(Player& player) {
    StoreState& state = player.Kept<StoreState>();
    state.purchaseState = EPurchaseState::eNO_PURCHASE;
    if (const auto rows = CashFlowSettings::GetByType(int(EPackageType::eNovice)))
        state.novicePackage = rows->front()->CashFlowID;
    PartOfStore(state.piggy).level = 1;
}

/// As the new day has left it.
EPurchaseState PurchaseStateOf(Player& player) {
    using enum EPurchaseState;
    // The stored state keeps its cool-down value overnight and is only translated here, on
    // reading. A first purchase on day 100 stores the first cool-down with 100 as the day of the
    // bonus: it reads as cool-down all through day 100 and as "has first purchase" from day 101.
    // Read the state through this method, since the raw field may be a day behind.
    const auto state = player.Kept<StoreState>().purchaseState.As<EPurchaseState>();
    if (player.Number("day of bonus") == TodayOf(player)) return state;
    return state == eFIRST_PURCHASE_COOL_DOWN    ? eHAS_FIRST_PURCHASE
           : state == eSECOND_PURCHASE_COOL_DOWN ? eHAS_SECOND_PURCHASE
                                                 : state;
}

/// The answer and the notice have the same fields.
void DescribeStore(Player& player, auto& message) {
    // The copy has to come first, because the lines below overwrite what it brings: the stored
    // purchase state may be out of date, and the dates of the month pass are kept among the
    // player's numbers and not in the store's record.
    Rules::CopyInto(message, player.Kept<StoreState>());
    message.purchaseState = PurchaseStateOf(player);
    Wire::MonthPass& pass = PartOfStore(message.monthPass);
    pass.rewardEndTime =
        std::int32_t(player.Number("end of month pass") > player.Now() ? player.Number("end of month pass") : 0);
    // True once today's reward has been taken, so RewardMonthPass refuses exactly when this flag
    // is set or the pass is over.
    pass.isTodayReward = player.Number("day of month reward") == TodayOf(player);
}

EErrorCode TellStore(Player& player, const Wire::MSG_CL2GS_CASH_INFO_REQUEST&, StoreState& response) {
    DescribeStore(player, response);
    return EErrorCode::eEC_Success;
}

/// Without the piggy bank, since the client shows every notice of it.
void NotifyStore(Player& player) {
    // The piggy bank is cleared after the description, which would otherwise put it back. Only the
    // notice drops its pointer; the player's own piggy bank is untouched and is announced by
    // NotifyPiggyBank.
    Wire::MSG_GS2CL_CASH_INFO_NOTIFY notice;
    DescribeStore(player, notice);
    notice.piggy = nullptr;
    player.NotifyOnceLoaded<StoreState>(notice);
}

/// Those of the kind "active", until the day ends.
EErrorCode TellCircles(Player& player, const Wire::MSG_CL2GS_CASH_CIRCLE_REQUEST&,
                       Wire::MSG_GS2CL_CASH_CIRCLE_RESPONSE& response) {
    // The list is built anew from the table at each request and nothing of it is kept. On day 100
    // each package ends at the start of day 101. A row whose reward is not in the table is still
    // listed, only without items.
    for (const CashFlowSetting& row : CashFlowSettings::GetAll()) {
        if (EPackageType(row.Type) != EPackageType::eActive || !row.IsOpen) continue;
        Wire::CirclePackage& package = AddTo(response.circlePackage);
        package.cashFlowId = row.CashFlowID;
        package.name = row.Name;
        package.info = row.Info;
        package.iconResource = row.IconResource;
        package.sortBy = row.SortBy;
        package.getGold = row.GetGold;
        package.bonus = row.Bonus;
        package.guildGiftId = row.GuildGiftID;
        package.page = row.Page;
        package.label1 = row.Label1;
        package.countdown = row.Countdown;
        package.endTimeOffset = (TodayOf(player) + 1) * SecondsPerDay;
        if (const auto* const reward = TableManager::RewardSettings::Get(row.RewardID))
            for (int slot = 0; slot < reward->Count(); ++slot) package.rewardItem.push_back(reward->Item(slot));
    }
    return EErrorCode::eEC_Success;
}

// Can be claimed once a day while the pass runs. A pass that ends at this very second is already
// over, and a day that was not claimed is lost, since only the day of the last claim is kept.
EErrorCode RewardMonthPass(Player& player, const Wire::MSG_CL2GS_CASH_MONTH_REWARD_REQUEST&,
                           Wire::MSG_GS2CL_CASH_MONTH_REWARD_RESPONSE& response) {
    const CashFlowSetting* const pass = CashFlowSettings::NormalMonthSetting();
    if (!pass || player.Number("end of month pass") <= player.Now() ||
        player.Number("day of month reward") == TodayOf(player))
        return EErrorCode::eEC_General_Error;
    player.Number("day of month reward") = TodayOf(player);
    GiveReward(player, pass->RewardID);
    response.rewardTimeOffset = player.Now();
    return EErrorCode::eEC_Success;
}

// The piggy bank.

const TableManager::LevelFunctionSetting* PiggyRow(TableManager::LevelFunctionType type, int level) {
    // Callers take null to mean that the level has no such row: no extra gold, no room to fill, or
    // no next level to rise to.
    return TableManager::LevelFunctionSettings::GetSettingByTypeAndLevel(int(type), level);
}

// The counterpart of NotifyStore: this notice carries the piggy bank and nothing else of the
// store.
void NotifyPiggyBank(Player& player) {
    Wire::MSG_GS2CL_CASH_INFO_NOTIFY notice;
    notice.piggy = player.Kept<StoreState>().piggy;
    player.NotifyOnceLoaded<StoreState>(notice);
}

// Pays out and empties the bank, both for the free break and for a bought package. The order
// matters: the extra share is that of the level being broken, so it is read before the level
// rises, and the client is told last.
void BreakPiggyBank(Player& player) {
    using enum TableManager::LevelFunctionType;
    Wire::Piggy& piggy = PartOfStore(player.Kept<StoreState>().piggy);
    const auto* const extra = PiggyRow(PiggyExtraBuffer, piggy.level);
    // The extra is a percentage, rounded down. With 250 in the bank and a Value1 of 15 it is 250 *
    // 15 / 100 = 37, so the player gets 287.
    Give(player, {{GoldItem, piggy.buffer + piggy.buffer * (extra ? extra->Value1 : 0) / 100}});
    piggy.buffer = 0;
    // At the last level there is no row for the next one, so the level stays and the same bank is
    // filled again.
    if (PiggyRow(PiggyAccumulate, piggy.level + 1)) piggy.level += 1;
    NotifyPiggyBank(player);
}

/// The first one is free.
EErrorCode TakeFreePiggyBank(Player& player, const Wire::MSG_CL2GS_CASH_FREE_PIGGY_REQUEST&,
                             Wire::MSG_GS2CL_CASH_FREE_PIGGY_RESPONSE&) {
    const auto& piggy = player.Kept<StoreState>().piggy;
    // Breaking the bank raises it to level 2 if the table has that level, and this check then
    // refuses every later request. An empty bank is refused too, so the free break can't be wasted
    // on nothing.
    if (!piggy || piggy->level != 1 || piggy->buffer == 0) return EErrorCode::eEC_General_Error;
    BreakPiggyBank(player);
    return EErrorCode::eEC_Success;
}

// The rewards for purchases, which count their gold.

std::shared_ptr<Wire::RechargeStep> LadderOf(Player& player) {
    using enum ERechargeStepStatus;
    // The ladder is worked out afresh at each call from the gold bought and one number for each
    // step taken, so there is no stored copy to keep in step. With 500 gold bought and steps at
    // 300 and 600, the first is completed, or rewarded once taken, and the second has no status.
    const auto ladder = std::make_shared<Wire::RechargeStep>();
    // The running total is wider than the field of the message, so it is clamped to what fits and
    // does not wrap round.
    ladder->accumulateScore = Core::Saturate(player.Number("gold bought"));
    for (const auto& row : TableManager::RechargeLevelSettings::GetAll()) {
        auto& step = AddTo(PartOfStore(ladder->steps).steps);
        const bool isReached =
            ladder->accumulateScore >= TableManager::RechargeLevelSettings::GetRechargeLevel(row.Type, row.Index);
        const bool isTaken = isReached && player.Number("recharge step " + std::to_string(row.Index)) != 0;
        step.id = row.Index;
        step.status = isTaken     ? eRECHARGE_STEP_STATUS_REWARED
                      : isReached ? eRECHARGE_STEP_STATUS_COMPLETED
                                  : eRECHARGE_STEP_STATUS_NONE;
    }
    return ladder;
}

EErrorCode TellLadder(Player& player, const Wire::MSG_CL2GS_RECHARGE_STEP_REWARD_LOAD_REQUEST&,
                      Wire::MSG_GS2CL_RECHARGE_STEP_REWARD_LOAD_RESPONSE& response) {
    response.step = LadderOf(player);
    return EErrorCode::eEC_Success;
}

EErrorCode RewardLadderStep(Player& player, const Wire::MSG_CL2GS_TAKE_RECHARGE_STEP_REWARD_REQUEST& request,
                            Wire::MSG_GS2CL_TAKE_RECHARGE_STEP_REWARD_RESPONSE& response) {
    const auto* const row = TableManager::RechargeLevelSettings::Get(request.stepId);
    if (!row) return EErrorCode::eEC_RechargeStep_NoStep;
    // The ladder is a temporary that lives only to the end of this statement, so the status is
    // copied out of it. LadderOf makes a step for every row of the table, which is why the one for
    // this row is found.
    const auto status = FindById(LadderOf(player)->steps->steps, row->Index)->status.As<ERechargeStepStatus>();
    if (status == ERechargeStepStatus::eRECHARGE_STEP_STATUS_NONE) return EErrorCode::eEC_RechargeStep_StatusIsNone;
    if (status == ERechargeStepStatus::eRECHARGE_STEP_STATUS_REWARED)
        return EErrorCode::eEC_RechargeStep_StatusIsRewarded;
    // Marked as taken before the ladder is built for the answer, so that the client sees this step
    // as rewarded.
    player.Number("recharge step " + std::to_string(row->Index)) = 1;
    GiveReward(player, row->Value1);
    response.stepId = request.stepId;
    response.step = LadderOf(player);
    return EErrorCode::eEC_Success;
}

// The packages that pop up: those for growth, each once, when their conditions hold.

Wire::CashFlowPopup& PopupsOf(Player& player) {
    // Both lists are made here, so callers may use them without testing for null. Always reach the
    // popups through this method.
    Wire::CashFlowPopup& popups = PartOfStore(player.Kept<Popups>().popup);
    PartOfStore(popups.cashFlowIds);
    PartOfStore(popups.popupList);
    return popups;
}

// Also finds popups that are over or bought, as entries are never removed here. This is what lets
// each package pop up only once. The pointer belongs to the list and must not be kept.
Wire::CashFlowPopup::Popup* FindPopup(Player& player, int cashFlowId) {
    for (const auto& popup : PopupsOf(player).popupList->popups)
        if (popup->cashFlowId == cashFlowId) return popup.get();
    return nullptr;
}

// Works out anew, after a change, which growth packages have met their conditions and have not
// popped up yet. PopUp accepts a new package only if it is on this list.
void LineUpPopups(Player& player) {
    std::vector<std::int32_t> waiting;
    if (const auto rows = CashFlowSettings::GetByType(int(EPackageType::eGrowth)))
        for (const CashFlowSetting* const row : *rows)
            if (!FindPopup(player, row->CashFlowID) && ProgressInGroup(player, row->Condition).IsMet())
                waiting.push_back(row->CashFlowID);
    Wire::MSG_GS2CL_CASH_FLOW_POPUP_UPDATE_NOTIFY notice;
    notice.cashFlowIds = PopupsOf(player).cashFlowIds;
    // The notice shares its list with the player's record, so the exchange updates the record and
    // hands back the old list for comparison. The client is told only when the two differ; without
    // that test, every change of the player would send a notice.
    if (std::exchange(notice.cashFlowIds->cashFlowIds, waiting) != waiting) player.NotifyOnceLoaded<Popups>(notice);
}

/// Asking again for one that has popped up changes nothing.
EErrorCode PopUp(Player& player, const Wire::MSG_CL2GS_CASH_FLOW_POPUP_SAVE_REQUEST& request,
                 Wire::MSG_GS2CL_CASH_FLOW_POPUP_SAVE_RESPONSE& response) {
    // Exactly one popup is taken at a time, as the code below looks at the first alone.
    if (!request.popups || request.popups->popups.size() != 1) return EErrorCode::eEC_General_ProtoBufferFieldInvalid;
    const int id = request.popups->popups.front()->cashFlowId;
    const Wire::CashFlowPopup& popups = PopupsOf(player);
    if (!FindPopup(player, id)) {
        if (std::ranges::count(popups.cashFlowIds->cashFlowIds, id) == 0)
            return EErrorCode::eEC_General_Invalid_Argument;
        auto& popup = AddTo(popups.popupList->popups);
        popup.cashFlowId = id;
        // Two time scales meet here: the popup's start counts from the start of wire time, while
        // the end of the growth offer below is on the scale of Now(). Don't copy one into the
        // other.
        popup.startTime = Utility::Time::WireTimeStart + player.Now();
        // The store shows one growth package at a time, so a newer popup takes the place of the
        // one before, even if that was not bought.
        player.Kept<StoreState>().growthPackage = id;
        player.Kept<StoreState>().growthEndTime =
            player.Now() + TableManager::ParameterSettings::SingleSetting().OnSale1;
        NotifyStore(player);
    }
    response.popups = popups.popupList;
    return EErrorCode::eEC_Success;
}

// Purchases.

void GivePurchaseBonus(Player& player) {
    using enum EPurchaseState;
    const auto& rewards = TableManager::ParameterSettings::SingleSetting();
    struct Bonus {
        EPurchaseState before, after;
        int rewardId;
    };
    for (const Bonus& bonus : {Bonus{eNO_PURCHASE, eFIRST_PURCHASE_COOL_DOWN, rewards.FirstPurchaseBonus},
                               {eHAS_FIRST_PURCHASE, eSECOND_PURCHASE_COOL_DOWN, rewards.SecondPurchaseBonus},
                               {eHAS_SECOND_PURCHASE, eHAS_THIRD_PURCHASE, rewards.ThirdPurchaseBonus}}) {
        // At most one bonus a day. After the first is given, the state reads as cool-down until
        // tomorrow, which doesn't match the "before" of the second entry, so the rest of the loop
        // passes by. After the third bonus no entry matches any more.
        if (PurchaseStateOf(player) != bonus.before) continue;
        player.Kept<StoreState>().purchaseState = bonus.after;
        player.Number("day of bonus") = TodayOf(player);
        GiveReward(player, bonus.rewardId);
    }
}

// Moves the offer for one alien type on to the next step: buying a package of step 2 leaves 3. The
// type is the first value of the package's first condition; without conditions nothing changes.
void StepUpEquipment(StoreState& state, const CashFlowSetting& package) {
    const auto conditions = TableManager::ConditionSettings::GetConditionByOtherId(package.Condition);
    if (!conditions || conditions->empty()) return;
    auto& steps = PartOfStore(state.partPackage).alienStep;
    const int alienType = conditions->front()->Value1;
    // The old entry goes first, so that each type has one entry and the new one is at the back,
    // where the last line expects it.
    std::erase_if(steps, [alienType](const auto& step) { return step->alienType == alienType; });
    AddTo(steps).alienType = alienType;
    steps.back()->step = package.Step + 1;
}

/// What a purchase changes of the offers.
void TakeOffShelf(Player& player, const CashFlowSetting& package) {
    StoreState& state = player.Kept<StoreState>();
    switch (EPackageType(package.Type)) {
        case EPackageType::eGrowth:
            // Another growth package may have taken its place in the store since, and that offer
            // must go on running.
            if (state.growthPackage == package.CashFlowID) state.growthEndTime = 0;
            // The entry is kept with a start of 0. If it were removed, LineUpPopups would offer
            // the package again.
            if (auto* const popup = FindPopup(player, package.CashFlowID)) popup->startTime = 0;  // long over
            break;
        case EPackageType::eNovice:
            state.novicePackage = 0;
            break;
        case EPackageType::eMonth: {
            // A pass that still runs is extended from its end, one that is over starts from the
            // beginning of today. Bought on day 100, the pass ends with day 130 beginning; bought
            // again on day 110, it ends at day 160, so no paid day is lost.
            std::int64_t& end = player.Number("end of month pass");
            end = Core::Saturate(std::max<std::int64_t>(end, TodayOf(player) * SecondsPerDay) +
                                 DaysOfPass * SecondsPerDay);
            break;
        }
        case EPackageType::eGold:
            // Removed and added again, so that each package stands in the record once and the
            // latest is last. This call also makes the record if it is missing, which the next
            // line relies on.
            std::erase(PartOfStore(state.goldRecord).cashFlowId, package.CashFlowID);
            state.goldRecord->cashFlowId.push_back(package.CashFlowID);
            break;
        case EPackageType::ePiggy:
            return BreakPiggyBank(player);
        case EPackageType::ePart:
            return StepUpEquipment(state, package);
        default:
            break;
    }
}

/// buypackage 10001
EErrorCode GrantPackage(Player& player, std::span<const std::string> words) {
    // A wrong number of words, a word that is no number and an unknown package all end in the same
    // error, before anything is given.
    const auto id = words.size() == 1 ? Core::ParseInteger<int>(words[0]) : std::nullopt;
    const CashFlowSetting* const package = id ? CashFlowSettings::GetByCashFlowID(*id) : nullptr;
    if (!package) return EErrorCode::eEC_PM_Command_General_Error;
    Give(player, {{GoldItem, package->GetGold + package->Bonus}});
    Wire::CashReward receipt;
    receipt.getGold = package->GetGold;
    receipt.bonus = package->Bonus;
    // A month package gives no items at once: RewardMonthPass hands out the reward of the pass day
    // by day.
    if (EPackageType(package->Type) != EPackageType::eMonth)
        receipt.rewardItem = ListOf(GiveReward(player, package->RewardID));
    receipt.contentParameter = std::make_shared<Wire::ContentParameter>();
    receipt.contentParameter->strContent = "{UI_Mail_Text_18}";
    SendReport(player, receipt);
    if (Alliance* const alliance = AllianceOf(player); alliance && package->GuildGiftID != 0)
        GiveAllianceGift(*alliance, package->GuildGiftID);
    // The bonus and the change of offers come before NotifyStore, so that one notice tells of
    // both.
    GivePurchaseBonus(player);
    TakeOffShelf(player, *package);
    NotifyStore(player);

    // Only the gold itself counts towards the ladder, not the bonus. It is added before LadderOf
    // is called, so that the notice shows any step this purchase has reached.
    player.Number("gold bought") += package->GetGold;
    Wire::MSG_GS2CL_RECHARGE_STEP_REWARD_CHANGE_NOTIFY ladder;
    ladder.step = LadderOf(player);
    player.Notify(ladder);
    ReportDeed(player, Deed::BuyPackage);
    return EErrorCode::eEC_Success;
}

}  // namespace

// Gold beyond the capacity is lost: with room for 100 and 80 inside, a gift of 50 leaves 100. When
// the bank is full already, or its level has no row, nothing changes and the client is not told.
void FillPiggyBank(Player& player, int gold) {
    Wire::Piggy& piggy = PartOfStore(player.Kept<StoreState>().piggy);
    const auto* const capacity = PiggyRow(TableManager::LevelFunctionType::PiggyAccumulate, piggy.level);
    if (!capacity || piggy.buffer >= capacity->Value1) return;
    piggy.buffer = std::min(piggy.buffer + gold, capacity->Value1);
    NotifyPiggyBank(player);
}

// The handlers above are reached only through this registration; a new one does nothing until it
// is added here.
SERVER_RULES(Store) {
    rules.newAccount.push_back(&OpenStore);
    rules.afterChange.push_back(&LineUpPopups);
    rules.On(&TellStore);
    rules.On(&TellCircles);
    rules.On(&RewardMonthPass);
    rules.On(&TakeFreePiggyBank);
    rules.On(&TellLadder);
    rules.On(&RewardLadderStep);
    rules.Load<Wire::MSG_CL2GS_CASH_FLOW_POPUP_LOAD_REQUEST, Popups>();
    rules.On(&PopUp);
    rules.commands["buypackage"] = &GrantPackage;
}

}  // namespace Standin
