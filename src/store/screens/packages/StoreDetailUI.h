#pragma once

#include "store/screens/packages/StorePackageUI.h"

/// A package in full, over the window that lists it. A purchase closes it.
class StoreDetailUI : public StorePackageUI {
public:
    void OnClickBuy() override;
};
