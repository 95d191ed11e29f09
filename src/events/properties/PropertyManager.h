#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "events/properties/PropertyKey.h"
#include "events/properties/SubscribableField.h"

namespace CommonUtility::EventSystem {

class PropertyManager;

/// The name of a published value: a PropertyKey or any other text.
struct PropertyName {
    PropertyName(PropertyObserve::PropertyKey key);
    PropertyName(std::string_view name) : text(name) {}
    PropertyName(const std::string& name) : text(name) {}
    PropertyName(const char* name) : text(name) {}

    std::string_view text;
};

/// A subscription by name. It follows the name: whenever a value is published under it, the subscription moves there.
class IPropertyListener : public Engine::Tracked {
public:
    ~IPropertyListener() override;

    const std::string& PropertyName() const { return _propertyName; }
    bool IsUnsubscribed() const { return _isUnsubscribed; }
    // Copies, for those who do not know the type; see PropertyListener.
    Engine::DataPtr ObjectValue() const { return Values().ObjectValue(); }
    Engine::DataPtr LastObjectValue() const { return Values().LastObjectValue(); }

    /// For good.
    void Unsubscribe();

protected:
    IPropertyListener(std::string_view propertyName, std::unique_ptr<FieldValues> defaults,
                      FieldListener onPropertyChange, const Engine::Tracked* owner);

    const FieldValues& Values() const { return _published ? *_published : *_defaults; }

private:
    friend class PropertyManager;

    void Subscribe(std::shared_ptr<FieldValues> published);
    void Detach();
    void OnValueChange(const FieldValues& values);
    bool IsOwnerGone() const { return _owner.WasSet() && !_owner; }

    const std::string _propertyName;
    const std::unique_ptr<FieldValues> _defaults;
    std::shared_ptr<const FieldListener> _onPropertyChange;
    const Engine::Ref<const Engine::Tracked> _owner;
    std::weak_ptr<PropertyManager> _manager;
    std::shared_ptr<FieldValues> _published;
    Counted<EventListener> _eventListener;
    bool _isUnsubscribed = false;
};

template <class T>
class PropertyListener final : public IPropertyListener {
public:
    template <class Handler, class Owner>
    PropertyListener(std::string_view propertyName, Handler onPropertyChange, Owner* owner)
        : IPropertyListener(propertyName, std::make_unique<FieldValuesOf<T>>(),
                            Bind(std::move(onPropertyChange), owner), owner) {}

    // The type's default while nothing is published under the name.
    const T& Value() const { return Of(Values()).value; }
    const T& LastValue() const { return Of(Values()).lastValue; }

private:
    static const FieldValuesOf<T>& Of(const FieldValues& values) {
        return static_cast<const FieldValuesOf<T>&>(values);
    }
    template <class Handler, class Owner>
    static FieldListener Bind(Handler handler, Owner* owner) {
        if (Detail::IsNone(handler)) return nullptr;
        return [handler = std::move(handler), owner](const FieldValues& values) mutable {
            // Copies: the handler may assign the value anew.
            const T lastValue = Of(values).lastValue, value = Of(values).value;
            Detail::CallHandler(handler, owner, lastValue, value);
        };
    }
};

/// Values that are watched by name, by parts that do not know who owns them.
///
/// The owner publishes the holder of a value and removes it when it stops. Others subscribe at any time, also before
/// the value is published, and keep the listener to read the value and to end the subscription:
///
///     PropertyManager::Instance().AddProperty(PropertyKey::PlayerLevel, _level);
///
///     _level = PropertyManager::Instance().Subscribe<int>(PropertyKey::PlayerLevel, &MainUi::OnLevel, this);
///
/// A name takes the type of the first value that is published under it and keeps it. Main thread only.
class PropertyManager : public std::enable_shared_from_this<PropertyManager> {
    struct Private {};

public:
    explicit PropertyManager(Private) {}

    /// The process-wide one.
    static PropertyManager& Instance();
    /// One apart, for a client of its own.
    static std::shared_ptr<PropertyManager> Allocate() { return std::make_shared<PropertyManager>(Private()); }

    /// Publishes the value and tells it to all that have subscribed to the name. False when the name is empty or taken.
    bool AddProperty(PropertyName propertyName, const ISubscribableField& property);
    /// Answers whether there was one. Its subscribers go on hearing of it until the name is published again.
    bool RemoveProperty(PropertyName propertyName);
    /// A further holder of the published value; none when there is none of this type.
    template <class T>
    std::optional<SubscribableField<T>> GetProperty(PropertyName propertyName) const {
        std::shared_ptr<FieldValues> values = Find(propertyName, typeid(T));
        if (!values) return std::nullopt;
        return std::optional<SubscribableField<T>>(std::in_place, std::move(values));
    }

    /// A handler takes the previous and the new value, or nothing. It is called after each change, not for the value as
    /// it stands now, until the listener unsubscribes or the owner, if one is given, is gone. There is no listener
    /// without a name or a handler, or when the name belongs to values of another type.
    template <class T, class Handler, class Owner = const Engine::Tracked>
    std::shared_ptr<PropertyListener<T>> Subscribe(PropertyName propertyName, Handler onPropertyChange,
                                                   Owner* owner = nullptr) {
        auto listener = std::make_shared<PropertyListener<T>>(propertyName.text, std::move(onPropertyChange), owner);
        return Subscribe(listener) ? listener : nullptr;
    }

    /// Forgets all names. Subscribers that keep their listener go on hearing of the value that they have.
    void Reset();

private:
    friend class IPropertyListener;

    using Listeners = std::vector<std::shared_ptr<IPropertyListener>>;
    struct Property {
        const std::type_info* type = nullptr;  ///< of the first value published here
        std::shared_ptr<FieldValues> published;
        Listeners listeners;
    };

    std::shared_ptr<FieldValues> Find(PropertyName propertyName, const std::type_info& type) const;
    bool Subscribe(std::shared_ptr<IPropertyListener> listener);
    void Unsubscribe(const IPropertyListener& listener);
    static void DropOrphans(Listeners& listeners);

    std::unordered_map<std::string, Property> _properties;
};

}  // namespace CommonUtility::EventSystem
