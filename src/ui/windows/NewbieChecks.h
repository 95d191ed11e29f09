#pragma once

#include <functional>

/// What can start a lesson of the tutorial.
enum class NewbieSourceType { GUI = 1, Scene = 2 };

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
