/*
 * Keeps what the store offers and until when: the pages of packages, the limited offers, the month
 * pass, the piggy bank and the purchase bonuses. Messages from the server are stored as state by
 * the Refresh methods, and those that bear on the pages end in ResetPackageList, which rebuilds
 * PackageDict from that state. A package put into PackageDict by other means is therefore lost at
 * the next rebuild. Limited offers take their own path: ResetLimitDict sorts them by type,
 * RefreshLimitPackage picks those to show, and CheckLimitPackage renews the choice as they run
 * out. Ends are measured against the server's clock.
 */
#include "store/StoreGroup.h"

#include <algorithm>
#include <array>

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/conditions/ConditionCheck.h"
#include "events_and_quests/conditions/ConditionTypes.h"
#include "services/time/TimeManager.h"
#include "services/time/WireDate.h"
#include "store/StoreSystem.h"
#include "tables/base/ConditionSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/StoreSettings.h"
#include "tables/world/AliensSettings.h"

using Core::DateTime;
using TableManager::CashFlowSettings;
using Utility::Time::ServerTimeOf;

namespace {

// A negative index makes AddToPackageDict append.
constexpr int DaysOfMonthPass = 30, AtEndOfPage = -1;

// The highest SortBy comes first, and among equals the lowest ID: (SortBy 5, ID 9), (5, 12), (3,
// 1).
void SortForDisplay(StoreGroup::Packages& packages) {
    std::ranges::stable_sort(packages, [](const auto& a, const auto& b) {
        return a->SortBy != b->SortBy ? a->SortBy > b->SortBy : a->ID < b->ID;
    });
}

const std::vector<const TableManager::CashFlowSetting*>& PackageRowsOf(EPackageType type) {
    // Lets callers loop over a type without rows; it is static because the function returns a
    // reference.
    static const std::vector<const TableManager::CashFlowSetting*> none;
    const auto rows = CashFlowSettings::GetByType(int(type));
    return rows ? *rows : none;
}

/// 0 when the conditions name none.
int AlienTypeIn(TableManager::RowList<TableManager::ConditionSetting> conditions) {
    if (!conditions) return 0;
    const auto found =
        std::ranges::find(*conditions, int(EConditionType::eAlien_Born_Type), &TableManager::ConditionSetting::Type);
    return found == conditions->end() ? 0 : (*found)->Value1;
}

// Index 0 stands for alien type 1, which CheckAlienStep relies on when it turns an index back into
// a type.
std::array<int, 8> AlienChances(const TableManager::AliensBornSetting& phase) {
    return {phase.Type1Probability, phase.Type2Probability, phase.Type3Probability, phase.Type4Probability,
            phase.Type5Probability, phase.Type6Probability, phase.Type7Probability, phase.Type8Probability};
}

}  // namespace

// The pages.

void StoreGroup::ResetPackageList() {
    HOTFIX(ResetPackageList);
    PackageDict.clear();
    for (const Package& package : _circleInfoList) AddToPackageDict(package, AtEndOfPage);
    for (const Package& package : GetEquipmentPackageList()) AddToPackageDict(package, AtEndOfPage);
    if (ReturnPackageEndTime > TimeManager::Instance()->ServerDateTime())
        for (const auto* const row : PackageRowsOf(EPackageType::eReturn))
            if (row->IsOpen)
                AddToPackageDict(
                    std::make_shared<StoreInfo>(*row, _platform, 1, StoreInfo::StoreState::None, ReturnPackageEndTime),
                    AtEndOfPage);
    // Sorting has to precede the next two insertions, which would otherwise lose their fixed
    // places.
    SortPackageDict();
    if (NoviceInfo) AddToPackageDict(NoviceInfo, _overLevel ? AtEndOfPage : 1);
    // Also at index 1, so on a shared page it pushes the novice package back: A, B becomes A,
    // novice, B and then A, growth, novice, B.
    if (GrowInfo) AddToPackageDict(GrowInfo, 1);
    RefreshPackageDict();
}

// Creates the page if it is new. An index that is negative or past the last package appends, so
// index 1 on an empty page gives the first place.
void StoreGroup::AddToPackageDict(const Package& storeInfo, int index) {
    HOTFIX(AddToPackageDict, storeInfo, index);
    Packages& page = PackageDict[storeInfo->Page];
    page.insert(index >= 0 && index < std::ssize(page) ? page.begin() + index : page.end(), storeInfo);
}

