/*
 * Fills one row of an ability list with a name, the present amount and, behind an arrow, the next
 * one. The public setters all lead to Arrange, which puts a reused row back into a plain state and
 * decides what is visible; the amounts are written after it. The overload for an AbilityContent
 * then adds what Arrange has just cleared.
 */
#include "views/abilities/AbilityListItem.h"

#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/switches/SceneObjectSwitch.h"

ENGINE_COMPONENT(AbilityListItem);

void AbilityListItem::SetContent(const AbilityContent& content) {
    HOTFIX(SetContent, content);
    using enum AbilityContent::ContentFormat;
    // Has to run first: it resets the state switch and hides the plus signs, and ShowPlusSigns
    // looks at which amounts it left active.
    SetContent(content.Name, content.CurValue, content.NextValue,
               content.Format == Comma ? AmountText::TextFormat::WithCommas : AmountText::TextFormat::Percentage,
               content.Format != OnlyInfo);
    // A loss has a sign of its own.
    ShowPlusSigns(content.IsGain && content.CurValue >= 0 && content.NextValue >= 0);
    if (content.Format == Description) DescirptionText->SetStringKey(content.Name);
    StateSwitch->Switch(int(content.Format));
}

void AbilityListItem::SetContent(const std::string& nameKey, float current, float next, AmountText::TextFormat format,
                                 bool showValues) {
    HOTFIX(SetContent, nameKey, current, next, format, showValues);
    // With current 5 and next 0 the left amount stands alone, without the arrow; without
    // showValues neither amount appears.
    Arrange(nameKey, format, showValues, showValues && next != 0);
    leftAmountText->SetAmount(current);
    rightAmountText->SetAmount(next);
}

void AbilityListItem::SetPowerValue(std::optional<std::int64_t> current, std::optional<std::int64_t> next) {
    HOTFIX(SetPowerValue, current, next);
    ShowWholeNumbers(powerStr, current.value_or(0), next);
}

void AbilityListItem::SetLevelValue(std::optional<std::int32_t> current, std::optional<std::int32_t> next) {
    HOTFIX(SetLevelValue, current, next);
    ShowWholeNumbers(levelStr, current.value_or(0), next);
}

void AbilityListItem::ShowWholeNumbers(const std::string& nameKey, std::int64_t current,
                                       std::optional<std::int64_t> next) {
    HOTFIX(ShowWholeNumbers, nameKey, current, next);
    // Here the optional decides and not the number: a next value of 0 still appears behind the
    // arrow, while an empty one hides both.
    Arrange(nameKey, AmountText::TextFormat::WithCommas, true, next.has_value());
    leftAmountText->SetAmount(current);
    rightAmountText->SetAmount(next.value_or(0));
}

void AbilityListItem::Arrange(const std::string& nameKey, AmountText::TextFormat format, bool showsCurrent,
                              bool showsNext) {
    HOTFIX(Arrange, nameKey, format, showsCurrent, showsNext);
    // A list may have used the row for a description before.
    StateSwitch->Switch(int(AbilityContent::ContentFormat::Comma));
    nameText->SetStringKey(nameKey);
    leftAmountText->SetFormat(format);
    rightAmountText->SetFormat(format);
    leftAmountText->GetObject().SetActive(showsCurrent);
    rightAmountText->GetObject().SetActive(showsNext);
    arrow->GetObject().SetActive(showsNext);
    // Clears the signs of an earlier gain, since the setters other than SetContent(content) never
    // touch them again.
    ShowPlusSigns(false);
    if (contentText) contentText->GetObject().SetActive(false);
}

void AbilityListItem::ShowPlusSigns(bool show) {
    HOTFIX(ShowPlusSigns, show);
    // Reads the active flag that Arrange has set, so an amount that is hidden gets no sign.
    leftPlusSign->SetActive(show && leftAmountText->GetObject().IsActiveSelf());
    rightPlusSign->SetActive(show && rightAmountText->GetObject().IsActiveSelf());
}
