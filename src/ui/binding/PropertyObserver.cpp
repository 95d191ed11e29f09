/*
 * Ties widgets to published values: InitRuntimeInfo prepares a binding, HandleBindingInfo connects
 * it, and the listener that comes back is kept for unsubscribing.
 */
#include "ui/binding/PropertyObserver.h"

#include "ui/binding/PropertyBindingHandler.h"

ENGINE_COMPONENT(PropertyObserver);
ENGINE_COMPONENT(PropertysObserver);

void PropertyObserver::OnCreated() {
    bindingInfo->InitRuntimeInfo();
    _listener = PropertyObserve::HandleBindingInfo(*this, *bindingInfo);
}

void PropertyObserver::OnDestroyed() {
    if (_listener) _listener->Unsubscribe();
    bindingInfo->OnDestroyed();
}

void PropertysObserver::Bind() {
    Unbind();
    for (auto& info : bindingInfos) {
        info->InitRuntimeInfo();
        if (auto listener = PropertyObserve::HandleBindingInfo(*this, *info)) _listeners.push_back(std::move(listener));
    }
}

void PropertysObserver::Unbind() {
    // The member is emptied before the loop, so no listener is unsubscribed twice. Listeners go
    // first because they write through the bindings.
    for (const auto& listener : std::exchange(_listeners, {})) listener->Unsubscribe();
    for (auto& info : bindingInfos) info->OnDestroyed();
}