void StoreGroup::SortPackageDict() {
    HOTFIX(SortPackageDict);
    for (auto& [key, page] : PackageDict) SortForDisplay(page);
}

// Drops the packages that have ended and answers whether there were any. It doesn't consult the
// sources again, so nothing new appears here.
bool StoreGroup::RefreshPackageDict() {
    HOTFIX(RefreshPackageDict);
    std::size_t ended = 0;
    for (auto& [key, page] : PackageDict)
        ended += std::erase_if(page, [](const Package& package) { return package->IsEnd(); });
    // Follows the removal of packages, which may have emptied a page; PackagePageList is then
    // copied from the pages that remain.
    std::erase_if(PackageDict, [](const auto& entry) { return entry.second.empty(); });
    PackagePageList.clear();
    for (const auto& [key, page] : PackageDict) PackagePageList.push_back(key);
    return ended > 0;
}

bool StoreGroup::IsPackageExist(int cashFlowID) const {
    HOTFIX(IsPackageExist, cashFlowID);
    return std::ranges::any_of(PackageDict, [cashFlowID](const auto& entry) {
        return std::ranges::count(entry.second, cashFlowID, &StoreInfo::ID) > 0;
    });
}

// The aliens' equipment.

StoreGroup::Packages StoreGroup::GetEquipmentPackageList() const {
    HOTFIX(GetEquipmentPackageList);
    // Holds only the seconds left, so the end of an offer is found below by adding them to the
    // server's time.
    const auto secondsLeft = TableManager::AliensBornSettings::GetNowAlienTypeEndTimeDict(Utility::Time::WireTimeNow());
    Packages offers;
    for (const auto* const row : PackageRowsOf(EPackageType::ePart)) {
        const auto conditions = TableManager::ConditionSettings::GetConditionByOtherId(row->Condition);
        int remain = 0;
        if (const int alienType = AlienTypeIn(conditions)) {
            // An alien type without an entry is at step 1. Of the rows for one type, just those of
            // its present step are offered, and none while the type has no time left listed.
            const int step = AlienStepDict.contains(alienType) ? AlienStepDict.at(alienType) : 1;
            if (!secondsLeft.contains(alienType) || step != row->Step) continue;
            remain = secondsLeft.at(alienType);
        }
        if (const ConditionCheck::Row* failed = nullptr; ConditionCheck::CheckConditions(conditions, failed))
            offers.push_back(std::make_shared<StoreInfo>(*row, _platform, 1, StoreInfo::StoreState::None,
                                                         TimeManager::Instance()->ServerDateTime().AddSeconds(remain)));
    }
    return offers;
}

// Null leaves the known steps as they are and merely rebuilds the pages; otherwise the message
// replaces all steps.
void StoreGroup::RefreshAlienStep(const Wire::PartPackage* partPackage) {
    HOTFIX(RefreshAlienStep, partPackage);
    if (partPackage) {
        AlienStepDict.clear();
        for (const auto& entry : partPackage->alienStep) AlienStepDict[entry->alienType] = entry->step;
        const auto* const phase = TableManager::AliensBornSettings::GetNowSetting(Utility::Time::WireTimeNow());
        if (phase) _lastAlienID = phase->AliensBornID;  // in which these steps hold
    }
    ResetPackageList();
}

// Moves on to the phase with this id and answers whether it is a new one. The same id returns
// early, so frequent calls don't rebuild the pages.
bool StoreGroup::CheckAlienStep(int id) {
    HOTFIX(CheckAlienStep, id);
    if (id == _lastAlienID) return false;
    // The exchange stores the new id while the old one is still used for the lookup.
    const auto* const before = TableManager::AliensBornSettings::Get(std::exchange(_lastAlienID, id));
    if (const auto* const now = TableManager::AliensBornSettings::Get(id); before && now) {
        const auto were = AlienChances(*before), are = AlienChances(*now);
        // An alien that could appear before and no longer can loses its step, and so starts again
        // at 1. If the third chance falls from 20 to 0, index 2 erases type 3.
        for (std::size_t index = 0; index < were.size(); ++index)
            if (were[index] > 0 && are[index] == 0) AlienStepDict.erase(int(index) + 1);
    }
    ResetPackageList();
    return true;
}

