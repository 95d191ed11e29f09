/*
 * Shows a space for a power tower in one of three states: with a tower, empty or locked.
 * SetTowerInfo, Clear and Lock all lead to ShowParts, which turns the parts of the button on or
 * off to match. Selection is kept apart in _showArea and outlasts a change of state; RefreshFocus
 * combines the two, so it runs after a change to either. A tap opens the equip window for the
 * space.
 */
#include "defences/screens/towers/PowerTowerAreaButton.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/model/BuildingSystem.h"
#include "defences/screens/towers/PowerTowerLevelText.h"
#include "defences/towers/PowerTowerEquipUiInitData.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/base/PowerTowerSettings.h"
#include "tables/items/AttributeTypeSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/numbers/AmountText.h"
#include "ui/switches/SceneObjectExtensionMethods.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(PowerTowerAreaButton);

void PowerTowerAreaButton::SetTowerInfo(PowerTowerSystem::Tower tower) {
    HOTFIX(SetTowerInfo, tower);
    if (!tower) return Clear();
    _towerInfo = std::move(tower);
    // The argument has been moved from, so everything below reads _towerInfo. Both rows are
    // dereferenced without a test, so a tower passed in must have its setting and its effect
    // setting.
    const TableManager::PowerTowerSetting& row = *_towerInfo->Setting();
    const TableManager::PowerTowerEffectSetting& effect = *_towerInfo->EffectSetting();
    ShowParts(Content::Tower);

    PowerTowerViews::ShowIcon(*towerIcon, powertowerIconCollection, row.IconResources);
    towerLvText->SetLevel(row.Level, PowerTowerType(row.Type));
    if (towerNameText) towerNameText->SetStringKey(row.Name);
    if (const auto* const attribute = effect.TypeSetting()) nameText->SetStringKey(attribute->Name);
    PowerTowerViews::ShowEffect(*effectValue, effect, _towerInfo->EffectValue());
    _charge.Show(*_towerInfo);
}

void PowerTowerAreaButton::Clear() {
    HOTFIX(Clear);
    ShowWithoutTower(Content::Nothing);
}

void PowerTowerAreaButton::Lock() {
    HOTFIX(Lock);
    ShowWithoutTower(Content::Lock);
}

void PowerTowerAreaButton::ShowWithoutTower(Content content) {
    // Also ends the updates in OnFrame, which would otherwise go on following the charge of a
    // tower that is no longer shown.
    _towerInfo = nullptr;
    ShowParts(content);
    _charge.Hide();
    if (towerNameText) towerNameText->SetText("");
    nameText->SetText("");
}

void PowerTowerAreaButton::ShowParts(Content content) {
    const bool hasTower = content == Content::Tower;
    towerIcon->GetObject().SetActive(hasTower);
    effectValue->GetObject().SetActive(hasTower);
    towerLvText->GetObject().SetActive(hasTower);
    addObj->SetActive(content == Content::Nothing);
    lockObj->SetActive(content == Content::Lock);
    // Must come after addObj has been switched, because RefreshFocus reads its state.
    RefreshFocus();
}

void PowerTowerAreaButton::ShowSelect(bool isSelected) {
    HOTFIX(ShowSelect, isSelected);
    _showArea = isSelected;
    RefreshFocus();
    if (!addSprite) return;
    if (!isSelected) {
        _addTweener.Stop();
        // The blink can stop at any opacity between 0.3 and 1, so the full one is put back by
        // hand.
        Engine::Color color = addSprite->GetColor();
        color.a = 1;
        addSprite->SetColor(color);
    } else if (_addTweener.IsDone()) {
        // Reached only when no blink is running, so selecting a selected space again does not
        // start it over. The opacity falls to 0.3 in one second and rises again without end, until
        // deselecting stops it.
        constexpr float Faintest = 0.3f, Seconds = 1;
        _addTweener = FadeTo(*addSprite, Faintest, Seconds)
                          .With(Engine::Ease::InSine)
                          .Times(Engine::Tween::Forever, Engine::Repeat::BackAndForth);
    }
}

void PowerTowerAreaButton::RefreshFocus() {
    HOTFIX(RefreshFocus);
    // An empty space shows addObj, which is marked by its blinking instead. A space with a tower
    // or a locked one gets the frame.
    SceneObjectExtensionMethods::SetActiveSafe(selectObj, _showArea && !addObj->IsActiveSelf());
}

void PowerTowerAreaButton::OnClick() {
    HOTFIX(OnClick);
    const auto* const buildings = GetSubsystem<BuildingSystem>();
    // A space that the BuildingSystem has no information on does not open the window; the tap then
    // does nothing.
    if (buildings && buildings->GetSpaceInfo(spaceId))
        UIManager::Instance()->Show(UIName::PowerTowerEquipUI,
                                    std::make_shared<PowerTowerEquipUiInitData>(spaceId, areaName));
}

void PowerTowerAreaButton::OnLockClick() {
    HOTFIX(OnLockClick);
    HintManager::PushHintMessage("{MainUI_UnlockNewAreaInfo}");
}

void PowerTowerAreaButton::OnFrame() {
    HOTFIX(OnFrame);
    // Only a charge that is running changes from frame to frame; the rest was set when the tower
    // was shown.
    if (_towerInfo && _towerInfo->IsBuffUp()) _charge.FollowTime(*_towerInfo);
}
