/*
 * Shows one stack and lets the player set an amount with the slider, the plus and minus buttons or
 * the keyboard. These inputs meet in CheckValueLimit, which bounds the amount, shows it through
 * UpdateCount and reports it to the list. The list answers with SetRemainValue, so that the next
 * input is checked against the new room.
 */
#include "defences/screens/shelter/ShelterListItem.h"

#include <algorithm>
#include <cmath>

#include "core/types/Format.h"
#include "core/types/ToInteger.h"
#include "defences/screens/shelter/ShelterListContentFiller.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ships/ShipSetInfo.h"
#include "tables/ships/ShipSettings.h"
#include "ui/input/UIKeyboard.h"
#include "ui/text/UITextHandler.h"
#include "world/screens/fleets/FleetShipIcon.h"

ENGINE_COMPONENT(ShelterListItem);

void ShelterListItem::SetData(std::shared_ptr<ShipSetInfo> ship, int amount, int remain) {
    HOTFIX(SetData, ship, amount, remain);
    _shipData = std::move(ship);
    _remainShelterCount = remain;
    const int count = _shipData->Count();
    const auto* const row = TableManager::ShipSettings::Get(_shipData->ShipId);
    nameText->SetStringKey(row ? row->Name : "");
    maxCountText->SetText(Core::Format("/ {0:#,0}", count));
    ShipItem->Init(_shipData->ShipId, amount, count, FleetShipIcon::Type::Normal);
    // A new maximum can make the slider move its value and report it. Without the flag that would
    // count as the player's choice and reach the list.
    _isFilling = true;
    AmountSlider->SetMaxValue(float(count));
    _isFilling = false;
    UpdateCount(amount);
}

void ShelterListItem::SetRemainValue(int remain) {
    HOTFIX(SetRemainValue, remain);
    _remainShelterCount = remain;
}

void ShelterListItem::UpdateCount(int amount) {
    HOTFIX(UpdateCount, amount);
    _currentCount = amount;
    _isFilling = true;
    AmountSlider->SetValue(float(amount));
    _isFilling = false;
    SelectShipCount->SetText(Core::Format("{0:#,0}", amount));
    ShipItem->UpdateCount(amount);
}

int ShelterListItem::RemainShelterAmountCheck(std::int64_t amount) const {
    HOTFIX(RemainShelterAmountCheck, amount);
    // The room left already excludes this row's own amount, so that is added back: with 200 left
    // and 300 chosen, up to 500 may be chosen, or fewer if the stack is smaller. With -100 left
    // and 300 chosen the limit falls to 200. A limit below 0 ends as 0.
    const std::int64_t free = std::int64_t(_remainShelterCount) + _currentCount;
    return int(std::max<std::int64_t>(std::min<std::int64_t>({amount, free, _shipData->Count()}), 0));
}

void ShelterListItem::CheckValueLimit(int amount) {
    HOTFIX(CheckValueLimit, amount);
    UpdateCount(RemainShelterAmountCheck(amount));
    ContentFiller->OnSelectedShipAmountChanged(_shipData->ShipId, _currentCount);
}

void ShelterListItem::OnClickPlus() {
    HOTFIX(OnClickPlus);
    CheckValueLimit(_remainShelterCount > 0 ? _currentCount + 1 : _currentCount);
}

void ShelterListItem::OnClickMinus() {
    HOTFIX(OnClickMinus);
    // At 0 this asks for -1, which the check brings back to 0.
    CheckValueLimit(_currentCount - 1);
}

void ShelterListItem::OnSliderValueChange(float value) {
    HOTFIX(OnSliderValueChange, value);
    // Moves within the same whole number are ignored. A drag to 800 where 500 is the limit goes
    // through the check, which sets the slider back to 500.
    if (const int amount = Core::Truncate(std::round(value)); !_isFilling && amount != _currentCount)
        CheckValueLimit(amount);
}

void ShelterListItem::OnClickInputField() {
    HOTFIX(OnClickInputField);
    const auto take = [this, shipId = _shipData->ShipId](std::int64_t amount) {
        // The row may show other ships by now.
        if (shipId == _shipData->ShipId && amount != 0) CheckValueLimit(int(amount));
    };
    // The upper bound is what would be left of the whole stack after the check. The entered number
    // is checked again on its return, as the room may have changed meanwhile.
    UiKeyboard->Init(std::to_string(_currentCount), 0, RemainShelterAmountCheck(_shipData->Count()), {this, take});
}
