#pragma once

#include <cstdint>

#include "engine/template/Field.h"
#include "events/bus/EventListener.h"
#include "events/properties/PropertyKey.h"

class InputSlider;
namespace Engine {
class Image;
class Text;
class Toggle;
}  // namespace Engine

/// Shows how much of a resource the player has, and may let him choose how much of it to send.
class ResourceStockRate : public Engine::Component {
public:
    /// The slider's share of its largest value.
    float fillAmount() const;
    void fillAmount(float fraction);

    void Refresh(std::int64_t value, std::int64_t maxValue);
    /// To what he has and can carry, with the tax or without.
    void UpdateSliderMax();

    void OnEnabled() override;
    void OnDisabled() override;

private:
    using Listener = Utility::MemoryManagement::Counted<CommonUtility::EventSystem::EventListener>;

    /// PlayerHasFood, PlayerHasMetal or PlayerHasOil; any other stands for uranium.
    Engine::Field<PropertyObserve::PropertyKey> _target{this, "_target"};
    Engine::Field<Engine::Text> _amount{this, "_amount"};
    Engine::Field<Engine::Image> _rate{this, "_rate"};
    Engine::Field<InputSlider> _inputSlider{this, "_inputSlider", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Toggle> _inclusiveTax{this, "_inclusiveTax", Engine::Unset::StaysEmpty};
    // Of the amount. It is chosen when the gauge is enabled, and stays.
    Engine::Field<Engine::Color> NormalColor{this, "NormalColor", Engine::Color::White()};
    Engine::Field<Engine::Color> FullColor{this, "FullColor", Engine::Color::White()};

    std::int64_t _value = 0, _maxValue = 0;
    Listener _valueListener, _maxListener;
};
