/*
 * Shows random loading tips and replaces each after its time is up. Listeners learn through one
 * event whether there is a tip and through another its text.
 */
#include "account/screens/startup/LoadingTips.h"

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/player/NotificationSettings.h"

ENGINE_COMPONENT(LoadingTips);

void LoadingTips::RefreshTips() {
    HOTFIX(RefreshTips);
    std::string tip;
    _hasTips = Localization::LocalizationManager::GetTextValue(TableManager::LoadingTipsSettings::GetRandomTips(), tip);
    // Raised in either case, so that listeners can also react to a missing tip.
    _isValueAvailable.Raise(_hasTips);
    if (_hasTips) _onTipsChanged.Raise(tip);
}

void LoadingTips::OnEnabled() {
    HOTFIX(OnEnabled);
    RefreshTips();
}

void LoadingTips::OnFrame() {
    HOTFIX(OnFrame);
    if (_hasTips) {
        _elpasedTime += GetRuntime().Time().delta;
        if (_elpasedTime < TIPS_LIFETERM) return;
        _elpasedTime = 0;
    }
    // Without a tip the timer is skipped, and this tries again every frame until a text is found.
    RefreshTips();
}
