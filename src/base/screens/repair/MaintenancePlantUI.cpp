/*
 * Drives the repair window around one cached selection, from which the needs, the gold price, the
 * totals and the buttons are derived. Changes in the rows are pulled from the list into the cache,
 * while the select buttons fill the cache first and then push it to the list. Events about ships
 * and schedules lead to RefreshMode, which looks up the running repair and shows either the choice
 * or the progress. During a repair the cache holds the ships under repair, so the same display
 * code serves both modes. Listeners live from OnShow to OnHide.
 */
#include "base/screens/repair/MaintenancePlantUI.h"

#include <algorithm>
#include <limits>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/screens/repair/MaintenanceList.h"
#include "engine/template/Operations.h"
#include "engine/ui/Button.h"
#include "engine/ui/Readiness.h"
#include "events/catalogue/ShipEvents.h"
#include "items/MessageBoxUtility.h"
#include "items/ReousrceUseUiData.h"
#include "items/ResourceCards.h"
#include "jobs/schedules/ScheduleListEvents.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "player/system/PlayerSystem.h"
#include "player/system/ResourceStock.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/HomeBase.h"
#include "ships/ShipSystem.h"
#include "ships/screens/shipyard/DestroyDamagedShipPanel.h"
#include "ui/hints/HintManager.h"
#include "ui/lists/ListScrollRectAutoResize.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/numbers/AmountText.h"
#include "ui/time/TimeText.h"
#include "ui/windows/UIManager.h"
#include "views/items/SpeedUpRequester.h"
#include "views/progress/ProductProcessBar.h"

ENGINE_COMPONENT(MaintenancePlantUI);
ENGINE_OPERATION(MaintenancePlantUI, OnBackClick);
ENGINE_OPERATION(MaintenancePlantUI, OnFoodClick);
ENGINE_OPERATION(MaintenancePlantUI, OnMetalClick);
ENGINE_OPERATION(MaintenancePlantUI, OnOilClick);
ENGINE_OPERATION(MaintenancePlantUI, OnUraniumClick);
ENGINE_OPERATION(MaintenancePlantUI, OnFixClick);
ENGINE_OPERATION(MaintenancePlantUI, OnInstantFixClick);
ENGINE_OPERATION(MaintenancePlantUI, OnCancelClick);
ENGINE_OPERATION(MaintenancePlantUI, OnSpeedUpClick);
ENGINE_OPERATION(MaintenancePlantUI, OnAbandonClick);
ENGINE_OPERATION(MaintenancePlantUI, OnScrapClick);
ENGINE_OPERATION(MaintenancePlantUI, OnQuicklySelectClick);
ENGINE_OPERATION(MaintenancePlantUI, OnAllSelectClick);

namespace {

/// What the window keeps while it is hidden.
struct ChosenForRepair : Engine::Data {
    // Read from the list in OnHide and put back into the cache by the next OnShow.
    RepairPlan::Selection ships;
};

}  // namespace

void MaintenancePlantUI::OnShow() {
    UIRootHandler::OnShow();
    caculatorPanel->SetActive(false);
    destroyShipPanel->GetObject().SetActive(false);
    if (!GetSubsystem<PlayerSystem>() || !GetSubsystem<ScheduleSystem>()) return;

    Listen();
    // Comes before the rows are made, because they learn a new capacity only with their next
    // change.
    TakeCapacity();
    const auto* const chosen = Engine::DataAs<ChosenForRepair>(InitData());
    // Without kept data, as on a first opening, the window starts with nothing chosen.
    _selectedCached = chosen ? chosen->ships : RepairPlan::Selection();
    OnSelectedShipAmountChanged();
    // Runs last because it makes the rows from the restored selection, or replaces that selection
    // when a repair is under way.
    RefreshMode();
}

void MaintenancePlantUI::OnHide() {
    UIRootHandler::OnHide();
    StopListening();
    const auto chosen = std::make_shared<ChosenForRepair>();
    list->GetSelectedShipAmount(chosen->ships);
    SetInitData(chosen);
}

void MaintenancePlantUI::Listen() {
    RegisterListener(&MaintenancePlantUI::OnShipInfoChanged);
    RegisterListener(&MaintenancePlantUI::OnScheduleListChanged);
    RegisterListener<ScheduleListInitializeEvent>([this] { RefreshMode(); });
    // The price in gold depends on them too.
    for (const ResourceStock& resource : ResourceStock::All)
        SubscribeProperty<std::int64_t>(resource.key, &MaintenancePlantUI::OnSelectedShipAmountChanged);
    // This listener is kept in a field because it hangs on the player's value itself and has to be
    // unregistered by hand in StopListening.
    _shipFixBonuxListener =
        NeedSubsystem<PlayerSystem>().ShipFixCountMax().AddValueChangeListener(&MaintenancePlantUI::TakeCapacity, this);
}

void MaintenancePlantUI::StopListening() {
    UnregisterAllEvent();
    UnsubstribeAllPropertyListener();
    // The exchange empties the field before unregistering, so a second call finds null and does
    // nothing.
    if (const auto listener = std::exchange(_shipFixBonuxListener, nullptr)) listener->Unregister();
}

