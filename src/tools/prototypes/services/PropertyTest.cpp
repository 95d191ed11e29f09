#include "tools/prototypes/services/PropertyTest.h"

#include "core/text/ParseInteger.h"
#include "engine/object/ComponentClass.h"
#include "engine/template/Operations.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Slider.h"

ENGINE_COMPONENT(PropertyTest);
ENGINE_OPERATION(PropertyTest, OnTextChange);
ENGINE_OPERATION(PropertyTest, OnPositionChange);

void PropertyTest::OnStart() {
    AddProperty(PropertyObserve::PropertyKey::IntProperty, _intData);
    AddProperty(PropertyObserve::PropertyKey::IntProperty5, _positionData);
}

void PropertyTest::OnTextChange() {
    _intData.SetValue(Core::ParseInteger<int>(_intSource->GetText()).value_or(0));
}

void PropertyTest::OnPositionChange() {
    _positionData.SetValue({_xSource->Value(), _ySource->Value(), _zSource->Value()});
}
