#include "tools/prototypes/services/PropertyManagerTest.h"

#include "core/types/Format.h"
#include "engine/device/Random.h"
#include "engine/loop/Runtime.h"
#include "engine/template/Operations.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"

ENGINE_COMPONENT(PropertyManagerTest);
ENGINE_OPERATION(PropertyManagerTest, OnTextFieldChange);
ENGINE_OPERATION(PropertyManagerTest, OnSliderValueChange);
ENGINE_OPERATION(PropertyManagerTest, OnToggleValueChange);
ENGINE_OPERATION(PropertyManagerTest, OnIntSliderValueChange);
ENGINE_OPERATION(PropertyManagerTest, OnHpPropertyChange);
ENGINE_OPERATION(PropertyManagerTest, OnCustomerPropertyChange);

void PropertyManagerTest::OnStart() {
    using PropertyObserve::PropertyKey;
    OnSliderValueChange();
    OnIntSliderValueChange();
    OnTextFieldChange();
    OnToggleValueChange();
    OnHpPropertyChange();
    _testPropertyListField.SetValue(std::make_shared<std::vector<TestPropertyClass>>());
    AddProperty(PropertyKey::FloatProperty, _floatProperty);
    AddProperty(PropertyKey::StringProperty, _stringProperty);
    AddProperty(PropertyKey::BoolProperty, _boolField);
    AddProperty(PropertyKey::IntProperty, _intProperty);
    AddProperty("testPropertyList", _testPropertyListField);
    AddProperty(PropertyKey::HpPercentage, _hpProperty);
    _boolField.AddValueChangeListener(&PropertyManagerTest::OnBoolValueChanged, this);
}

void PropertyManagerTest::OnBoolValueChanged(const CommonUtility::EventSystem::SubscribableFieldEvent<bool>& event) {
    _toggleValueText->SetText(Core::Format("{0}", event.Value()));
}

void PropertyManagerTest::OnTextFieldChange() {
    _stringProperty.SetValue(_text->GetText());
}

void PropertyManagerTest::OnSliderValueChange() {
    _floatProperty.SetValue(_floatSlider->Value());
}

void PropertyManagerTest::OnToggleValueChange() {
    _boolField.SetValue(_toggle->IsOn());
}

void PropertyManagerTest::OnIntSliderValueChange() {
    _intProperty.SetValue(int(_intSlider->Value()));
}

void PropertyManagerTest::OnHpPropertyChange() {
    _hpProperty.SetValue(_hpSlider->Value());
}

void PropertyManagerTest::OnCustomerPropertyChange() {
    const TestProperties& list = _testPropertyListField.Value();
    if (!list) return;  // not started
    list->push_back({GetRuntime().Service<Engine::Random>().Between(0, 10)});
    _testPropertyListField.NotifyValueChanged();
}