// Amounts stand in the order of ResourceStock::All, which has to match the order of the needs and
// of resourceLines, since all are compared by index. Without a player system every amount is 0.
RepairPlan::Resources MaintenancePlantUI::Owned() {
    RepairPlan::Resources owned{};
    if (const auto* const player = GetSubsystem<PlayerSystem>())
        std::ranges::transform(ResourceStock::All, owned.begin(),
                               [player](const ResourceStock& resource) { return (player->*resource.stock)().Value(); });
    return owned;
}

bool MaintenancePlantUI::CanPay() const {
    // Compares pairwise as owned >= need, so an exact match is enough: owning 100 and 50 covers
    // needs of 100 and 40, but one resource that falls short makes the whole result false.
    return std::ranges::equal(Owned(), _requirementData.needs, std::greater_equal());
}

int MaintenancePlantUI::ScheduleId() const {
    return _repairingScheduleInfo ? _repairingScheduleInfo->UId : -1;
}

// What is shown.

void MaintenancePlantUI::TakeCapacity() {
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!player) return;
    _fixMaxAmount = player->ShipFixCountMax().Value();
    list->SetFixMaxAmount(_fixMaxAmount);
    maxFixShipAmountText->SetAmount(_fixMaxAmount);
}

void MaintenancePlantUI::RefreshMode() {
    const auto* const schedules = GetSubsystem<ScheduleSystem>();
    if (!schedules) return;
    // Has to come first: IsFixing() only tests this pointer, and everything below depends on it.
    _repairingScheduleInfo = schedules->TryGetScheduleByType(EScheduleType::eFix_Ship);
    quickSelectBtn->SetInteractable(!IsFixing());
    allSelectBtn->SetInteractable(!IsFixing());
    fixUiRoot->SetActive(!IsFixing());
    progressUiRoot->GetObject().SetActive(IsFixing());
    if (listResize) listResize->Resize(IsFixing() ? progressUiRoot->Height() : 0);
    // The branch runs before the progress bar is refreshed, because Amount() returns
    // _fixingAmount, which RefreshWhenFixing sets.
    if (IsFixing())
        RefreshWhenFixing();
    else
        Refresh();
    // The bar only reads it, so the pointer need not own.
    progressBar->RefreshView({std::shared_ptr<void>(), IsFixing() ? static_cast<IProductInfo*>(this) : nullptr});
}

void MaintenancePlantUI::Refresh() {
    const auto* const ships = GetSubsystem<ShipSystem>();
    if (!ships) return;
    totalDamagedShipAmountText->SetAmount(ships->ShipDamagedSet().GetAllTypeShipCount());
    // When the list has to cut the selection, it calls back into the window, which then refills
    // _selectedCached and derives the totals anew.
    list->SetSelectedShipCount(_selectedCached);
}

void MaintenancePlantUI::RefreshWhenFixing() {
    const auto* const ships = GetSubsystem<ShipSystem>();
    if (!ships) return;
    _fixingAmount = ships->ShipRepairingSet().GetAllTypeShipCount();
    // The player's own choice gives way to the ships under repair, so the cost, time and gold
    // shown are those of the running repair.
    _selectedCached.clear();
    for (const auto& [shipId, stack] : ships->ShipRepairingSet()) _selectedCached[shipId] = stack->Count();
    OnSelectedShipAmountChanged();
    Refresh();
}

void MaintenancePlantUI::OnSelectedShipAmountChangedFromList() {
    list->GetSelectedShipAmount(_selectedCached);
    OnSelectedShipAmountChanged();
}

// Derives everything from the cache and leaves the rows alone, so the list can trigger it without
// causing a loop. It also runs when a resource changes, since the gold price depends on what is
// owned.
void MaintenancePlantUI::OnSelectedShipAmountChanged() {
    if (!GetSubsystem<PlayerSystem>()) return;
    _requirementData = RepairPlan::RequirementOf(_selectedCached);
    _gold = RepairPlan::GoldToRepairAtOnce(_requirementData, Owned());
    const std::int64_t total = RepairPlan::CountOf(_selectedCached);
    totalFixShipAmountText->SetAmount(total);
    // These buttons depend only on whether something is chosen. Lacking resources show in
    // fixReadiness instead, so fixBtn still reacts and OnFixClick can give its hint.
    fixBtn->SetInteractable(total != 0);
    fixRightNowBtn->SetInteractable(total != 0);
    scrapBtn->SetInteractable(total != 0);
    fixNeedTimeText->SetSeconds(_requirementData.needSec);
    fixGoldText->SetAmount(_gold);
    RefreshAllCostResourceText();
}

void MaintenancePlantUI::RefreshAllCostResourceText() {
    const RepairPlan::Resources owned = Owned();
    for (std::size_t resource = 0; resource < owned.size(); ++resource) {
        ResourceLine& line = resourceLines[resource];
        // With 300 owned and 500 needed the line is short: its button and add icon come on and the
        // colour event gets 0. With exactly 500 owned it is not short, and the event gets 1.
        const bool isShort = owned[resource] < _requirementData.needs[resource];
        line.totalText->SetAmount(owned[resource]);
        line.costText->SetAmount(_requirementData.needs[resource]);
        line.button->SetInteractable(isShort);
        line.addIconRoot->SetActive(isShort);
        line.colorEvent.Raise(isShort ? 0 : 1);
    }
    fixReadiness->SetReady(CanPay());
}

