/*
 * Brings named values and their listeners together, whichever comes first. Each name has an entry
 * with the published values, their type and the listeners: AddProperty attaches those that wait,
 * Subscribe attaches a new one to values already there. Later changes reach a listener through the
 * event bus, not through the manager. Listeners that have unsubscribed or lost their owner leave
 * an entry at the next Subscribe or Unsubscribe for its name.
 */
#include "events/properties/PropertyManager.h"

#include "core/log/Debug.h"
#include "core/types/TypeName.h"
#include "engine/loop/Runtime.h"

namespace CommonUtility::EventSystem {

PropertyName::PropertyName(PropertyObserve::PropertyKey key) {
    // None leaves the text empty, a name that AddProperty and Subscribe refuse.
    if (key != PropertyObserve::PropertyKey::None) text = Core::EnumName(key);
}

IPropertyListener::IPropertyListener(std::string_view propertyName, std::unique_ptr<FieldValues> defaults,
                                     FieldListener onPropertyChange, const Engine::Tracked* owner)
    : _propertyName(propertyName),
      _defaults(std::move(defaults)),
      // A component that its pool lends again keeps its subscriptions.
      _owner(Engine::Ref<const Engine::Tracked>::Lasting(owner)) {
    if (onPropertyChange) _onPropertyChange = std::make_shared<const FieldListener>(std::move(onPropertyChange));
}

IPropertyListener::~IPropertyListener() {
    Detach();
}

void IPropertyListener::Subscribe(std::shared_ptr<FieldValues> published) {
    // PropertyListener casts the values to its own type unchecked, so values of another type must
    // not get in; the listener keeps what it had.
    if (published->ValueType() != _defaults->ValueType()) return;
    Detach();
    _published = std::move(published);
    // The callback holds a bare this. Giving this as owner as well stops calls once the listener
    // is destroyed.
    _eventListener = ISubscribableField::Listen(
        *_published, [this](const FieldValues& values) { OnValueChange(values); }, this);
}

void IPropertyListener::Detach() {
    if (_eventListener) _eventListener->Unregister();
    _eventListener = nullptr;
    // From here Values() answers the defaults again.
    _published = nullptr;
}

void IPropertyListener::OnValueChange(const FieldValues& values) {
    if (IsOwnerGone()) {
        Unsubscribe();
        return;
    }
    // The handler may unsubscribe, which ends both the function and this.
    if (const auto onPropertyChange = _onPropertyChange) (*onPropertyChange)(values);
}

void IPropertyListener::Unsubscribe() {
    // Set before the manager is called, since DropOrphans selects by this flag. That call may
    // release the last reference, so nothing may touch the object after it.
    _isUnsubscribed = true;
    Detach();
    _onPropertyChange = nullptr;
    if (const auto manager = _manager.lock()) manager->Unsubscribe(*this);
}

PropertyManager& PropertyManager::Instance() {
    struct ProcessWide {
        std::shared_ptr<PropertyManager> manager = Allocate();
    };
    return *Engine::Service<ProcessWide>().manager;
}

bool PropertyManager::AddProperty(PropertyName propertyName, const ISubscribableField& property) {
    const std::string name(propertyName.text);
    if (name.empty()) return false;
    Property& entry = _properties[name];
    if (entry.published) {
        Debug::LogErrorFormat("Property( {0} ) has existed !!!", name);
        return false;
    }
    // Subscribing leaves the type unset, so until the first value is published, listeners of
    // different types can wait under one name.
    if (!entry.type) entry.type = &property.ValueType();
    if (*entry.type != property.ValueType())
        Debug::LogErrorFormat(
            "Some Listener's propertyName doesn't match the propertyType !!!!, name: {0}, type : {1}, realType: {2}",
            name, Core::DisplayName(*entry.type), Core::DisplayName(property.ValueType()), LogTag::EventSystem);
    entry.published = property._values;
    if (entry.listeners.empty()) return true;
    for (const auto& listener : entry.listeners) listener->Subscribe(entry.published);
    // Lets the waiting listeners hear of the value as it stands. The event goes by the holder's
    // id, so listeners added to the holder directly hear it too.
    property.NotifyValueChanged();
    return true;
}

bool PropertyManager::RemoveProperty(PropertyName propertyName) {
    const auto entry = _properties.find(std::string(propertyName.text));
    // Type and listeners stay in the entry for the next AddProperty; a second removal answers
    // false.
    return entry != _properties.end() && std::exchange(entry->second.published, nullptr);
}

void PropertyManager::Reset() {
    // Taken out before they end, as in DropOrphans.
    const auto forgotten = std::exchange(_properties, {});
}

std::shared_ptr<FieldValues> PropertyManager::Find(PropertyName propertyName, const std::type_info& type) const {
    const auto entry = _properties.find(std::string(propertyName.text));
    if (entry == _properties.end() || !entry->second.published) return nullptr;
    // GetProperty builds a typed holder from the result without a further check, so the type must
    // match exactly.
    return entry->second.published->ValueType() == type ? entry->second.published : nullptr;
}

bool PropertyManager::Subscribe(std::shared_ptr<IPropertyListener> listener) {
    const std::string& name = listener->PropertyName();
    if (name.empty() || !listener->_onPropertyChange) return false;
    Property& entry = _properties[name];
    if (entry.type && *entry.type != listener->_defaults->ValueType()) {
        Debug::LogErrorFormat("PropertyName doesn't match the propertyType !!!!, name: {0}, type : {1}", name,
                              Core::DisplayName(*entry.type), LogTag::EventSystem);
        return false;
    }
    listener->_manager = weak_from_this();
    // Has to precede the move below, which leaves the pointer empty.
    if (entry.published) listener->Subscribe(entry.published);
    entry.listeners.push_back(std::move(listener));
    DropOrphans(entry.listeners);
    return true;
}

void PropertyManager::Unsubscribe(const IPropertyListener& listener) {
    const auto entry = _properties.find(listener.PropertyName());
    if (entry != _properties.end()) DropOrphans(entry->second.listeners);
}

void PropertyManager::DropOrphans(Listeners& listeners) {
    // Live listeners keep their order in front: with b and d orphaned, A b C d becomes A C b d,
    // and the range covers b and d.
    const auto orphans = std::ranges::stable_partition(
        listeners, [](const auto& listener) { return !listener->IsUnsubscribed() && !listener->IsOwnerGone(); });
    // Out of the list before they end: what their handlers have captured may itself subscribe or unsubscribe.
    const Listeners dropped(std::move_iterator(orphans.begin()), std::move_iterator(orphans.end()));
    listeners.erase(orphans.begin(), orphans.end());
}

}  // namespace CommonUtility::EventSystem
