// Which windows lie over, displace and follow each other.

#include <algorithm>
#include <ranges>

#include "core/log/Debug.h"
#include "engine/ui/GraphicRaycaster.h"
#include "events/catalogue/WindowEvents.h"
#include "ui/buttons/VeilButton.h"
#include "ui/windows/NewbieChecks.h"
#include "ui/windows/UIManager.h"
#include "ui/windows/UISetting.h"

namespace Utility::UI {

using BaseUIManager = UIRootHandler::BaseUIManager;
using CommonUtility::Debug;
using CommonUtility::EventSystem::EventSystem;

namespace {

// Without an installed check no lesson counts as running.
bool IsTutorialPerforming() {
    const auto& isPerforming = Engine::Service<NewbieChecks>().isPerforming;
    return isPerforming && isPerforming();
}

/// The veil of the uppermost dialog that lies over its window. The window's own veil is none.
VeilButton* FindInnerVeil(const UIRootHandler& window) {
    // Later children lie over earlier ones, so the search runs backwards. A veil without click
    // listeners is passed over, as pressing it would do nothing.
    for (VeilButton* const veil : window.GetObject().GetAllInChildren<VeilButton>() | std::views::reverse)
        if (veil->GetTransform().Parent() != &window.GetTransform() && !veil->onClick.Empty()) return veil;
    return nullptr;
}

bool TakesTouches(const UIRootHandler& window) {
    const auto* const raycaster = window.GetObject().Get<Engine::GraphicRaycaster>();
    // A window without a raycaster counts as taking touches; only one that is switched off rules
    // it out.
    return !raycaster || raycaster->IsActiveAndEnabled();
}

void ResumeTutorial() {
    if (const auto& resume = Engine::Service<NewbieChecks>().resume) resume();
}

}  // namespace

int BaseUIManager::GetMaxSortOrder(UISortingLayer layer) const {
    int highest = 0;
    // Windows that will come back count too, so that a new one does not get an order which they
    // still hold.
    for (const auto& [name, setting] : _settingList)
        if (setting->SortingLayer == layer && (setting->IsShow() || _backtrackModule.IsInBackTrackList(name)))
            highest = std::max(highest, setting->Canvas->sortingOrder.Get());
    return highest;
}

int BaseUIManager::GetNextSortOrder(UISortingLayer layer) const {
    // Between windows there is room for their inner canvases and effects.
    const int highest = GetMaxSortOrder(layer);
    // On the Window layer a highest order of 10 gives 15, on other layers 11. An empty layer
    // starts at 1 everywhere.
    return highest + (layer == UISortingLayer::Window && highest != 0 ? 5 : 1);
}

bool BaseUIManager::IsAnyExclusiveUI() const {
    return std::ranges::any_of(_settingList,
                               [](const auto& entry) { return entry.second->Exclusive && entry.second->IsShow(); });
}

void BaseUIManager::CloseExclusiveUi(UIName exceptUIName) {
    const auto other = std::ranges::find_if(_settingList, [exceptUIName](const auto& entry) {
        return entry.first != exceptUIName && entry.second->Exclusive && entry.second->IsShow();
    });
    // The copied pointer keeps the setting alive while Hide runs hooks and events that may remove
    // it from the list. One window is hidden per call.
    if (other != _settingList.end()) HideAndAddToBacktrack(*std::shared_ptr(other->second), false);
}

void BaseUIManager::HideAndAddToBacktrack(UISetting& setting, bool backgroundActive) {
    // Hide may itself bring back what is on the backtrack list. If this window were added first,
    // it could return at once.
    Hide(setting, backgroundActive);
    if (setting.Backtrack) _backtrackModule.AddBacktrackList(setting);
}

void BaseUIManager::ShowBacktrackAfter(const UISetting& gone) {
    // While an exclusive window is shown the others keep waiting; they get their turn when it
    // goes.
    if (gone.Backtrack && !IsAnyExclusiveUI()) ShowBacktrackUI();
}

void BaseUIManager::ShowBacktrackUI() {
    std::vector<UIData> returning;
    // Takes windows from the top down to the first exclusive one, which is included. With two
    // plain windows over an exclusive one over a fourth, three come back and the fourth goes on
    // waiting.
    for (UIData top; _backtrackModule.GetBackTrackUI(top);) {
        returning.push_back(top);
        if (const UISetting* const setting = GetSetting(top.Name); setting && setting->Exclusive) break;
    }
    // Taken from the top, shown from the bottom, so that the uppermost window is shown last.
    for (const UIData& data : std::views::reverse(returning)) {
        UISetting* const setting = GetSetting(data.Name);
        UIRootHandler* const window = setting ? setting->RootHandle() : nullptr;
        // One lost window is logged and skipped; the others still come back.
        if (!window) {
            Debug::LogErrorFormat("backtrack fail can't find UI:{0}", data.Name);
            continue;
        }
        setting->State = UIState::Backtrack;
        // Others that are still shown may lie over it, also when it was opened once more meanwhile.
        if (!setting->IsShow()) window->SetOrder(data.Order);
        // The empty callback means that a returning window does not push out an exclusive one, as
        // a window opened through Show does.
        window->Show(data.Data, {});
    }
}

void BaseUIManager::CheckFullScreen() {
    const auto covering = std::ranges::find_if(_settingList, [](const auto& entry) {
        return IsFullScreenLayer(entry.second->SortingLayer) && entry.second->IsShow();
    });
    const bool isFullScreen = covering != _settingList.end();
    // When several windows cover the screen, the first in the list decides whether it counts as
    // 3D.
    const bool with3D = isFullScreen && covering->second->SortingLayer == UISortingLayer::FullScreenWith3D;
    SendFullScreenUIOrderEvent();
    SendFullScreenEvent(isFullScreen, with3D);
    MainUIOnlyCheck();
}

void BaseUIManager::SendFullScreenUIOrderEvent() {
    bool showVFX = false;
    int maxOrder = 0;
    for (const auto& [name, setting] : _settingList) {
        if (!setting->ShowVFX || !setting->IsShow()) continue;
        showVFX = true;
        maxOrder = std::max(maxOrder, setting->Canvas->sortingOrder.Get());
    }
    // With shown orders 5 and 15 the event carries 16; with no such window it carries false and 1.
    EventSystem::Instance().SendEvent(FullScreenUIOrderEvent::Allocate(showVFX, maxOrder + 1));
}

void BaseUIManager::SendFullScreenEvent(bool isFullScreen, bool with3D) {
    // An unchanged state is not sent again unless with3D is set, which lets a change from plain
    // full screen to 3D through.
    if (isFullScreen == _isFullScreen && !with3D) return;
    _isFullScreen = isFullScreen;
    EventSystem::Instance().SendEvent(FullScreenEvent::Allocate(isFullScreen, with3D), true);
}

void BaseUIManager::MainUIOnlyCheck() {
    // Windows on other layers do not count, so the HUD may be reported as alone while one of them
    // is shown.
    _isMainUIOnly = std::ranges::none_of(_settingList, [](const auto& entry) {
        const UISortingLayer layer = entry.second->SortingLayer;
        return (layer == UISortingLayer::Window || IsFullScreenLayer(layer)) && entry.second->IsShow();
    });
    EventSystem::Instance().SendEvent(ShowMainUIOnlyEvent::Allocate(_isMainUIOnly), true);
}

UIRootHandler* BaseUIManager::GetLastEscapeUI() const {
    UIRootHandler* last = nullptr;
    for (const auto& [name, setting] : _settingList) {
        // These windows never answer the back key, even when they are on top. IsAlive is checked
        // here because the handle is used just below.
        if (IsIgnored(name) || name == UIName::PowerUpUI || name == UIName::MessageBox || !setting->IsAlive()) continue;
        UIRootHandler* const window = setting->RootHandle();
        if (!setting->IsShow() || !window->IsActiveAndEnabled() || !TakesTouches(*window)) continue;
        // At equal orders the window found first stays the answer.
        if (!last || setting->Canvas->GetOrder() > last->Setting()->Canvas->GetOrder()) last = window;
    }
    return last;
}

void BaseUIManager::OnEscape() {
    UIRootHandler* const window = GetLastEscapeUI();
    // With no window to answer, the key is passed on as an event for others to use.
    if (!window) return EventSystem::Instance().SendEvent(UnusedBackKeyEvent::Allocate(), true);
    // A dialog inside the window is closed by way of its veil before the window itself is asked.
    if (VeilButton* const veil = window->IsVisible() ? FindInnerVeil(*window) : nullptr)
        veil->Press();
    else
        window->OnEscape();
}

void BaseUIManager::ShowSeqence(UIName name, Engine::DataPtr data) {
    if (IsTutorialPerforming()) return;
    // A name that already waits keeps its place and its earlier data.
    if (std::ranges::find(_waitQueue, name, &UIData::Name) == _waitQueue.end()) _waitQueue.push_back({name, data});
    // A sole entry is shown at once. With more, ShowNextSeqence leaves the first alone while it is
    // shown or loading.
    if (_waitQueue.size() == 1)
        ShowInSequence({name, std::move(data)});
    else
        ShowNextSeqence();  // the first one may have closed during a lesson
}

void BaseUIManager::ShowInSequence(const UIData& window) {
    // A held window stays first in the queue, and EndSceneChange calls this again for it.
    _isSequenceHeld = _holdsSequence;
    if (!_isSequenceHeld) Show(window.Name, window.Data);
}

void BaseUIManager::EndSceneChange() {
    // Both flags must fall first: Show refuses windows during the change, and ShowInSequence would
    // hold this one again. A held sequence has an entry, so front() is valid.
    _isChangingScene = _holdsSequence = false;
    if (_isSequenceHeld) ShowInSequence(_waitQueue.front());
}

void BaseUIManager::ShowNextSeqence() {
    if (_waitQueue.empty() || _isSequenceHeld || IsTutorialPerforming()) return;
    const UIName present = _waitQueue.front().Name;
    // The window at the front is still on the screen, so calling this too early or twice skips
    // nothing.
    if (const UISetting* const setting = GetSetting(present); setting && setting->IsShow()) return;
    if (_initUIDataList.contains(present)) return;
    // What a scene change has closed before the player did comes back after it.
    if (_isChangingScene && _holdsSequence) {
        // The entry is not removed, so EndSceneChange opens the same window again.
        _isSequenceHeld = true;
        return;
    }
    _waitQueue.pop_front();
    if (_waitQueue.empty())
        ResumeTutorial();
    else
        ShowInSequence(_waitQueue.front());
}

void BaseUIManager::ShowNextSeqenceSeamless() {
    if (_waitQueue.empty() || _isSequenceHeld || IsTutorialPerforming()) return;
    const UIName present = _waitQueue.front().Name;
    // Removed before Close, so that Hide no longer finds the window at the front and does not move
    // the queue on a second time.
    _waitQueue.pop_front();
    if (_waitQueue.empty()) {
        // With justHide set the window is hidden but stays loaded.
        Close(present, false, true);
        ResumeTutorial();
    } else {
        StartRoutine(ReplaceInSequence(present));
    }
}

Engine::Routine BaseUIManager::ReplaceInSequence(UIName present) {
    // The name is copied, since the queue may move on while the routine waits.
    const UIName next = _waitQueue.front().Name;
    ShowInSequence(_waitQueue.front());
    // If the next window fails to load, GiveUp moves the queue on, which ends the wait too.
    // Otherwise the present window would stay forever.
    co_await Engine::Until([this, next] {
        const UISetting* const setting = GetSetting(next);
        const bool isOver = _waitQueue.empty() || _waitQueue.front().Name != next;  // such as when it has no template
        return isOver || (setting && setting->IsShow());
    });
    // Closing comes last, so there is no gap between the two windows.
    Close(present, false, true);
}

}  // namespace Utility::UI