void MaintenancePlantUI::OnShipInfoChanged(const NotifyShipRefreshEvent& event) {
    // Ships may enter or leave either state without a schedule event, so both states are watched.
    if (event.IsArmyChanged(EArmyState::eDamaged) || event.IsArmyChanged(EArmyState::eReparing)) RefreshMode();
}

void MaintenancePlantUI::OnScheduleListChanged(const ScheduleListChangeEvent& event) {
    if (event.ScheduleType == int(EScheduleType::eFix_Ship)) RefreshMode();
}

// What the player asks for.

void MaintenancePlantUI::Select(const std::optional<RepairPlan::Resources>& budget) {
    const auto* const ships = GetSubsystem<ShipSystem>();
    if (!ships) return;
    // Returns before the cache is touched, so an earlier selection stays as it was.
    if (!ships->ShipDamagedSet().IsAnyShip()) return HintManager::PushHintMessage("{UI_MP_nothing}");
    // Without a budget only the capacity limits the choice.
    _selectedCached = RepairPlan::Select(ships->ShipDamagedSet(), _fixMaxAmount, budget);
    Refresh();
    // Needed even after Refresh, because the list calls back only when it has cut something.
    OnSelectedShipAmountChanged();
}

bool MaintenancePlantUI::HasSelection() const {
    if (RepairPlan::CountOf(_selectedCached) != 0) return true;
    HintManager::PushHintMessage("{UI_Choosebrokenfleet}");
    return false;
}

void MaintenancePlantUI::OnFixClick() {
    auto* const ships = GetSubsystem<ShipSystem>();
    if (!ships || !HasSelection()) return;
    // The needs are those of the last recalculation, while the owned amounts are read afresh.
    if (CanPay())
        ships->RequestRepairShip(_selectedCached);
    else
        HintManager::PushHintMessage("{Building_NoResource}");
}

void MaintenancePlantUI::OnInstantFixClick() {
    if (!GetSubsystem<ShipSystem>() || !HasSelection()) return;
    if (NeedSubsystem<PlayerSystem>().Gold().Value() < _gold) return MessageBoxUtility::GoldNotEnough();
    // The price is captured by value, as _gold may change while the question is open. If 120 was
    // confirmed and the price is now 135, the player is asked again; at 110 the repair goes ahead
    // for 110.
    const auto repair = [this, price = _gold] {
        OnSelectedShipAmountChanged();
        if (_gold > price) return OnInstantFixClick();  // it has risen since
        if (auto* const ships = GetSubsystem<ShipSystem>())
            ships->RequestRepairShipFinishAtOnce(_selectedCached, _gold);
    };
    MessageBoxManager::Instance()->ShowPurchaseCheck(_gold, {this, repair});
}

void MaintenancePlantUI::OnCancelClick() {
    // Nothing is redrawn here; the listeners for ships and schedules bring the window up to date.
    if (auto* const ships = GetSubsystem<ShipSystem>()) ships->RequestCancelRepairingShip();
}

void MaintenancePlantUI::OnSpeedUpClick() {
    if (_repairingScheduleInfo) SpeedUpRequester::Open(*_repairingScheduleInfo);
}

void MaintenancePlantUI::OnAbandonClick() {
    auto* const ships = GetSubsystem<ShipSystem>();
    // Refused when a repair has begun since he was asked: then the window shows its ships.
    if (!ships || !ships->RequestDestroyRepairShip(_selectedCached)) return;
    // Another press must not scrap as many again.
    _selectedCached.clear();
    // With the cache empty the total is 0, which disables the repair and scrap buttons; Refresh
    // then clears the choice in the rows.
    OnSelectedShipAmountChanged();
    Refresh();
}

void MaintenancePlantUI::OnScrapClick() {
    MessageBoxManager::Ask({.title = "{UI_MP_ScrapTitle}",
                            .content = "{UI_MP_ScrapInfo}",
                            .yes = "{UI_MP_Scrap}",
                            .onYes = {this, &MaintenancePlantUI::OnAbandonClick}});
}

void MaintenancePlantUI::OfferResource(int resource) const {
    const auto need = [this](std::size_t index) {
        // The needs are 64-bit but the data takes int, so 3000000000 is passed as 2147483647
        // instead of wrapping.
        return int(std::min<std::int64_t>(_requirementData.needs[index], std::numeric_limits<int>::max()));
    };
    const auto data = std::make_shared<ReousrceUseUiData>();
    data->targetRecourceId = int(ResourceCards::At(resource));
    data->needResource = true;
    // All four needs are passed in full, whichever resource was pressed and however much is
    // already owned.
    data->foodNeedAmount = need(0);
    data->metalNeedAmount = need(1);
    data->oilNeedAmount = need(2);
    data->uraniumNeedAmount = need(3);
    UIManager::Instance()->Show(UIName::ResourceUseUI, data);
}
