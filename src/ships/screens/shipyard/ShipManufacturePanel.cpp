/*
 * Turns the shown ships and a chosen amount into costs, a duration and a gold price, and starts
 * the job. Refresh with ships stores the record, reads the costs of one ship with TakeCosts, sets
 * up the slider and ends in RefreshView, which multiplies by _amount and publishes what the
 * buttons may do. RequestManufacture relies on the switches and on _gold as RefreshView left them.
 * Whether the job is a build or an upgrade is asked of the controller each time and is not stored
 * here.
 */
#include "ships/screens/shipyard/ShipManufacturePanel.h"

#include <algorithm>
#include <array>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "engine/template/Operations.h"
#include "items/MessageBoxUtility.h"
#include "items/ReousrceUseUiData.h"
#include "items/WorkingFormula.h"
#include "player/system/PlayerSystem.h"
#include "ships/ShipSystem.h"
#include "ships/screens/shipyard/ShipyardController.h"
#include "ships/screens/shipyard/ShipyardTools.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/ItemTypes.h"
#include "tables/ships/ShipSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/numbers/KeyboardSlider.h"
#include "ui/windows/UIManager.h"
#include "views/requirements/RequireCostInfo.h"

ENGINE_COMPONENT(ShipManufacturePanel);
ENGINE_OPERATION(ShipManufacturePanel, SetAmount);
ENGINE_OPERATION(ShipManufacturePanel, RefreshImmediately);
ENGINE_OPERATION(ShipManufacturePanel, ShowResourceUI);
ENGINE_OPERATION(ShipManufacturePanel, RequestManufacture);
ENGINE_OPERATION(ShipManufacturePanel, GotoResearch);

void ShipManufacturePanel::OnEnabled() {
    AddProperty(PropertyKey::EnableChangeAmount, _enableChangeAmount);
    AddProperty(PropertyKey::EnableManufacture, _enableManufacture);
    AddProperty(PropertyKey::EnablePurchase, _enablePurchase);
    _goldListener = SubscribeProperty<std::int64_t>(PropertyKey::PlayerHasGold, &ShipManufacturePanel::RefreshView);
    if (const auto* const player = GetSubsystem<PlayerSystem>()) {
        const auto takeShipAgain = [this] {
            // The copy keeps the argument apart from _shipInfo, which Refresh assigns while it
            // still reads the argument.
            if (_shipInfo) Refresh(std::shared_ptr(_shipInfo));
        };
        _shipProduceMaxListener = player->ShipProduceCountMaxFinal().AddValueChangeListener(takeShipAgain, this);
    }
    _controller->ShipInfoContainer().Register(this);
    _controller->ProgressViewContainer().Register(this);
    // Asks for a single frame: OnFrame switches the stepping off again.
    SetStepping(true);
}

void ShipManufacturePanel::OnFrame() {
    // The costs below this object know only now what the player has.
    RefreshView();
    SetStepping(false);
}

void ShipManufacturePanel::OnDisableFromBase() {
    // It goes on listening to the work, whose end shows it again.
    if (_controller) _controller->ShipInfoContainer().Unregister(this);
    RemoveAllAddedProperty();
    UnsubstribeAllPropertyListener();
    // The member is emptied before the listener is unregistered, so a second disabling finds null
    // and does nothing.
    if (const auto listener = std::exchange(_shipProduceMaxListener, nullptr)) listener->Unregister();
}

// The ships and the job.

bool ShipManufacturePanel::IsUnlock(const ShipSetInfo& ship) {
    return ship.UnlockCondition == 0;
}

// An upgrade makes the next level, whose id is one higher: from 203 it makes 204, while a build of
// 203 makes 203. It reads _shipInfo unchecked, so a ship must have been set before.
int ShipManufacturePanel::GetManufactureShipID() const {
    const bool isUpgrade = _controller->ManufactureType() == ShipManufactureType::Upgrade;
    return isUpgrade ? _shipInfo->ShipId + 1 : _shipInfo->ShipId;
}

const TableManager::ManufactureSetting* ShipManufacturePanel::GetManufacture() const {
    const auto* const ship = TableManager::ShipSettings::Get(GetManufactureShipID());
    if (!ship) return nullptr;
    const bool isUpgrade = _controller->ManufactureType() == ShipManufactureType::Upgrade;
    // Both kinds of job are looked up at the ship that is made: upgrading 203 takes the second
    // requirement of 204, building 204 takes its first.
    return isUpgrade ? ship->RequirementSetting2() : ship->RequirementSetting1();
}

