#pragma once

#include <functional>

#include "core/types/EnumNames.h"

/// What can start a lesson of the tutorial.
NAMED_ENUM(NewbieSourceType, GUI = 1, Scene = 2, Quest = 3, Stage = 4, PerformEnd = 5, AreaRelease = 6,
           BuildingConstructed = 7, ClickEvent = 8, FirstMainScenePerDay = 9, OnShowAliensProfile = 10,
           OnPiggyAccumulateGold = 11);

/// What windows ask of the tutorial; a service of the runtime. The tutorial fills it in; until then there are no
/// lessons.
struct NewbieChecks {
    /// Starts the lesson that belongs to this moment, if there is one, and answers whether it did.
    std::function<bool(NewbieSourceType sourceType, int mainValue, int subValue)> checkNewbieTeach;
    /// Whether a lesson is under way.
    std::function<bool()> isPerforming;
    /// Makes up for a check that was put off.
    std::function<void()> resume;
};
