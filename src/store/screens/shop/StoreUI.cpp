/*
 * Runs the store window: tabs for the first charge, the recharge reward, the month pass and each
 * page of packages, with one panel open at a time. A store refresh goes through FetchContent to
 * RefreshLabel, which counts the tabs, draws them and selects the one in _curLabel again.
 * Selections by tap or by code both end in OnToggleChanged, which sets _curLabel, the open panel
 * and the hints. Tabs are found by label, as their indices shift when groups come and go. OnFrame
 * scrolls to a wanted package and, at the ticker's pace, renews countdown and content.
 */
#include "store/screens/shop/StoreUI.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/ScrollRect.h"
#include "events/catalogue/StoreEvents.h"
#include "items/StorageInitData.h"
#include "protocol/messages/Store.h"
#include "resources/media/SpriteManager.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/time/TimeManager.h"
#include "store/RechargeInfo.h"
#include "store/StoreGroup.h"
#include "store/StoreSystem.h"
#include "store/StoreSystemEvents.h"
#include "store/screens/packages/StoreDetailUI.h"
#include "store/screens/shop/MonthPanel.h"
#include "store/screens/shop/StoreLabelUI.h"
#include "store/screens/shop/StoreRechargeUI.h"
#include "tables/items/StoreSettings.h"
#include "ui/windows/UIManager.h"
#include "views/items/ItemActions.h"

ENGINE_COMPONENT(StoreUI);

void StoreUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    if (DetailUI) DetailUI->GetObject().SetActive(false);
    auto* const store = GetSubsystem<StoreSystem>();
    if (!store) return;
    RegisterListener<StoreRefreshEvent>(&StoreUI::OnRecvStoreRefreshEvent);
    RegisterListener<RechargeRefreshEvent>(&StoreUI::OnRecvRechargeRefreshEvent);
    // Sets _storeGroup, which FindPackage and RefreshLabel below use without a check.
    FetchContent();
    RechargeUI->Init({this, &StoreUI::ShowPackage});
    store->CheckUpdate();
    // Init data with a package ID leads to that package's page, but only once: shown again with
    // the same data, the window keeps its current tab. The ID is kept for the next store refresh.
    if (const auto* const id = Engine::DataAs<int>(InitData()); id && InitData() != _ledTo)
        if (const std::string page = FindPackage(_packageLedTo = *id); !page.empty()) _curLabel = page;
    _ledTo = InitData();
    RefreshLabel();
    RefreshCountDown();
}

void StoreUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    UnregisterAllEvent();
    Utility::Resource::SpriteManager::Instance()->ClearAllCache();
}

void StoreUI::FetchContent() {
    const auto* const store = GetSubsystem<StoreSystem>();
    if (!store) return;
    _storeGroup = store->StoreGroupInfo;
    if (const auto charge = _storeGroup->GetChargeInfo()) {
        FirstChargeUI->Init(charge, false, false, {this, &StoreUI::ShowItemHint});
        FirstChargeUI->OnChargeEvent = {this, &StoreUI::ShowPackage};
    }
}

// Gives the name of the page that holds a package of the same group as the ID, or an empty string.
// Also sets _scrollIndex to the place there, so the third package gives 2; without a match
// _scrollIndex keeps its value. If several pages match, the last one visited counts.
std::string StoreUI::FindPackage(int cashFlowId) {
    const auto group = TableManager::CashFlowSettings::GetGroupListByCashFlowID(cashFlowId);
    if (!group) return "";
    std::string found;
    const auto isOfGroup = [&](const std::shared_ptr<StoreInfo>& package) {
        return std::ranges::count(*group, package->ID, &TableManager::CashFlowSetting::CashFlowID) > 0;
    };
    for (const auto& [name, page] : _storeGroup->PackageDict)
        if (const auto package = std::ranges::find_if(page, isOfGroup); package != page.end()) {
            found = name;
            _scrollIndex = int(package - page.begin());
        }
    return found;
}

void StoreUI::OnFrame() {
    HOTFIX(OnFrame);
    if (!_storeGroup) return;
    // Done here and not on selecting the tab, since OnToggleChanged sets the list back to its
    // start. The index is used up at once, and 0 needs no scrolling.
    if (_scrollIndex > 0) ScrollToListItem(std::exchange(_scrollIndex, 0));
    if (!_ticker.Ticks(GetRuntime().Time().delta)) return;
    RefreshCountDown();
    MonthUI->RefreshIfChanged();
    if (auto* const store = GetSubsystem<StoreSystem>()) store->CheckUpdate();
    // A true result is treated like a store refresh, so tabs and pages are rebuilt at once.
    if (_storeGroup->RefreshPackageDict()) OnRecvStoreRefreshEvent();
}