// One of the factors is widened before the multiplication, so that a large amount with a long time
// does not overflow an int. Five ships of 600 seconds go in as 3000, and the bonus for the kind of
// job is applied to that.
std::int64_t ShipManufacturePanel::GetManufactureTime() const {
    const bool isUpgrade = _controller->ManufactureType() == ShipManufactureType::Upgrade;
    return WorkingFormula::RemainingWorkTime(
        isUpgrade ? AttributeType::WorkBonusShipUpgrading : AttributeType::WorkBonusShipProducing,
        std::int64_t(_amount) * _time);
}

int ShipManufacturePanel::GetMaxValue() const {
    const auto* const player = GetSubsystem<PlayerSystem>();
    const int most = player ? player->ShipProduceCountMaxFinal().Value() : -1;
    const bool isUpgrade = _controller->ManufactureType() == ShipManufactureType::Upgrade;
    // An upgrade uses up ships that the player has, so their count is a limit too: with 50 allowed
    // and 12 at hand it gives 12. Without a player the -1 stays the smaller one and still means
    // unknown.
    return isUpgrade ? std::min(most, _shipInfo->Count()) : most;
}

std::int64_t ShipManufacturePanel::Gold() const {
    return _goldListener ? _goldListener->Value() : 0;
}

// What is shown.

void ShipManufacturePanel::Refresh(const std::shared_ptr<ShipSetInfo>& ship) {
    // When the last ships of this kind are gone, there is nothing left to upgrade and the detail
    // is closed.
    if (_controller->ManufactureType() == ShipManufactureType::Upgrade &&
        _controller->CurrentState() == ShipyardController::ShipyardState::Detail && ship->Count() == 0)
        _controller->Return();
    // Ids are compared and not pointers, because a rebuilt list may bring another record for the
    // same ship, and that must not reset the amount.
    const bool isNewShip = !_shipInfo || _shipInfo->ShipId != ship->ShipId;
    if (isNewShip) _amount = 1;
    _shipInfo = ship;
    _enableChangeAmount.SetValue(IsUnlock(*ship));
    (IsUnlock(*ship) ? _showUnlock : _showLock).Raise();
    _lacksResearch.Raise(ShipyardTools::IsResearch(ship->UnlockCondition));
    // Needs _shipInfo from above to find the job, and must come before RefreshView, which
    // multiplies what is stored here.
    TakeCosts();
    InitSlider(isNewShip);
    RefreshView();
}

void ShipManufacturePanel::TakeCosts() {
    const auto* const manufacture = GetManufacture();
    const auto materials = manufacture ? manufacture->GetMeterialList() : nullptr;
    // A material that the job does not list costs 0, as does everything when the tables lack the
    // ship.
    const auto amountOf = [materials](EItemType item) {
        if (materials)
            for (const auto* const material : *materials)
                if (material->ItemID == int(item)) return material->ItemAmount;
        return 0;
    };
    _time = manufacture ? manufacture->RequirementTime : 0;
    _food = amountOf(EItemType::eFOOD);
    _metal = amountOf(EItemType::eMETAL);
    _oil = amountOf(EItemType::eOIL);
    _urnium = amountOf(EItemType::eURANIUM);
}

void ShipManufacturePanel::InitSlider(bool isNewShip) {
    // A new ship starts at the maximum. For one shown already the choice is kept but cut to the
    // limit: with 20 chosen and a limit that fell to 12, it becomes 12. While the limit is below 1
    // nothing is set up and _isSliderReady is left alone, so a slider that was never set up still
    // starts at the maximum later.
    const int most = GetMaxValue();
    if (most < 1) return;
    // News of ships that are shown already must not undo what the player chose.
    if (isNewShip || !_isSliderReady)
        _keyboardSlider->Init(most, 1, most);
    else
        _keyboardSlider->Init(std::min(_amount, most), 1, most);
    _isSliderReady = true;
}

void ShipManufacturePanel::Refresh(const std::shared_ptr<ShipProgressInfo>& info) {
    // A job turns the object off, so the RefreshView that follows takes its inactive branch and
    // clears the costs. The end of the job turns it on again.
    GetObject().SetActive(!info);
    RefreshView();
}

void ShipManufacturePanel::SetAmount(int amount) {
    _amount = amount;
    RefreshView();
}

