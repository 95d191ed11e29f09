#pragma once

#include <memory>

#include "events/component/BaseComponent.h"
#include "ui/binding/InvokeEvents.h"

class StoreInfo;

/// The buy control of a package. Paying is not part of the game, so it looks disabled; a tap raises the event and tells
/// the player why.
class PackageBuyButton : public BaseComponent {
public:
    void SetPackage(std::shared_ptr<const StoreInfo> package);
    void OnClick();

    void OnCreated() override;

    IntInvokeEvent OnBuyEvent{this, "OnBuyEvent"};  ///< with the package's id

private:
    std::shared_ptr<const StoreInfo> _package;
};
