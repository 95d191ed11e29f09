#pragma once

#include <cstdint>

#include "events/component/BaseComponent.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/images/PictureEvents.h"

/// Tells data how much of a resource the player has and how full that makes the stores.
class StockRate : public BaseComponent {
public:
    void OnCreated() override;

protected:
    void OnDestroyFromBase() override;

private:
    void OnStockChange();
    void OnMaxChange();

    /// PlayerHasFood, PlayerHasMetal, PlayerHasOil or PlayerHasUranium; nothing is told of anything else.
    Engine::Field<PropertyObserve::PropertyKey> _valueKey{this, "_valueKey"};
    Engine::Field<Engine::Color> _normalColor{this, "_normalColor", Engine::Color::White()};
    Engine::Field<Engine::Color> _fullColor{this, "_fullColor", Engine::Color::White()};
    StringInvokeEvent _onValueChanged{this, "_onValueChanged"};
    ColorInvokeEvent _onStockStateChanged{this, "_onStockStateChanged"};
    FloatInvokeEvent _onFillAmountChanged{this, "_onFillAmountChanged"};

    std::vector<Counted<EventListener>> _listeners;
    std::int64_t _value = 0;
    std::int64_t _maxValue = 0;
};
