/*
 * Shows one effect of a weapon in a list row. Name, text, icon and colour are set once; the time
 * and its slider are redrawn every frame from the stored copy.
 */
#include "world/screens/weapons/WroldMapWeaponBuffListItem.h"

#include <cmath>

#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/world/WeaponSettings.h"
#include "ui/time/TimeText.h"

ENGINE_COMPONENT(WroldMapWeaponBuffListItem);

void WroldMapWeaponBuffListItem::SetWeaponEffectInfo(const WeaponEffectClientInfo& effect) {
    HOTFIX(SetWeaponEffectInfo, effect);
    constexpr int Harmful = 2;
    _info = effect;
    if (const auto* const setting = effect.EffectSetting()) {
        nameText->SetStringKey(setting->Name);
        // A value of -0.25 is passed as 25, and a BuffTime of 3600 as 60.
        infoText->SetStringKey(setting->Info, {std::fabs(effect.Value()) * 100, setting->BuffTime / 60, 1});
        if (const auto& icons = iconCollection.Get()) icon->SetSprite(icons->GetSprite(setting->IconResource1));
        colorImage->SetColor(setting->BuffType == Harmful ? debugColor : buffColor);
    }
    ShowTime();
}

void WroldMapWeaponBuffListItem::OnFrame() {
    HOTFIX(OnFrame);
    // ShowTime reads _info unchecked, so a row without an effect must stop here.
    if (_info) ShowTime();
}

void WroldMapWeaponBuffListItem::ShowTime() {
    HOTFIX(ShowTime);
    const std::int64_t left = _info->RemainingTime();
    const auto* const setting = _info->EffectSetting();
    timeText->SetSeconds(left);
    // With 900 of 3600 left the slider stands at 0.25; without a setting or a duration it stands
    // at 0.
    timeSlider->SetValue(setting && setting->BuffTime > 0 ? float(left) / float(setting->BuffTime) : 0);
}