void StoreUI::RefreshCountDown() {
    HOTFIX(RefreshCountDown);
    if (_curLabel == s_MONTH_LABEL) return CountDownText->SetText(MonthUI->GetMonthCountDown());
    const Core::DateTime now = TimeManager::Instance()->ServerDateTime();
    // The next full hour: at 14:20:00 it is 15:00, which leaves 2400 seconds. In the last hour of
    // a day 24 hours are added to the date, which gives midnight.
    const Core::DateTime nextHour = now.Date().AddHours(now.Hour() + 1);
    CountDownText->SetPrefix("{CashFlow_10006}");
    CountDownText->SetStringKey(
        ORVUtility::SecondsToRemainingTimeString(std::int64_t((nextHour - now).TotalSeconds())));
}

void StoreUI::ScrollToListItem(int index) {
    HOTFIX(ScrollToListItem, index);
    const auto packages = _storePackageList.Shown<StorePackageUI>();
    if (index < std::ssize(packages)) packages[std::size_t(index)]->ShowSelectVFX();
    // How many packages fit in the view. With 10 packages and 4 in sight 6 are hidden, so index 3
    // scrolls to 0.5 and index 8 is clamped to 1; if all fit, the position is 0.
    const float inSight = ScrollRect->View().Width() / StorePackageObj->GetTransform().AsRect()->Width();
    const float hidden = float(GetItemCount()) - inSight;
    ScrollRect->SetNormalizedPosition(Engine::Axis::Horizontal,
                                      hidden > 0 ? std::clamp(float(index) / hidden, 0.0f, 1.0f) : 0);
}

// After OnShow has followed a package ID, the first refresh looks it up again, which renews
// _scrollIndex. If the package is now missing or on another page than the current one, the
// scrolling is dropped.
void StoreUI::OnRecvStoreRefreshEvent() {
    HOTFIX(OnRecvStoreRefreshEvent);
    FetchContent();
    // The answer to CheckUpdate moves the list.
    if (const int id = std::exchange(_packageLedTo, 0); id != 0 && FindPackage(id) != _curLabel) _scrollIndex = 0;
    RefreshLabel();
}

void StoreUI::OnRecvRechargeRefreshEvent() {
    HOTFIX(OnRecvRechargeRefreshEvent);
    RefreshLabel();
}

// The tabs.

void StoreUI::RefreshLabel() {
    HOTFIX(RefreshLabel);
    // Counts come first, as the tabs are built from them, and the selection last, once the tabs
    // are shown. A current label that has no tab any more falls back to the first.
    RefreshLabelCount();
    RefreshLabelUI();
    _storeLabelList.WhenShown([this] { SelectTab(std::max(GetIndexByLabel(_curLabel), 0)); });
}

void StoreUI::RefreshLabelCount() {
    HOTFIX(RefreshLabelCount);
    const auto* const store = GetSubsystem<StoreSystem>();
    const auto recharge = store ? store->RechargeInfo : nullptr;
    const bool hasStep = recharge && recharge->Score > 0 &&
                         recharge->GetCurrentStatus() != ERechargeStepStatus::eRECHARGE_STEP_STATUS_REWARED;
    _storeLabel.UpdateCount(s_CHARGE_LABEL, _storeGroup->GetChargeInfo() ? 1 : 0);
    _storeLabel.UpdateCount(s_RECHARGE_LABEL, hasStep ? 1 : 0);
    _storeLabel.UpdateCount(s_MONTH_LABEL, 1);
    _storeLabel.UpdateCount(s_PACKAGE_LABEL, int(_storeGroup->PackagePageList.size()));
}

void StoreUI::RefreshLabelUI() {
    HOTFIX(RefreshLabelUI);
    std::vector<std::string> captions;
    for (int index = 0; index < _storeLabel.Count(); ++index) {
        const std::string label = GetLabelByIndex(index);
        // Page tabs follow one another from PageIndexOffset(): with an offset of 2, index 3 is
        // page 1.
        captions.push_back(
            label == s_PACKAGE_LABEL ? _storeGroup->PackagePageList[std::size_t(index - PageIndexOffset())] : label);
    }
    _storeLabelList.Show(*LabelObj, captions, [this](StoreLabelUI& tab, const std::string& caption) {
        tab.ChangeLabel(caption);
        // The index is looked up when the toggle changes, as it may have shifted since. Switching
        // off and a tab that is already current are ignored, so the toggles that SelectTab sets do
        // not select again.
        tab.OnToggleState = {this, [this, caption](bool isOn) {
                                 const int index = GetIndexByLabel(caption);
                                 if (isOn && caption != _curLabel && index >= 0) OnToggleChanged(index);
                             }};
    });
    LabelActiveEvent.Raise(captions.size() > 1);
}

void StoreUI::SelectTab(int index) {
    OnToggleChanged(index);  // first, so that the tab says nothing new
    const auto tabs = _storeLabelList.Shown<StoreLabelUI>();
    tabs.at(std::size_t(index))->ChangeToggleState(true);
    for (std::size_t other = 0; other < tabs.size(); ++other)
        if (int(other) != index) tabs[other]->ChangeToggleState(false);
}

