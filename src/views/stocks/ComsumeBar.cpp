/*
 * Shows the gold and keeps it current through a property subscription made in OnStart, which also
 * hides the diamond button. The two click handlers stand apart from that: one opens the storage
 * window on its shop page, the other the payment help.
 */
#include "views/stocks/ComsumeBar.h"

#include "app/web/WebViewManager.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "items/StorageInitData.h"
#include "ui/switches/SceneObjectExtensionMethods.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(ComsumeBar);
ENGINE_OPERATION(ComsumeBar, OnDiamondClick);

namespace {

constexpr int GoldIcon = 1;
constexpr int ShopPage = 1;

}  // namespace

void ComsumeBar::OnStart() {
    HOTFIX(OnStart);
    if (IconSwitcher) IconSwitcher->Switch(GoldIcon);
    SceneObjectExtensionMethods::SetActiveSafe(DiamondButton, false);
    const auto gold =
        SubscribeProperty<std::int64_t>(PropertyObserve::PropertyKey::PlayerHasGold, &ComsumeBar::UpdateCoin);
    // The amount held now is shown at once, without waiting for the first change.
    if (gold) UpdateCoin(gold->LastValue(), gold->Value());
}

void ComsumeBar::UpdateCoin(std::int64_t last, std::int64_t value) {
    HOTFIX(UpdateCoin, last, value);
    if (Coin) Coin->SetAmount(value);
}

void ComsumeBar::OnGoldClick() {
    HOTFIX(OnGoldClick);
    auto data = std::make_shared<StorageInitData>();
    data->storeType = ShopPage;
    Utility::UI::UIManager::Instance()->Show(UIName::StorageUI, std::move(data));
}

void ComsumeBar::OnHelpClick() {
    HOTFIX(OnHelpClick);
    // With an empty address the tap does nothing.
    if (const std::string url = ORVUtility::GetPaymentHelpURL(); !url.empty()) WebViewManager::Instance()->OpenURL(url);
}
