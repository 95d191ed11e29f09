/*
 * Fills one row of the weapon list and keeps it in step with the weapon's state and the player's
 * antimatter. SetWarWeaponSetting chooses between the locked, usable and cooling look; OnFrame
 * runs the countdown and calls it again when the weapon is ready, and a listener repeats ShowCost
 * when the antimatter changes. ShowDescription and ShowCost read _setting unchecked, so it must be
 * set before either runs.
 */
#include "world/screens/weapons/WarWeaponListItem.h"

#include <cmath>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "events/catalogue/WarWeaponEvents.h"
#include "player/system/PlayerSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/world/WeaponSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/buttons/DisableButton.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/numbers/AmountText.h"
#include "ui/time/TimeText.h"
#include "ui/windows/UIManager.h"
#include "world/WorldSceneUtility.h"
#include "world/weapons/WorldWeaponSystem.h"

ENGINE_COMPONENT(WarWeaponListItem);

void WarWeaponListItem::SetWarWeaponSetting(const TableManager::WarWeaponSetting* setting) {
    HOTFIX(SetWarWeaponSetting, setting);
    _setting = setting;
    ShowDescription();
    const auto* const weapons = GetSubsystem<WorldWeaponSystem>();
    _weaponInfo = weapons ? weapons->GetWeaponInfo(_setting->WarWeaponID) : nullptr;
    const bool isUnlocked = _weaponInfo && _weaponInfo->Unlocked();
    // A locked weapon never counts as cooling down: it shows the lock and the use button, which
    // ShowCost keeps disabled.
    const bool coolsDown = isUnlocked && !_weaponInfo->CanUseNow();
    lockIcon->SetActive(!isUnlocked);
    useBtnRoot->SetActive(!coolsDown);
    cdBtnRoot->SetActive(coolsDown);
    // The cost waits until the weapon is usable, when OnFrame calls this method again.
    if (coolsDown) return cdTimeText->SetSeconds(_weaponInfo->RemainingTime());

    costAmountText->SetAmount(_setting->CostAntimatter);
    // A row may be given settings many times but registers once, which is enough because ShowCost
    // reads the current _setting.
    if (const auto* const player = GetSubsystem<PlayerSystem>(); player && !_listener)
        _listener = player->AntiMatter().AddValueChangeListener(&WarWeaponListItem::ShowCost, this);
    ShowCost();
}

void WarWeaponListItem::ShowDescription() {
    HOTFIX(ShowDescription);
    nameText->SetStringKey(_setting->Name);
    if (iconCollection.Get()) icon->SetSprite(iconCollection.Get()->GetSprite(_setting->IconResource));
    const auto* const effect = _setting->WeaponEffectSetting();
    const float strength = effect ? std::fabs(effect->Value1WithAbility()) : 0;
    // The sign is dropped and two decimals are kept: a strength of -0.125 becomes 1250, then 12.5.
    // A BuffTime of 3600 is passed as 60. Without an effect both are 0.
    infoText->SetStringKey(_setting->Info, {float(Core::RoundHalfToEven(strength * 10'000)) / 100,
                                            effect ? effect->BuffTime / 60 : 0, 1, _setting->AttackRangeWithAbility()});
}

void WarWeaponListItem::ShowCost() {
    HOTFIX(ShowCost);
    const auto* const player = GetSubsystem<PlayerSystem>();
    const bool isAffordable = player && player->AntiMatter().Value() >= _setting->CostAntimatter;
    costAmountText->Text().SetColor(isAffordable ? canUseColor : cantUseColor);
    useBtn->SetInteractable(isAffordable && _weaponInfo && _weaponInfo->Unlocked());
}

void WarWeaponListItem::OnFrame() {
    HOTFIX(OnFrame);
    if (!_weaponInfo || !_weaponInfo->Unlocked()) return;
    // Once the countdown ends, the hidden use button marks a row that still has the cooling look.
    // Setting it up again shows the button, so this happens once, not every frame.
    if (!_weaponInfo->CanUseNow())
        cdTimeText->SetSeconds(_weaponInfo->RemainingTime());
    else if (!useBtnRoot->IsActiveSelf())
        SetWarWeaponSetting(_setting);
}

void WarWeaponListItem::OnDestroyFromBase() {
    // The listener holds this row as its target, so it has to end before the row is gone.
    if (_listener) _listener->Unregister();
}

void WarWeaponListItem::OnUseClick() {
    HOTFIX(OnUseClick);
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!player || !_weaponInfo) return;
    WorldSceneUtility::MoveCameraToWorldScenePosition(player->PlayerPosition().Value(),
                                                      TableManager::WorldBuildingSettings::CapitalSize());
    // The weapon travels in this event; the window shown below is given only its name.
    SendEvent(ShowWeaponTargetSelectUiEvent::Allocate(_weaponInfo));
    UIManager::Instance()->Hide(UIName::WorldMapWeaponUI);
    UIManager::Instance()->Show(UIName::WorldMapWeaponChooseTargetUI);
}

void WarWeaponListItem::OnLockClick() {
    HOTFIX(OnLockClick);
    // Captures nothing, so the message box can call it even after this row is gone.
    const auto openTalents = [](const auto&) { UIManager::Instance()->Show(UIName::TalentUI); };
    auto request =
        MessageBoxRequest::CreateSingleButton("{UI_WarWeapon_10}", "{UI_WarWeapon_11}", "{UI_GuildBuilding_GoTo}",
                                              MessageBoxRequest::Callback::Unowned(openTalents));
    request.HasCancelButton = true;
    MessageBoxManager::Instance()->Show(request);
}
