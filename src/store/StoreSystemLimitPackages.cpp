// The queue of the limited packages: which wait, which is next, and its opening.

#include <algorithm>

#include "engine/script/Hotfix.h"
#include "events_and_quests/conditions/ConditionTypes.h"
#include "protocol/messages/ErrorCodes.h"
#include "store/StoreGroup.h"
#include "store/StoreSystem.h"
#include "tables/base/ConditionSettings.h"
#include "tables/items/StoreSettings.h"

using TableManager::CashFlowSettings;

namespace {

// The waiting rows are keyed by the plain number in the table's Type column, so the enum value is
// converted once here.
constexpr int GrowthType = int(StoreInfo::StoreType::Grow);
/// An opening that is not answered by then counts as lost.
constexpr std::chrono::seconds LongestOpening{30};

// Without a list the reference goes to a static empty vector, which outlives the call; a local one
// would dangle.
const std::vector<std::int32_t>& PackageIdsIn(const Wire::CashFlowPopup::CashFlowList* list) {
    static const std::vector<std::int32_t> none;
    return list ? list->cashFlowIds : none;
}

}  // namespace

void StoreSystem::SendLoadPopRequest() {
    HOTFIX(SendLoadPopRequest);
    Load<Wire::MSG_CL2GS_CASH_FLOW_POPUP_LOAD_REQUEST>();
}

void StoreSystem::OnPopLoad(const Wire::MSG_GS2CL_CASH_FLOW_POPUP_LOAD_RESPONSE& response) {
    HOTFIX(OnPopLoad, response);
    if (response.nResult == EErrorCode::eEC_Success) {
        // An answer without a popup is taken as an empty one, so the waiting rows are rebuilt in
        // either case and nothing from an earlier load stays behind.
        const Wire::CashFlowPopup popup = response.popup ? *response.popup : Wire::CashFlowPopup();
        UpdateLimitID(PackageIdsIn(popup.cashFlowIds.get()));
        StoreGroupInfo->ResetLimitDict(popup.popupList.get(), Platform(), s_LIMIT_PACKAGE_COUNT);
        _limitPackageTime = StoreGroupInfo->CheckLimitPackage();
        Announce();
    }
    NoteAnswer(_popReady);
}

void StoreSystem::OnPopNotify(const Wire::MSG_GS2CL_CASH_FLOW_POPUP_UPDATE_NOTIFY& notify) {
    HOTFIX(OnPopNotify, notify);
    UpdateLimitID(PackageIdsIn(notify.cashFlowIds.get()));
    Announce();
}

// Rebuilds the waiting rows from nothing, so an id that the new list leaves out no longer waits.
// Ids without a table row are dropped. The package already chosen is not filtered out and may be
// both chosen and waiting; OnPopSave therefore removes it from the rows as well.
void StoreSystem::UpdateLimitID(const std::vector<std::int32_t>& cashFlowIds) {
    HOTFIX(UpdateLimitID, cashFlowIds);
    _waitingLimitPackageDict.clear();
    for (const int id : cashFlowIds)
        if (const auto* const row = CashFlowSettings::GetByCashFlowID(id); row && !IsForced(id))
            _waitingLimitPackageDict[row->Type].push_back(row);
    // CheckWaitingLimitPackage takes the first row that may open, so this order decides the
    // choice. Rows with (Step, Index) of (1, 5), (3, 9) and (3, 7) end up as (3, 7), (3, 9), (1,
    // 5).
    for (auto& [type, rows] : _waitingLimitPackageDict)
        std::ranges::sort(rows, [](const auto* a, const auto* b) {
            return a->Step != b->Step ? a->Step > b->Step : a->Index < b->Index;
        });
}

bool StoreSystem::IsForced(int cashflowID) const {
    return std::ranges::count(_forceLimitPackageList, cashflowID) > 0;
}

bool StoreSystem::CheckWaitingLimitPackage() {
    HOTFIX(CheckWaitingLimitPackage);
    if (!IsConnected() || _isOpeningUnanswered) return false;
    // A choice stands across calls, so asking again takes no further row out of the queue.
    if (_nextWaitingCashflowID != 0) return true;
    const auto chooseFrom = [this](Rows& rows, const auto& mayOpen) {
        const auto chosen = std::ranges::find_if(rows, mayOpen);
        if (chosen == rows.end()) return false;
        _nextWaitingCashflowID = (*chosen)->CashFlowID;
        // The chosen package leaves the queue here. ForceOpenLimitID has to put it back if it
        // takes its place.
        rows.erase(chosen);
        return true;
    };
    const StoreGroup::Packages& open = StoreGroupInfo->LimitPackageList;
    const bool hasRoom = std::ssize(open) < s_LIMIT_PACKAGE_COUNT;
    // An open growth package is measured by its step alone, even when the limit is reached; only
    // without one does a growth row need room. With two packages open, one of them growth at step
    // 3, a waiting step 4 may open, another step 3 may not, and all other types wait.
    const auto openStep = std::ranges::find(open, StoreInfo::StoreType::Grow, &StoreInfo::Type);
    const auto mayFollow = [&](const auto* row) {
        return openStep == open.end() ? hasRoom : (*openStep)->Step < row->Step;
    };
    // Growth goes first; the other types get a turn only when none of its rows may open. The key
    // is looked for before it is read, as the server may have listed no growth package.
    if (_waitingLimitPackageDict.contains(GrowthType) && chooseFrom(_waitingLimitPackageDict.at(GrowthType), mayFollow))
        return true;
    for (auto& [type, rows] : _waitingLimitPackageDict)
        if (type != GrowthType && chooseFrom(rows, [hasRoom](const auto*) { return hasRoom; })) return true;
    return false;
}

