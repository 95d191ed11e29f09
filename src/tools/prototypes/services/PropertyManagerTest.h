#pragma once

#include <memory>
#include <vector>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "events/properties/SubscribableField.h"

namespace Engine {
class InputField;
class Slider;
class Text;
class Toggle;
}  // namespace Engine

struct TestPropertyClass {
    int _int = 0;
};

/// Publishes the values of its controls under the names of the properties that windows can show.
class PropertyManagerTest : public BaseComponent {
    template <class T>
    using SubscribableField = CommonUtility::EventSystem::SubscribableField<T>;

public:
    using TestProperties = std::shared_ptr<std::vector<TestPropertyClass>>;

    const SubscribableField<bool>& BoolField() const { return _boolField; }

    void OnTextFieldChange();
    void OnSliderValueChange();
    void OnToggleValueChange();
    void OnIntSliderValueChange();
    void OnHpPropertyChange();
    /// Adds to the list, which stays the same object.
    void OnCustomerPropertyChange();

    void OnStart() override;

private:
    void OnBoolValueChanged(const CommonUtility::EventSystem::SubscribableFieldEvent<bool>& event);

    Engine::Field<Engine::Slider> _floatSlider{this, "_floatSlider"};
    Engine::Field<Engine::Slider> _intSlider{this, "_intSlider"};
    Engine::Field<Engine::Slider> _hpSlider{this, "_hpSlider"};
    Engine::Field<Engine::InputField> _text{this, "_text"};
    Engine::Field<Engine::Toggle> _toggle{this, "_toggle"};
    Engine::Field<Engine::Text> _toggleValueText{this, "_toggleValueText"};

    SubscribableField<bool> _boolField;
    SubscribableField<float> _floatProperty;
    SubscribableField<std::string> _stringProperty;
    SubscribableField<int> _intProperty;
    SubscribableField<float> _hpProperty;
    SubscribableField<TestProperties> _testPropertyListField;
};
