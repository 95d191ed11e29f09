#pragma once

#include "engine/object/Callback.h"
#include "engine/object/Component.h"
#include "engine/template/Field.h"

class FleetShipIcon;
class UITextHandler;
namespace Engine {
class Slider;
}

/// Chooses how many ships a stack gets, with a slider and buttons for one more and one less.
class FleetShipIconAmount : public Engine::Component {
public:
    /// Tells by how much the count has changed, which may be 0.
    Engine::Callback<void(int difference)> OnValueChanged;
    /// The number was tapped.
    Engine::Callback<void()> OnNumberEvent;

    /// Tells nobody. The count cannot rise before UpdateSliderLimit.
    void Init(int count, int maxCount, int minValue);
    /// It shows the count as well.
    void SetShipIcon(FleetShipIcon* icon);
    /// So many more ships are free.
    void UpdateSliderLimit(int remainder);
    int SliderLimit() const { return _sliderLimit; }
    /// Brings the count within the limits.
    void SetCount(int count, bool sendEvent);
    void UpdateCount(int count);

    void OnSliderChanged();
    void OnClickPlus();
    void OnClickMinus();
    void OnClickNumber();

private:
    void ShowAmount();

    Engine::Field<UITextHandler> NumberText{this, "NumberText"};
    Engine::Field<Engine::Slider> ShipSlider{this, "ShipSlider"};

    Engine::Ref<FleetShipIcon> _shipIcon;
    int _amount = 0;
    int _minValue = 0, _maxCount = 0, _sliderLimit = 0;
    bool _isMovingSlider = false;  ///< by code, which the slider reports as it does the player's moves
};