void ShipManufacturePanel::RefreshView() {
    if (!IsActiveAndEnabled()) {
        for (RequireCostInfo* const cost : {_costFood.Get(), _costMetal.Get(), _costOil.Get(), _costUranium.Get()})
            cost->SetCost(0);
        return;
    }
    if (!_shipInfo) return;
    _costFood->SetCost(_amount * _food);
    _costMetal->SetCost(_amount * _metal);
    _costOil->SetCost(_amount * _oil);
    _costUranium->SetCost(_amount * _urnium);
    // A positive spread means that the player has less of the resource than the cost. One such
    // resource is enough to block the start without gold.
    const bool isLacking =
        _costFood->Spread() > 0 || _costMetal->Spread() > 0 || _costOil->Spread() > 0 || _costUranium->Spread() > 0;
    _enableManufacture.SetValue(!isLacking && IsUnlock(*_shipInfo));

    const std::int64_t seconds = GetManufactureTime();
    _manufactureTime.Raise(ORVUtility::SecondsToRemainingTimeString(seconds));
    // The price covers the missing resources as well as the time, so it must be computed after the
    // four costs are set.
    _gold = WorkingFormula::FinishAtOnceGold(_costFood->Spread(), _costOil->Spread(), _costMetal->Spread(),
                                             _costUranium->Spread(), seconds);
    _enablePurchase.SetValue(Gold() > _gold && IsUnlock(*_shipInfo));
    _purchaseGold.Raise(ORVUtility::ConvertIntToStringWithCommas(_gold));
    _buttonInteractable.Raise(_enableManufacture.Value());
}

// What the player asks for.

void ShipManufacturePanel::ShowResourceUI(int itemId) {
    // Passes on the whole costs for the chosen amount, not just what is missing.
    const auto data = std::make_shared<ReousrceUseUiData>(_costFood->Cost(), _costMetal->Cost(), _costOil->Cost(),
                                                          _costUranium->Cost());
    data->targetRecourceId = itemId;
    UIManager::Instance()->Show(UIName::ResourceUseUI, data);
}

void ShipManufacturePanel::GotoResearch() {
    if (_shipInfo) ShipyardTools::GotoResearch(GetManufactureShipID());
}

// Without gold, the switch and the ship limit are checked and the job is requested at once. With
// gold, the player is asked to confirm the price first, and the request is sent from the callback.
void ShipManufacturePanel::RequestManufacture(bool immediately) {
    if (!_shipInfo || _amount == 0) return;
    if (!immediately) {
        if (!_enableManufacture.Value()) return HintManager::PushHintMessage("{Building_NoResource}");
        if (CheckMaxShipCount(_shipInfo->ShipId, _amount))
            _controller->RequestManufacture(_shipInfo->ShipId, _amount, false, 0);
        return;
    }
    if (Gold() < _gold) return MessageBoxUtility::GoldNotEnough();
    if (!CheckMaxShipCount(_shipInfo->ShipId, _amount)) return;
    // The price shown is captured by value, since RefreshView may change _gold while the question
    // is open. If 120 was shown and it is now 150, the player is asked again; at 110 the job goes
    // ahead for 110.
    const auto manufacture = [this, price = _gold] {
        RefreshView();
        if (_gold > price) return RequestManufacture(true);  // it has risen since
        _controller->RequestManufacture(_shipInfo->ShipId, _amount, true, _gold);
    };
    MessageBoxManager::Instance()->ShowPurchaseCheck(_gold, {this, manufacture});
}

bool ShipManufacturePanel::CheckMaxShipCount(int shipId, int count) const {
    const auto* const ships = GetSubsystem<ShipSystem>();
    const auto stack = ships ? ships->ShipSet().GetShipSetInfo(shipId) : nullptr;
    if (!stack) return true;
    // Reaching the limit exactly is allowed: with a limit of 1000 and 990 owned, 10 more pass and
    // 11 are refused.
    if (TableManager::ParameterSettings::SingleSetting().SystemMaxShipCount >= count + stack->Count()) return true;
    auto refusal = MessageBoxRequest::CreateDefault();
    refusal.TitleText = "{Message_100011}";
    refusal.ContentText = "{UI_Shipyard_MaxShipCount_86}";
    refusal.PositiveText = "{Message_100001}";
    refusal.HasPositiveButton = true;
    MessageBoxManager::Instance()->Show(refusal);
    return false;
}