void StoreSystem::ForceOpenLimitID(int cashflowID) {
    HOTFIX(ForceOpenLimitID, cashflowID);
    const int chosen = _nextWaitingCashflowID;
    // The list of forced ids keeps a package from being forced twice, and a forced choice from
    // being displaced by another. An id that is already chosen needs nothing and is not noted as
    // forced.
    if ((chosen != 0 && IsForced(chosen)) || cashflowID == chosen || IsForced(cashflowID)) return;
    _forceLimitPackageList.push_back(cashflowID);
    // The displaced choice was erased from its rows when it was chosen, so it returns to them. If
    // 12 is chosen and 40 is forced, 12 waits again and 40 is next; forcing 41 then does nothing
    // while 40 is chosen.
    if (const auto* const row = chosen != 0 ? CashFlowSettings::GetByCashFlowID(chosen) : nullptr)
        _waitingLimitPackageDict[row->Type].push_back(row);
    _nextWaitingCashflowID = cashflowID;
}

// Walks the growth rows in table order; the first with at least one condition naming this building
// and level wins, whatever its other conditions are.
int StoreSystem::GetBuildingLevelUpCashFlowID(int id, int level) const {
    HOTFIX(GetBuildingLevelUpCashFlowID, id, level);
    const auto namesTheLevel = [=](const TableManager::ConditionSetting* condition) {
        return EConditionType(condition->Type) == EConditionType::eBuilding_Level && condition->Value1 == id &&
               condition->Value2 == level;
    };
    if (const auto rows = CashFlowSettings::GetByType(GrowthType))
        for (const auto* const row : *rows) {
            const auto conditions = TableManager::ConditionSettings::GetConditionByOtherId(row->Condition);
            if (conditions && std::ranges::any_of(*conditions, namesTheLevel)) return row->CashFlowID;
        }
    return 0;
}

void StoreSystem::SendOpenLimitPackage(OnPackageOpened onEnd) {
    HOTFIX(SendOpenLimitPackage, onEnd);
    // Stored before the checks, for two reasons: a second caller takes over the answer of a
    // running opening without sending another request, and EndOpening can reach the callback when
    // nothing can be sent. In that case it is called before this method returns.
    _onOpenLimitPackage = std::move(onEnd);
    if (_openingCashflowID != 0) return;
    if (_nextWaitingCashflowID == 0 || !IsConnected()) return EndOpening(nullptr);
    _openingCashflowID = _nextWaitingCashflowID;
    _openingTimeChecker.Restart();
    const auto request = std::make_shared<Wire::MSG_CL2GS_CASH_FLOW_POPUP_SAVE_REQUEST>();
    request->popups = std::make_shared<Wire::CashFlowPopup::PopupList>();
    request->popups->popups.emplace_back(std::make_shared<Wire::CashFlowPopup::Popup>())->cashFlowId =
        _openingCashflowID;
    SendAndShowLoadingMask(request);
}

void StoreSystem::OnPopSave(const Wire::MSG_GS2CL_CASH_FLOW_POPUP_SAVE_RESPONSE& response) {
    HOTFIX(OnPopSave, response);
    // Leaves before the choice is cleared below, which is what keeps the package chosen.
    if (response.nResult == EErrorCode::eEC_General_TaskTimeOut) return GiveUpOpening();

    // Also a refused one gives up its turn, or it could hold up all others for ever.
    if (_nextWaitingCashflowID == _openingCashflowID) _nextWaitingCashflowID = 0;
    // A package that was forced meanwhile has put this one back among the waiting.
    for (auto& [type, rows] : _waitingLimitPackageDict)
        std::erase_if(rows, [this](const auto* row) { return row->CashFlowID == _openingCashflowID; });
    if (response.nResult != EErrorCode::eEC_Success) return EndOpening(nullptr);

    StoreGroupInfo->ResetLimitDict(response.popups.get(), Platform(), s_LIMIT_PACKAGE_COUNT);
    _limitPackageTime = StoreGroupInfo->CheckLimitPackage();
    const StoreGroup::Packages& open = StoreGroupInfo->LimitPackageList;
    // The lookup needs the id that EndOpening resets, so it comes first. The server may accept the
    // request and still not list the package among the open ones; the caller then gets null.
    const auto opened = std::ranges::find(open, _openingCashflowID, &StoreInfo::ID);
    EndOpening(opened == open.end() ? nullptr : *opened);
    Announce();
}

void StoreSystem::GiveUpOpening() {
    _isOpeningUnanswered = true;
    EndOpening(nullptr);
}

void StoreSystem::EndOpening(std::shared_ptr<StoreInfo> package) {
    HOTFIX(EndOpening, package);
    // Both the id and the callback are cleared before the call, so the callback may itself start
    // the next opening without having it wiped afterwards.
    _openingCashflowID = 0;
    if (const auto onEnd = std::exchange(_onOpenLimitPackage, {})) onEnd(std::move(package));
}

void StoreSystem::UpdateLimitPackages() {
    HOTFIX(UpdateLimitPackages);
    if (_openingCashflowID != 0 && _openingTimeChecker.Elapsed() > LongestOpening) GiveUpOpening();
    // A negative time means that nothing is due. The wait must be exceeded, not just reached: with
    // 5000 the check does not run at exactly 5000 milliseconds.
    if (_limitPackageTime < 0 || _limitPackageTimeChecker.Elapsed() / std::chrono::milliseconds(1) <= _limitPackageTime)
        return;
    // The time that CheckLimitPackage returns counts from now, so the stopwatch restarts together
    // with it.
    _limitPackageTimeChecker.Restart();
    _limitPackageTime = StoreGroupInfo->CheckLimitPackage();
    Announce();
}
