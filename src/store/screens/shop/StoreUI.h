#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/collections/EnumOrder.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/lists/RecordRows.h"
#include "ui/time/Ticker.h"
#include "ui/windows/UIRootHandler.h"

class LanguageSwitcher;
class MonthPanel;
class StoreDetailUI;
class StoreGroup;
class StoreInfo;
class StoreLabelUI;
class StorePackageUI;
class StoreRechargeUI;

namespace Engine {
class RectTransform;
class ScrollRect;
}  // namespace Engine

/// The store: the bonus for the next purchase, the rewards for purchases, the month pass, and the pages of packages.
/// Takes the id of a package, to which it leads once; otherwise it comes back to the tab that was left.
class StoreUI : public Utility::UI::UIRootHandler {
public:
    // The tabs are known by their texts.
    static inline const std::string s_CHARGE_LABEL = "{CashFlow_10014}";
    static inline const std::string s_RECHARGE_LABEL = "{CashFlow_10067}";
    static inline const std::string s_MONTH_LABEL = "{CashFlow_10002}";
    static inline const std::string s_PACKAGE_LABEL = "Package";  ///< stands for all pages of packages

    void OnShow() override;
    void OnHide() override;
    void OnFrame() override;

    /// Leads to the first page of packages, if there is one.
    void ShowPackage();
    void ShowItemHint(int itemId, Engine::RectTransform* target);
    void ShowDetail(const std::shared_ptr<StoreInfo>& info);
    void OnClickGold();

    void OnToggleChanged(int index);
    int GetItemCount() const;
    /// -1 without such a tab.
    int GetIndexByLabel(const std::string& label) const;
    std::string GetLabelByIndex(int index) const;
    /// The index of the first page of packages, or -1.
    int PageIndexOffset() const;

private:
    void OnRecvStoreRefreshEvent();
    void OnRecvRechargeRefreshEvent();
    void FetchContent();
    /// The page on which one of the package's group stands; its place there goes to `_scrollIndex`.
    std::string FindPackage(int cashFlowId);
    void RefreshCountDown();
    void ScrollToListItem(int index);
    void RefreshLabel();
    void RefreshLabelCount();
    void RefreshLabelUI();
    void RefreshContent();
    void SelectTab(int index);
    void ShowHints();
    void CheckLabelVFX(const std::string& curLabel, const std::string& label, bool show);

    Engine::Field<LanguageSwitcher> CountDownText{this, "CountDownText"};
    Engine::Field<StoreLabelUI> LabelObj{this, "LabelObj"};
    BoolInvokeEvent LabelActiveEvent{this, "LabelActiveEvent"};  ///< there is more than one tab
    Engine::Field<StorePackageUI> FirstChargeUI{this, "FirstChargeUI"};
    Engine::Field<StoreRechargeUI> RechargeUI{this, "RechargeUI"};
    Engine::Field<MonthPanel> MonthUI{this, "MonthUI"};
    Engine::Field<Engine::ScrollRect> ScrollRect{this, "ScrollRect"};
    Engine::Field<StorePackageUI> StorePackageObj{this, "StorePackageObj"};
    Engine::Field<StoreDetailUI> DetailUI{this, "DetailUI", Engine::Unset::StaysEmpty};

    std::shared_ptr<StoreGroup> _storeGroup;
    Engine::DataPtr _ledTo;  ///< the data that has been followed
    std::string _curLabel;   ///< for a page of packages its name
    Ticker _ticker{1};
    int _scrollIndex = 0;   ///< of the package to show first
    int _packageLedTo = 0;  ///< to be marked once more after the next refresh
    std::vector<std::shared_ptr<StoreInfo>> _packageList;
    RecordRows _storeLabelList, _storePackageList;
    EnumOrder<std::string> _storeLabel{{s_CHARGE_LABEL, s_RECHARGE_LABEL, s_MONTH_LABEL, s_PACKAGE_LABEL}};
};
