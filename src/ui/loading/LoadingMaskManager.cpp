/*
 * Keeps the open requests and drives the one registered mask from them. Show blocks the screen and
 * restarts the delay after which ShowPicture adds the picture; the Dismiss that removes the last
 * request hides the mask and stops the delay. The mask is opened in OnAwake but registers itself
 * later, so _loadingMask may still be empty when requests come.
 */
#include "ui/loading/LoadingMaskManager.h"

#include "engine/loop/Runtime.h"
#include "events/properties/PropertyManager.h"
#include "ui/windows/UIManager.h"

namespace Utility {

using CommonUtility::EventSystem::PropertyManager;

ENGINE_COMPONENT(LoadingMaskManager);

namespace {

Engine::SceneObject& ObjectOf(ILoadingMask& mask) {
    // The interface is no component itself, so the cast throws std::bad_cast for a mask that isn't
    // one.
    return dynamic_cast<Engine::Component&>(mask).GetObject();
}

}  // namespace

void LoadingMaskManager::Request::Dismiss() {
    if (_id == 0) return;
    // Another copy of the request keeps its id, but the manager then finds nothing to erase.
    if (LoadingMaskManager* const manager = Instance()) manager->Dismiss(std::exchange(_id, 0));
}

void LoadingMaskManager::OnAwake() {
    PropertyManager::Instance().AddProperty(LoadingMaskRequestsPropertyName, _requestSet);
    // The mask registers itself once it is there.
    UI::UIManager::Instance()->Show(UIName::LoadingMask, nullptr, {}, false, true);
}

Engine::Routine LoadingMaskManager::Initialize() {
    // Waits through a reference, so that the routine also ends if the manager is destroyed first.
    const auto isReady = [self = Engine::Ref<LoadingMaskManager>(this)] { return !self || self->_loadingMask; };
    co_await Engine::Until(isReady);
}

bool LoadingMaskManager::SetLoadinMask(ILoadingMask& mask) {
    if (_loadingMask) return false;
    _loadingMask = &mask;
    ObjectOf(mask).SurviveSceneLoads();
    if (_isShowing)
        mask.ShowAll();
    else
        mask.HideAll();
    return true;
}

LoadingMaskManager::Request LoadingMaskManager::Show(std::string key) {
    static std::uint64_t last = 0;
    // Ids begin at 1, as 0 marks an empty or dismissed request.
    const Request request(++last);
    _requestSet.Value()->insert_or_assign(request._id, std::move(key));
    _requestSet.NotifyValueChanged();
    if (_loadingMask) _loadingMask->ShowMask();
    StopShowDelay();
    _showDelay = StartRoutine(ShowPicture());
    return request;
}

Engine::Routine LoadingMaskManager::ShowPicture() {
    co_await Engine::Seconds(ShowDealy);
    _isShowing = true;
    if (_loadingMask) _loadingMask->ShowAll();
}

void LoadingMaskManager::Dismiss(std::uint64_t request) {
    if (!_requestSet.Value()->erase(request)) return;
    _requestSet.NotifyValueChanged();
    if (!_requestSet.Value()->empty()) return;
    _isShowing = false;
    if (_loadingMask) _loadingMask->HideAll();
    StopShowDelay();
}

void LoadingMaskManager::OnSingletonDestroy() {
    // The mask survives scene loads, so it has to be destroyed explicitly.
    if (_loadingMask) ObjectOf(*_loadingMask).Destroy();
    PropertyManager::Instance().RemoveProperty(LoadingMaskRequestsPropertyName);
}

}  // namespace Utility
