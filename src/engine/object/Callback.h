#pragma once

#include <algorithm>
#include <concepts>
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/object/ShortLived.h"
#include "engine/object/Tracked.h"

namespace Engine {

template <class Signature>
class Callback;

/// A stored function that belongs to an owner (a component, window or subsystem) and does nothing once the
/// owner is gone. Whoever keeps a callback takes it in this form, since callbacks outlive their makers.
/// An owner that a pool lends keeps its callbacks when it is given back: it often makes them once for all its lives.
template <class... Args>
class Callback<void(Args...)> {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    template <class Function>
    requires std::invocable<Function&, Args...> Callback(const Tracked* owner, Function function)
        : _owner(Ref<const Tracked>::Lasting(owner)),
          _function(new FunctionOf<Function>(std::move(function)), std::default_delete<AnyFunction>(),
                    std::pmr::polymorphic_allocator<>(&ShortLivedMemory())) {}

    /// A member function of the owner, which may also take no arguments at all.
    template <class Owner, class Class>
    requires std::derived_from<Owner, Class> Callback(Owner* owner, void (Class::*method)(Args...))
        : Callback(owner, [owner, method](Args... args) { (owner->*method)(std::forward<Args>(args)...); }) {}
    template <class Owner, class Class>
    requires(std::derived_from<Owner, Class> && sizeof...(Args) > 0) Callback(Owner* owner, void (Class::*method)())
        : Callback(owner, [owner, method](Args...) { (owner->*method)(); }) {}

    /// For functions that refer to nothing that could go away.
    template <class Function>
    requires std::invocable<Function&, Args...>
    static Callback Unowned(Function function) { return Callback(nullptr, std::move(function)); }

    void operator()(Args... args) const {
        if (!*this) return;
        const auto function = _function;  // the call may replace or drop this very callback
        function->Call(std::forward<Args>(args)...);
    }
    /// Whether a call would reach anybody.
    explicit operator bool() const { return _function && (!_owner.WasSet() || _owner); }
    const Tracked* Owner() const { return _owner; }

private:
    struct AnyFunction : InShortLivedMemory {
        virtual ~AnyFunction() = default;
        virtual void Call(Args... args) = 0;
    };
    template <class Function>
    struct FunctionOf final : AnyFunction {
        explicit FunctionOf(Function&& stored) : function(std::move(stored)) {}
        void Call(Args... args) override { std::invoke(function, std::forward<Args>(args)...); }

        Function function;
    };

    Ref<const Tracked> _owner;
    std::shared_ptr<AnyFunction> _function;
};

/// A list of callbacks that are called in the order in which they were added.
///
/// While it is raised, receivers may come and go, it may be raised again, and it may itself be destroyed:
/// those present at the start of a raise are called, except those removed or gone in the meantime.
template <class... Args>
class CallbackList {
public:
    using Function = Callback<void(Args...)>;
    using Id = std::uint64_t;

    CallbackList() = default;
    CallbackList(const CallbackList&) = delete;
    CallbackList& operator=(const CallbackList&) = delete;

    Id Add(Function function);
    template <class Owner, class Method>
    Id Add(Owner* owner, Method method) {
        return Add(Function(owner, std::move(method)));
    }
    void Remove(Id id);
    void RemoveOwnedBy(const Tracked* owner);
    void Clear();
    bool Empty() const;

    void Raise(Args... args) const;

private:
    struct Entry : InShortLivedMemory {
        Entry(Id newId, Function added) : id(newId), function(std::move(added)) {}

        Id id;
        Function function;
        bool removed = false;
    };
    struct State {
        ShortLivedList<std::unique_ptr<Entry>> entries;
        Id lastId = 0;
        int raises = 0;

        void Sweep() {
            const auto isOver = [](const auto& entry) { return entry->removed || !entry->function; };
            if (std::ranges::none_of(entries, isOver)) return;
            // What a function holds may take others out of this list as it ends, so the list is whole by then.
            ShortLivedList<std::unique_ptr<Entry>> over;
            for (auto& entry : entries)
                if (isOver(entry)) over.push_back(std::move(entry));
            std::erase(entries, nullptr);
        }
    };

    template <class Predicate>
    void RemoveIf(Predicate matches) {
        if (!_state) return;
        for (const auto& entry : _state->entries)
            if (matches(*entry)) entry->removed = true;
        if (_state->raises == 0) _state->Sweep();
    }

    std::shared_ptr<State> _state;
};

// Defined outside the class, so that the common forms below are compiled only once.

template <class... Args>
auto CallbackList<Args...>::Add(Function function) -> Id {
    if (!_state) _state = std::allocate_shared<State>(std::pmr::polymorphic_allocator<>(&ShortLivedMemory()));
    _state->entries.push_back(std::make_unique<Entry>(++_state->lastId, std::move(function)));
    return _state->lastId;
}

template <class... Args>
void CallbackList<Args...>::Remove(Id id) {
    RemoveIf([id](const Entry& entry) { return entry.id == id; });
}

template <class... Args>
void CallbackList<Args...>::RemoveOwnedBy(const Tracked* owner) {
    RemoveIf([owner](const Entry& entry) { return entry.function.Owner() == owner; });
}

template <class... Args>
void CallbackList<Args...>::Clear() {
    RemoveIf([](const Entry&) { return true; });
}

template <class... Args>
bool CallbackList<Args...>::Empty() const {
    return !_state || std::ranges::none_of(_state->entries, [](const auto& entry) { return bool(entry->function); });
}

template <class... Args>
void CallbackList<Args...>::Raise(Args... args) const {
    if (!_state) return;
    const auto state = _state;
    const std::size_t present = state->entries.size();
    struct Raising {
        State& state;
        explicit Raising(State& raised) : state(raised) { ++state.raises; }
        ~Raising() {
            if (--state.raises == 0) state.Sweep();
        }
    } const raising(*state);
    for (std::size_t i = 0; i < present; ++i)
        if (const Entry& entry = *state->entries[i]; !entry.removed) entry.function(args...);
}

extern template class CallbackList<>;
extern template class CallbackList<bool>;
extern template class CallbackList<int>;
extern template class CallbackList<float>;
extern template class CallbackList<std::string>;

}  // namespace Engine
