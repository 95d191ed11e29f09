#pragma once

#include "core/types/EnumNames.h"
#include "events/component/BaseComponent.h"
#include "ui/binding/InvokeEvents.h"

/// Tells how the highest level of a building compares with a given one, when it is enabled and whenever a space
/// changes. A building that stands nowhere has the level -1.
class BuildingObserver : public BaseComponent {
public:
    NESTED_NAMED_ENUM(CompareType, Greater = 0, Equal = 1, Less = 2, GreaterOrEqual = 3, LessOrEqual = 4);

    Engine::Field<int> _buildingId{this, "_buildingId"};
    Engine::Field<CompareType> _compareType{this, "_compareType"};
    Engine::Field<int> _lv{this, "_lv"};
    BoolInvokeEvent _onStateRefresh{this, "_onStateRefresh"};

    void RefreshState();

    void OnCreated() override;
    void OnEnabled() override { RefreshState(); }
};
