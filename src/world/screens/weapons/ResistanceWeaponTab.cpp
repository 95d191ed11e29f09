/*
 * Shows the player's resistance as a bar and a "current/maximum" text, and beside it whether a
 * protecting effect is running and for how long. OnShow fills both parts and listens for
 * resistance changes; OnFrame then refreshes them at an interval. The stored effect links the two:
 * as long as it is set, OnFrame also redraws the protection.
 */
#include "world/screens/weapons/ResistanceWeaponTab.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/Format.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Slider.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/world/WeaponSettings.h"
#include "ui/text/UITextHandler.h"
#include "ui/time/TimeText.h"
#include "world/weapons/WeaponEvents.h"
#include "world/weapons/WorldWeaponSystem.h"

ENGINE_COMPONENT(ResistanceWeaponTab);

void ResistanceWeaponTab::OnShow() {
    HOTFIX(OnShow);
    OnHide();  // it may be shown already
    GetObject().SetActive(true);
    RegisterListener<WeaponResistanceChangedEvent>(&ResistanceWeaponTab::ShowResistance);
    ShowResistance();
    ShowProtection();
}

void ResistanceWeaponTab::OnHide() {
    HOTFIX(OnHide);
    GetObject().SetActive(false);
    UnregisterAllEvent();
}

void ResistanceWeaponTab::ShowResistance() {
    HOTFIX(ShowResistance);
    const auto* const weapons = GetSubsystem<WorldWeaponSystem>();
    if (!weapons) return;
    resistanceProgress->SetValue(weapons->ResistanceInfo().Percentage());
    resistanceValue->SetText(Core::Format("{0}/{1}", weapons->ResistanceInfo().CurrentValue(),
                                          TableManager::ParameterSettings::SingleSetting().MaxResistance));
}

void ResistanceWeaponTab::ShowProtection() {
    HOTFIX(ShowProtection);
    constexpr int Protection = 10;
    // Cleared before the search, so that finding nothing shows the unprotected state and stops
    // OnFrame from coming back here.
    _resistanceEffectInfo.reset();
    const auto* const weapons = GetSubsystem<WorldWeaponSystem>();
    // If several effects match, the last in the list is kept, whatever time it has left.
    if (const auto own = weapons ? weapons->EffectListSelf() : nullptr)
        for (const WeaponEffectClientInfo& effect : own->WeaponEffects)
            if (effect.EffectSetting() && effect.EffectSetting()->TargetType == Protection &&
                effect.RemainingTime() > 0)
                _resistanceEffectInfo = effect;
    const bool isProtected = _resistanceEffectInfo.has_value();
    resistanceOn->SetActive(isProtected);
    resistanceOff->SetActive(!isProtected);
    resistanceTime->GetObject().SetActive(isProtected);
    if (isProtected) resistanceTime->SetSeconds(_resistanceEffectInfo->RemainingTime());
}

void ResistanceWeaponTab::OnFrame() {
    HOTFIX(OnFrame);
    _delateTime += GetRuntime().Time().delta;
    if (_delateTime <= updateResistanceInterval) return;
    // Set to zero, not lowered by the interval, so a long frame of 1 second causes one refresh at
    // 0.33, not three.
    _delateTime = 0;
    ShowResistance();
    if (_resistanceEffectInfo) ShowProtection();  // until it has ended
}
