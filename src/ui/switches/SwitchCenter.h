#pragma once

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

/// Publishes switches by name for components elsewhere; see SwitchHandler.
class SwitchCenter : public BaseComponent {
public:
    using PropertyKey = PropertyObserve::PropertyKey;
    using SwichBool = CommonUtility::EventSystem::SubscribableField<bool>;

    struct PropertyInfo : Engine::Record {
        Engine::Field<PropertyKey> propertyKey{this, "propertyKey"};
        Engine::Field<bool> isOnAtFirst{this, "isOn"};
        SwichBool isOn;
    };

    /// A key without a switch changes nothing.
    void PropertyValueChange(PropertyKey key, bool value);

    void OnCreated() override;
    void OnStart() override;

private:
    Engine::FieldList<PropertyInfo> propertyInfos{this, "propertyInfos"};
};
