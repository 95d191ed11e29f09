#include "events/properties/SubscribableField.h"

#include "events/bus/EventSystem.h"

namespace CommonUtility::EventSystem {

namespace {

/// The change of a holder on its way. One class serves all value types, since a template would cost each file that
/// assigns a value; the tag leads it to the listeners of its holder.
class FieldChange final : public EventBase<FieldChange> {
public:
    static constexpr int ReserveSize = 100;

    std::shared_ptr<const FieldValues> Values;

    static Counted<FieldChange> Allocate(std::shared_ptr<const FieldValues> values) {
        auto event = EventBase::Allocate();
        event->SetEventTag(values->id);
        event->Values = std::move(values);
        return event;
    }

protected:
    void OnRelease() override {
        if (UseCount() == 0) Values = nullptr;
        EventBase::OnRelease();
    }
};

std::int32_t NextId() {
    static std::int32_t last = 0;
    return ++last;
}

}  // namespace

FieldValues::FieldValues() : id(NextId()) {}

void ISubscribableField::NotifyValueChanged() const {
    EventSystem::Instance().SendEvent(FieldChange::Allocate(_values));
}

Counted<EventListener> ISubscribableField::AddValueChangeListener(ObjectCallback callback) const {
    if (!callback) return nullptr;
    return Listen(
        *_values,
        [callback = std::move(callback)](const FieldValues& values) {
            callback(values.LastObjectValue(), values.ObjectValue());
        },
        nullptr);
}

Counted<EventListener> ISubscribableField::Listen(const FieldValues& values, FieldListener listener,
                                                  const Engine::Tracked* owner) {
    // The bus does not learn of the owner: UnregisterAll ends what the owner hears of the bus, not the values that it
    // watches.
    auto registered = EventSystem::Instance().RegisterListenerWithTag<FieldChange>(
        [listener = std::move(listener)](const FieldChange& change) { listener(*change.Values); }, values.id);
    if (owner)
        registered->AddCondition<FieldChange>(
            [self = registered.Get(), owner = Engine::Ref<const Engine::Tracked>::Lasting(owner)](const FieldChange&) {
                if (owner) return true;
                self->Unregister();
                return false;
            });
    return registered;
}

}  // namespace CommonUtility::EventSystem
