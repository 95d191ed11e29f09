/*
 * Shows a value as text and bar, or its difference from the last plain value. ShowNormal stores
 * the baseline that ShowDiffer subtracts, and SetValue chooses between the two.
 */
#include "ships/screens/equipment/EquipStatusCell.h"

#include "core/types/Format.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(EquipStatusCell);

void EquipStatusCell::SetValue(float value, float equipValue) {
    HOTFIX(SetValue, value, equipValue);
    // The former bonus counts too: the plain view needs two zero bonuses in a row. Over a baseline
    // of 100, a value of 100 with a bonus of 20 shows +20.
    if (_currentEquipValue == 0 && equipValue == 0)
        ShowNormal(value);
    else
        ShowDiffer(value + equipValue);
    _currentEquipValue = equipValue;
}

void EquipStatusCell::ShowNormal(float value) {
    HOTFIX(ShowNormal, value);
    _currentValue = value;
    StatusText->SetText(Core::Format("{0:#,0}", value));
    StatusText->SetColor(SettingNormalTextColor);
    StatusFrontColor->SetFillAmount(ShareOf(value));
    StatusBackColor->SetEnabled(false);
}

void EquipStatusCell::ShowDiffer(float value) {
    HOTFIX(ShowDiffer, value);
    const float change = value - _currentValue;
    const bool isGain = change >= 0;
    const Engine::Color& color = isGain ? SettingAddColor : SettingReduceColor;
    // A loss brings its minus sign with the number.
    StatusText->SetText((isGain ? "+" : "") + Core::Format("{0:#,0}", change));
    StatusText->SetColor(color);
    StatusBackColor->SetEnabled(true);
    StatusBackColor->SetColor(color);
    StatusBackColor->SetFillAmount(ShareOf(isGain ? change : -change));
    // If a full bar is 200, a fall from 100 to 80 shrinks the front to 0.4, and the back's 0.1
    // fills the gap up to 0.5.
    if (!isGain) StatusFrontColor->SetFillAmount(ShareOf(value));
    // Comes last, as it reads the front bar's new fill.
    CalculateBackColorPosition();
}

void EquipStatusCell::CalculateBackColorPosition() {
    HOTFIX(CalculateBackColorPosition);
    Engine::Transform& bar = StatusBackColor->GetTransform();
    Engine::Vector3 place = bar.LocalPosition();
    place.x = StatusFrontColor->FillAmount() * StatusFrontColor->GetRect().Width();
    bar.SetLocalPosition(place);
}
