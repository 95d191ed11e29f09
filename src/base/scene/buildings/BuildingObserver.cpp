/*
 * Compares the highest level of one building with a set level and raises the result as a yes or
 * no, on enabling and after each space change. Without the building system nothing is raised, so
 * listeners keep their last answer.
 */
#include "base/scene/buildings/BuildingObserver.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/model/BuildingSystem.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/BuildingEvents.h"

ENGINE_COMPONENT(BuildingObserver);

void BuildingObserver::OnCreated() {
    HOTFIX(OnCreated);
    RegisterListener<OnSpaceInfoChanged>(&BuildingObserver::RefreshState);
}

void BuildingObserver::RefreshState() {
    HOTFIX(RefreshState);
    const auto* const buildings = GetSubsystem<BuildingSystem>();
    if (!buildings) return Debug::LogWarning("buildingSystem is null");
    using enum CompareType;
    const int level = buildings->GetMaxBuildingLevel(_buildingId);
    const CompareType asked = _compareType;
    // With _lv at 5 and GreaterOrEqual, level 6 takes the first branch and level 5 the last, and
    // both raise true; level 4 raises false.
    _onStateRefresh.Raise(level > _lv   ? asked == Greater || asked == GreaterOrEqual
                          : level < _lv ? asked == Less || asked == LessOrEqual
                                        : asked == Equal || asked == GreaterOrEqual || asked == LessOrEqual);
}
