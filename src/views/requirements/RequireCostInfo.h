#pragma once

#include "engine/object/Component.h"
#include "events/properties/PropertyKey.h"
#include "events/properties/PropertyManager.h"
#include "ui/binding/InvokeEvents.h"

enum class EItemType : std::int32_t;

/// Holds the cost in one resource against what the player has, which it follows while it is enabled.
class RequireCostInfo : public Engine::Component {
public:
    void SetCost(int cost);
    int Cost() const { return _cost; }
    /// What he lacks; 0 while it is disabled.
    int Spread() const;
    void Select();
    void RefreshView();

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnTargetResourcesChange();

    Engine::Field<PropertyObserve::PropertyKey> _propertyKey{this, "_propertyKey"};  ///< of the amount owned
    StringInvokeEvent _current{this, "_current"};
    StringInvokeEvent _totalCost{this, "_totalCost"};
    StringInvokeEvent _stateChanged{this, "_stateChanged"};         ///< "Enough" or "NotEnough"
    IntInvokeEvent _stateColorChanged{this, "_stateColorChanged"};  ///< 1 or 0 for the same
    Engine::Event<> _onStateChanged{this, "_onStateChanged"};       ///< the amount owned has changed
    Engine::Field<EItemType> _itemType{this, "_itemType"};
    IntInvokeEvent _onSelect{this, "_onSelect"};  ///< tells the item type

    int _cost = 0;
    std::shared_ptr<CommonUtility::EventSystem::PropertyListener<std::int64_t>> _listener;
};
