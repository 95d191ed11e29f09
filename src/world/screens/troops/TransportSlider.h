#pragma once

#include "engine/ui/Slider.h"
#include "events/component/BaseComponent.h"
#include "events/properties/PropertyKey.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/scroll/RationGroup.h"

class TransportRationGroup;
class UIKeyboard;

/// How much of one resource a transport takes along. Slider and buttons choose what leaves the port, the keypad what
/// the text shows.
class TransportSlider : public BaseComponent, public IRationObject {
public:
    /// As much of it as the group has left.
    void Set(int amount);
    void AddValue(int value);
    /// Whether the text shows what arrives after the tax.
    void SetIncludeTax(bool includeTax);
    void ShowKeyboard();

    // Uranium keeps its place in the load the longest, food gives way first.
    int Order() const override { return int(_resourceKey.Get()); }
    int Amount() const override { return _amount; }
    void SetAmount(int amount) override;
    void OnRationRemainChanged() override;

    void OnCreated() override;

protected:
    void OnDestroyFromBase() override;

private:
    void OnSliderChanged();
    void OnValueChanged();
    void OnTaxRateChanged();
    void ReadTaxRate();
    void UpdateMaxValue();
    /// Puts the slider in line with the amount.
    void ShowAmount();
    void RefreshView();
    void UpdateTransportValue();
    /// The most that it could have now.
    int Limit() const;
    /// What is left of the amount in the text.
    float ShownShare() const { return _includeTax ? 1 - _taxRate : 1; }

    Engine::Field<Engine::Slider> slider{this, "slider", &TransportSlider::OnSliderChanged};
    Engine::Field<TransportRationGroup> _rationGroup{this, "_rationGroup"};
    /// PlayerHasFood, PlayerHasMetal, PlayerHasOil or PlayerHasUranium.
    Engine::Field<PropertyObserve::PropertyKey> _resourceKey{this, "_resourceKey"};
    StringInvokeEvent _onTransportValueChanged{this, "_onTransportValueChanged"};
    BoolInvokeEvent _canAdd{this, "_canAdd"};
    BoolInvokeEvent _canSub{this, "_canSub"};
    Engine::Field<UIKeyboard> _keyboard{this, "_keyboard"};
    Engine::Field<bool> _includeTax{this, "_includeTax"};

    std::shared_ptr<CommonUtility::EventSystem::PropertyListener<std::int64_t>> _listenerResource;
    Counted<EventListener> _listenerTaxRate;
    // The slider holds large numbers only roughly.
    int _amount = 0, _maxAmount = 0;
    float _taxRate = 0;
    bool _isMovingSlider = false;  ///< by code
};