// Forgets the phase alone; steps and packages stay. After this, CheckAlienStep treats any id but 0
// as a change.
void StoreGroup::ResetContent() {
    HOTFIX(ResetContent);
    _lastAlienID = 0;
}

// The rotating packages.

void StoreGroup::RefreshCirclePackage(const std::vector<std::shared_ptr<Wire::CirclePackage>>& list) {
    HOTFIX(RefreshCirclePackage, list);
    // The message is the full list, so packages missing from it disappear.
    _circleInfoList.clear();
    for (const auto& package : list) _circleInfoList.push_back(std::make_shared<StoreInfo>(*package));
    SortCirclePackageList();
}

void StoreGroup::AddCirclePackage(const Wire::CirclePackage& package) {
    HOTFIX(AddCirclePackage, package);
    // A package already listed under this ID is kept as it is, without an update or a rebuild.
    if (std::ranges::count(_circleInfoList, package.cashFlowId.Value(), &StoreInfo::ID) > 0) return;
    _circleInfoList.push_back(std::make_shared<StoreInfo>(package));
    SortCirclePackageList();
}

void StoreGroup::RemoveCirclePackage(const std::vector<std::int32_t>& ids) {
    HOTFIX(RemoveCirclePackage, ids);
    // Ids that are not in the list are passed over.
    for (const int id : ids)
        if (const auto found = std::ranges::find(_circleInfoList, id, &StoreInfo::ID); found != _circleInfoList.end())
            _circleInfoList.erase(found);
    SortCirclePackageList();
}

// Every change to the rotating list ends here, which keeps it in display order and carries it into
// the pages.
void StoreGroup::SortCirclePackageList() {
    HOTFIX(SortCirclePackageList);
    SortForDisplay(_circleInfoList);
    ResetPackageList();
}

// The front is the package with the highest SortBy, because the list is kept sorted; null when
// there is none.
StoreGroup::Package StoreGroup::RecommandPackage() const {
    HOTFIX(RecommandPackage);
    return _circleInfoList.empty() ? nullptr : _circleInfoList.front();
}

// Growth, novices and those who return.

void StoreGroup::RefreshGrowPackage(int growID, StoreInfo::StoreState growState, int growEndTimeOffset) {
    HOTFIX(RefreshGrowPackage, growID, growState, growEndTimeOffset);
    // An end offset below 1 means no growth package, whatever the ID says. That and an unknown ID
    // both clear GrowInfo.
    const auto* const row = growEndTimeOffset >= 1 ? CashFlowSettings::GetByCashFlowID(growID) : nullptr;
    GrowInfo =
        row ? std::make_shared<StoreInfo>(*row, _platform, 1, growState, ServerTimeOf(growEndTimeOffset)) : nullptr;
    ResetPackageList();
}

void StoreGroup::RefreshNovicePackage(int noviceID) {
    HOTFIX(RefreshNovicePackage, noviceID);
    // An ID that the tables don't know removes the novice package.
    const auto* const row = CashFlowSettings::GetByCashFlowID(noviceID);
    NoviceInfo = row ? std::make_shared<StoreInfo>(*row, _platform) : nullptr;
    ResetPackageList();
}

void StoreGroup::RefreshReturnPackage(DateTime endTime) {
    HOTFIX(RefreshReturnPackage, endTime);
    ReturnPackageEndTime = endTime;
    ResetPackageList();
}

// Past the level, the novice package moves from the second place on its page to the last.
void StoreGroup::SetOverLevel(bool over) {
    HOTFIX(SetOverLevel, over);
    _overLevel = over;
    ResetPackageList();
}

// The limited offers.

void StoreGroup::ResetLimitDict(const Wire::CashFlowPopup::PopupList* list, int platform, int limitCount) {
    HOTFIX(ResetLimitDict, list, platform, limitCount);
    constexpr std::int64_t LatestStart = std::int64_t(1) << 36;  // millennia ahead, and still a date
    const auto& constants = TableManager::ParameterSettings::SingleSetting();
    // Cleared before the list is looked at, so a null list takes all limited offers away.
    _limitPackageDict.clear();
    if (list)
        for (const auto& popup : list->popups) {
            const auto* const row = CashFlowSettings::GetByCashFlowID(popup->cashFlowId);
            if (!row || popup->startTime < 0 || popup->startTime > LatestStart) continue;
            const bool isGrowth = EPackageType(row->Type) == EPackageType::eGrowth;
            // The message gives only the start; the length comes from the constants, by type. A
            // start of 1000 and a constant of 3600 seconds make the end 4600.
            const DateTime end = TimeManager::ToDateTime(popup->startTime.Value())
                                     .AddSeconds(isGrowth ? constants.OnSale1 : constants.OnSale3);
            if (end >= TimeManager::Instance()->ServerDateTime())
                _limitPackageDict[row->Type].push_back(
                    std::make_shared<StoreInfo>(*row, platform, 1, StoreInfo::StoreState::None, end));
        }
    RefreshLimitPackage();
}

