#pragma once

#include <memory>

#include "ui/windows/UIRootHandler.h"

class StoreDetailUI;
class StoreInfo;
class StorePackageUI;

/// Recommends the first of the rotating packages. A purchase closes it.
class StoreRecommandUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;

    void ShowDetail(const std::shared_ptr<StoreInfo>& info);
    /// Does nothing yet.
    void OnClickReport();

private:
    Engine::Field<StorePackageUI> RecommandPackageUI{this, "RecommandPackageUI"};
    Engine::Field<StoreDetailUI> DetailUI{this, "DetailUI", Engine::Unset::StaysEmpty};
};
