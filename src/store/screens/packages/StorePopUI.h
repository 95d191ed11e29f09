#pragma once

#include <cstdint>
#include <memory>

#include "ui/binding/InvokeEvents.h"
#include "ui/windows/UIRootHandler.h"

class AmountText;
class StoreInfo;
class StorePackageUI;

namespace CommonUtility::EventSystem {
class EventListener;
}
namespace Engine {
class RectTransform;
}

/// Offers one limited package. Takes the package; without one it opens the next that waits, and closes when there is
/// none.
class StorePopUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    void OnHide() override;

    void ShowPackage(const std::shared_ptr<StoreInfo>& package);
    void OnRefresh();
    void ShowItemHint(int itemId, Engine::RectTransform* target);
    void OnDiamondChanged();

private:
    void OnPackageOpened(std::shared_ptr<StoreInfo> package);

    Engine::Field<::StorePackageUI> StorePackageUI{this, "StorePackageUI"};
    Engine::Field<AmountText> DiamondText{this, "DiamondText"};
    BoolInvokeEvent OnChargeEvent{this, "OnChargeEvent"};  ///< whether the next purchase brings a bonus

    std::shared_ptr<StoreInfo> _package;
    Counted<EventListener> _diamondListener;
};