// Picks the offers to show from those kept by type. The full stock stays in _limitPackageDict, so
// an offer that found no room can move up later.
void StoreGroup::RefreshLimitPackage() {
    HOTFIX(RefreshLimitPackage);
    // The limit counts the whole list and not one type: at a limit of 3, a growth offer and two of
    // the next type leave no place for further ones.
    const auto show = [this, now = TimeManager::Instance()->ServerDateTime()](const Packages& offers, int mostInAll) {
        for (const Package& offer : offers)
            if (std::ssize(LimitPackageList) < mostInAll && offer->EndTime >= now) LimitPackageList.push_back(offer);
    };
    LimitPackageList.clear();
    const auto growth = _limitPackageDict.find(int(EPackageType::eGrowth));
    if (growth != _limitPackageDict.end()) {
        // The highest step comes first and the limit is 1, so a single growth offer is shown: the
        // highest that still runs.
        std::ranges::stable_sort(growth->second, std::greater(), &StoreInfo::Step);
        show(growth->second, 1);
    }
    for (auto& [type, offers] : _limitPackageDict) {
        if (EPackageType(type) == EPackageType::eGrowth) continue;
        std::ranges::stable_sort(offers, {}, &StoreInfo::ID);
        show(offers, StoreSystem::s_LIMIT_PACKAGE_COUNT);
    }
}

// Answers the milliseconds until the next shown offer ends, or -1 when none is shown. Offers that
// have ended are replaced first, so the answer fits the renewed list.
std::int64_t StoreGroup::CheckLimitPackage() {
    HOTFIX(CheckLimitPackage);
    const DateTime now = TimeManager::Instance()->ServerDateTime();
    if (std::ranges::any_of(LimitPackageList, [now](const Package& offer) { return offer->EndTime < now; }))
        RefreshLimitPackage();
    if (LimitPackageList.empty()) return -1;
    const DateTime next = std::ranges::min(LimitPackageList, {}, &StoreInfo::EndTime)->EndTime;
    // An offer that ends at this very moment still counts as running, and the result never falls
    // below 0, which keeps it apart from -1.
    return std::int64_t(std::max((next - now).TotalMilliseconds(), 0.0));
}

// The month pass.

void StoreGroup::RefreshMonthPackage(const Wire::MonthPass* month) {
    HOTFIX(RefreshMonthPackage, month);
    // Without a message the stored flags and ends stay. A discount end of 1 or more opens the time
    // for renewal, in which the pass no longer counts as bought.
    if (month) _continueMonth = month->discountEndTime >= 1;
    if (month && _continueMonth) {
        _continueMonthEndTime = ServerTimeOf(month->discountEndTime);
        _isMonthBought = false;
    } else if (month && month->rewardEndTime.Specified()) {
        // An end of 0 means that no pass was bought. If the field is absent, the earlier purchase
        // stands.
        _isMonthBought = month->rewardEndTime > 0;
        _rewardMonthEndTime = ServerTimeOf(month->rewardEndTime);
    }
    const DateTime now = TimeManager::Instance()->ServerDateTime();
    // Yesterday stands for a reward not yet taken today, since IsOverMonthTime compares just the
    // dates.
    _receiveMonthTime = month && !_continueMonth && month->isTodayReward ? now : now.AddDays(-1);
    ResetPackageList();
}

void StoreGroup::SetReceiveMonthTime(DateTime serverTime) {
    HOTFIX(SetReceiveMonthTime, serverTime);
    _receiveMonthTime = serverTime;
}

// The flag alone isn't enough: it stays set after the pass has run out, until the next message.
bool StoreGroup::IsBuyMonth() const {
    HOTFIX(IsBuyMonth);
    return _isMonthBought && TimeManager::Instance()->ServerDateTime() < _rewardMonthEndTime;
}