void StoreUI::OnToggleChanged(int index) {
    HOTFIX(OnToggleChanged, index);
    const std::string label = GetLabelByIndex(index);
    if (label == s_PACKAGE_LABEL) {
        const auto& pages = _storeGroup->PackagePageList;
        const auto page = std::size_t(index - PageIndexOffset());
        if (page >= pages.size()) return;  // ended, and the tabs follow at once
        _curLabel = pages[page];
        _packageList = _storeGroup->PackageDict[_curLabel];
    } else {
        _curLabel = label;
    }
    FirstChargeUI->GetObject().SetActive(label == s_CHARGE_LABEL);
    RechargeUI->GetObject().SetActive(label == s_RECHARGE_LABEL);
    MonthUI->GetObject().SetActive(label == s_MONTH_LABEL);
    ScrollRect->GetObject().SetActive(label == s_PACKAGE_LABEL);
    if (label == s_PACKAGE_LABEL) {
        RefreshContent();
        ScrollRect->SetNormalizedPosition(Engine::Axis::Horizontal, 0);
    }
    ShowHints();
    RefreshCountDown();
}

// Clears the hints before setting those that hold; the current tab gets none. Needs the new
// _curLabel, so OnToggleChanged calls it after the change.
void StoreUI::ShowHints() {
    for (StoreLabelUI* const tab : _storeLabelList.Shown<StoreLabelUI>()) tab->ChangeHint(false);
    const auto* const store = GetSubsystem<StoreSystem>();
    if (!store) return;
    CheckLabelVFX(_curLabel, s_MONTH_LABEL, _storeGroup->IsBuyMonth() && !_storeGroup->IsGotMonth());
    CheckLabelVFX(_curLabel, s_RECHARGE_LABEL,
                  store->RechargeInfo->GetCurrentStatus() == ERechargeStepStatus::eRECHARGE_STEP_STATUS_COMPLETED);
}

void StoreUI::CheckLabelVFX(const std::string& curLabel, const std::string& label, bool show) {
    HOTFIX(CheckLabelVFX, curLabel, label, show);
    const int index = GetIndexByLabel(label);
    const auto tabs = _storeLabelList.Shown<StoreLabelUI>();
    if (index >= 0 && index < std::ssize(tabs)) tabs[std::size_t(index)]->ChangeHint(show && curLabel != label);
}

int StoreUI::PageIndexOffset() const {
    HOTFIX(PageIndexOffset);
    return _storeLabel.GetIndexByEnum(s_PACKAGE_LABEL);
}

// The package pages share the one label s_PACKAGE_LABEL; an index without a group counts as the
// charge tab.
std::string StoreUI::GetLabelByIndex(int index) const {
    HOTFIX(GetLabelByIndex, index);
    const auto place = _storeLabel.GetEnumByIndex(index);
    return place ? place->group : s_CHARGE_LABEL;
}

// Looks for a page name first and for a fixed label after that. With an offset of 2, the second
// page has index 3; callers take a negative result as no such tab.
int StoreUI::GetIndexByLabel(const std::string& label) const {
    HOTFIX(GetIndexByLabel, label);
    const auto& pages = _storeGroup->PackagePageList;
    const auto page = std::ranges::find(pages, label);
    return page == pages.end() ? _storeLabel.GetIndexByEnum(label) : PageIndexOffset() + int(page - pages.begin());
}

// The packages.

void StoreUI::RefreshContent() {
    HOTFIX(RefreshContent);
    _storePackageList.Show(*StorePackageObj, _packageList,
                           [this](StorePackageUI& view, const std::shared_ptr<StoreInfo>& package) {
                               view.Init(package, false, false, {this, &StoreUI::ShowItemHint});
                               view.OnMoreEvent = {this, &StoreUI::ShowDetail};
                           });
}

int StoreUI::GetItemCount() const {
    HOTFIX(GetItemCount);
    return int(_packageList.size());
}

// The charge callbacks of both panels lead here, to the first package page; without a package tab
// nothing happens.
void StoreUI::ShowPackage() {
    HOTFIX(ShowPackage);
    if (const int first = PageIndexOffset(); first >= 0) SelectTab(first);
}

void StoreUI::ShowItemHint(int itemId, Engine::RectTransform* target) {
    HOTFIX(ShowItemHint, itemId, target);
    ItemActions::ShowHint(itemId, target);
}

void StoreUI::ShowDetail(const std::shared_ptr<StoreInfo>& info) {
    HOTFIX(ShowDetail, info);
    if (!DetailUI) return;
    DetailUI->Init(info, false, false, {this, &StoreUI::ShowItemHint});
    DetailUI->GetObject().SetActive(true);
}

void StoreUI::OnClickGold() {
    HOTFIX(OnClickGold);
    const auto data = std::make_shared<StorageInitData>();
    data->storeType = 1;
    UIManager::Instance()->Show(UIName::StorageUI, data);
}
