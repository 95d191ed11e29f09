#pragma once

#include <utility>
#include <vector>

#include "engine/object/Callback.h"

/// Shows the value of a ViewContainer.
template <class T>
class IViewShell {
public:
    virtual void Refresh(const T& value) = 0;

protected:
    ~IViewShell() = default;
};

/// Keeps several views in step with one value. Of records it holds pointers, which may be null.
template <class T>
class ViewContainer {
public:
    /// Whether a view that registers gets the value even when that is null.
    explicit ViewContainer(bool isNullable) : _isNullable(isNullable) {}

    const T& value() const { return _lastData; }

    /// The view shows the value at once.
    void Register(IViewShell<T>* view) {
        for (const auto& registered : _registeredView)
            if (registered == view) return;
        _registeredView.emplace_back(view);
        if (_isNullable || !IsNull(_lastData)) Show(*view);
    }
    void Unregister(IViewShell<T>* view) {
        std::erase_if(_registeredView, [view](const auto& registered) { return !registered || registered == view; });
    }
    void RefreshAll(T value) {
        _lastData = std::move(value);
        for (std::size_t i = 0; i < _registeredView.size(); ++i)  // views may come and go meanwhile
            if (const auto view = _registeredView[i]) Show(*view);
        AfterRefresh(T(_lastData));
    }

    Engine::Callback<void(const T&)> AfterRefresh;

private:
    /// Passes a copy, since the view may set the next value.
    void Show(IViewShell<T>& view) const { view.Refresh(T(_lastData)); }
    static bool IsNull(const T& value) {
        if constexpr (requires { value == nullptr; })
            return value == nullptr;
        else
            return false;
    }

    T _lastData{};
    bool _isNullable;
    std::vector<Engine::Ref<IViewShell<T>>> _registeredView;
};

/// A window that shares its container with the views inside.
template <class T>
class IContainerShell {
public:
    virtual ViewContainer<T>& Container() = 0;

protected:
    ~IContainerShell() = default;
};
