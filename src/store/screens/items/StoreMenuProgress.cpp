/*
 * Shows the player's VIP points against the next level's target, but only when the hint it is
 * handed is a StoreMenuProgressData. Refresh switches the object on or off by that type and fills
 * it. While enabled, a listener on the VIP points calls RefreshView again at each change, and
 * disabling removes it.
 */
#include "store/screens/items/StoreMenuProgress.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "player/system/PlayerSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/growth/PlayerLevelSettings.h"
#include "ui/text/UITextHandler.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(StoreMenuProgress);

void StoreMenuProgress::Refresh(const std::shared_ptr<IStoreMenuHint>& value) {
    HOTFIX(Refresh, value);
    const bool isMeant = dynamic_cast<const StoreMenuProgressData*>(value.get()) != nullptr;
    GetObject().SetActive(isMeant);
    if (isMeant) RefreshView();
}

void StoreMenuProgress::OnEnabled() {
    if (const auto* const player = GetSubsystem<PlayerSystem>())
        _listener = player->VipExp().AddValueChangeListener(&StoreMenuProgress::RefreshView, this);
}

void StoreMenuProgress::OnDisableFromBase() {
    // Emptying the field while taking the listener out means that a second disabling finds nothing
    // to unregister.
    if (const auto listener = std::exchange(_listener, nullptr)) listener->Unregister();
}

void StoreMenuProgress::RefreshView() {
    HOTFIX(RefreshView);
    constexpr int PointsGroup = 10001;
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!player) return;
    const int level = player->Vip().Value(), points = player->VipExp().Value();
    const auto* const next = TableManager::VIPDataSettings::Get(level + 1, PointsGroup);
    // No row for level + 1 means that the highest level is reached. The window closes before any
    // text is set, as there is no target to show.
    if (!next) return UIManager::Instance()->DestroyUI(UIName::StoreMenuUI);
    _content->SetText(ORVUtility::VIPString(level));
    _progressText->SetText(Core::Format("{0:#,0}/{1:#,0}", points, next->Value1));
    // 50 points of 200 fill 0.25 of the bar. A target of 0 or less counts as full, which avoids a
    // division by zero.
    _progressBar->SetFillAmount(next->Value1 > 0 ? float(points) / float(next->Value1) : 1);
}