bool StoreGroup::IsContinueMonth() const {
    HOTFIX(IsContinueMonth);
    return _continueMonth && TimeManager::Instance()->ServerDateTime() <= _continueMonthEndTime;
}

bool StoreGroup::IsGotMonth() const {
    HOTFIX(IsGotMonth);
    return !IsOverMonthTime();
}

// Compares calendar days and not 24 hours: a reward taken at 23:59 can be taken again at 00:00 of
// the server's time.
bool StoreGroup::IsOverMonthTime() const {
    HOTFIX(IsOverMonthTime);
    return TimeManager::Instance()->ServerDateTime().Date() != _receiveMonthTime.Date();
}

StoreGroup::Package StoreGroup::NormalMonthInfo() {
    HOTFIX(NormalMonthInfo);
    // Made once and then reused, so whoever holds the package also sees the end that is set below.
    // Null when the tables have no such row.
    if (const auto* const row = CashFlowSettings::NormalMonthSetting(); row && !_normalMonthInfo)
        _normalMonthInfo = std::make_shared<StoreInfo>(*row, _platform, DaysOfMonthPass);
    if (_normalMonthInfo && IsBuyMonth()) _normalMonthInfo->EndTime = _rewardMonthEndTime;
    return _normalMonthInfo;
}

StoreGroup::Package StoreGroup::ContinueMonthInfo() {
    HOTFIX(ContinueMonthInfo);
    if (const auto* const row = CashFlowSettings::ContinueMonthSetting(); row && !_continueMonthInfo)
        _continueMonthInfo =
            std::make_shared<StoreInfo>(*row, _platform, DaysOfMonthPass, StoreInfo::StoreState::Continue);
    // Outside the time for renewal the end set last remains.
    if (_continueMonthInfo && IsContinueMonth()) _continueMonthInfo->EndTime = _continueMonthEndTime;
    return _continueMonthInfo;
}

// Gold and bonuses.

void StoreGroup::RefreshPiggyPackage(const Wire::Piggy& piggy, bool isNotify, EventSystem& bus) {
    HOTFIX(RefreshPiggyPackage, piggy, isNotify, bus);
    // Later messages change the existing object in place. The first one just creates it, so no
    // gold is announced then, even for a notice.
    if (PiggyInfo) return PiggyInfo->UpdatePiggy(piggy, isNotify, bus);
    // The leading colons are needed because the member PiggyInfo hides the class of the same name.
    const auto* const row = CashFlowSettings::GetByCashFlowID(::PiggyInfo::PackageId);
    if (!row) return Debug::LogError("The tables lack the package of the piggy bank");
    PiggyInfo = std::make_shared<::PiggyInfo>(piggy, *row, _platform);
}

void StoreGroup::RefreshBuyGoldRecord(std::shared_ptr<const Wire::GoldRecord> goldRecord) {
    HOTFIX(RefreshBuyGoldRecord, goldRecord);
    BuyGoldRecord = std::move(goldRecord);
}

// Without any record each package counts as not yet bought.
bool StoreGroup::IsFirstBuyGold(int cashFlowId) const {
    HOTFIX(IsFirstBuyGold, cashFlowId);
    return !BuyGoldRecord || std::ranges::count(BuyGoldRecord->cashFlowId, cashFlowId) == 0;
}

// Builds a new package at each call, for the bonus of the next purchase: before the first, the
// second and the third. In any other state there is no bonus left and the answer is null.
StoreGroup::Package StoreGroup::GetChargeInfo() const {
    HOTFIX(GetChargeInfo);
    const auto& constants = TableManager::ParameterSettings::SingleSetting();
    switch (PurchaseState) {
        case EPurchaseState::eNO_PURCHASE:
            return std::make_shared<StoreInfo>("{CashFlow_10017}", "{CashFlow_10020}", constants.FirstPurchaseBonus);
        case EPurchaseState::eHAS_FIRST_PURCHASE:
            return std::make_shared<StoreInfo>("{CashFlow_10019}", "{CashFlow_10018}", constants.SecondPurchaseBonus);
        case EPurchaseState::eHAS_SECOND_PURCHASE:
            return std::make_shared<StoreInfo>("{CashFlow_10052}", "{CashFlow_10018}", constants.ThirdPurchaseBonus);
        default:
            return nullptr;
    }
}
