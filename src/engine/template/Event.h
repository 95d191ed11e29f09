#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/template/Field.h"
#include "engine/template/Operations.h"

namespace Engine {

/// Somebody whom data names as the receiver of an event: an operation of a component, with a fixed argument in place of
/// the event's own when one is given.
struct EventReceiver {
    Ref<Object> target;
    std::string operation;
    Value argument;

    /// Errors are logged: a broken receiver does not keep the others from hearing the event.
    void Call(std::span<const Value> arguments) const;

    static EventReceiver From(const Value& value);
    Value ToValue() const;
};

/// A declared event that a component raises: receivers are added by code or named by data.
/// While it is raised the rules of CallbackList hold.
template <class... Args>
class Event final : public FieldBase {
public:
    using Function = Callback<void(Args...)>;
    using Id = typename CallbackList<Args...>::Id;

    Event(FieldOwner* owner, std::string_view name);
    Event(const Event& original);
    ~Event() override;

    Id Add(Function function) { return _receivers->Add(std::move(function)); }
    template <class Owner, class Method>
    Id Add(Owner* owner, Method method) {
        return _receivers->Add(owner, std::move(method));
    }
    void Remove(Id id) { _receivers->Remove(id); }
    void RemoveOwnedBy(const Tracked* owner) { _receivers->RemoveOwnedBy(owner); }
    void Clear() { _receivers->Clear(); }
    bool Empty() const { return _receivers->Empty(); }
    void Raise(Args... args) { std::shared_ptr(_receivers)->Raise(args...); }

    /// All receivers as one object, which can be taken away for silence and put back.
    using Receivers = std::shared_ptr<CallbackList<Args...>>;
    Receivers ExchangeReceivers(Receivers other = std::make_shared<CallbackList<Args...>>()) {
        return std::exchange(_receivers, std::move(other));
    }

    const std::type_info& Type() const override { return typeid(void(Args...)); }
    FieldShape Shape() const override { return {FieldShape::Holds::Event}; }
    /// Only the receivers that data names.
    Value Read() const override;
    void Write(const Value& value) override;
    void CopyFrom(const FieldBase& original, const Redirect& redirect) override;

private:
    void SetNamed(std::vector<EventReceiver> receivers);

    Receivers _receivers = std::make_shared<CallbackList<Args...>>();
    std::vector<EventReceiver> _named;
    std::vector<Id> _namedIds;
};

// Defined outside the class, so that the common forms below are compiled only once.

template <class... Args>
Event<Args...>::Event(FieldOwner* owner, std::string_view name) : FieldBase(owner, name) {}

template <class... Args>
Event<Args...>::Event(const Event& original) : FieldBase(original) {}

template <class... Args>
Event<Args...>::~Event() = default;

template <class... Args>
Value Event<Args...>::Read() const {
    Value::List list;
    for (const EventReceiver& receiver : _named) list.push_back(receiver.ToValue());
    return Value(std::move(list));
}

template <class... Args>
void Event<Args...>::Write(const Value& value) {
    const auto* list = value.template As<Value::List>();
    if (!list) throw WrongValue(value, "a list of receivers");
    std::vector<EventReceiver> receivers;
    for (const Value& receiver : *list) receivers.push_back(EventReceiver::From(receiver));
    SetNamed(std::move(receivers));
}

template <class... Args>
void Event<Args...>::CopyFrom(const FieldBase& original, const Redirect& redirect) {
    auto receivers = static_cast<const Event&>(original)._named;
    for (EventReceiver& receiver : receivers)
        if (receiver.target) receiver.target = Ref<Object>::Lasting(redirect(receiver.target));
    SetNamed(std::move(receivers));
}

template <class... Args>
void Event<Args...>::SetNamed(std::vector<EventReceiver> receivers) {
    for (const Id id : _namedIds) _receivers->Remove(id);
    _namedIds.clear();
    _named = std::move(receivers);
    for (const EventReceiver& receiver : _named)
        _namedIds.push_back(Add(Function(receiver.target.Get(), [receiver](Args... args) {
            receiver.Call(std::array<Value, sizeof...(Args)>{Engine::ToValue(args)...});
        })));
}

extern template class Event<>;
extern template class Event<bool>;
extern template class Event<int>;
extern template class Event<float>;
extern template class Event<std::string>;

}  // namespace Engine
