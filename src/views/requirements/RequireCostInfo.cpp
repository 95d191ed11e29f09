/*
 * Compares a cost with an amount that the player owns and raises events with the texts and the
 * state. The property listener exists from OnEnabled to OnDisabled, and its presence decides
 * whether there is anything to compare.
 */
#include "views/requirements/RequireCostInfo.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "tables/items/ItemTypes.h"

ENGINE_COMPONENT(RequireCostInfo);

void RequireCostInfo::OnEnabled() {
    HOTFIX(OnEnabled);
    _listener = PropertyManager::Instance().Subscribe<std::int64_t>(_propertyKey.Get(),
                                                                    &RequireCostInfo::OnTargetResourcesChange, this);
    RefreshView();
}

void RequireCostInfo::OnDisabled() {
    HOTFIX(OnDisabled);
    if (const auto listener = std::exchange(_listener, nullptr)) listener->Unsubscribe();
}

void RequireCostInfo::SetCost(int cost) {
    HOTFIX(SetCost, cost);
    _cost = cost;
    RefreshView();
}

int RequireCostInfo::Spread() const {
    HOTFIX(Spread);
    // With a cost of 500, an amount of 300 gives 200, and one of 800 gives 0 instead of -300.
    return _listener ? int(std::max<std::int64_t>(_cost - _listener->Value(), 0)) : 0;
}

void RequireCostInfo::Select() {
    HOTFIX(Select);
    _onSelect.Raise(int(_itemType.Get()));
}

void RequireCostInfo::RefreshView() {
    HOTFIX(RefreshView);
    // SetCost may come before the component is enabled: the cost is kept, and OnEnabled shows it.
    if (!_listener) return;
    const std::int64_t owned = _listener->Value();
    _totalCost.Raise(ORVUtility::ConvertToKmb(_cost));
    _current.Raise(ORVUtility::ConvertToKmb(owned));
    // An amount equal to the cost is enough.
    _stateChanged.Raise(owned < _cost ? "NotEnough" : "Enough");
    _stateColorChanged.Raise(owned < _cost ? 0 : 1);
}

void RequireCostInfo::OnTargetResourcesChange() {
    HOTFIX(OnTargetResourcesChange);
    RefreshView();
    _onStateChanged.Raise();
}
