#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <type_traits>
#include <typeinfo>
#include <utility>

#include "engine/object/Data.h"
#include "events/bus/EventListener.h"

namespace CommonUtility::EventSystem {

/// The value of a holder and the one before it. They outlast the holder while a change of it waits for its delivery and
/// as long as it is published.
class FieldValues {
public:
    FieldValues();
    virtual ~FieldValues() = default;

    virtual const std::type_info& ValueType() const = 0;
    // Copies.
    virtual Engine::DataPtr ObjectValue() const = 0;
    virtual Engine::DataPtr LastObjectValue() const = 0;

    /// Tells the changes of one holder from those of all others.
    const std::int32_t id;
};

template <class T>
class FieldValuesOf final : public FieldValues {
public:
    explicit FieldValuesOf(T initialValue = {}) : value(std::move(initialValue)) {}

    const std::type_info& ValueType() const override { return typeid(T); }
    Engine::DataPtr ObjectValue() const override { return Box(value); }
    Engine::DataPtr LastObjectValue() const override { return Box(lastValue); }

    T value;
    T lastValue{};

private:
    static Engine::DataPtr Box(const T& copied) { return Engine::DataPtr(new Engine::Boxed<T>(copied)); }
};

/// A handler of changes, whatever the type of the value.
using FieldListener = std::function<void(const FieldValues&)>;

/// What the holders of all value types share.
class ISubscribableField {
public:
    ISubscribableField(const ISubscribableField&) = delete;
    ISubscribableField& operator=(const ISubscribableField&) = delete;

    const std::type_info& ValueType() const { return _values->ValueType(); }
    // Copies, for those who do not know the type.
    Engine::DataPtr ObjectValue() const { return _values->ObjectValue(); }
    Engine::DataPtr LastObjectValue() const { return _values->LastObjectValue(); }
    using ObjectCallback = std::function<void(const Engine::DataPtr& lastValue, const Engine::DataPtr& value)>;
    Counted<EventListener> AddValueChangeListener(ObjectCallback callback) const;

    /// Calls the listeners although nothing was assigned, after an object that the value refers to was changed.
    void NotifyValueChanged() const;

protected:
    explicit ISubscribableField(std::shared_ptr<FieldValues> values) : _values(std::move(values)) {}
    ~ISubscribableField() = default;

    FieldValues& Values() const { return *_values; }
    /// Without a handler there is no listener. An owner that is gone hears nothing.
    static Counted<EventListener> Listen(const FieldValues& values, FieldListener listener,
                                         const Engine::Tracked* owner);

private:
    friend class IPropertyListener;
    friend class PropertyManager;

    std::shared_ptr<FieldValues> _values;
};

namespace Detail {

/// A handler is a function or a member of the owner; it takes the arguments or nothing.
template <class Handler, class Owner, class... Args>
void CallHandler(Handler& handler, [[maybe_unused]] Owner* owner, const Args&... args) {
    if constexpr (std::is_member_function_pointer_v<Handler>) {
        if constexpr (std::is_invocable_v<Handler, Owner*, const Args&...>)
            (owner->*handler)(args...);
        else
            (owner->*handler)();
    } else if constexpr (std::is_invocable_v<Handler&, const Args&...>) {
        handler(args...);
    } else {
        handler();
    }
}
template <class Handler>
bool IsNone([[maybe_unused]] const Handler& handler) {
    if constexpr (requires { handler == nullptr; })
        return handler == nullptr;
    else
        return false;
}

}  // namespace Detail

/// What a listener of one holder hears. Both values are read when they are asked for: two assignments before the
/// delivery are told twice, and both times with the last one.
template <class T>
class SubscribableFieldEvent {
public:
    explicit SubscribableFieldEvent(const FieldValuesOf<T>& values) : _values(values) {}

    const T& Value() const { return _values.value; }
    const T& LastValue() const { return _values.lastValue; }

private:
    const FieldValuesOf<T>& _values;
};

/// Holds a value that others watch. Whoever owns it keeps it as a member and hands out a const reference:
///
///     SubscribableField<int> _level{1};
///     const SubscribableField<int>& Level() const { return _level; }
///
///     _listener = player.Level().AddValueChangeListener(&CaptainUI::OnLevel, this);
///
/// Each assignment, also of an equal value, calls the listeners in the next drain of the process-wide bus.
/// See PropertyManager for values that are watched by name. Main thread only.
template <class T>
class SubscribableField : public ISubscribableField {
public:
    SubscribableField() : SubscribableField(T{}) {}
    /// Nobody is told of the initial value, and the last value is the type's default.
    explicit SubscribableField(T initialValue)
        : ISubscribableField(std::shared_ptr<FieldValues>(new FieldValuesOf<T>(std::move(initialValue)))) {}
    /// A further holder of a value that is there already and has this type.
    explicit SubscribableField(std::shared_ptr<FieldValues> values) : ISubscribableField(std::move(values)) {}

    const T& Value() const { return Typed().value; }
    void SetValue(T value) {
        Typed().lastValue = std::exchange(Typed().value, std::move(value));
        NotifyValueChanged();
    }
    /// The value before the last assignment.
    const T& LastValue() const { return Typed().lastValue; }

    /// A handler takes a SubscribableFieldEvent<T> or nothing. It is called until the listener is unregistered or the
    /// owner, if one is given, is gone.
    template <class Handler, class Owner = const Engine::Tracked>
    Counted<EventListener> AddValueChangeListener(Handler callback, Owner* owner = nullptr) const {
        if (Detail::IsNone(callback)) return nullptr;
        return Listen(
            Values(),
            [callback = std::move(callback), owner](const FieldValues& values) mutable {
                Detail::CallHandler(callback, owner,
                                    SubscribableFieldEvent<T>(static_cast<const FieldValuesOf<T>&>(values)));
            },
            owner);
    }

private:
    FieldValuesOf<T>& Typed() const { return static_cast<FieldValuesOf<T>&>(Values()); }
};

}  // namespace CommonUtility::EventSystem
