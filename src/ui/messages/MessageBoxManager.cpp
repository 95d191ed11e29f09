/*
 * Queues message box requests and shows them one by one on one of two views. Show adds to the
 * queue, ShowNextMessageBoxRoutine moves the front request into _currentShowingMsgBoxReq and
 * displays it once the system view exists, and Dismiss empties that slot and starts the routine
 * again. _isShowing is set as soon as a request is taken, before it can be seen. The views come in
 * later through Register, so requests may be queued before there is one.
 */
#include "ui/messages/MessageBoxManager.h"

#include <algorithm>

#include "ui/messages/MessageBox.h"
#include "ui/windows/UIManager.h"

namespace Utility {

ENGINE_COMPONENT(MessageBoxManager);

void MessageBoxManager::OnAwake() {
    StartRoutine(Initialize());
}

void MessageBoxManager::OnSingletonDestroy() {
    // Register made the views survive scene loads, so they have to be destroyed here.
    for (MessageBox* const view : {_messageBox.Get(), _systemMessageBox.Get()})
        if (view) view->GetObject().Destroy();
}

Engine::Routine MessageBoxManager::Initialize() {
    if (!std::exchange(_isInitialized, true)) LoadSystemMessageBox();
    // Waiting requests go without any of their callbacks being called.
    _messageBoxRequests.clear();
    // A box that still waits for the first view appears there.
    if (!_showRoutine.IsRunning()) {
        _currentShowingMsgBoxReq.reset();
        _isShowing = false;
        for (MessageBox* const view : {_messageBox.Get(), _systemMessageBox.Get()})
            if (view) view->HideAtOnce();
    }
    co_await Engine::Until([this] { return bool(_systemMessageBox); });
}

void MessageBoxManager::LoadMessageBox() {
    if (!_messageBox) UI::UIManager::Instance()->Show(UIName::MessageBox, false);
}

void MessageBoxManager::LoadSystemMessageBox() {
    if (!_systemMessageBox) UI::UIManager::Instance()->Show(UIName::SystemMessageBox, nullptr, {}, false, true);
}

bool MessageBoxManager::Register(Engine::Ref<MessageBox>& place, MessageBox& view) {
    // The same view may register twice and gets true; another one gets false and the first stays.
    if (place) return place == &view;
    place = view;
    view.HideAtOnce();
    view.GetObject().SurviveSceneLoads();
    return true;
}

bool MessageBoxManager::IsNameTaken(const std::string& name) const {
    return (_currentShowingMsgBoxReq && _currentShowingMsgBoxReq->Name == name) ||
           std::ranges::find(_messageBoxRequests, name, &MessageBoxRequest::Name) != _messageBoxRequests.end();
}

bool MessageBoxManager::Show(const MessageBoxRequest& request, bool front) {
    if (lockShow) {
        // The yes runs within this call, with the check box as the caller set it, and nothing is
        // queued.
        request.OnPositiveClick()(request);
        return false;
    }
    if (!request.Name.empty() && IsNameTaken(request.Name)) return false;
    if (front && _currentShowingMsgBoxReq) {
        // A copy, since the pause callback may run code that ends the current box.
        const MessageBoxRequest paused = *_currentShowingMsgBoxReq;
        for (MessageBox* const view : {_messageBox.Get(), _systemMessageBox.Get()})
            if (view) view->Pause();
        paused.OnMessageBoxPause(paused);
        // The paused box goes in first, the new one before it: with A shown, B waiting and C in
        // front, the queue becomes C, A, B.
        _messageBoxRequests.push_front(paused);
        _messageBoxRequests.push_front(request);
        _isShowing = false;
    } else {
        _messageBoxRequests.push_back(request);
    }
    if (!_isShowing) ShowNextMessageBox();
    return true;
}

bool MessageBoxManager::IsAwaitedIn(const Engine::SceneObject& object) const {
    const auto isAwaited = [&object](const MessageBoxRequest& request) {
        // Only the owner of the yes counts. One that is no component gives null here and is passed
        // over.
        const auto* const owner = dynamic_cast<const Engine::Component*>(request.OnPositiveClick().Owner());
        return owner && (&owner->GetObject() == &object || owner->GetTransform().IsBelow(object.GetTransform()));
    };
    return (_currentShowingMsgBoxReq && isAwaited(*_currentShowingMsgBoxReq)) ||
           std::ranges::any_of(_messageBoxRequests, isAwaited);
}

void MessageBoxManager::ShowNextMessageBox() {
    // An earlier routine may still wait for the system view; left running, it would show the
    // request that the new one has put in the slot.
    _showRoutine.Stop();
    _showRoutine = StartRoutine(ShowNextMessageBoxRoutine());
}

Engine::Routine MessageBoxManager::ShowNextMessageBoxRoutine() {
    if (_isShowing || _messageBoxRequests.empty()) co_return;
    _isShowing = true;
    // Taken before the wait, so that the name stays taken and CancelByName finds the box while no
    // view is there.
    _currentShowingMsgBoxReq = std::move(_messageBoxRequests.front());
    _messageBoxRequests.pop_front();
    co_await Engine::Until([this] { return bool(_systemMessageBox); });
    const MessageBoxRequest request = *_currentShowingMsgBoxReq;
    // Until _messageBox has registered, ordinary requests appear on the system view too, which the
    // wait above guarantees.
    MessageBox& view = !request.IsSystem && _messageBox ? *_messageBox : *_systemMessageBox;
    view.Show(request);
    request.OnMessageBoxShow(request);
}

void MessageBoxManager::Dismiss() {
    // Must be false before the next routine starts, or that one returns without taking a request.
    _isShowing = false;
    for (MessageBox* const view : {_messageBox.Get(), _systemMessageBox.Get()})
        if (view) view->Dismiss();
    _currentShowingMsgBoxReq.reset();
    ShowNextMessageBox();
}

void MessageBoxManager::Cancel(const MessageBoxRequest& request) {
    const std::string name = request.Name;  // the request may be one that ends here
    // The box is still in its place during this callback, so a new one of the same name is
    // refused.
    if (request.IsCallNegative()) request.OnNegativeClick()(request);
    if (_currentShowingMsgBoxReq && _currentShowingMsgBoxReq->Name == name) {
        Dismiss();
    } else if (!name.empty()) {
        const auto waiting = std::ranges::find(_messageBoxRequests, name, &MessageBoxRequest::Name);
        if (waiting != _messageBoxRequests.end()) _messageBoxRequests.erase(waiting);
    }
}

void MessageBoxManager::CancelByName(std::string_view name) {
    if (name.empty()) return;
    if (_currentShowingMsgBoxReq && _currentShowingMsgBoxReq->Name == name) {
        // Cancel removes the stored request, so it gets a copy.
        Cancel(MessageBoxRequest(*_currentShowingMsgBoxReq));
        return;
    }
    const auto waiting = std::ranges::find(_messageBoxRequests, name, &MessageBoxRequest::Name);
    if (waiting != _messageBoxRequests.end()) Cancel(MessageBoxRequest(*waiting));
}

bool MessageBoxManager::OnEscape() {
    if (!_isShowing || !_currentShowingMsgBoxReq) return false;
    const MessageBoxRequest current = *_currentShowingMsgBoxReq;
    // With a close button alone, the box closes and OnCancelClick follows. When cancelling means
    // no, Cancel has already called OnNegativeClick and OnCancelClick is left out. With neither,
    // the box stays but OnCancelClick still runs.
    if (current.HasCancelButton || current.IsCallNegative()) Cancel(current);
    if (!current.IsCallNegative()) current.OnCancelClick()(current);
    return true;
}

}  // namespace Utility
