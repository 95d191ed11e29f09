/*
 * Shows a box about one part and closes it when the selection moves elsewhere. Show fills in the
 * part's view, ship, power, abilities and skills, and selects the box's own object. Losing that
 * selection only sets _isClosing; OnFixedFrame then presses the button that took it, if there is
 * one, and hides the box unless it has been selected again meanwhile.
 */
#include "ships/screens/parts/PartInfoDetail.h"

#include <algorithm>

#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/UiEvents.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ships/ShipSystem.h"
#include "ships/parts/PartInfoBind.h"
#include "ships/screens/details/ShipAttrItem.h"
#include "ships/screens/parts/PartSettingView.h"
#include "tables/items/AbilitySettings.h"
#include "tables/items/AttributeTypeSettings.h"
#include "tables/ships/PartSettings.h"
#include "tables/ships/SkillSettings.h"
#include "ui/text/UITextHandler.h"
#include "views/items/CommonPartView.h"

ENGINE_COMPONENT(PartInfoDetail);

void PartInfoDetail::Show(std::shared_ptr<PartInfoBind> part) {
    HOTFIX(Show, part);
    const auto* const setting = part ? part->GetItemSetting() : nullptr;
    // Leaves the box as it was. Past this point the part has a setting, which ShowSkills uses
    // without a check.
    if (!setting) return;
    _partInfo = std::move(part);
    GetObject().SetActive(true);
    SelectItself();
    _partView->ShowPartInfo(*_partInfo);
    _targetShip->SetStringKey(Core::Format("{0} {1}", PartSettingView::GetShipLanguageKey(setting->Ship),
                                           PartSettingView::GetEquipLanguageKey(setting->Type)));
    _power->SetText(ORVUtility::ConvertIntToStringWithCommas(_partInfo->Power()));
    ShowAbilities();
    ShowSkills();
}

void PartInfoDetail::ShowAbilities() {
    HOTFIX(ShowAbilities);
    constexpr std::size_t MostLines = 3;
    constexpr float LineHeight = 60;
    std::vector<int> abilities;
    _partInfo->GetAbilityList(abilities);
    // Abilities of one attribute type share a line: values of 10 and 5 for the same type show as
    // 15.
    Core::OrderedMap<int, float> sums;
    for (const int id : abilities)
        if (const auto* const ability = TableManager::AbilitySettings::Get(id))
            if (const auto* const type = ability->TypeSetting()) sums[type->AttributeTypeID] += ability->ValueQuality1;
    std::size_t line = 0;
    // Types beyond the last text field are left out.
    for (const auto& [type, sum] : sums)
        if (line < _abilityTextArray.Size()) _abilityTextArray[line++]->Set(type, sum);
    for (std::size_t i = 0; i < _abilityTextArray.Size(); ++i) _abilityTextArray[i]->GetObject().SetActive(i < line);
    // The height grows up to three lines: two types give 120, five give 180.
    _layoutRoot->SetSize(Engine::Axis::Vertical, float(std::min(sums.size(), MostLines)) * LineHeight);
}

void PartInfoDetail::ShowSkills() {
    HOTFIX(ShowSkills);
    const auto* const grade = _partInfo->GetItemSetting()->PartQualitySetting(_partInfo->Quality());
    // Without a row for this quality the count is 0, which also keeps the loop below from reading
    // grade.
    const std::size_t count = grade ? grade->GetSkillList().size() : 0;
    _skillRoot->SetActive(count > 0);
    for (std::size_t i = 0; i < _skillTextArray.Size(); ++i) {
        _skillTextArray[i]->GetObject().SetActive(i < count);
        if (i < count) _skillTextArray[i]->SetStringKey(grade->GetSkillList()[i]->Info);
    }
}

void PartInfoDetail::Unequip() {
    HOTFIX(Unequip);
    if (_partInfo) NeedSubsystem<ShipSystem>().RequestUnEquipment(_partInfo->Id);
}

void PartInfoDetail::SelectItself() {
    _isClosing = false;
    GetRuntime().Service<Engine::UiEvents>().Select(&GetObject());
}

void PartInfoDetail::OnEnabled() {
    HOTFIX(OnEnabled);
    SelectItself();
}

void PartInfoDetail::OnPointerClick(Engine::PointerEvent& event) {
    HOTFIX(OnPointerClick, event);
    // A press inside the box takes the selection back and so calls off the closing.
    SelectItself();
}

void PartInfoDetail::OnDeselect() {
    HOTFIX(OnDeselect);
    // The box is not hidden yet, because OnFixedFrame must first see what was selected instead.
    _isClosing = true;
}

void PartInfoDetail::OnFixedFrame() {
    HOTFIX(OnFixedFrame);
    if (!_isClosing) return;
    auto& events = GetRuntime().Service<Engine::UiEvents>();
    Engine::SceneObject* const selected = events.Selected();
    if (Engine::Button* const button = selected ? selected->Get<Engine::Button>() : nullptr) {
        // A button in here would be gone before the finger is lifted; and no button may act twice.
        events.WithholdClick(*selected);
        button->Press();
    }
    // The button may have opened it again, for another part.
    if (_isClosing) GetObject().SetActive(false);
}
