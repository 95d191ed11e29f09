#pragma once

#include "engine/maths/Vector.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "events/properties/SubscribableField.h"

namespace Engine {
class InputField;
class Slider;
}  // namespace Engine

/// Publishes a number and a place from its controls.
class PropertyTest : public BaseComponent {
public:
    /// A text that is no whole number counts as 0.
    void OnTextChange();
    void OnPositionChange();

    void OnStart() override;

private:
    Engine::Field<Engine::InputField> _intSource{this, "_intSource"};
    Engine::Field<Engine::Slider> _xSource{this, "_xSource"};
    Engine::Field<Engine::Slider> _ySource{this, "_ySource"};
    Engine::Field<Engine::Slider> _zSource{this, "_zSource"};
    CommonUtility::EventSystem::SubscribableField<int> _intData;
    CommonUtility::EventSystem::SubscribableField<Engine::Vector3> _positionData;
};
